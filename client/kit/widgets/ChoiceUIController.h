#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Toggle.h"

// A few buttons side by side of which one is on: template "ui/ChoiceRow".
class ChoiceUIController : public engine::Component
{
public:
    using Changed = std::function<void(int)>;

    void Show(int chosen, Changed changed); // told of by its place, from 0

    void Describe(engine::Fields& fields) override { fields("option", options); }

private:
    std::vector<engine::Ref<engine::Toggle>> options; // of one group
    std::vector<engine::Connection> listeners;
};
