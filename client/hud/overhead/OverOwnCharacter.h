#pragma once

#include "engine/ui/Element.h"

// Keeps its element over the own character, wherever that goes.
class OverOwnCharacter : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(offset)); }
    void OnAfterFrame() override;

private:
    engine::Vector3 offset{0, 2, 0}; // from the character's feet, in tiles
};
