#pragma once

#include "client/contracts/SelectionTarget.h"
#include "engine/scene/Component.h"

class GameInputEventHandler;

// Knows what lies under the resting or moving pointer, or has its name there, and lights it up together with what is
// selected. It stands on the object of the GameInputEventHandler, by whose rules it looks.
class PointerTarget : public engine::Component
{
public:
    engine::Event<const SelectionTarget&>
        changed; // another thing or tile, or nothing: the pointer is over the interface

    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override;

    const SelectionTarget& current() const { return target; }

private:
    void Follow(const SelectionTarget& value);
    void LightUp();

    engine::Ref<GameInputEventHandler> input;
    SelectionTarget target;
    std::array<engine::Lease<IObject>, 2> lit; // the target and what is selected
    engine::Vector2 seenPointer{-1, -1};
    double nextLook = 0;
};
