#pragma once

#include "client/contracts/SelectionTarget.h"
#include "client/core/actions/IAction.h"
#include "client/interaction/actions/PlayerAction.h"

// One action that the player is offered. Copy it to keep it.
struct ActionContext
{
    Game::PlayerAction actionEnum = Game::PlayerAction::None;
    std::shared_ptr<const Data::Actions::IAction> actionDefinition; // of what the catalogue of actions offers
    std::string description;                                        // translated; of a named cairn, its name
    std::string givenName, familyName;                              // that somebody is given
    uint32_t previewId = 0;                                         // of the full name whose picture stands for it
    int previewStackCount = 1;
    SelectionTarget selection;             // what it is done to
    uint64_t rawTargetId = 0;              // the portal where a spirit walk leads
    bool disabled = false;                 // shown, but it can't be done
    std::vector<ActionContext> subActions; // the portals to choose from
};
