/*
 * Builds a CLI11 parser from lists of options, lets it read the command line and keeps what was
 * given as text in a map, where the other methods look it up by name.
 */
#include "engine/play/Options.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"

#include <CLI/CLI.hpp>

namespace engine
{

Options::Options(int count, char** words, const std::string& about, std::initializer_list<std::vector<Option>> known)
{
    // The check answers with an error text, or an empty one if the word will do. For a FILE option
    // the word "--offscreen" yields "needs FILE, not another option".
    CLI::App line(about);
    for (const auto& group : known)
        for (const Option& option : group)
            if (option.value.empty())
                line.add_flag("--" + option.name, option.about);
            else
                line.add_option("--" + option.name, option.about)
                    ->type_name(option.value)
                    ->check([value = option.value](const std::string& word)
                        { return word.starts_with("--") ? "needs " + value + ", not another option" : std::string(); });
    try
    {
        line.parse(count, words);
    }
    catch (const CLI::ParseError& end)
    {
        // A request for help arrives as an exception too; exit prints the fitting text and returns
        // the code, 0 for help.
        std::exit(line.exit(end));
    }
    for (const CLI::Option* given : line.parse_order())
        values[given->get_single_name()] = given->results().back();
}

std::string Options::Text(std::string_view name, std::string otherwise) const
{
    auto value = values.find(name);
    return value == values.end() ? otherwise : value->second;
}

// None has two causes: the option wasn't given, which is silent, or its text is no number, which
// is logged. Callers fall back to their default in both cases.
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
