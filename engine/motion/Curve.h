#pragma once

#include "engine/scene/FieldText.h"

namespace engine
{

// A value over time, through keys joined by cubic pieces. Before the first key it has the first value, after the
// last key the last one. Emotes, animation clips and particles all use it.
//     Curve curve = "0 0, 0.5 1, 2 0";
class Curve
{
public:
    struct Key
    {
        float time = 0, value = 0;
        float in = 0, out = 0; // slopes before and after the key; an infinite one holds the value until the next key
        bool smooth = false;   // the slopes follow from the neighbours, also from those added later
    };

    Curve() = default;
    Curve(const char* text); // of our own; a wrong one asserts

    const std::vector<Key>& keys() const { return allKeys; }
    // The place of the new key; none when there is a key at that time already.
    std::optional<int> Add(float time, float value) { return Add({time, value, 0, 0, true}); }
    std::optional<int> Add(const Key& key);
    void Remove(int index);

    float Evaluate(float time) const;
    float end() const { return allKeys.empty() ? 0 : allKeys.back().time; }

    // Straight lines between the keys.
    void Straighten();
    // For a curve that begins anew at its end: smooth there too.
    void CloseLoop();

private:
    void Smooth();

    std::vector<Key> allKeys; // by time
};

// "time value, time value", each key smooth unless it says otherwise: "0.5 1 in=0 out=3", "0.5 1 hold".
template <>
struct FieldText<Curve>
{
    static bool Read(std::string_view text, Curve& value);
    static std::string Write(const Curve& value);
};

} // namespace engine
