/*
 * Builds a StateMachine from XML in one pass over the parameters, then the clips, then the layers.
 * Names in the file become indices into the machine's vectors, so what is referred to has to be
 * read before what refers to it. The methods of Reader append to the one machine that it holds; on
 * a fault they log it and return before appending the faulty item, or go on with a default.
 * ReadStateMachine owns the parsed document for the whole reading, since the texts in between are
 * views into it.
 */
#include "engine/base/Log.h"
#include "engine/motion/StateMachine.h"

#include <pugixml.hpp>

namespace engine
{

namespace
{

using Node = pugi::xml_node;

// A missing attribute gives an empty text, the same as an empty one. The view is valid as long as
// the document lives, so what the machine keeps must be copied into strings.
std::string_view Text(const Node& node, const char* attribute) { return node.attribute(attribute).value(); }

// The first item of that name wins, so a second clip with the same name can't be reached by a
// state.
template <typename Items>
int IndexOf(const Items& items, std::string_view name)
{
    auto found = std::find_if(items.begin(), items.end(), [&](auto& item) { return item.name == name; });
    return found == items.end() ? -1 : int(found - items.begin());
}

class Reader
{
public:
    Reader(StateMachine& machine) : machine(machine) {}

    void Read(const Node& root)
    {
        // Layers come last because their states look up clips and parameters by index. The order
        // of the three kinds in the file doesn't matter.
        for (const Node& node : root.children("parameter"))
            ReadParameter(node);
        for (const Node& node : root.children("clip"))
            ReadClip(node);
        for (const Node& node : root.children("layer"))
            ReadLayer(node);
    }

private:
    void ReadParameter(const Node& node);
    void ReadClip(const Node& node);
    void ReadTrack(AnimationClip& clip, const Node& node);
    void ReadMark(AnimationClip& clip, const Node& node);
    void ReadLayer(const Node& node);
    void ReadState(StateMachine::State& state, const Node& node);
    void ReadTransition(const StateMachine::Layer& layer, std::vector<StateMachine::Transition>& to, const Node& node);
    std::optional<StateMachine::Condition> ReadCondition(std::string_view text);

    float Number(const Node& node, const char* attribute, float otherwise);
    int Parameter(std::string_view name);
    int Channel(AnimationChannel channel);

    template <typename... Args>
    void Fault(const Node& node, fmt::format_string<Args...> format, Args&&... args)
    {
        Log::Error("Animation '{}', byte {}: {}", machine.name, node.offset_debug(),
            fmt::format(format, std::forward<Args>(args)...));
    }

