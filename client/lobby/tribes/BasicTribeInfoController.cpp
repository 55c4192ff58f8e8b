/*
 * Fills a card from a tribe or a tutorial part and connects its buttons. Each layout calls the
 * Setup helpers with switches for what it shows; the owner's layout works out the paid time first,
 * because that decides what else has room and whether the tribe may be woken. The play button
 * leads to EnterTribe or PlayBeginnerPart, the settings button to the lobby's details view. The
 * handlers hold the lobby by reference, so it must outlive their connections.
 */
#include "client/lobby/tribes/BasicTribeInfoController.h"

#include "client/core/text/CultureManager.h"
#include "client/head/HeadService.h"
#include "client/kit/widgets/TextIcons.h"
#include "client/lobby/tribes/EnterTribe.h"
#include "engine/scene/EnumNames.h"

using Tr = CultureManager::Tr;

void BasicTribeInfoController::Describe(engine::Fields& fields)
{
    fields(NAMED(tribeName, techLevel, playerCount, paidUntilText, membershipState, playLabel, onlineStateRoot,
        paidUntil, playButton, settingsButton, indicator, disabledPlayIcon, onlinePlayIcon, offlinePlayIcon));
}

// --- Layouts

void BasicTribeInfoController::SetAsOwner(const Tribe& tribe, ILobby& lobby)
{
    tribeName->text(tribe->tribeDisplayName());
    // Has to come first: a visible time label takes the place of the tech level and the player
    // count, and a tribe that is banned or out of time can't be woken.
    PaidTime paid = SetupPaidUntilTime(*tribe, true);
    SetupTechLevel(*tribe, !paid.labelShown);
    SetupPlayerCount(*tribe, !paid.labelShown);
    SetupSettingsButton(tribe, lobby, true);
    SetupMembershipState(*tribe, false);
    SetupPlayButton(tribe, lobby, !paid.outOfTimeOrBanned);
}

void BasicTribeInfoController::SetAsMember(const Tribe& tribe, ILobby& lobby)
{
    // An accepted member sees the same card as the owner. The rest of this method is for those who
    // applied, were rejected or were removed.
    if (tribe->ownMembership && tribe->ownMembership->state == EMembershipState::accepted)
        return SetAsOwner(tribe, lobby);
    tribeName->text(tribe->tribeDisplayName());
    // With smartDisplay off the text stays empty, so this only hides the label.
    SetupPaidUntilTime(*tribe, false);
    SetupTechLevel(*tribe, false);
    SetupPlayerCount(*tribe, false);
    SetupSettingsButton(tribe, lobby, true);
    SetupMembershipState(*tribe, true);
    DisablePlayButton();
}

void BasicTribeInfoController::SetAsPublicGuest(const Tribe& tribe, ILobby& lobby, const std::string& guestCode)
{
    tribeName->text(tribe->tribeDisplayName());
    SetupPaidUntilTime(*tribe, false);
    SetupTechLevel(*tribe, true);
    SetupPlayerCount(*tribe, true);
    SetupSettingsButton(tribe, lobby, false);
    SetupMembershipState(*tribe, false);
    // A guest can't wake a tribe that is asleep, and enters an online one only while it has room.
    SetupPlayButton(tribe, lobby, false, guestCode);
}

static std::string RewardOf(const BeginnerPart& part, bool accessible)
{
    if (part.complete)
        return Tr::ui("Already accomplished");
    // Completion is tested before this, so a finished part says so even when it is not accessible.
    if (!accessible)
        return Tr::ui("Complete previous tutorials first");
    constexpr int sizeBump = 12;
    return CultureManager::Format(Tr::ui("Complete and get {0:amount} {1:sf_icon}"), std::to_string(part.reward),
        TextIcons::PrintSoulPointSprite(sizeBump));
}

void BasicTribeInfoController::SetBeginnerPart(const BeginnerPart& part, ILobby& lobby, bool accessible, int index)
{
    std::string name = Tr::ui(part.part);
    // Falls back to the raw name of the part if its translation is empty.
    tribeName->text(fmt::format("{}. {}", index, name.empty() ? part.part : name));
    techLevel->object().active(true);
    techLevel->text(RewardOf(part, accessible));
    for (auto& hidden : {onlineStateRoot, paidUntil})
        hidden->active(false);
    settingsButton->object().active(false);
    membershipState->object().active(false);

    SetupPlayButton("online", accessible, Tr::ui("Enter"));
    // Connected after SetupPlayButton, which drops the previous connection. The name is copied, as
    // the part may be gone by the time of the click.
    if (accessible)
        play = playButton->clicked.Add([&lobby, name = part.part] { PlayBeginnerPart(lobby, name); });
}

// --- What is on the card

void BasicTribeInfoController::SetupTechLevel(const TribeInfo& tribe, bool enable)
{
    techLevel->object().active(enable);
    techLevel->text(CultureManager::Localize(tribe.eTechLevel(), tribe.bonusLevel()));
}

