/*
 * Keeps the tribe list fresh and shows it in one tab at a time. PollHeadserver asks the server in
 * a loop and calls Show, which guards Draw against re-entry; Draw shows a message, resumes a lone
 * open session through GoOn, or hands the filtered tribes to the current viewer. SwitchTo replaces
 * that viewer and must be followed by Show, since the new one starts without content. The tribes
 * themselves live in TribeSlotManager, which the tabs share.
 */
#include "client/lobby/tribes/ServerSelectionController.h"

#include "client/core/text/CultureManager.h"
#include "client/lobby/tribes/EnterTribe.h"
#include "engine/base/Guarded.h"
#include "engine/scene/Runtime.h"

using Tr = CultureManager::Tr;
using Tribe = ATribeViewer::Tribe;
using Tribes = ATribeViewer::Tribes;

void ServerSelectionController::Describe(engine::Fields& fields)
{
    fields("Infotext", infoText);
    fields(NAMED(tribeViewingArea, generalInfoArea));
    fields("beginnerToggle", tabs[beginner]);
    fields("communalToggle", tabs[communal]);
    fields("memberToggle", tabs[member]);
    fields("owningToggle", tabs[owning]);
    fields("developmentToggle", tabs[development]);
    fields("beginnerViewerTemplate", viewerTemplates[beginner]);
    fields("communalViewerTemplate", viewerTemplates[communal]);
    fields("memberViewerTemplate", viewerTemplates[member]);
    fields("owningViewerTemplate", viewerTemplates[owning]);
    fields(NAMED(viewerRoot, memberApplicationIndicator));
}

void ServerSelectionController::OnCreate()
{
    lobby = object().GetInParents<ILobby>();
    // The development tab is hidden and gets no listener below, but ShowTribe and GoOn can still
    // select its toggle.
    tabs[development]->object().active(false);
    for (ETribeView view : {beginner, communal, member, owning})
        Listen(tabs[size_t(view)]->changed,
            [this, view](bool on)
            {
                // Ignores the tab that is being left, and changes made by a running Draw, such as
                // the one in GoOn.
                if (!on || drawing)
                    return;
                SwitchTo(view);
                Show(true);
            });
    SwitchTo(beginner);

    auto& tribes = TribeSlotManager::Current();
    memberApplicationIndicator->active(tribes.hasAnyUnviewedMemberApplication());
    Listen(tribes.anyUnviewedMemberApplicationChanged, [this](bool any) { memberApplicationIndicator->active(any); });
}

// --- Keeping the list fresh

engine::Routine ServerSelectionController::PollHeadserver()
{
    while (true)
    {
        // The public options are requested until one answer that includes them succeeds. The
        // choice is kept in a local, as the flag must match the question that was sent, not its
        // state after the wait.
        const bool withPubOptions = !hasPubOptions;
        auto list = co_await HeadService::GetServerList(withPubOptions);
        trouble = list.reason("Maintenance");
        // A failed request empties the tribes, so no stale list remains behind the message.
        if (!list)
            TribeSlotManager::Current().UpdateTribes(Tribes(), {}, true);
        hasPubOptions |= list && withPubOptions;
        Show(false);
        co_await engine::Seconds(pollTime);
    }
}

// --- Tabs

static bool TakesGuests(const TribeInfo& tribe)
{
    // A full tribe is out: 10 of 10 players fails, 9 of 10 passes, provided that an admin is
    // playing.
    return TribeSlotManager::Current().IsOwnerfulPublicOnlineTribe(tribe) && tribe.anyAdminPlaying &&
           tribe.players < tribe.maxPlayers;
}

bool ServerSelectionController::filterTribeInView(const TribeInfo& tribe, ETribeView view)
{
    // An open session passes for each view, whatever its game mode, so that the player can find it
    // from any tab.
    if (tribe.status == "open_session")
        return true;
    const auto& own = TribeSlotManager::Current();
    switch (view)
    {
        case beginner: return tribe.gameMode == "beginner";
        case communal: return tribe.gameMode == "normal" && own.IsOwnerlessTribe(tribe);
        case member:
            // The tribe of the last guest code passes even when it is full or has no admin
            // playing.
            return TakesGuests(tribe) || (own.cachedGuestTribe && own.cachedGuestTribe->tribeId == tribe.tribeId);
        case owning: return own.IsOwnedTribe(tribe.tribeId) || own.IsMemberTribe(tribe.tribeId);
        case development: return tribe.gameMode == "development";
    }
    return false;
}

