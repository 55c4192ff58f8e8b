/*
 * Say replaces the old bubble with a copy of the template on the rearmost canvas, and OnAfterFrame
 * moves it along with the head until its time is up. Placing goes from the world to the screen,
 * then pushes the bubble back inside the edges.
 */
#include "client/customanim/editor/SpeechOverHead.h"

#include "client/puppet/DeprecatedObjectController.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Runtime.h"
#include "engine/text/Utf16.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"

using engine::Canvas;
using engine::Vector3;

// Whole numbers are divided here: 12 UTF-16 units give 2 + 3 = 5 seconds, and fewer than 5 give 3.
float SpeechOverHead::DurationOf(std::string_view text) { return float(engine::Utf16Length(text) / 5 + 3); }

void SpeechOverHead::Say(const std::string& text, const engine::Color& color, int sizeLevel)
{
    // The old bubble goes even if the new text is empty, so saying nothing silences the character.
    Hush();
    if (text.empty() || Canvas::FromBack().empty())
        return;
    engine::SceneObject& shown = engine::Copy(*bubbleTemplate, &Canvas::FromBack().front()->object());
    shown.siblingIndex(0); // behind what one uses
    bubble = shown.Get<TypedTextController>();
    bubble->SetText(text, DurationOf(text), color, sizeLevel);
    engine::Layout::Run();                              // where it fits depends on its size
    Place(*bubble, *Get<DeprecatedObjectController>()); // it can be drawn before its turn comes
}

void SpeechOverHead::Hush()
{
    if (bubble)
        engine::Destroy(&bubble->object());
}

void SpeechOverHead::OnAfterFrame()
{
    if (!bubble)
        return;
    if (bubble->isDue())
        return Hush();
    Place(*bubble, *Get<DeprecatedObjectController>());
}

void SpeechOverHead::Place(TypedTextController& bubble, const DeprecatedObjectController& speaker)
{
    // The absolute value keeps the bubble on the head's side when the scale is negative.
    float height = 0.58f * std::abs(speaker.visualRoot().worldScale().y); // of the head, with what it wears
    Vector3 neck = speaker.currentHead().worldPosition(), up = speaker.visualRoot().worldRotation() * Vector3(0, 1, 0);
    auto* camera = engine::Runtime::Current().Find<engine::Camera>();
    Canvas::MoveTo(bubble.rect(), engine::Vector2(camera->WorldToScreen(neck + up * height)));
    Canvas::KeepOnScreen(bubble.rect(), bubble.rect().rectangle());
}
