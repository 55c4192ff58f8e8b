#pragma once

#include "client/contracts/IObject.h"
#include "client/contracts/ITraveller.h"

// The view of a character as the commands of its player see it.
struct IOwnCharacter : virtual IObject, virtual ITraveller
{
    virtual bool isDead() const = 0;
    virtual bool isMountedAsDriver() const = 0;
    virtual bool isMountedAsPassenger() const = 0;
    virtual bool isHeldByOther() const = 0; // carried by another character

    // Shows it at work, for each frame that an action takes and once more when it is done.
    virtual void selfPerformedAction(bool lastInSequence) = 0;
    virtual void AdjustFacingDirection(uint64_t targetId) = 0; // towards an object or a tile
};