void ServerSelectionController::SwitchTo(ETribeView view)
{
    engine::DestroyChildren(*viewerRoot);
    currView = view;
    viewer = nullptr;
    // Describe binds no template for the development view, so viewer stays null there. Draw and
    // ShowTribe therefore test it before use.
    if (!viewerTemplates[size_t(view)])
        return engine::Log::Error("Not supported");
    viewer = &engine::Copy(*viewerTemplates[size_t(view)], viewerRoot.get());
    // Set before the first Show, because the viewers dereference their lobby while drawing.
    viewer->lobby = lobby.get();
}

void ServerSelectionController::ShowTribe(const TribeInfo& tribe)
{
    object().active(true);
    for (ETribeView view : {beginner, communal, owning, member, development}) // one's own may take guests as well
    {
        if (!filterTribeInView(tribe, view))
            continue;
        if (view != currView)
        {
            // Switched silently, as the listener would call SwitchTo and Show itself and the list
            // would be built twice.
            tabs[size_t(view)]->isOn(true, engine::Notify::No);
            SwitchTo(view);
        }
        // The cards have to exist before FocusOn, which searches them by tribe.
        Show(true);
        if (viewer)
            viewer->FocusOn(tribe);
        return;
    }
}

// --- The list

void ServerSelectionController::Show(bool forceDisplay)
{
    if (drawing || (!forceDisplay && !activeAndEnabled()))
        return;
    object().active(true);
    drawing = true;
    // The flag has to be cleared after each drawing; if it stayed set, later calls of Show would
    // return at once and the list would freeze.
    engine::Guarded("drawing the tribes", [this] { Draw(); });
    drawing = false;
}

void ServerSelectionController::Draw()
{
    const auto& visible = TribeSlotManager::Current().allVisibleTribes;
    ShowInfo(visible ? Tr::ui(trouble) : Tr::ui("Loading..."));
    if (!visible || !trouble.empty())
        return;

    // This needs the open session to be the sole visible tribe. With two tribes, one of them open,
    // the tabs stay usable and the player chooses.
    const bool goesOn = visible->size() == 1 && visible->front()->status == "open_session";
    for (auto& tab : tabs)
        tab->interactable(!goesOn);
    if (goesOn)
        return GoOn(visible->front());

    // The viewer gets a list of its own, which it may sort or shorten without touching the shared
    // one.
    Tribes tribes;
    std::copy_if(visible->begin(), visible->end(), std::back_inserter(tribes),
        [&](const Tribe& tribe) { return filterTribeInView(*tribe, currView); });
    if (viewer)
        viewer->Show(std::move(tribes));
}

void ServerSelectionController::ShowInfo(const std::string& text)
{
    infoText->text(text);
    generalInfoArea->active(!text.empty());
    tribeViewingArea->active(text.empty());
}

// A clan that belongs to nobody is told by its number.
static std::string LatestClan(const TribeInfo& tribe)
{
    return tribe.latestClan ? std::to_string(tribe.latestClan->id) : "";
}

// Chooses the tab and the join token by the first rule that fits: none for a beginner tribe, the
// player's role in his own, the clan number in an ownerless one. A normal tribe that fits none of
// these is entered as "guest", and so is a development tribe.
void ServerSelectionController::GoOn(const Tribe& tribe)
{
    const auto& own = TribeSlotManager::Current();
    const bool isOwn = own.IsOwnedTribe(tribe->tribeId) || own.IsMemberTribe(tribe->tribeId);
    ETribeView view = member;
    std::string joinToken = "guest";
    if (tribe->gameMode == "beginner")
        std::tie(view, joinToken) = std::pair(beginner, std::string());
    else if (tribe->gameMode == "normal" && isOwn)
        std::tie(view, joinToken) = std::pair(owning, RoleIn(*tribe));
    else if (tribe->gameMode == "normal" && own.IsOwnerlessTribe(*tribe))
        std::tie(view, joinToken) = std::pair(communal, LatestClan(*tribe));
    else if (tribe->gameMode == "development")
        view = development;
    else if (tribe->gameMode != "normal")
    {
        engine::Log::Error("game mode '{}' is not supported", tribe->gameMode);
        tribeViewingArea->active(false);
        joinToken.clear();
    }
    // Set with notification, but the listener returns early because drawing is still true, so the
    // viewer is not replaced in the middle of Draw.
    tabs[size_t(view)]->isOn(true);
    lobby->Play(tribe, "", joinToken);
}
