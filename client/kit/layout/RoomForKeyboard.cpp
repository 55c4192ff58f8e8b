/*
 * Compares the window with the height of the screen keyboard after each frame and shifts it by the
 * change in lift. The current lift is taken out of the measurements, so the result doesn't feed on
 * itself from frame to frame.
 */
#include "client/kit/layout/RoomForKeyboard.h"

#include "engine/draw/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Ui.h"

void RoomForKeyboard::OnAfterFrame()
{
    const float wanted = WantedLift();
    if (wanted == lift)
        return;
    engine::Element& window = *Get<engine::Element>();
    // Only the difference is added: from a lift of 30 to 50 the window rises by 20, and offsets
    // set by others are kept.
    window.offset(window.offset() + engine::Vector2(0, wanted - std::exchange(lift, wanted)));
}

float RoomForKeyboard::WantedLift() const
{
    constexpr float margin = 8;
    const int covered = engine::Ui::Current().input.screenKeyboardHeight;
    if (covered <= 0)
        return 0;
    const engine::Element* field = nullptr;
    object().ForEach<engine::InputField>(engine::Inactive::Leave,
        [&](engine::InputField& one)
        {
            if (one.editing())
                field = one.Get<engine::Element>();
        });
    if (!field)
        return lift; // a button that is being tapped stays where it is

    const float pixels = object().GetInParents<engine::Canvas>()->root().pixelsPerUnit();
    auto height = [&](const engine::Element& element, engine::Vector2 corner)
    { return engine::Canvas::LocalToScreen(element, corner).y / pixels - lift; };
    const engine::Element& window = *Get<engine::Element>();
    const float needed = float(covered) / pixels + margin - height(window, window.rectangle().min),
                room = engine::Screen::size().y / pixels - margin - height(*field, field->rectangle().max);
    // If the window needs 200 but the field has only 150 left above it, the lift is 150. A window
    // already clear of the keyboard needs less than 0 and stays.
    return std::max(0.f, std::min(needed, room));
}
