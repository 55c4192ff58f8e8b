#pragma once

#include "engine/ui/Control.h"

namespace engine
{

// Does something when it is clicked, or when enter is pressed while it is selected.
//     <Button clicked="../panel Hide" pressedSprite="ui/button_pressed"/>
class Button : public Control, public virtual IPointerClick, public virtual ISubmit
{
public:
    void Describe(Fields& fields) override;

    AuthoredEvent<> clicked;
    Ref<Element> content;   // what lies on the button, and moves with it
    float pressedDepth = 0; // by so much when it is pressed
    void Click();           // as if the player did it, if he could

    void OnPointerClick(const Pointer& pointer) override;
    void OnSubmit() override { Click(); }

protected:
    void OnStateChanged() override;
};

} // namespace engine
