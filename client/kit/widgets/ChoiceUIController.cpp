/*
 * Sets the toggles without telling anybody, then reports later changes by place; dropping the old
 * listeners first lets Show be called again.
 */
#include "client/kit/widgets/ChoiceUIController.h"

void ChoiceUIController::Show(int chosen, Changed changed)
{
    listeners.clear();
    for (int i = 0; i < int(options.size()); i++)
    {
        options[size_t(i)]->isOn(i == chosen, engine::Notify::No);
        listeners.push_back(options[size_t(i)]->changed.Add(
            [i, changed](bool on)
            {
                // The toggle that goes off reports as well, and is ignored.
                if (on)
                    changed(i);
            }));
    }
}
