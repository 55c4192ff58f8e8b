/*
 * Shows what is known of a selected player and offers what the viewer may do with him.
 * DisplayControls and ClearControls are the ways in; they turn the roles and the state of the menu
 * above into a list of offers, which ShowOffers lays on the buttons. A click asks for
 * confirmation, then Perform sends the action to the head server and hands the parts of its answer
 * back to the menu. Roles are compared as numbers, and a smaller one stands higher.
 */
#include "client/lobby/members/MemberTribeContextualControlMenu.h"

#include "client/core/text/CultureManager.h"
#include "client/head/HeadService.h"
#include "client/head/UserAccountManager.h"
#include "client/kit/dialogs/PopUpController.h"
#include "client/kit/widgets/TextIcons.h"
#include "client/lobby/AskPlayer.h"
#include "client/lobby/members/MemberTribeDetailsMenuController.h"
#include "client/lobby/members/MembershipTexts.h"
#include "client/lobby/tribes/EnterTribe.h"

using Tr = CultureManager::Tr;

void MemberTribeContextualControlMenu::Describe(engine::Fields& fields)
{
    fields(NAMED(infoText));
    fields("button1", buttons[0]);
    fields("button2", buttons[1]);
    fields("button3", buttons[2]);
}

// Looked up among the parents at each call and used without a test, so this object has to sit
// below such a menu.
MemberTribeDetailsMenuController& MemberTribeContextualControlMenu::menu() const
{
    return *object().GetInParents<MemberTribeDetailsMenuController>();
}
EPlayerRole MemberTribeContextualControlMenu::ownRole() const { return menu().ownMembership().role; }

// --- What is known of the player

static std::string DescribePlayer(const TribeMemberStats& player)
{
    // The same stateTime is the day of joining for an accepted member and that of applying for
    // anyone else, so the wording depends on this.
    const bool accepted = player.state == EMembershipState::accepted;
    std::string text = Tr::Line("Name: {0}", CultureManager::GetAccountName(player.name, player.playerId));
    if (accepted)
        text += Tr::Line("Role: {0}", MembershipTexts::RoleName(player.role));
    text += Tr::Line("Ririzi Zovuzed level: {0}, Karma: {1}", player.mortalLevel, player.karma);
    text += accepted
                ? Tr::Line("Joined the tribe on {0}", DateText(player.stateTime))
                : Tr::Line("Applied to join the tribe {0}", MembershipTexts::PrintTimeInRelativeDays(player.stateTime));
    // Without a latest start the hours and blessings are left out as well.
    if (!player.latestStartTime)
        return text + Tr::ui("Has not played in this tribe recently");
    return text +
           CultureManager::Format(
               Tr::ui("Has played {0} hours in this tribe, and blessed the tribe {1} times recently."),
               fmt::format("{:.1f}", player.totalPlayHours), player.totalBlessings) +
           CultureManager::Format(Tr::ui("Last played in this tribe {0}."),
               MembershipTexts::PrintTimeInRelativeDays(*player.latestStartTime));
}

void MemberTribeContextualControlMenu::DisplayControls(const TribeMemberStats& player)
{
    object().active(true);
    infoText->text(DescribePlayer(player));
    // While the tribe is being handed over, the usual offers give way to a single one, which is
    // disabled when the selected player is the owner himself.
    ShowOffers(player.playerId,
        menu().isTransferring() ? TransferOffer(player.role != EPlayerRole::owner) : OffersFor(player));
}

void MemberTribeContextualControlMenu::DisplayControls(const TribeBannedPlayer& player)
{
    object().active(true);
    infoText->text(Tr::Line("Name: {0}", CultureManager::GetAccountName(player.name, player.playerId)) +
                   CultureManager::Format(Tr::ui("Has been banned since {0}"), DateText(player.banishTime)));
    std::vector<Offer> offers;
    // Below admin the list stays empty, which hides all the buttons.
    if (ownRole() <= EPlayerRole::admin)
        offers = {{"Lift Ban", Tr::ui("Do you wish to lift the ban from this player?"), EAction::lift_ban}};
    ShowOffers(player.playerId, offers);
}

void MemberTribeContextualControlMenu::ClearControls()
{
    // During a transfer the panel stays open without a selection, to ask for one.
    object().active(menu().isTransferring());
    if (!menu().isTransferring())
        return;
    infoText->text(Tr::ui("Please select a new player to lead the tribe (or select another tab to cancel)."));
    // The 0 stands for nobody. It isn't sent, because the offer is disabled until a player is
    // selected.
    ShowOffers(0, TransferOffer(false));
}

// --- What can be done

