#pragma once

#include "engine/store/Preferences.h"

// One choice of the player, kept on the disk under its key as soon as it is made.
//     if (settings.muteSound()) settings.muteSound(false);
template <typename T>
class Setting
{
public:
    // The call is made after each change, to put it into force.
    Setting(std::string_view key, T otherwise, std::function<void()> apply = {})
        : key(key), value(Read(key, std::move(otherwise))), apply(std::move(apply))
    {
    }
    Setting(const Setting&) = delete;

    const T& operator()() const { return value; }
    void operator()(T newValue)
    {
        value = std::move(newValue);
        Write(value);
        if (apply)
            apply();
    }

    // For this run only.
    void Keep(T newValue) { value = std::move(newValue); }

private:
    static T Read(std::string_view key, T otherwise)
    {
        auto& store = engine::Preferences::Player();
        if constexpr (std::is_same_v<T, bool>)
            return store.GetBool(key, otherwise);
        else if constexpr (std::is_same_v<T, int>)
            return store.GetInt(key, otherwise);
        else if constexpr (std::is_same_v<T, float>)
            return store.GetFloat(key, otherwise);
        else
            return store.GetText(key, otherwise);
    }
    void Write(const T& kept) const
    {
        auto& store = engine::Preferences::Player();
        if constexpr (std::is_same_v<T, bool>)
            store.SetBool(key, kept);
        else if constexpr (std::is_same_v<T, int>)
            store.SetInt(key, kept);
        else if constexpr (std::is_same_v<T, float>)
            store.SetFloat(key, kept);
        else
            store.SetText(key, kept);
        store.Save();
    }

    std::string key;
    T value;
    std::function<void()> apply;
};
