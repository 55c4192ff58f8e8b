#pragma once

#include "client/contracts/ReactionContext.h"
#include "client/hud/speech/TypedTextController.h"

class HumanoidController;

// What people say, and their moods, in bubbles over their heads. A new line pushes the last one up; of three only two
// are seen.
class PlayerSpeechesController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields("bubble", bubble); }
    void OnCreate() override;
    void OnAfterFrame() override;

    enum class Last
    {
        PushUp,
        Replace
    };
    void Display(HumanoidController& speaker, const std::string& text, EPlayerTextType type, Last last = Last::PushUp);

private:
    struct Bubbles
    {
        engine::Ref<TypedTextController> current, previous;
    };

    void OnSaid(HumanoidController& speaker, const std::string& text);
    void OnSuspended(HumanoidController& speaker, bool suspended);
    void OnActionFailed(HumanoidController& speaker, ActionFailureReason reason);

    static void PushUp(Bubbles& bubbles);
    static void RemoveCurrent(Bubbles& bubbles);
    static void Remove(engine::Ref<TypedTextController>& bubble);
    static void Place(HumanoidController& speaker, Bubbles& bubbles);

    engine::Ref<engine::SceneObject> bubble; // template
    std::map<uint64_t, Bubbles> speeches;    // by the speaker's id
};
