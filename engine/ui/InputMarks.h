#pragma once

#include "engine/ui/Graphic.h"

namespace engine
{

class InputField;

// The caret, the selection and what is being composed, painted over the text of an InputField, which adds it.
class InputMarks final : public Graphic
{
public:
    InputMarks() { pointerTarget = false; }
    void Paint(Painter& painter) override;

    Ref<InputField> field;
};

} // namespace engine
