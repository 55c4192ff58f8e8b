#pragma once

#include "client/core/text/LanguageVariedText.h"

namespace Protocol::Changes
{

// A short notice of the server's for the player. Its text is put together when it is shown, in the language of then.
struct ServerGenericMessage
{
    // A value for a placeholder. The type says what the client makes of it: see the source file.
    struct GenericArgument
    {
        std::string type;
        std::string value;

        std::string Print() const; // never fails: what can't be understood is shown as it came
    };

    std::optional<LanguageVariedText> format; // a text or the key of a translation
    std::vector<GenericArgument> args;
    float minShowSeconds = 0;
    float maxShowSeconds = 0;
    std::string sound;

    std::optional<std::string> Print() const; // none when the placeholders and the arguments don't fit together
    std::string_view language() const;        // of the text, "en" without one
};

} // namespace Protocol::Changes
