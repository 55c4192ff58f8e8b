#pragma once

#include "engine/scene/Component.h"

namespace engine
{

class Toggle;

// Sees to it that one of its toggles is on, never two.
class ToggleGroup final : public Component
{
public:
    void Describe(Fields& fields) override { fields(NAMED(allowNone)); }

    bool allowNone = false; // a click can switch the last one off
    Toggle* current() const;
    const std::vector<Toggle*>& toggles() const { return members; } // the active ones

private:
    friend class Toggle;
    std::vector<Toggle*> members;
};

} // namespace engine
