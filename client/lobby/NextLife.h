#pragma once

#include "engine/scene/Component.h"

// Begins the next life, from the scenes that follow the end of one: <Button clicked=".. Begin"/>
class NextLife final : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields.Operation("Begin", &NextLife::Begin); }
    void Begin() { enterGame(); }

    static inline std::function<void()> enterGame;
};
