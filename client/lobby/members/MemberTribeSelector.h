/*
 * Declares the panel for finding a tribe and applying to it. It holds two lists, all candidates
 * from the server and those that pass the name filter, and the selection refers to the second.
 */
#pragma once

#include "client/contracts/IWayBack.h"
#include "client/head/records/TribeRecords.h"
#include "client/lobby/ILobby.h"
#include "client/lobby/LobbyPanels.h"
#include "client/lobby/members/PeopleTable.h"

// The tribes that take new members, by name, and the way to apply. Template "lobby/TribeCandidates".
class MemberTribeSelector : public engine::Component, public virtual IMemberTribeSelector, public virtual IWayBack
{
public:
    void Show() override;
    // Reports the step back as handled in every case, as leaving this panel can't be refused.
    bool GoBack() override { return BackToTribes(), true; }

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

private:
    void BackToTribes() { lobby().OnStartLife(); }
    void RefreshMemberCandidateData();
    void DisplaySelectedRowWithDetails(const TribeBriefs& tribe);
    void OnNameFilterButtonClicked();
    void OnApplyForTribeMembershipClicked();
    engine::Routine FetchCandidates();
    engine::Routine Apply(int tribeId);
    ILobby& lobby() const { return *object().GetInParents<ILobby>(); }

    engine::Ref<PeopleTable> table;
    engine::Ref<engine::Text> filterText, emptyText, detailDescription, buttonDescription;
    engine::Ref<engine::SceneObject> selectedDetailsPanel;
    engine::Ref<engine::Button> applyButton;

    std::vector<TribeBriefs> candidates, shown; // those last paid for first
    // Keywords separated by spaces; empty means no filter. Outlives a single showing of the panel.
    std::string nameFilter;
    // Tells an empty answer from one that hasn't come yet.
    bool loaded = false;
    int selected = -1; // of the shown ones
};
