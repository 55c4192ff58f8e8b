/*
 * Turns a server notice into text for the player. Each argument is printed first, by a function
 * chosen from a table by the argument's type, and the results then fill the placeholders of the
 * pattern in the order of the arguments. Arguments that don't suit their type fall back to their
 * raw value, whereas a pattern that can't be filled yields no text at all.
 */
#include "client/protocol/changes/ServerGenericMessage.h"

#include "client/core/cipher/Base64.h"
#include "client/core/settings/GlobalSettingsManager.h"
#include "client/core/text/CultureManager.h"
#include "client/core/text/Terms.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace Protocol::Changes
{

using Tr = CultureManager::Tr;

static std::vector<std::string_view> SplitFilled(std::string_view text, char separator)
{
    std::vector<std::string_view> parts = engine::Split(text, separator);
    std::erase_if(parts, [](std::string_view part) { return part.empty(); });
    return parts;
}

// --- The kinds of arguments

static std::string PrintObject(std::string_view fullName, std::string_view)
{
    return CultureManager::GetLocalizedObjectName(fullName);
}

// "axe, knife and bowl", each name once.
static std::string PrintObjectList(std::string_view fullNames, std::string_view)
{
    std::vector<std::string> names;
    for (std::string_view fullName : engine::Split(fullNames, ';'))
    {
        std::string name = CultureManager::GetLocalizedObjectName(fullName);
        if (std::find(names.begin(), names.end(), name) == names.end())
            names.push_back(std::move(name));
    }
    std::string text;
    for (size_t i = 0; i < names.size(); i++)
    {
        text += names[i];
        // With three names, index 0 is followed by a comma, index 1 by the word for "and", and
        // index 2 by nothing. A single name gets neither.
        if (i + 2 < names.size())
            text += ", ";
        else if (i + 2 == names.size())
            text += fmt::format(" {} ", Tr::ui("and"));
    }
    return text;
}

static std::string PrintInterfaceText(std::string_view text, std::string_view) { return Tr::ui(text); }

static std::string PrintPlayerName(std::string_view givenBase64Encoded, std::string_view familyBase64Encoded)
{
    auto given = Base64::Decode(givenBase64Encoded);
    auto family = Base64::Decode(familyBase64Encoded);
    if (!given || !family)
    {
        engine::Log::Error("fail to parse player full name json string");
        return "";
    }
    // One trailing space is cut before the tests for emptiness below, so a given name of just a
    // space counts as not named.
    for (std::string* name : {&*given, &*family})
    {
        *name = engine::ValidUtf8(*name);
        if (name->ends_with(' '))
            name->pop_back();
    }
    if (given->empty())
        given = Tr::ui("Not_Named");
    if (family->empty())
        return CultureManager::Literal(*given);
    return CultureManager::GetDisplayName(*given, *family, GlobalSettingsManager::Current().firstLanguage());
}

static std::string PrintBanishing(std::string_view voted, std::string_view)
{
    auto value = engine::ParseInteger(voted);
    // An unreadable number is logged and then counts as 0, which selects the observer's line.
    if (!value)
        engine::Log::Error("Exception in CurseSuccess's constructor, parameter: {}", voted);
    return Tr::ui(
        value.value_or(0) != 0 ? "You have voted to banish the player" : "An observer has voted to banish you");
}

static std::string PrintAlreadyBanished(std::string_view, std::string_view)
{
    return Tr::ui("The player is already banished");
}

struct ArgumentKind
{
    std::string_view name;
    size_t parameters;
    std::string (*print)(std::string_view, std::string_view);
};

// The number is the most parts a value may have. Each function takes two parameters all the same,
// so that one pointer type fits them all; those with one part ignore the second.
static constexpr ArgumentKind kinds[] = {
    {"ObjectLocalizer", 1, PrintObject},
    {"ObjectListLocalizer", 1, PrintObjectList},
    {"UILocalizer", 1, PrintInterfaceText},
    {"PlayerNameDisplayer", 2, PrintPlayerName},
    {"ObserveUtils.CurseSuccess", 1, PrintBanishing},
    {"ObserveUtils.AlreadyCursed", 1, PrintAlreadyBanished},
};

// Decodes the pieces between spaces one by one and joins them with single spaces. One bad piece
// spoils the whole, and the caller then shows the value undecoded.
static std::optional<std::string> PrintBase64(std::string_view value)
{
    std::string text;
    for (std::string_view piece : SplitFilled(value, ' '))
    {
        auto decoded = Base64::Decode(piece);
        if (!decoded)
            return std::nullopt;
        text += (text.empty() ? "" : " ") + engine::ValidUtf8(*decoded);
    }
    return text;
}

std::string ServerGenericMessage::GenericArgument::Print() const
{
    if (type == "base64")
        return CultureManager::Literal(PrintBase64(value).value_or(value));

    auto kind = std::find_if(std::begin(kinds), std::end(kinds), [&](auto& known) { return known.name == type; });
    if (kind == std::end(kinds) || value.empty()) // "plain" among them
        return value;
    // A comma anywhere makes commas the only separator, so "a b,c" gives "a b" and "c", while "a
    // b" without one gives "a" and "b". Empty parts are dropped.
    auto parts = SplitFilled(engine::Trim(value), value.find(',') == value.npos ? ' ' : ',');
    if (parts.size() > kind->parameters)
        return value;
    // Missing parts become empty views, so both can be passed on even if the value held one part
    // or only blanks.
    parts.resize(2);
    return kind->print(parts[0], parts[1]);
}

// --- The whole

std::string_view ServerGenericMessage::language() const
{
    std::string_view language = format ? format->language() : std::string_view();
    return language.empty() ? "en" : language;
}

std::optional<std::string> ServerGenericMessage::Print() const
{
    std::string pattern = format ? format->text() : "";
    // Only patterns with these prefixes are looked up as keys. If the translation is missing or
    // empty, the key itself stays as the pattern.
    if (pattern.starts_with("ui/") || pattern.starts_with("server/"))
        if (auto translation = Terms::Current().Find(pattern); translation && !translation->empty())
            pattern = *translation;

    std::vector<FormatArgument> arguments;
    for (const GenericArgument& argument : args)
        arguments.emplace_back(argument.Print());
    return CompositeFormat(pattern, arguments);
}

} // namespace Protocol::Changes