std::vector<MemberTribeContextualControlMenu::Offer> MemberTribeContextualControlMenu::OffersFor(
    const TribeMemberStats& player) const
{
    if (ownRole() > EPlayerRole::admin)
        return {};
    // Strictly above: an admin who looks at another admin sees Remove and Ban player, but
    // disabled, while for a regular member he can use them.
    const bool isAbove = ownRole() < player.role;
    if (player.state != EMembershipState::accepted)
        return {
            {"Accept", Tr::ui("Do you wish to accept this player as a tribe member?"), EAction::accept, isAbove},
            {"Reject", Tr::ui("Do you wish to reject this player's member application?"), EAction::reject, isAbove},
            {"Ban player", Tr::ui("Do you wish to reject this player's application and also ban them?"),
                EAction::banish, isAbove},
        };

    std::vector<Offer> offers;
    // Only the owner changes roles. An admin can be demoted, others except guests promoted; for
    // the owner's own entry Promote appears, but isAbove disables it. With the two offers below
    // this makes three at most, as many as there are buttons, and ShowOffers would drop a fourth.
    if (ownRole() == EPlayerRole::owner && player.role == EPlayerRole::admin)
        offers.push_back({"Demote", Tr::ui("Do you wish to demote this player to regular member?"), EAction::demote});
    else if (ownRole() == EPlayerRole::owner && player.role != EPlayerRole::guest)
        offers.push_back({"Promote",
            CultureManager::Format(
                Tr::ui("Do you wish to promote this player to co-leader?{0:new line}They would be able to accept, "
                       "decline, remove, kick, and ban players"),
                "\n"),
            EAction::promote, isAbove});
    offers.push_back({"Remove", Tr::ui("Do you wish to revoke this player's membership?"), EAction::remove, isAbove});
    offers.push_back({"Ban player", Tr::ui("Do you wish to revoke this player's membership and also ban them?"),
        EAction::banish, isAbove});
    return offers;
}

std::vector<MemberTribeContextualControlMenu::Offer> MemberTribeContextualControlMenu::TransferOffer(bool enabled) const
{
    // Asked here again, so that nobody but the owner gets this offer, whatever state the menu is
    // in.
    if (ownRole() != EPlayerRole::owner)
        return {};
    return {{"Make Leader",
        Tr::ui("Do you wish for this player to become the tribe leader instead of you?") + "\n" +
            Tr::ui("_refund_desc") + "\n" + MembershipTexts::Red(Tr::ui("NOTE: You cannot undo this operation!")),
        EAction::transfer, enabled}};
}

void MemberTribeContextualControlMenu::ShowOffers(int playerId, const std::vector<Offer>& offers)
{
    for (size_t i = 0; i < buttons.size(); i++)
    {
        // The former handler is let go first, for buttons that are now hidden too. Otherwise a
        // click could still act on the player shown before.
        clicks[i] = {};
        buttons[i]->object().active(i < offers.size());
        if (i >= offers.size())
            continue;
        buttons[i]->object().GetInChildren<engine::Text>()->text(Tr::ui(offers[i].label));
        buttons[i]->interactable(offers[i].enabled);
        // Question, action and ids are copied, because the list of offers is gone by the time of
        // the click. The id of the tribe is the one shown now, for comparison later.
        clicks[i] = buttons[i]->clicked.Add(
            [this, playerId, question = offers[i].question, action = offers[i].action, id = menu().tribe().tribeId]
            {
                AskPlayer(menu().lobby(), question, "OK",
                    [this, action, playerId, id]
                    {
                        // While the question is open the menu may close or turn to another tribe.
                        // Then the consent is dropped and nothing is sent.
                        if (object().activeInTree() && menu().details() && menu().tribe().tribeId == id)
                            menu().lobby().Start(Perform(action, playerId, id));
                    });
            });
    }
}

static const char* Explain(ManageMembershipResultDTO::Error error)
{
    using Error = ManageMembershipResultDTO::Error;
    switch (error)
    {
        case Error::no_privilege:
            return "You don't have sufficient privileges to perform this action. Please refresh the menu.";
        case Error::player_not_accepted: return "The player is no longer a member of this tribe.";
        case Error::player_not_applying: return "The player either withdrew the application or was rejected.";
        case Error::already_accepted: return "The player has already been accepted as a member.";
        // Also takes the errors that have no text of their own.
        default: return "Something went wrong. Please try again.";
    }
}

// A refusal also brings what the tribe is like now. By then another one may be shown.
engine::Routine MemberTribeContextualControlMenu::Perform(EAction action, int playerId, int tribeId)
{
    ILobby& lobby = menu().lobby();
    auto result = co_await lobby.Wait(HeadService::ManageOthersTribeMembership(action, playerId, tribeId), 10);
    // Without an answer the reason is told and the menu stays as it was.
    if (!result)
        co_return lobby.Tell(result.reason());
    // Doesn't return, since the details that come with a refusal are still to be shown below.
    if (result->error != ManageMembershipResultDTO::Error::none)
        lobby.Tell(Explain(result->error));
    // Checked again after the wait, so that the answer for one tribe isn't written into the view
    // of another. The three parts are optional and independent of each other.
    if (menu().tribe().tribeId == tribeId)
    {
        if (result->updatedOwnMembership && result->updatedOwnMembership->tribeId == tribeId)
            menu().UpdatePlayersOwnMembershipForTribe(*result->updatedOwnMembership);
        if (result->details)
            menu().RefreshTribeExpandedDetails(*result->details);
        if (result->refund && result->refund->paidUntil)
            menu().UpdateTribesPaidUntilTime(*result->refund->paidUntil);
    }
    // The refund belongs to the account and not to the tribe on view, so it is handled even when
    // the menu has moved on.
    if (!result->refund || result->refund->refundSoulPoints <= 0)
        co_return;
    // Sets the total that the server names instead of adding the refund to the local number, so it
    // can't be counted twice.
    UserAccountManager::Current().soulPoints(result->refund->totalSoulPoints);
    lobby.popUpController().Show(CultureManager::Format(Tr::ui("{0:num}{1:icon} have been refunded to you"),
                                     result->refund->refundSoulPoints, TextIcons::PrintSoulPointSprite(12)),
        Tr::ui("OK"), "", {});
}
