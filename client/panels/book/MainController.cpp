/*
 * Runs the hint book: each way to a page, be it a click, a search, a selected object or reopening
 * the book, ends in SetObjectID. That hands the id to the parts of the page in turn and lets
 * AddStepsToCreate fill the four transition lists. OnCreate must have run first, since it sets the
 * player and gives the lists and sections the callback by which their pictures lead back to
 * SetObjectID.
 */
#include "client/panels/book/MainController.h"

#include "client/contracts/SelectionTarget.h"
#include "client/core/definitions/DataObjectManager.h"
#include "client/core/definitions/IContainer.h"
#include "client/core/text/CultureManager.h"
#include "client/core/text/StringManager.h"
#include "client/panels/book/WayToCreate.h"
#include "client/services/GameSession.h"
#include "client/services/ServiceLocator.h"

using Data::StringManager;
using Data::Actions::UserAction;

namespace HintBook
{

void MainController::Describe(engine::Fields& fields)
{
    fields(NAMED(page, searchText, breadcrumbs, header, skillAndMedal, techAgeInfo, transitionPanel, createStepsPanel,
        colorPanel, disassemble, clickSound));
    fields("section", sections);
}

void MainController::OnCreate()
{
    player = Game::ServiceLocator::Get<Game::Services::IPlayerService>();
    auto show = [this](uint32_t id)
    {
        clickSound->Play();
        SetObjectID(id);
    };
    breadcrumbs->Init(show);
    for (auto& section : sections)
        section->Init(*player, show);
    for (auto& list : {transitionPanel, createStepsPanel, colorPanel, disassemble})
        list->Init(*player, show);
    if (GameSession::Current().tutorialMode)
        header->ExpandSection(false);
    Listen(searchText->submitted, &MainController::OnSearch);
}

std::string MainController::FirstObject()
{
    const char* usual = "round_stone";
    return DataObjectManager::Current().hasObjectData(usual) ? usual : "stone";
}

void MainController::OnEnable()
{
    // Showing the last page again rebuilds its lists with the player's present knowledge. The
    // first page waits until the session has actions.
    if (last)
        SetObjectID(last);
    else if (GameSession::Current().actions)
        SetObjectID(StringManager::StringId(FirstObject()));
}

// --- What it shows

void MainController::Show(const SelectionTarget& target)
{
    if (target.object())
        Show(*target.object());
}

// What a bowl of soup is about is the soup.
void MainController::Show(IObject& thing)
{
    IObject* shown = &thing;
    // Only a container whose content is a volume gives way to that content; if it has no first
    // item that is an IObject, the container itself is shown.
    if (auto* container = thing.As<Data::IContainer>(); container && container->CurrentContentIsVolume())
        if (auto* content = dynamic_cast<IObject*>(container->FirstItem(/*holdable*/ false)))
            shown = content;
    SetObjectID(StringManager::StringId(shown->fullName()));
}

void MainController::SetObjectID(uint32_t nameId)
{
    // The id is remembered as it was given, and listeners of onObjectShown get that one too, while
    // the page is built from the state id.
    last = nameId;
    const uint32_t id = Data::Utils::ToStateNameId(nameId);
    breadcrumbs->Show(id);
    header->Show(id);
    page->Stop();
    page->position({0, 1});
    // Without actions only the breadcrumbs and the header change, and onObjectShown isn't raised.
    const auto actions = GameSession::Current().actions;
    if (!actions)
        return;
    skillAndMedal->Show(id, *actions);
    for (auto& section : sections)
        section->Show(id, *actions);
    AddStepsToCreate(id);
    techAgeInfo->Show(id);
    onObjectShown(last);
}

void MainController::AddStepsToCreate(uint32_t id)
{
    const Game::IActionProvider& actions = *GameSession::Current().actions;
    // AddTransition adds to what a list holds, so the rows of the previous page have to go first,
    // even if the new thing is unknown and gets none.
    for (auto& list : {transitionPanel, createStepsPanel, colorPanel, disassemble})
        list->Clear();
    if (player->HasKnowledgeOf(id))
    {
        const WayToCreate way(actions, *player);
        for (auto& action : way.KnownActions(id))
            (action->action() == UserAction::ColorObject ? colorPanel : transitionPanel)->AddTransition(action);
        // The steps leave out colouring, which has its own panel for the thing itself.
        for (uint32_t step : way.Find(id))
            for (auto& action : way.KnownActions(step))
                if (action->action() != UserAction::ColorObject)
                    createStepsPanel->AddTransition(action);
    }
    // Taking apart doesn't depend on knowing the thing, only on the action having nothing unknown
    // to the player.
    for (auto& action : actions.GetDisassembleActionsToShow(id))
        if (!action->HasAnyUnknown(*player))
            disassemble->AddSimpleTransition(action, id, /*currentTech*/ true);

    constexpr int alreadyAbove = 1; // a single step is the direct way
    // With one row the panel stays hidden, with two it appears.
    createStepsPanel->Show(createStepsPanel->count() > alreadyAbove);
    for (auto& list : {transitionPanel, colorPanel, disassemble})
        list->Show(list->count() > 0);
}

// By its name in the catalogue, or as the player reads it.
void MainController::OnSearch(const std::string& searchEntry)
{
    // An exact catalogue name wins over a translated one. Among translated names the first match
    // counts, since found is no longer empty after it. Both comparisons need the whole name,
    // spelled the same.
    const DataObjectManager& catalogue = DataObjectManager::Current();
    std::string found = catalogue.hasObjectData(searchEntry) ? searchEntry : "";
    for (const Data::DataObject* thing : catalogue.allObjects())
        if (found.empty() && CultureManager::GetLocalizedObjectName(thing->fullname()) == searchEntry)
            found = thing->fullname();
    if (found.empty())
        return;
    // Reached only after a match, so an entry that finds nothing stays in the field to be
    // corrected.
    searchText->text("", engine::Notify::No);
    SetObjectID(StringManager::StringId(found));
}

} // namespace HintBook
