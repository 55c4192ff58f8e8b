/*
 * Declares the controls for one selected person in the tribe panel. The details menu calls
 * DisplayControls when a row is selected, with a member record or a ban record depending on the
 * table, and ClearControls when the selection goes or the panel is refreshed.
 */
#pragma once

#include "client/head/records/TribeRecords.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

// Only declared here, because its header includes this one.
class MemberTribeDetailsMenuController;

// Tells of the selected player, and what the player's own role may do with him.
class MemberTribeContextualControlMenu : public engine::Component
{
public:
    void DisplayControls(const TribeMemberStats& player);
    void DisplayControls(const TribeBannedPlayer& player);
    void ClearControls();

    void Describe(engine::Fields& fields) override;

private:
    using EAction = ManageMembershipParamsDTO::EAction;
    struct Offer
    {
        // A bare pointer, so the text it points to must outlive the offer.
        const char* label;
        std::string question;
        EAction action;
        bool enabled = true;
    };
    void ShowOffers(int playerId, const std::vector<Offer>& offers);
    std::vector<Offer> OffersFor(const TribeMemberStats& player) const;
    std::vector<Offer> TransferOffer(bool enabled) const;
    engine::Routine Perform(EAction action, int playerId, int tribeId);

    MemberTribeDetailsMenuController& menu() const;
    EPlayerRole ownRole() const;

    engine::Ref<engine::Text> infoText;
    std::array<engine::Ref<engine::Button>, 3> buttons;
    std::array<engine::Connection, 3> clicks;
};
