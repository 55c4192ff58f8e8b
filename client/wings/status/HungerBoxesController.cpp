/*
 * Shows food as a row of boxes, along with a bonus. What a box shows depends on earlier calls,
 * because Display uses the active state of each box as its memory; Reset hides the boxes and so
 * clears that memory.
 */
#include "client/wings/status/HungerBoxesController.h"

void HungerBoxesController::Describe(engine::Fields& fields)
{
    fields("box", boxSlots);
    fields(NAMED(emptyBox, filledBox, semiErasedBox, fullErasedBox, yumBonusText));
}

void HungerBoxesController::Display(int foodStore, int foodCapacity, int yumBonusStore)
{
    for (int i = 0; i < int(boxSlots.size()); i++)
    {
        engine::Image& box = *boxSlots[i];
        // Read before the box is activated below. If room shrinks from 5 to 4, box 4 was shown and
        // gets crossed out, while a box 5 that never appeared stays hidden.
        bool shown = box.object().active(), fits = i < foodCapacity;
        if (fits)
        {
            // One that appears is empty at first; one that has been filled before shows its old outline.
            box.sprite(i < foodStore ? filledBox : shown ? semiErasedBox : emptyBox);
            box.object().active(true);
        }
        else if (shown)
            box.sprite(fullErasedBox);
    }
    yumBonusText->text(fmt::format("+{}", yumBonusStore));
    yumBonusText->object().active(yumBonusStore > 0);
}

void HungerBoxesController::Reset()
{
    for (auto& box : boxSlots)
        box->object().active(false);
    yumBonusText->object().active(false);
}
