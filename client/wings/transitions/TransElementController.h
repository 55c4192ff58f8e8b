#pragma once

#include "client/kit/thumbnails/HintBookPreviewButton.h"

// One object of a way, with its name. A click asks for the object.
class TransElementController : public engine::Component
{
public:
    using Clicked = std::function<void(int objectId)>;

    void Describe(engine::Fields& fields) override { fields(NAMED(button, descText)); }
    void Display(int objectId, const Clicked& clicked, bool eventually = false); // without `clicked` it is no button

private:
    engine::Ref<HintBookPreviewButton> button;
    engine::Ref<engine::Text> descText;
};
