#pragma once

#include "engine/motion/Curve.h"

namespace engine
{

// What an animation file can set: one number or one text below the object that plays it.
struct AnimationChannel
{
    std::string path;  // from the animator's object; "." is that object
    std::string field; // "position", "angles", "scale", "active", or a described field: "SpriteRenderer.color"
    int part = 0;      // which number of a vector or colour

    bool operator==(const AnimationChannel&) const = default;
};

// A stretch of movement: curves and texts over time, and calls at marked times.
struct AnimationClip
{
    struct Track
    {
        int channel; // of the state machine
        Curve curve;
    };
    struct TextTrack
    {
        int channel;
        std::vector<std::pair<float, std::string>> keys; // by time; each holds until the next
        const std::string& At(float time) const;         // an empty one stands for the text at rest
    };
    struct Mark
    {
        float time;
        int call; // of the state machine
    };

    std::string name;
    float length = 1;
    bool loops = false;
    std::vector<Track> tracks;
    std::vector<TextTrack> texts;
    std::vector<Mark> marks; // by time

    float Place(double time) const; // where in the clip that time lies
};

// How an Animator decides what plays, as content/animations describes it: parameters that the game sets, and
// layers of states that follow from them. Shared by all animators that play it.
struct StateMachine
{
    enum class ParameterKind
    {
        Bool,
        Float,
        Trigger // set once, unset by the transition that it causes
    };
    struct Parameter
    {
        std::string name;
        ParameterKind kind = ParameterKind::Bool;
        float value = 0; // at first
    };
    struct Condition
    {
        enum class Test
        {
            Set,
            Unset,
            Above,
            Below
        };
        int parameter;
        Test test = Test::Set;
        float value = 0;
    };
    struct Transition
    {
        int target = 0; // state of the same layer
        std::vector<Condition> conditions;
        float blend = 0;            // seconds
        std::optional<float> after; // so many lengths of the clip must have passed
        bool keepsPlace = false;    // the new clip begins as far into itself as the old one is
    };
    struct State
    {
        std::string name;
        int clip = -1; // none: the layers below show through
        float speed = 1;
        int speedParameter = -1, startParameter = -1;
        std::vector<Transition> transitions;
    };
    struct Layer
    {
        std::string name;
        std::vector<State> states; // the first one is the first to play
        std::vector<Transition> fromAny;
    };

    std::string name;
    std::vector<Parameter> parameters;
    std::vector<AnimationClip> clips;
    std::vector<AnimationChannel> channels; // all that the clips set, texts included
    std::vector<std::string> calls;         // of the marks
    std::vector<Layer> layers;

    int FindParameter(std::string_view name) const; // -1 for none

    // The one of that name in content/animations, loaded once; none when it is missing or damaged beyond use.
    static std::shared_ptr<const StateMachine> Load(std::string_view name);
};

// Reads the XML of content/animations. Every fault is logged with its place, and only the faulty part is left
// out; without a single state the answer is none.
std::shared_ptr<const StateMachine> ReadStateMachine(std::string name, std::string_view xml);

template <>
struct FieldText<std::shared_ptr<const StateMachine>>
{
    static bool Read(std::string_view text, std::shared_ptr<const StateMachine>& value)
    {
        value = text.empty() ? nullptr : StateMachine::Load(text);
        return value || text.empty();
    }
    static std::string Write(const std::shared_ptr<const StateMachine>& value) { return value ? value->name : ""; }
};

} // namespace engine
