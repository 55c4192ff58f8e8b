/*
 * Keeps a single overlay for all scenes, counts down on it and hides it on demand. Show and Close
 * are static and both go through instance, which copies the template at the first call.
 */
#include "client/wings/lobby/ChinaSpecificCountdownOverlayController.h"

#include "client/core/text/CultureManager.h"
#include "engine/content/Templates.h"
#include "engine/scene/Runtime.h"

using Overlay = ChinaSpecificCountdownOverlayController;

Overlay& Overlay::instance()
{
    static engine::Ref<Overlay> curr;
    if (!curr)
    {
        engine::SceneObject& made = engine::Copy(*engine::Templates::Current().Get("wings/CountdownOverlay"));
        engine::Runtime::Current().KeepAcrossScenes(made);
        // The overlay is looked for among inactive objects too, since Show returns at once unless
        // it starts switched off.
        curr = made.GetInChildren<Overlay>(engine::Inactive::Include);
    }
    return *curr;
}

void Overlay::Show(int seconds, bool backgroundOn)
{
    Overlay& overlay = instance();
    // A second countdown would write into the same text as the first.
    if (overlay.object().active())
        return;
    overlay.object().active(true);
    overlay.coverImage->object().active(backgroundOn);
    overlay.RecurrsiveCountdown(seconds);
}

void Overlay::RecurrsiveCountdown(int seconds)
{
    const char* wait = "No video is available. Please wait for {0} seconds to get your reward.";
    text->text(CultureManager::Format(CultureManager::Tr::ui(wait), seconds));
    // Show(3) writes 3, 2, 1 and 0 a second apart; the 0 then stays until Close.
    if (seconds > 0)
        tweens().After(*this, 1, [this, seconds] { RecurrsiveCountdown(seconds - 1); });
}

void Overlay::Close()
{
    Overlay& overlay = instance();
    // Without this a pending step would go on counting after the overlay is hidden.
    overlay.tweens().CancelOf(overlay);
    overlay.object().active(false);
}
