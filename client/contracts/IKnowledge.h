#pragma once

#include "engine/base/Standard.h"

// What the player's tribe has learnt so far. It grows in the course of a game.
struct IKnowledge
{
    virtual ~IKnowledge() = default;

    // The id is that of a full name or of a category. A category is known as soon as one of its members is.
    virtual bool HasKnowledgeOf(uint32_t productId) const = 0;
};
