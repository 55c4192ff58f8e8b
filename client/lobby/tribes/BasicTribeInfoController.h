#pragma once

#include "client/lobby/ILobby.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

// The card of a tribe, or of a part of the tutorial: what it is, and the way in. Each of the four layouts sets all that
// is on it, so a card can be used for one after the other.
class BasicTribeInfoController : public engine::Component
{
public:
    using Tribe = ILobby::Tribe;

    void SetAsOwner(const Tribe& tribe, ILobby& lobby);
    void SetAsMember(const Tribe& tribe, ILobby& lobby); // also of one who has only applied, or was removed
    // `guestCode`: the invitation that opens the tribe, if it needs one.
    void SetAsPublicGuest(const Tribe& tribe, ILobby& lobby, const std::string& guestCode = {});
    void SetBeginnerPart(const BeginnerPart& part, ILobby& lobby, bool accessible, int index); // counted from 1
    void DisablePlayButton() { playButton->object().active(false); }

    void Describe(engine::Fields& fields) override;

private:
    struct PaidTime
    {
        bool outOfTimeOrBanned = false, labelShown = false;
    };
    void SetupTechLevel(const TribeInfo& tribe, bool enable);
    void SetupPlayerCount(const TribeInfo& tribe, bool enable);
    PaidTime SetupPaidUntilTime(const TribeInfo& tribe, bool smartDisplay);
    void SetupSettingsButton(const Tribe& tribe, ILobby& lobby, bool enable);
    void SetupMembershipState(const TribeInfo& tribe, bool enable);
    void SetupPlayButton(const Tribe& tribe, ILobby& lobby, bool allowWakeup, const std::string& guestCode = {});
    void SetupPlayButton(std::string_view status, bool interactable, const std::string& label);

    engine::Ref<engine::Text> tribeName, techLevel, playerCount, paidUntilText, membershipState, playLabel;
    engine::Ref<engine::SceneObject> onlineStateRoot, paidUntil;
    engine::Ref<engine::Button> playButton, settingsButton;
    engine::Ref<engine::SceneObject> indicator; // somebody has applied
    engine::Ref<engine::SceneObject> disabledPlayIcon, onlinePlayIcon, offlinePlayIcon;
    engine::Connection play, settings;
};
