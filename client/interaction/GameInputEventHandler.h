#pragma once

#include "client/interaction/BaseInputEventHandler.h"

// What a click or a tap does in the world. Walking is with WalkInput, the zoom with ZoomInput.
class GameInputEventHandler : public BaseInputEventHandler
{
public:
    void OnCreate() override;

private:
    void default_action(const Context& context);
};
