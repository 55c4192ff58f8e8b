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
static constexpr std::array kindNames{"int", "float", "text"};

Preferences& Preferences::Player()
{
    static std::unique_ptr<Preferences> preferences;
    std::filesystem::path file = DataFolder() / "preferences.xml";
    if (!preferences || preferences->file != file)
        preferences = std::make_unique<Preferences>(file);
    return *preferences;
}

Preferences::Preferences(std::filesystem::path file) : file(std::move(file)) { Load(); }

void Preferences::Set(std::string_view key, Value value)
{
    auto place = values.find(key);
    if (place == values.end())
        values.emplace(key, std::move(value));
    else if (place->second != value)
        place->second = std::move(value);
    else
        return;
    changed = true;
}

void Preferences::Load()
{
    std::error_code error;
    if (!std::filesystem::exists(file, error) && !error)
        return;
    std::optional<std::string> content = ReadFile(file);
    if (content && Read(*content))
        return;

    SetAside();
    changed = true;
    Save();
}

bool Preferences::Read(const std::string& content)
{
    pugi::xml_document document;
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
    return whole && root.attribute("count").as_ullong() == values.size();
}

void Preferences::SetAside()
{
    std::filesystem::path aside = NameAside(file);
    std::error_code error;
    std::filesystem::rename(file, aside, error);
    if (error)
        Log::Error("'{}' is damaged and cannot be kept aside: {}", file.string(), error.message());
    else
        Log::Warning("'{}' was damaged. It is kept as '{}'; {} values could be read", file.string(), aside.string(),
            values.size());
}

bool Preferences::Save()
{
    if (!changed)
        return true;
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
    changed = !WriteFile(file, stream.str());
    return !changed;
}

} // namespace engine