    // Filled while reading; the caller owns it and must keep it alive longer than the reader.
    StateMachine& machine;
};

// An absent number silently becomes `otherwise`; one that can't be read or isn't finite is logged
// first and then does the same.
float Reader::Number(const Node& node, const char* attribute, float otherwise)
{
    std::string_view text = Text(node, attribute);
    if (text.empty())
        return otherwise;
    auto number = ParseFloat(text);
    if (!number || !std::isfinite(*number))
        Fault(node, "{}=\"{}\" is no number", attribute, text);
    return number && std::isfinite(*number) ? *number : otherwise;
}

void Reader::ReadParameter(const Node& node)
{
    static const std::map<std::string_view, StateMachine::ParameterKind> kinds = {
        {"bool", StateMachine::ParameterKind::Bool}, {"float", StateMachine::ParameterKind::Float},
        {"trigger", StateMachine::ParameterKind::Trigger}};
    auto kind = kinds.find(Text(node, "kind"));
    if (kind == kinds.end())
        return Fault(node, "a parameter is of kind bool, float or trigger");
    // The first of two equal names stays, so indices already given out keep their meaning.
    if (machine.FindParameter(Text(node, "name")) >= 0)
        return Fault(node, "there are two parameters '{}'", Text(node, "name"));
    machine.parameters.push_back({std::string(Text(node, "name")), kind->second, Number(node, "value", 0)});
}

int Reader::Parameter(std::string_view name) { return machine.FindParameter(name); }

// Equal path, field and part share one channel, also between clips. A new channel goes to the end,
// which leaves the earlier indices as they are.
int Reader::Channel(AnimationChannel channel)
{
    auto known = std::find(machine.channels.begin(), machine.channels.end(), channel);
    if (known == machine.channels.end())
        known = machine.channels.insert(known, std::move(channel));
    return int(known - machine.channels.begin());
}

void Reader::ReadClip(const Node& node)
{
    AnimationClip clip;
    clip.name = Text(node, "name");
    clip.length = Number(node, "length", 1);
    clip.loops = Text(node, "loop") == "true";
    // AnimationClip::Place divides by the length. A clip left out here is also missing for the
    // states that name it, and they log that themselves.
    if (clip.length <= 0)
        return Fault(node, "the clip '{}' needs a length above 0", clip.name);
    for (const Node& track : node.children("track"))
        ReadTrack(clip, track);
    for (const Node& mark : node.children("mark"))
        ReadMark(clip, mark);
    // Stable, so marks at the same time keep their order from the file.
    std::stable_sort(clip.marks.begin(), clip.marks.end(), [](auto& a, auto& b) { return a.time < b.time; });
    machine.clips.push_back(std::move(clip));
}

// The values of a key: numbers, a colour as "#rrggbb", or else one text.
std::optional<std::vector<float>> Numbers(std::string_view text)
{
    // A colour gives four numbers, red to alpha, and so ends up as four curves.
    if (text.starts_with('#'))
    {
        auto color = Color::Parse(text);
        return color ? std::optional(std::vector{color->r, color->g, color->b, color->a}) : std::nullopt;
    }
    std::vector<float> numbers;
    for (std::string_view word : Split(text, ' '))
        if (!word.empty())
        {
            auto number = ParseFloat(word);
            // One word that is no number makes the whole value a text.
            if (!number || !std::isfinite(*number))
                return std::nullopt;
            numbers.push_back(*number);
        }
    return numbers;
}

// Decides by the keys what the track is: one curve, up to four curves for the parts of a vector or
// colour, or texts. If a key is at fault the whole track is left out, and the rest of the clip
// stays.
void Reader::ReadTrack(AnimationClip& clip, const Node& node)
{
    AnimationChannel channel{std::string(Text(node, "path")), std::string(Text(node, "field"))};

    // A letter behind the field names one number of it: "position.y", "Sprite.color.a". "Element.y" is a field itself.
    static constexpr std::string_view parts = "xyzwrgba";
    size_t dot = channel.field.rfind('.');
    // The letter counts as a part if there is an earlier dot or the field begins in lower case.
    // "position.y" passes by its small p and "Sprite.color.a" by its first dot; "Element.y" has
    // neither and stays whole.
    bool ofField = dot != channel.field.npos && (channel.field.find('.') < dot || std::islower(channel.field[0]));
    if (ofField && dot + 2 == channel.field.size())
        if (size_t part = parts.find(channel.field.back()); part != parts.npos)
        {
            // x and r are 0, y and g are 1, z and b are 2, w and a are 3: "color.b" finds place 6,
            // and 6 % 4 = 2.
            channel.part = int(part % 4);
            channel.field.resize(dot);
        }

    std::vector<std::pair<float, std::string_view>> keys;
    for (std::string_view key : Split(Text(node, "keys"), ','))
    {
        key = Trim(key);
        size_t blank = std::min(key.find(' '), key.size());
        auto time = ParseFloat(key.substr(0, blank));
        std::string_view value = Trim(key.substr(blank));
        // Times must grow strictly. That keeps text keys sorted for the search in TextTrack::At,
        // and Curve::Add from refusing one of the same time.
        if (!time || !std::isfinite(*time) || value.empty() || (!keys.empty() && *time <= keys.back().first))
            return Fault(node, "'{}' is no later \"time value\"", key);
        keys.emplace_back(*time, value);
    }

    // One number a key is a curve, and may say its slopes.
    Curve single;
    std::vector<Curve> curves;
    // Curve's reader takes exactly one value a key, so "0 1, 2 5" succeeds here while "0 1 2 3"
    // fails and goes on as a vector of three.
    if (FieldText<Curve>::Read(Text(node, "keys"), single))
        curves.push_back(std::move(single));
    else if (auto first = Numbers(keys.front().second); first && first->size() <= 4)
    {
        curves.resize(first->size());
        for (auto& [time, value] : keys)
        {
            auto numbers = Numbers(value);
            // The first key has settled the count, and a later one with more or fewer numbers
            // would leave a curve without its key.
            if (!numbers || numbers->size() != curves.size())
                return Fault(node, "'{}' should be {} numbers", value, curves.size());
            for (size_t i = 0; i < curves.size(); i++)
                curves[i].Add(time, (*numbers)[i]);
        }
    }
    // Reached without curves when the first value is no list of one to four numbers; then all
    // values are taken as texts.
    if (curves.empty())
    {
        AnimationClip::TextTrack track{Channel(std::move(channel)), {}};
        for (auto& [time, value] : keys)
            track.keys.emplace_back(time, value == "rest" ? "" : value);
        clip.texts.push_back(std::move(track));
        return;
    }
    for (Curve& curve : curves)
    {
        if (Text(node, "ease") == "linear")
            curve.Straighten();
        else if (clip.loops && curve.keys().front().time == 0 && curve.end() == clip.length)
            curve.CloseLoop();
        clip.tracks.push_back({Channel(channel), std::move(curve)});
        // Each further curve sets the next part: the three of a position go to parts 0, 1 and 2.
        channel.part++;
    }
}

void Reader::ReadMark(AnimationClip& clip, const Node& node)
{
    std::string call(Text(node, "call"));
    // Marks with the same call share one entry.
    auto known = std::find(machine.calls.begin(), machine.calls.end(), call);
    if (known == machine.calls.end())
        known = machine.calls.insert(known, call);
    // A mark at the very end of a loop is the same moment as its beginning; it belongs to the end.
    float last = clip.loops ? std::nextafter(clip.length, 0.0f) : clip.length;
    // Times outside the clip move to its nearer end, so a time of -1 becomes 0.
    clip.marks.push_back({std::clamp(Number(node, "time", 0), 0.0f, last), int(known - machine.calls.begin())});
}

void Reader::ReadLayer(const Node& node)
{
    StateMachine::Layer layer{std::string(Text(node, "name"))};
    // The names are collected in a pass of their own, so a transition can lead to a state further
    // down in the file. Two states of one name would make targets ambiguous, and the whole layer
    // is left out.
    for (const Node& state : node.children("state"))
        if (std::string_view name = Text(state, "name"); IndexOf(layer.states, name) < 0)
            layer.states.push_back({std::string(name)});
        else
            return Fault(state, "there are two states '{}'", name);
    if (layer.states.empty())
        return Fault(node, "a layer needs a state");

    size_t index = 0;
    for (const Node& state : node.children("state"))
    {
        // The first pass added one state for each node in the same order, so `index` matches. No
        // state may be added from here on: ReadTransition holds a reference into this vector.
        ReadState(layer.states[index], state);
        for (const Node& transition : state.children("to"))
            ReadTransition(layer, layer.states[index].transitions, transition);
        index++;
    }
    // Without an "any" node, pugixml gives an empty one with no children, and the loop does
    // nothing.
    for (const Node& transition : node.child("any").children("to"))
        ReadTransition(layer, layer.fromAny, transition);
    machine.layers.push_back(std::move(layer));
}

void Reader::ReadState(StateMachine::State& state, const Node& node)
{
    if (std::string_view clip = Text(node, "clip"); !clip.empty())
        if ((state.clip = IndexOf(machine.clips, clip)) < 0)
            Fault(node, "there is no clip '{}'", clip);
    state.speed = Number(node, "speed", 1);
    // Both attributes name a parameter and are handled alike: absent leaves -1 silently, unknown
    // leaves -1 and is logged.
    for (auto [attribute, parameter] :
        {std::pair("speedBy", &state.speedParameter), std::pair("startAt", &state.startParameter)})
        if (std::string_view name = Text(node, attribute); !name.empty())
            if ((*parameter = Parameter(name)) < 0)
                Fault(node, "there is no parameter '{}'", name);
}

void Reader::ReadTransition(
    const StateMachine::Layer& layer, std::vector<StateMachine::Transition>& to, const Node& node)
{
    StateMachine::Transition transition;
    transition.target = IndexOf(layer.states, Text(node, "state"));
    if (transition.target < 0)
        return Fault(node, "there is no state '{}'", Text(node, "state"));
    transition.blend = std::max(0.0f, Number(node, "blend", 0));
    // The attribute's presence is what counts: without it there is no waiting time at all, and an
    // empty or unreadable one means one length of the clip.
    if (node.attribute("after"))
        transition.after = Number(node, "after", 1);
    transition.keepsPlace = Text(node, "place") == "keep";

    if (std::string_view when = Text(node, "when"); !when.empty())
        for (std::string_view part : Split(when, ','))
        {
            auto condition = ReadCondition(Trim(part));
            // One bad condition drops the whole transition; without it the rest would ask for less
            // than the file does.
            if (!condition)
                return Fault(node, "'{}' is no condition on a parameter", Trim(part));
            transition.conditions.push_back(*condition);
        }
    // With neither, there would be nothing for the transition to wait for.
    if (transition.conditions.empty() && !transition.after)
        return Fault(node, "the way to '{}' needs a condition: when, after or both", Text(node, "state"));
    to.push_back(std::move(transition));
}

// "isMoving", "!isMoving", "Speed > 5", "Speed < 5". In a file "<" stands as "&lt;".
std::optional<StateMachine::Condition> Reader::ReadCondition(std::string_view text)
{
    using Test = StateMachine::Condition::Test;
    StateMachine::Condition condition;
    // "Speed < 5" has its sign at 6: the part behind it gives 5, the sign gives Below, and "Speed"
    // is left as the name.
    if (size_t sign = text.find_first_of("<>"); sign != text.npos)
    {
        auto value = ParseFloat(Trim(text.substr(sign + 1)));
        if (!value)
            return std::nullopt;
        condition.test = text[sign] == '>' ? Test::Above : Test::Below;
        condition.value = *value;
        // Shortened last, because the lines above still use `sign` as a place in the full text.
        text = Trim(text.substr(0, sign));
    }
    else if (text.starts_with('!'))
    {
        condition.test = Test::Unset;
        text.remove_prefix(1);
    }
    condition.parameter = Parameter(text);
    // An unknown name gives no condition, so the index in a finished one is valid for the
    // machine's parameters.
    return condition.parameter < 0 ? std::nullopt : std::optional(condition);
}

} // namespace

std::shared_ptr<const StateMachine> ReadStateMachine(std::string name, std::string_view xml)
{
    auto machine = std::make_shared<StateMachine>();
    machine->name = std::move(name);

    pugi::xml_document document;
    // load_buffer parses a copy of its own, so `xml` isn't needed once it returns.
    if (auto result = document.load_buffer(xml.data(), xml.size()); !result)
    {
        Log::Error("Animation '{}', byte {}: {}", machine->name, result.offset, result.description());
        return nullptr;
    }
    // If the root has another name, the reader gets an empty node, adds nothing, and the check
    // below answers with none.
    Reader(*machine).Read(document.child("animation"));
    // ReadLayer adds no layer without a state, so having a layer means having a state to begin
    // with.
    if (machine->layers.empty())
    {
        Log::Error("Animation '{}' has no states", machine->name);
        return nullptr;
    }
    return machine;
}

} // namespace engine
