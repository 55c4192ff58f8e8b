/*
 * Counts frames and unscaled time, and about twice a second replaces the shown text with the
 * averages of that stretch, so that the figures stay readable.
 */
#include "engine/play/Overlay.h"

#include "engine/content/Templates.h"
#include "engine/draw/Graphics.h"
#include "engine/ui/Text.h"

namespace engine
{

// Each call makes another copy of the template, so the caller keeps the result to show and hide
// it.
Overlay& Overlay::Show()
{
    SceneObject& shown = Copy(*Templates::Current().Get("ui/Overlay"));
    Runtime::Current().KeepAcrossScenes(shown);
    return *shown.Get<Overlay>();
}

void Overlay::Describe(Fields& fields) { fields(NAMED(text)); }

// Only what passes in sight is measured.
void Overlay::OnEnable()
{
    since = clock().unscaledTime();
    frames = 0;
}

void Overlay::OnFrame()
{
    frames++;
    double passed = clock().unscaledTime() - since;
    if (passed < 0.5)
        return;
    // 30 frames in 0.5 seconds give 0.5 / 30 * 1000 = 16.7 ms a frame and 30 / 0.5 = 60 frames a
    // second.
    std::string shown = fmt::format(
        "{:.1f} ms a frame\n{:.0f} frames a second\n{} draw calls\n{} objects\n{} listeners", passed / frames * 1000,
        frames / passed, Graphics::drawCallsLastFrame(), Runtime::Current().liveObjects(), ListenerEntry::live);
    for (auto& [name, value] : lines)
        shown += fmt::format("\n{} {}", name, value());
    text->text(shown);
    since = clock().unscaledTime();
    frames = 0;
}

} // namespace engine
