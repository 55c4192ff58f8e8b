#pragma once

#include "client/contracts/ReactionContext.h"
#include "client/hud/speech/TypedTextController.h"
#include "client/interaction/ISpeech.h"

// What people say, and their moods, in bubbles over their heads. A new line pushes the last one up; of three only two
// are seen.
class PlayerSpeechesController : public engine::Component, public virtual ISpeech
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(bubble)); }
    void OnCreate() override;
    void OnAfterFrame() override;

    static constexpr int defaultInputCharacterLimit = 50; // in 16-bit units
    void HandlePlayerTypedText(const std::string& text);  // filters it and says it
    void MakePlayerSayText(HumanoidController& speaker, const std::string& text) override;

private:
    struct Bubbles
    {
        engine::Ref<TypedTextController> current, previous;
    };

    void Display(HumanoidController& speaker, const std::string& text, EPlayerTextType type);
    void OnSuspended(HumanoidController& speaker, bool suspended);
    void OnActionFailed(HumanoidController& speaker, ActionFailureReason reason);

    static void PushUp(Bubbles& bubbles);
    static void RemoveCurrent(Bubbles& bubbles);
    static void Remove(engine::Ref<TypedTextController>& bubble);
    static void Place(HumanoidController& speaker, Bubbles& bubbles);

    engine::Ref<engine::SceneObject> bubble; // template
    std::map<uint64_t, Bubbles> speeches;    // by the speaker's id
};
