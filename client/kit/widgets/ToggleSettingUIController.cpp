/*
 * Sets the switch silently, then passes later changes on to `changed`.
 */
#include "client/kit/widgets/ToggleSettingUIController.h"

void ToggleSettingUIController::Show(bool enable, Changed changed)
{
    toggle->isOn(enable, engine::Notify::No);
    listener = toggle->changed.Add(std::move(changed));
}
