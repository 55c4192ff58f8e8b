#pragma once

#include "client/contracts/SelectionTarget.h"
#include "client/core/actions/IActionProvider.h"
#include "client/objects/people/HumanoidController.h"

class GenericHolderController;
namespace Data
{
struct IContainer;
}
namespace Game::Services
{
struct IPlayerService;
struct ITribeService;
} // namespace Game::Services

// Who could do something with what: all that the rules for offered actions look at. It holds for one call.
struct Situation
{
    HumanoidController& actor;
    const SelectionTarget& selection;                       // as the player pointed at it
    IObject* target = nullptr;                              // what the actions are done to; none on a bare tile
    const Game::IActionProvider* actions = nullptr;         // none before the server has told the catalogue
    const Game::Services::ITribeService* tribe = nullptr;   // may be none
    const Game::Services::IPlayerService* player = nullptr; // may be none

    IObject* mainHand() const { return actor.heldObject(); }
    IObject* offHand() const { return actor.heldObjectBackHand(); }
    IObject* held() const { return mainHand() ? mainHand() : offHand(); }
};

// What an object is besides: none for what it isn't, and for no object.
template <typename T>
T* As(IObject* object)
{
    return object ? object->As<T>() : nullptr;
}

// What a loaded holder carries; none for an empty one and for whatever is no holder.
IObject* LoadOf(IObject* holder);
// What lies first in a container; likewise.
IObject* ContentOf(IObject* container);
