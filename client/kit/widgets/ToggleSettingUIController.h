#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Toggle.h"

// A switch with its title, which the template says: "ui/SwitchRow".
class ToggleSettingUIController : public engine::Component
{
public:
    using Changed = std::function<void(bool)>;

    void Show(bool enable, Changed changed);

    void Describe(engine::Fields& fields) override { fields(NAMED(toggle)); }

private:
    engine::Ref<engine::Toggle> toggle;
    engine::Connection listener;
};
