/*
 * Plays a state machine: each layer runs one state, perhaps blended with the one before, and the
 * values go to the object's targets. In Step a layer advances, collects the marks it passed, takes
 * at most one transition and lays its values over those of earlier layers, beginning with the
 * rest. Used triggers are cleared after the last layer, and the marks' calls run at the very end,
 * since they may change the animator itself. Parameters are read and set through BeginMachine, so
 * the game can use them before the first Step.
 */
#include "engine/motion/Animator.h"

#include "engine/motion/WarnOnce.h"
#include "engine/scene/Runtime.h"

namespace engine
{

// Marks a trigger that a transition has taken. It is not 0, so later layers in the same step still
// see it as set. Clearing also checks the kind, because an ordinary number may well be 2.
static constexpr float usedTrigger = 2;

void Animator::OnEnable() { frames = Runtime::Current().animate.Add(this, &Animator::Step); }

void Animator::BeginMachine()
{
    // Everything below is rebuilt just when the machine has changed. The targets are left empty
    // for Step, which binds them.
    if (begunMachine == playedMachine)
        return;
    begunMachine = playedMachine;
    targets.reset();
    calls.clear();
    parameters.clear();
    layers.clear();
    if (!begunMachine)
        return;
    for (const StateMachine::Parameter& parameter : begunMachine->parameters)
        parameters.push_back(parameter.value);
    // Each layer begins in the first state of its plan.
    for (const StateMachine::Layer& layer : begunMachine->layers)
        layers.push_back({{&layer.states.front()}});
    calls.resize(begunMachine->calls.size());
}

float Animator::GetFloat(Parameter parameter)
{
    BeginMachine();
    // A negative parameter reads as 0, and SetFloat ignores it.
    return parameter >= 0 ? parameters[parameter] : 0;
}

void Animator::SetFloat(Parameter parameter, float value)
{
    BeginMachine();
    if (parameter >= 0)
        parameters[parameter] = value;
}

void Animator::Set(std::string change)
{
    // Takes "speed=1.5" for a number, "!ready" for false and "ready" for true. What can't be read
    // as a number after the sign becomes 0.
    size_t sign = change.find('=');
    if (sign != change.npos)
        SetFloat(Trim(std::string_view(change).substr(0, sign)),
            ParseFloat(Trim(std::string_view(change).substr(sign + 1))).value_or(0));
    else if (change.starts_with('!'))
        SetBool(change.substr(1), false);
    else
        SetBool(change, true);
}

const std::string& Animator::state(int layer)
{
    static const std::string none;
    BeginMachine();
    return layer < int(layers.size()) ? layers[layer].now.state->name : none;
}

void Animator::Restart()
{
    BeginMachine();
    // Only the first layer starts over, and a blend under way there goes on.
    if (!layers.empty())
        layers[0].now = {layers[0].now.state};
}

void Animator::Step()
{
    BeginMachine();
    if (!begunMachine)
        return;
    if (!targets)
    {
        targets = std::make_unique<AnimationTargets>(object(), *begunMachine, size);
        for (Layer& layer : layers) // only now, as the game has set the parameters meanwhile
            StartByParameter(layer.now);
    }

    // Starting from the rest each time lets channels that no clip sets any more go back to it.
    values = targets->rest();
    for (size_t i = 0; i < layers.size(); i++)
    {
        Layer& layer = layers[i];
        const StateMachine::Layer& plan = begunMachine->layers[i];
        Advance(layer, clock().delta());
        // This comes before the transition, so a mark at the end of a clip is still called when
        // the same step leaves the state.
        CollectMarks(layer.now);
        if (auto* transition = NextTransition(layer, plan))
            Enter(layer, *transition, plan.states[transition->target]);
        Evaluate(layer, values);
    }
    // Only now, so that several layers can follow one trigger.
    for (size_t i = 0; i < parameters.size(); i++)
        if (parameters[i] == usedTrigger && begunMachine->parameters[i].kind == StateMachine::ParameterKind::Trigger)
            parameters[i] = 0;
    targets->Apply(values);
    RunMarks();
}

const AnimationClip* Animator::ClipOf(const Playing& playing) const
{
    // There is no clip for a layer's last state before its first transition, nor for a state that
    // plays none.
    return playing.state && playing.state->clip >= 0 ? &begunMachine->clips[playing.state->clip] : nullptr;
}

// --- From state to state

void Animator::Advance(Layer& layer, float seconds) const
{
    // The state that was left moves on too, so it doesn't stop while it fades out.
    for (Playing* playing : {&layer.now, &layer.last})
        if (const StateMachine::State* state = playing->state)
        {
            float speed = state->speed * (state->speedParameter >= 0 ? parameters[state->speedParameter] : 1);
            // A mark that lies just where the clip begins is due, too.
            playing->before = playing->time - (std::exchange(playing->entered, false) ? 1e-6 : 0);
            playing->time += seconds * speed;
        }
    // A blend of 0.25 seconds gains 0.2 in a step of 0.05. Without a duration it is complete at
    // once.
    layer.blend = layer.blendSeconds > 0 ? std::min(1.0f, layer.blend + seconds / layer.blendSeconds) : 1;
}

const StateMachine::Transition* Animator::NextTransition(const Layer& layer, const StateMachine::Layer& plan) const
{
    // The first that holds decides, also for staying; a trigger begins its state anew.
    for (const StateMachine::Transition& transition : plan.fromAny)
        if (Allows(transition, layer.now))
        {
            // Without this a condition that stays true would restart its own state in every step.
            // When it means staying, the search ends here and the state's own transitions get
            // their turn.
            if (&plan.states[transition.target] != layer.now.state || HasTrigger(transition))
                return &transition;
            break;
        }
    for (const StateMachine::Transition& transition : layer.now.state->transitions)
        if (Allows(transition, layer.now))
            return &transition;
    return nullptr;
}

bool Animator::IsTrigger(const StateMachine::Condition& condition) const
{
    return begunMachine->parameters[condition.parameter].kind == StateMachine::ParameterKind::Trigger;
}

bool Animator::HasTrigger(const StateMachine::Transition& transition) const
{
    return std::any_of(transition.conditions.begin(), transition.conditions.end(),
        [&](const StateMachine::Condition& condition) { return IsTrigger(condition); });
}

bool Animator::Allows(const StateMachine::Transition& transition, const Playing& now) const
{
    const AnimationClip* clip = ClipOf(now);
    // The limit is a share of the clip, or seconds where there is none: 0.9 of a clip of 2 seconds
    // waits until 1.8. The time keeps growing over the rounds of a loop, so 1.5 means one and a
    // half rounds.
    if (transition.after && now.time < *transition.after * (clip ? clip->length : 1))
        return false;
    // Without conditions this is true, so such a transition is taken as soon as its time has come.
    return std::all_of(transition.conditions.begin(), transition.conditions.end(),
        [&](const StateMachine::Condition& condition)
        {
            float value = parameters[condition.parameter];
            switch (condition.test)
            {
                case StateMachine::Condition::Test::Set: return value != 0;
                case StateMachine::Condition::Test::Unset: return value == 0;
                case StateMachine::Condition::Test::Above: return value > condition.value;
                case StateMachine::Condition::Test::Below: return value < condition.value;
            }
            return false;
        });
}

void Animator::Enter(Layer& layer, const StateMachine::Transition& transition, const StateMachine::State& target)
{
    for (const StateMachine::Condition& condition : transition.conditions)
        if (IsTrigger(condition))
            parameters[condition.parameter] = usedTrigger;

    // A blend that is cut short stands still where it was, and the new one leads away from there.
    std::optional<AnimationValues> frozen;
    // This has to happen before the layer changes below, as Evaluate needs the old states. At this
    // point values holds the rest and the layers before this one, just as the old blend would have
    // found them.
    if (layer.blend < 1 && transition.blend > 0)
    {
        frozen = values;
        Evaluate(layer, *frozen);
    }
    // This also drops an older frozen blend when the new one needs none.
    layer.frozen = std::move(frozen);
    layer.last = layer.now;
    layer.blendSeconds = transition.blend;
    layer.blend = transition.blend > 0 ? 0 : 1;

    layer.now = {&target};
    StartByParameter(layer.now);
    const AnimationClip *clip = ClipOf(layer.now), *lastClip = ClipOf(layer.last);
    // Carries the share of the clip over: 0.5 in a clip of 1 second becomes 0.75 in one of 1.5. It
    // replaces the time from the start parameter.
    if (clip && lastClip && transition.keepsPlace)
        layer.now.time = lastClip->Place(layer.last.time) / lastClip->length * clip->length;
}

void Animator::StartByParameter(Playing& playing) const
{
    if (const AnimationClip* clip = ClipOf(playing); clip && playing.state->startParameter >= 0)
        playing.time = parameters[playing.state->startParameter] * clip->length;
}

// --- What the clips say

void Animator::Evaluate(const Layer& layer, AnimationValues& values)
{
    bool blending = layer.blend < 1;
    if (blending)
    {
        // Both sides begin with the values of the earlier layers, so a channel that only one of
        // the states sets blends with what lies below.
        from = layer.frozen ? *layer.frozen : values;
        if (!layer.frozen)
            Sample(layer.last, from);
    }
    Sample(layer.now, values);
    // Eases the blend in and out: 0.25 becomes about 0.16, 0.5 stays, and both ends keep their
    // value.
    if (blending)
        Mix(from, values, layer.blend * layer.blend * (3 - 2 * layer.blend));
}

void Animator::Sample(const Playing& playing, AnimationValues& values) const
{
    const AnimationClip* clip = ClipOf(playing);
    if (!clip)
        return;
    float place = clip->Place(playing.time);
    for (const AnimationClip::Track& track : clip->tracks)
        values.numbers[track.channel] = track.curve.Evaluate(place);
    // An empty text stands for the rest, even where an earlier layer has set something else.
    for (const AnimationClip::TextTrack& track : clip->texts)
        if (const std::string& text = track.At(place); !text.empty())
            values.texts[track.channel] = &text;
        else
            values.texts[track.channel] = targets->rest().texts[track.channel];
}

void Animator::Mix(const AnimationValues& from, AnimationValues& to, float share) const
{
    for (size_t i = 0; i < to.numbers.size(); i++)
    {
        float way = to.numbers[i] - from.numbers[i];
        // Takes the shorter way round: from 350 to 10 the difference of -340 becomes 20, so
        // halfway is 360 rather than 180.
        if (targets->isAngle(int(i)))
            way = std::remainder(way, 360.0f);
        to.numbers[i] = from.numbers[i] + way * share;
        // Texts can't be mixed, so they change over at the middle of the blend.
        if (share < 0.5f)
            to.texts[i] = from.texts[i];
    }
}

// --- Marks

void Animator::CollectMarks(const Playing& now)
{
    const AnimationClip* clip = ClipOf(now);
    if (!clip)
        return;
    // Counts how often a mark has been reached. In a loop of 1 second with a mark at 0.25, time
    // 1.2 gives 0 and 1.3 gives 1, so that step calls it. Without a loop it goes from 0 to 1 once.
    auto passed = [&](float mark, double time)
    { return clip->loops ? std::floor((time - mark) / clip->length) : double(time >= mark); };
    // A step that spans several rounds still adds the mark a single time.
    for (const AnimationClip::Mark& mark : clip->marks)
        if (passed(mark.time, now.time) > passed(mark.time, now.before))
            dueCalls.push_back(mark.call);
}

// A call may switch this animator off, give it another machine or destroy it.
void Animator::RunMarks()
{
    auto machine = begunMachine;
    // The numbers in dueCalls belong to this machine's list of calls, so the loop ends once
    // another one has begun.
    for (size_t i = 0; i < dueCalls.size() && begunMachine == machine && alive(); i++)
    {
        const std::string& text = machine->calls[dueCalls[i]];
        std::optional<AuthoredCalls>& bound = calls[dueCalls[i]];
        // Binding happens at the first use. A failed one stays in place as well, so it is neither
        // tried nor reported at each mark.
        if (!bound)
            if (std::string fault = bound.emplace().Bind(*this, text); !fault.empty())
                WarnOnce(fmt::format("Animation '{}' can't call '{}': {}", machine->name, text, fault));
        try
        {
            // A copy runs, because the call may lead to BeginMachine, which clears the list that
            // holds the bound one.
            if (bound->count() > 0)
                AuthoredCalls(*bound).Run();
        }
        catch (const std::exception& failure)
        {
            // A call that fails is logged here, so the remaining marks still get their turn.
            Log::Error("Animation '{}' called '{}', which failed: {}", machine->name, text, failure.what());
        }
    }
    dueCalls.clear();
}

} // namespace engine
