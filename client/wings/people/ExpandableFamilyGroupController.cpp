/*
 * Fills a family's list with one row per frame and empties it on collapse. Display stores the ids
 * and the browser before it calls Expand, because the routine that builds the rows reads both.
 */
#include "client/wings/people/ExpandableFamilyGroupController.h"

#include "client/core/text/CultureManager.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/wings/people/PlayerBrowserUIController.h"

void ExpandableFamilyGroupController::Describe(engine::Fields& fields)
{
    fields(NAMED(playerRowPrefab, titleText, collapseButton, listRoot, collapseIndicator));
}

void ExpandableFamilyGroupController::OnCreate()
{
    Listen(collapseButton->onClick, &ExpandableFamilyGroupController::OnCollapseButtonClicked);
}

static std::string NameOr(const std::string& name)
{
    return name.empty() ? CultureManager::Tr::lineage("Nameless") : CultureManager::Literal(name);
}

void ExpandableFamilyGroupController::Display(
    PlayerBrowserUIController& owner, const std::string& familyName, std::vector<uint64_t> ids, bool expand)
{
    titleText->text(fmt::format("{} ({})", NameOr(familyName), ids.size()));
    players = std::move(ids);
    browser = &owner;
    Expand(expand);
}

void ExpandableFamilyGroupController::Expand(bool expand)
{
    // Only a change of state does any work, so asking twice for an open list doesn't build its
    // rows twice.
    if (std::exchange(expanded, expand) == expand)
        return;
    if (expand)
        expanding = Start(ExpandAll());
    else
        Collapse();
}

engine::Routine ExpandableFamilyGroupController::ExpandAll()
{
    collapseIndicator->object().angles({0, 0, -90});
    for (size_t i = 0; i < players.size(); i++)
    {
        // Rows are made over several frames, and somebody may be gone when their turn comes. Such
        // an id gets no row, though the number in the title still counts it.
        if (auto* person = Game::PlayerManager::Current().FindPlayer(players[i]))
            engine::Copy(*playerRowPrefab, listRoot.get())
                .Display(
                    *browser, players[i], NameOr(person->givenName()), person->age(), browser->isWatched(players[i]));
        co_await engine::NextFrame();
    }
}

void ExpandableFamilyGroupController::Collapse()
{
    // The routine has to stop before the rows are destroyed. Otherwise a collapse halfway through
    // would be followed by further rows in a closed list.
    expanding.Stop();
    engine::DestroyChildren(*listRoot);
    collapseIndicator->object().angles({0, 0, 0});
}
