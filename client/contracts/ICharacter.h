#pragma once

#include "client/contracts/IObject.h"

class HumanoidController;

// The view of a person, for those who come before its class.
struct ICharacter : virtual IObject
{
    virtual HumanoidController& controller() = 0; // itself
    virtual void SetCurrentAge(int age) = 0;
};
