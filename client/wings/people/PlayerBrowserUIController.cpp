/*
 * Builds a list of the living, grouped by family name, and remembers the id of the one who is
 * watched. Display clears and rebuilds the whole list from the InstanceManager, while SelectPlayer
 * only changes the marks on rows that exist and tells listeners of the pick. Closing and
 * rebuilding leave the watched id alone.
 */
#include "client/wings/people/PlayerBrowserUIController.h"

#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/InstanceManager.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/wings/people/NameOrder.h"

using Game::PlayerManager;

void PlayerBrowserUIController::Describe(engine::Fields& fields)
{
    fields(NAMED(familyGroupPrefab, closeButton, listRoot));
    fields.Operation("Display", &PlayerBrowserUIController::Display);
}

void PlayerBrowserUIController::OnCreate() { Listen(closeButton->onClick, &PlayerBrowserUIController::Close); }

void PlayerBrowserUIController::Display()
{
    // Close empties the list but also switches the object off, so it has to come before the
    // activation.
    Close();
    object().active(true);
    // Both levels are sorted by NameOrder. The inner one is a multimap, so two people with the
    // same full name both stay in the list.
    std::map<std::string, std::multimap<std::string, uint64_t, NameOrder>, NameOrder> families;
    Game::InstanceManager::Current().ForEach<HumanoidController>(
        [&](HumanoidController& person)
        {
            if (!person.isDead())
                families[person.familyName()].emplace(person.givenName(), person.instanceId());
        });
    for (auto& [name, people] : families)
    {
        std::vector<uint64_t> ids;
        for (auto& [givenName, id] : people)
            ids.push_back(id);
        engine::Copy(*familyGroupPrefab, listRoot.get()).Display(*this, name, std::move(ids), /*expanded*/ false);
    }
}

void PlayerBrowserUIController::Close()
{
    engine::DestroyChildren(*listRoot);
    object().active(false);
}

void PlayerBrowserUIController::SelectPlayer(uint64_t playerId, bool watched)
{
    // 0 stands for nobody: passing a person as already watched lets go of them instead of choosing
    // them again.
    watchedPlayer = watched ? 0 : playerId;
    // Inactive rows are visited too, so a row that is hidden now has the right mark once it is
    // shown.
    listRoot->ForEach<IndividualPlayerRowController>(engine::Inactive::Include,
        [&](IndividualPlayerRowController& row) { row.ShowWatched(isWatched(row.playerId())); });
    if (HumanoidController* person = PlayerManager::Current().FindPlayer(watchedPlayer))
        observeTargetPicked(*person);
}
