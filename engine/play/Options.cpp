#include "engine/play/Options.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace engine
{

Options::Options(int count, char** words)
{
    for (int i = 1; i < count; i++)
    {
        std::string_view word = words[i];
        if (!word.starts_with("--"))
        {
            Log::Warning("'{}' is no option: they begin with --", word);
            continue;
        }
        bool hasValue = i + 1 < count && !std::string_view(words[i + 1]).starts_with("--");
        values[std::string(word.substr(2))] = hasValue ? words[++i] : "";
    }
}

std::string Options::Text(std::string_view name, std::string otherwise) const
{
    auto value = values.find(name);
    return value == values.end() ? otherwise : value->second;
}

std::optional<double> Options::Number(std::string_view name) const
{
    auto value = values.find(name);
    if (value == values.end())
        return std::nullopt;
    auto number = ParseFloat(value->second);
    if (!number)
        Log::Error("--{} needs a number, not '{}'", name, value->second);
    return number;
}

} // namespace engine
