/*
 * Keeps at most one bubble for the character it is attached to, and follows the head with it after
 * each frame.
 */
#pragma once

#include "client/customanim/playback/ICustomAnimSpeaker.h"
#include "client/hud/speech/TypedTextController.h"

class DeprecatedObjectController;

// Shows in a bubble over its character's head what an animation lets it say.
class SpeechOverHead : public engine::Component, public virtual ICustomAnimSpeaker
{
public:
    void Describe(engine::Fields& fields) override { fields("bubble", bubbleTemplate); }
    void Say(const std::string& text, const engine::Color& color, int sizeLevel) override;
    void Hush();
    void OnAfterFrame() override;
    // The bubble hangs on a canvas, not on the character, so it wouldn't vanish with it.
    void OnDisable() override { Hush(); }

    static float DurationOf(std::string_view text); // seconds
    // Needs a camera in the scene.
    static void Place(TypedTextController& bubble, const DeprecatedObjectController& speaker);

private:
    engine::Ref<engine::SceneObject> bubbleTemplate;
    engine::Ref<TypedTextController> bubble;
};
