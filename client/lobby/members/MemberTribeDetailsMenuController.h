#pragma once

#include "client/contracts/IWayBack.h"
#include "client/head/TribeSlotManager.h"
#include "client/kit/widgets/PlayerRoleIconConfigurator.h"
#include "client/lobby/ILobby.h"
#include "client/lobby/LobbyPanels.h"
#include "client/lobby/members/MemberTribeContextualControlMenu.h"
#include "client/lobby/members/PeopleTable.h"
#include "client/lobby/members/TribeClanHistoryViewController.h"
#include "engine/content/Templates.h"
#include "engine/ui/Toggle.h"

class MemberTribeSettingsController;

// One of the player's tribes: its clans, members, bans and settings, each on a tab. Leaders manage the members here.
// Template "lobby/TribeDetails".
class MemberTribeDetailsMenuController : public engine::Component,
                                         public virtual IMemberTribeDetails,
                                         public virtual IWayBack
{
public:
    using Tribe = TribeSlotManager::Tribe;
    void Show(const Tribe& tribe, bool fetchDetails) override;
    void BackToTribes() { lobby().OnStartLife(); }

    ILobby& lobby() const { return *object().GetInParents<ILobby>(); }
    IShopPanel* shop() const // beside it; may be missing
    {
        return object().parent()->GetInChildren<IShopPanel>(engine::Inactive::Include);
    }
    bool isShown() const { return shown && object().active(); }
    const TribeInfo& tribe() const { return *shown; }
    const Tribe& sharedTribe() const { return shown; }
    const PlayersOwnMembership& ownMembership() const { return *shown->ownMembership; }
    const std::optional<TribeExpandedDetails>& details() const { return knownDetails; }

    // What the head server said after an action.
    void RefreshTribeExpandedDetails(TribeExpandedDetails details);
    void UpdatePlayersOwnMembershipForTribe(const PlayersOwnMembership& membership);
    void UpdateTribesPaidUntilTime(const engine::DateTime& paidUntil);

    // While the owner picks who will lead in his place; another tab ends it.
    bool isTransferring() const { return transferring; }
    void StartTransferring();

    bool GoBack() override { return BackToTribes(), true; }

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

private:
    engine::Routine FetchDetails(int tribeId);
    void Refresh();
    void ShowPeople();
    void OnTab();
    PeopleRow::Content RowOf(const TribeMemberStats& player) const;

    engine::Ref<engine::Text> titleText;
    engine::Ref<engine::Toggle> clanViewToggle, memberViewToggle, bannedViewToggle, settingToggle;
    engine::Ref<engine::SceneObject> applicationIndicator;
    engine::Ref<engine::Text> acceptedDescription, applyingDescription, bannedDescription;
    engine::Ref<PeopleTable> accepted, applying, banned;
    engine::Ref<TribeClanHistoryViewController> clans;
    engine::Ref<MemberTribeContextualControlMenu> bottomControlMenu;
    engine::Ref<MemberTribeSettingsController> settings;
    engine::Asset<PlayerRoleIconConfigurator> roleIconConfig;

    Tribe shown;
    std::optional<TribeExpandedDetails> knownDetails;
    int detailsOf = -1;                                // the tribe's id
    std::vector<TribeMemberStats> members, applicants; // in the order of their rows
    bool transferring = false;
};
