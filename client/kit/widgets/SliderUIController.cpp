/*
 * Fills the row without reporting the level that is set here; what `changed` hears of is the later
 * changes.
 */
#include "client/kit/widgets/SliderUIController.h"

void SliderUIController::Describe(engine::Fields& fields) { fields(NAMED(sliderUI, titleUI)); }

void SliderUIController::Show(float level, const std::string& title, Changed changed)
{
    titleUI->text(title);
    sliderUI->value(level, engine::Notify::No);
    listener = sliderUI->changed.Add(std::move(changed));
}
