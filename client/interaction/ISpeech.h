#pragma once

#include "engine/base/Standard.h"

class HumanoidController;

// What people say, over their heads.
struct ISpeech
{
    virtual ~ISpeech() = default;

    virtual void MakePlayerSayText(HumanoidController& player, const std::string& text) = 0;
};
