/*
 * Builds a message to show from a server notification, with its text, arguments, sound and display
 * times. A missing text, sound or argument value gives up the whole notification, along with the
 * arguments read so far.
 */
#include "client/protocol/serialization/NotificationSerializer.h"

#include "client/protocol/serialization/Wire.h"
#include "engine/base/Log.h"

namespace Protocol::Serialization
{

// A text that is not in several languages counts as English.
static std::optional<LanguageVariedText> ToFormat(std::string text)
{
    // An empty text gives no format, yet the message is still returned with its sound and times.
    if (text.empty())
        return std::nullopt;
    // Text that FromJson can't read is taken whole: a plain "Hello" ends up in english.en.
    if (auto varied = LanguageVariedText::FromJson(text))
        return varied;
    LanguageVariedText english;
    english.en = std::move(text);
    return english;
}

std::optional<Changes::ServerGenericMessage> NotificationSerializer::Deserialize(
    const zell::servermsg::Notification& dto)
{
    if (!dto.format() || !dto.sound())
    {
        engine::Log::Error("A notification lacks its text or its sound");
        return std::nullopt;
    }

    Changes::ServerGenericMessage message;
    message.format = ToFormat(ToText(dto.format()));
    for (const zell::servermsg::GenericArgument* argument : Each(dto.args()))
    {
        if (!argument->value())
        {
            engine::Log::Error("A notification lacks the value of an argument");
            return std::nullopt;
        }
        message.args.push_back({ToText(argument->type()), ToText(argument->value())});
    }
    message.minShowSeconds = dto.min_secs();
    message.maxShowSeconds = dto.max_secs();
    message.sound = ToText(dto.sound());
    return message;
}

} // namespace Protocol::Serialization
