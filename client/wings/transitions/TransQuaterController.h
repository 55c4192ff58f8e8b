#pragma once

#include "client/wings/transitions/OlderModel.h"
#include "client/wings/transitions/TransElementController.h"

// A way on a card. Of an object that is used, it shows with what and what comes out; of one that is made, from what.
class TransQuaterController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void Display(
        const TransitionDefinition& way, int subject, bool ingredient, const TransElementController::Clicked& clicked);

private:
    engine::Ref<TransElementController> sourceElement, resultElement;
    engine::Ref<engine::Image> leftImage, rightImage;
    engine::Sprite rightArrow, plusSign;
};
