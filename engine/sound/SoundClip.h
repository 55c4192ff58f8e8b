#pragma once

#include "engine/scene/FieldText.h"

struct Mix_Chunk;

namespace engine
{

// A recorded sound, shared by all who hold it. It takes memory from its first play on: most are never heard. Those of
// the game are found by their whole name:
//     source->PlayOnce(SoundClip::Find("step_grass"));
class SoundClip
{
public:
    SoundClip() = default; // none
    // None for a name without a sound, which is no fault; a damaged file is logged.
    static SoundClip Find(std::string_view name);
    static bool Exists(std::string_view name); // also where there is no mixer to play it

    explicit operator bool() const { return data != nullptr; }
    bool operator==(const SoundClip&) const = default;

    const std::string& name() const { return data->name; }
    double seconds() const { return data->seconds; }
    Mix_Chunk* chunk() const; // none when the file has gone

private:
    struct Data
    {
        std::string name;
        std::filesystem::path file;
        mutable Mix_Chunk* samples = nullptr;
        double seconds = 0;
        ~Data();
    };
    static std::shared_ptr<const Data> Load(std::string_view name);

    std::shared_ptr<const Data> data;
};

// In templates a sound stands as its name.
template <>
struct FieldText<SoundClip>
{
    static bool Read(std::string_view text, SoundClip& value)
    {
        bool wanted = !text.empty() && text != "none";
        value = wanted ? SoundClip::Find(text) : SoundClip();
        return !wanted || SoundClip::Exists(text);
    }
    static std::string Write(const SoundClip& value) { return value ? value.name() : "none"; }
};

} // namespace engine
