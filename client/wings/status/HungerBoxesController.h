#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

// Food as a row of boxes, one a unit that fits: filled, empty, or crossed out once there is no room for it any more.
class HungerBoxesController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnStart() override { Reset(); }

    void Display(int foodStore, int foodCapacity, int yumBonusStore);
    void Reset();

private:
    std::vector<engine::Ref<engine::Image>> boxSlots;
    engine::Sprite emptyBox, filledBox, semiErasedBox, fullErasedBox;
    engine::Ref<engine::Text> yumBonusText;
};