void BasicTribeInfoController::SetupPlayerCount(const TribeInfo& tribe, bool enable)
{
    // An empty tribe shows no count, even in layouts that enable it.
    onlineStateRoot->active(enable && tribe.players > 0);
    playerCount->text(std::to_string(tribe.players));
}

BasicTribeInfoController::PaidTime BasicTribeInfoController::SetupPaidUntilTime(
    const TribeInfo& tribe, bool smartDisplay)
{
    using Days = std::chrono::duration<float, std::ratio<86400>>;
    // A tribe without a paidUntil has no limit: it never counts as out of time and shows no label
    // for it.
    const bool hasTime = tribe.paidUntil.has_value();
    const float daysLeft = hasTime ? Days(tribe.paidUntil->time - clock().utc()).count() : 0;

    // The first match wins, so a ban hides the time. Half a day left gives "less than a day", 2.3
    // days are rounded up to 3, and above 7 days nothing is shown.
    std::string text;
    if (smartDisplay && tribe.banned)
        text = "<color=red>" + Tr::ui("Banned") + "</color>";
    else if (smartDisplay && hasTime && daysLeft <= 0)
        text = "<color=red>" + Tr::ui("Out of Time") + "</color>";
    else if (smartDisplay && hasTime && daysLeft <= 1)
        text = Tr::ui("Times out in less than a day");
    else if (smartDisplay && hasTime && daysLeft <= 7)
        text = CultureManager::Format(Tr::ui("Time left: {0} days"), int(std::ceil(daysLeft)));
    paidUntil->active(!text.empty());
    paidUntilText->text(text);
    // Running out of time counts even when smartDisplay is off, a ban only when it is on.
    return {(hasTime && daysLeft <= 0) || (smartDisplay && tribe.banned), !text.empty()};
}

void BasicTribeInfoController::SetupSettingsButton(const Tribe& tribe, ILobby& lobby, bool enable)
{
    settingsButton->object().active(enable);
    indicator->active(tribe->ownMembership && tribe->ownMembership->hasUnviewedApplication);
    settings = settingsButton->clicked.Add([&lobby, tribe] { lobby.ViewTribesDetailsAndControl(tribe, true); });
}

void BasicTribeInfoController::SetupMembershipState(const TribeInfo& tribe, bool enable)
{
    membershipState->object().active(enable);
    // Clears the text as well, so that a reused card keeps no state from an earlier tribe.
    if (!enable || !tribe.ownMembership)
        return membershipState->text("");
    std::string pattern;
    switch (tribe.ownMembership->state)
    {
        // Being accepted needs no message, so the pattern stays empty.
        case EMembershipState::accepted: break;
        case EMembershipState::rejected: pattern = Tr::ui("Your application was rejected on {0:date}"); break;
        case EMembershipState::applying: pattern = Tr::ui("You applied on {0:date}"); break;
        case EMembershipState::removed: pattern = Tr::ui("You were removed from tribe on {0:date}"); break;
    }
    membershipState->text(CultureManager::Format(pattern, DateText(tribe.ownMembership->stateTime)));
}

// --- The way in

void BasicTribeInfoController::SetupPlayButton(
    const Tribe& tribe, ILobby& lobby, bool allowWakeup, const std::string& guestCode)
{
    // An open session can be entered by anybody. For an online tribe with 10 of 10 players, a
    // caller with allowWakeup still gets in, while a guest sees "Full" on a disabled button. An
    // offline tribe offers "Wake up" with allowWakeup, otherwise a disabled "Enter".
    const std::string& status = tribe->status;
    const bool open = status == "open_session", online = status == "online",
               hasRoom = tribe->players < tribe->maxPlayers;
    const bool asleep = status == "offline" || status == "starting";
    const bool allowed = open || (asleep && allowWakeup) || (online && (allowWakeup || hasRoom));

    const char* label = open ? "Continue" : online && !allowed ? "Full" : asleep && allowed ? "Wake up" : "Enter";
    SetupPlayButton(status, allowed, Tr::ui(label));
    if (allowed)
        play = playButton->clicked.Add(
            [card = engine::Ref(this), &lobby, tribe, guestCode] { EnterTribe(lobby, tribe, guestCode, card); });
}

void BasicTribeInfoController::SetupPlayButton(std::string_view status, bool interactable, const std::string& label)
{
    // Drops the handler of the previous layout. Callers connect the new one after this call, or it
    // would be lost here.
    play = {};
    playButton->object().active(true);
    playButton->interactable(interactable);
    playLabel->text(label);
    disabledPlayIcon->active(!interactable);
    // Only "online" picks the online icon, so an enabled button for an open session shows the
    // offline one.
    onlinePlayIcon->active(interactable && status == "online");
    offlinePlayIcon->active(interactable && status != "online");
}
