#pragma once

#include "engine/motion/AnimationTargets.h"
#include "engine/scene/AuthoredEvent.h"

namespace engine
{

// Plays a state machine from content/animations on its object and those below it. The game sets parameters; the
// machine chooses the clips and blends between them. All state is kept while the animator is switched off.
//     animator->SetBool("isMoving", true);
//     animator->SetTrigger("Eat");
// Whoever has the last word on a bone says it in OnAfterFrame.
class Animator : public Component
{
public:
    using Parameter = int; // none: -1

    const std::shared_ptr<const StateMachine>& machine() const { return playedMachine; }
    void machine(std::shared_ptr<const StateMachine> machine) { playedMachine = std::move(machine); }

    // Setting a parameter that the machine doesn't have changes nothing. A look-up once saves time later.
    Parameter FindParameter(std::string_view name) const
    {
        return playedMachine ? playedMachine->FindParameter(name) : -1;
    }
    bool GetBool(Parameter parameter) { return GetFloat(parameter) != 0; }
    float GetFloat(Parameter parameter);
    void SetBool(Parameter parameter, bool value) { SetFloat(parameter, value); }
    void SetFloat(Parameter parameter, float value);
    void SetTrigger(Parameter parameter) { SetFloat(parameter, 1); }

    bool GetBool(std::string_view name) { return GetBool(FindParameter(name)); }
    float GetFloat(std::string_view name) { return GetFloat(FindParameter(name)); }
    void SetBool(std::string_view name, bool value) { SetBool(FindParameter(name), value); }
    void SetFloat(std::string_view name, float value) { SetFloat(FindParameter(name), value); }
    void SetTrigger(std::string_view name) { SetTrigger(FindParameter(name)); }
    // As templates write it: "isMoving", "!isMoving" or "Speed=2".
    void Set(std::string change);

    const std::string& state(int layer = 0); // the one that plays, or is being blended to
    void Restart();                          // the current state of the first layer begins anew

    // Of the figure, against the one that the clips were made for: a child makes smaller steps.
    float size = 1;

    void Describe(Fields& fields) override
    {
        fields("machine", playedMachine);
        fields(NAMED(size));
        fields.Operation("Set", &Animator::Set);
    }
    void OnEnable() override;
    void OnDisable() override { frames.Disconnect(); }

private:
    struct Playing
    {
        const StateMachine::State* state = nullptr;
        double time = 0;   // seconds of the clip, growing through its loops
        double before = 0; // the same a frame ago: marks after it are due
        bool entered = true;
    };
    struct Layer
    {
        Playing now, last;
        float blend = 1, blendSeconds = 0;
        std::optional<AnimationValues> frozen; // where a blend was when another one began
    };

    void BeginMachine(); // when there is a new one
    void Step();
    void Advance(Layer& layer, float seconds) const;
    const StateMachine::Transition* NextTransition(const Layer& layer, const StateMachine::Layer& plan) const;
    bool IsTrigger(const StateMachine::Condition& condition) const;
    bool HasTrigger(const StateMachine::Transition& transition) const;
    bool Allows(const StateMachine::Transition& transition, const Playing& now) const;
    void Enter(Layer& layer, const StateMachine::Transition& transition, const StateMachine::State& target);
    void StartByParameter(Playing& playing) const;
    void Evaluate(const Layer& layer, AnimationValues& values);
    void Sample(const Playing& playing, AnimationValues& values) const;
    void Mix(const AnimationValues& from, AnimationValues& to, float share) const;
    const AnimationClip* ClipOf(const Playing& playing) const;
    void CollectMarks(const Playing& now);
    void RunMarks();

    std::shared_ptr<const StateMachine> playedMachine, begunMachine;
    std::vector<float> parameters;
    std::vector<Layer> layers;
    std::unique_ptr<AnimationTargets> targets;       // from the first frame on
    std::vector<std::optional<AuthoredCalls>> calls; // bound when first due
    std::vector<int> dueCalls;
    AnimationValues values, from; // kept for their memory
    Connection frames;
};

} // namespace engine
