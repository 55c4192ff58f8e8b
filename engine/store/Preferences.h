#pragma once

#include "engine/store/FileLock.h"

namespace engine
{

// Small values that outlive the program, by key: whole numbers, fractions and texts. What was set is on the disk
// after Save, which costs nothing when no value changed. A key that is missing or of another kind reads as the
// default. A damaged file is kept beside the new one, and what can still be read in it stays in force. Several programs
// can use one file: Save writes what was set here and takes over what the others have set.
//     Preferences::Player().SetText("Region", "Asia");
//     Preferences::Player().Save();
class Preferences
{
public:
    // Those of the player, in the data folder. Tests put a TemporaryDataFolder in its place.
    static Preferences& Player();

    explicit Preferences(std::filesystem::path file);

    bool Has(std::string_view key) const { return values.find(key) != values.end(); }
    int GetInt(std::string_view key, int otherwise = 0) const { return Get(key, otherwise); }
    float GetFloat(std::string_view key, float otherwise = 0) const { return Get(key, otherwise); }
    std::string GetText(std::string_view key, std::string otherwise = "") const { return Get(key, otherwise); }
    bool GetBool(std::string_view key, bool otherwise = false) const { return GetInt(key, otherwise) != 0; }

    void SetInt(std::string_view key, int value) { Set(key, value); }
    void SetFloat(std::string_view key, float value) { Set(key, value); }
    void SetText(std::string_view key, std::string value) { Set(key, std::move(value)); }
    void SetBool(std::string_view key, bool value) { SetInt(key, value); }

    bool Save(); // false when the file could not be written; the next call tries again

    // Sets values that depend on those before, which another program may have changed: they are read again, set and
    // saved with nobody in between. The change itself doesn't save.
    bool Change(const std::function<void()>& change);

private:
    using Value = std::variant<int, float, std::string>;
    using Values = std::map<std::string, Value, std::less<>>;

    template <typename T>
    T Get(std::string_view key, const T& otherwise) const
    {
        auto found = values.find(key);
        const T* value = found == values.end() ? nullptr : std::get_if<T>(&found->second);
        return value ? *value : otherwise;
    }
    void Set(std::string_view key, Value value);

    void Load();
    void TakeOver(); // what others have saved
    bool Write();

    std::filesystem::path file;
    FileLock lock;
    Values values;
    std::set<std::string, std::less<>> changed; // since the last save
};

} // namespace engine
