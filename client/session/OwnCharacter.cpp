/*
 * Finds the player's character by its id in the registries, and the one who does the walking for
 * it.
 */
#include "client/session/OwnCharacter.h"

#include "client/contracts/IRidable.h"
#include "client/objects/registry/InstanceManager.h"
#include "client/objects/registry/PlayerManager.h"

IOwnCharacter* OwnCharacter()
{
    const auto* players = Game::PlayerManager::CurrentOrNone();
    const auto* instances = Game::InstanceManager::CurrentOrNone();
    return players && instances ? instances->Find<IOwnCharacter>(players->selfPlayerId()) : nullptr;
}

ITraveller& TravellerOf(IOwnCharacter& character)
{
    // Only a driver moves its mount. A passenger, or a driver whose parent can't be ridden, counts
    // as its own traveller.
    IObject* parent = character.isMountedAsDriver() ? character.parent() : nullptr;
    auto* mount = parent ? parent->As<Data::IRidable>() : nullptr;
    return mount ? mount->trav() : character;
}
