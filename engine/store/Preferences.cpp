/*
 * Keeps keyed values in memory and in an XML file that several programs may share. Set changes
 * only the memory and notes the key. Save goes through Change, which takes the lock, reads the
 * file again, lays the noted keys over it and writes everything. The notes are cleared only by a
 * write that succeeded, so after a failure the next Save tries again.
 */
#include "engine/store/Preferences.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/store/DataFolder.h"
#include "engine/store/File.h"

#include <pugixml.hpp>
#include <sstream>

namespace engine
{

// Each value is an element named after its kind: <int key="Volume">5</int>. The root counts them: a file that
// lost its end, or lines in the middle, is known by that.
static constexpr const char* rootName = "preferences";
// In the order of Value's alternatives, as Write picks the name by index().
static constexpr std::array kindNames{"int", "float", "text"};

Preferences& Preferences::Player()
{
    static std::unique_ptr<Preferences> preferences;
    std::filesystem::path file = DataFolder() / "preferences.xml";
    // When the data folder has changed, a new object replaces the old one, and references to the
    // old one end.
    if (!preferences || preferences->file != file)
        preferences = std::make_unique<Preferences>(file);
    return *preferences;
}

Preferences::Preferences(std::filesystem::path path) : file(std::move(path)), lock(file.string() + ".lock") { Load(); }

void Preferences::Set(std::string_view key, Value value)
{
    // An equal value returns before the key is noted, so Save has nothing to do. The kind counts
    // too: a float 1 replaces an int 1.
    auto place = values.find(key);
    if (place == values.end())
        values.emplace(key, std::move(value));
    else if (place->second != value)
        place->second = std::move(value);
    else
        return;
    changed.emplace(key);
}

// False when a part of it is damaged.
template <typename Values>
static bool Read(const std::string& content, Values& values)
{
    pugi::xml_document document;
    // Text of blanks only is kept, or such a value would read as empty. The blanks between
    // elements then become nodes too, which the loop passes over.
    bool whole =
        bool(document.load_buffer(content.data(), content.size(), pugi::parse_escapes | pugi::parse_ws_pcdata));
    pugi::xml_node root = document.child(rootName);
    for (pugi::xml_node node : root.children())
    {
        if (node.type() != pugi::node_element)
            continue;
        std::string_view kind = node.name(), text = node.child_value();
        std::string key = node.attribute("key").value();
        std::optional<int> integer = ParseInt(text);
        if (kind == "int" && integer)
            values[key] = *integer;
        else if (std::optional<float> number = ParseFloat(text); kind == "float" && number)
            values[key] = *number;
        else if (kind == "text")
            values[key] = std::string(text);
        else
            whole = false;
    }
    // Needs values to be empty at the start. A key that stands twice is counted once here, so it
    // shows as damage as well.
    return whole && root.attribute("count").as_ullong() == values.size();
}

void Preferences::Load()
{
    std::error_code error;
    if (!std::filesystem::exists(file, error) && !error)
        return;
    std::optional<std::string> content = ReadFile(file);
    if (content && Read(*content, values))
        return;

    // Comes before Write, which puts a file with the values that were still readable at the same
    // path.
    SetAside(file);
    Write();
}

bool Preferences::Save()
{
    return changed.empty() || Change([] {});
}

bool Preferences::Change(const std::function<void()>& change)
{
    // Held from reading to writing, or a save by another program in between would be lost. If that
    // program has raised a saved 5 to 6, a change that adds 1 finds the 6 and saves 7.
    std::lock_guard alone(lock);
    TakeOver();
    change();
    return changed.empty() || Write();
}

void Preferences::TakeOver()
{
    std::optional<std::string> content = ReadFile(file);
    Values saved;
    if (!content || !Read(*content, saved))
        return; // all that there is is known here
    // Keys set here win over the file; all others follow it, so one that is gone there goes here
    // too.
    for (const std::string& key : changed)
        saved[key] = std::move(values[key]);
    values = std::move(saved);
}

bool Preferences::Write()
{
    pugi::xml_document document;
    pugi::xml_node root = document.append_child(rootName);
    root.append_attribute("count") = values.size();
    for (auto& [key, value] : values)
    {
        pugi::xml_node node = root.append_child(kindNames[value.index()]);
        node.append_attribute("key") = key.c_str();
        // The shortest text of a float that reads back as the same float.
        std::string text = std::visit([](auto& value) { return fmt::format("{}", value); }, value);
        node.text() = text.c_str();
    }
    std::ostringstream stream;
    document.save(stream, "  ");
    if (!WriteFile(file, stream.str()))
        return false;
    changed.clear();
    return true;
}

} // namespace engine
