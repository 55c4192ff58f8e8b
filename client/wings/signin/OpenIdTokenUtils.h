#pragma once

#include "engine/scene/Fields.h"
#include "engine/store/DateTime.h"

// What an id token says of its owner. It isn't checked here: the head server does that.
struct OpenIdTokenUtils
{
    struct ParseResult
    {
        std::string sub; // by which the provider knows the player
        engine::DateTime exp;
    };
    static std::optional<ParseResult> parse(const std::string& token);

    struct Payload // as the token has it
    {
        std::string sub;
        int64_t exp = -1; // in seconds since 1970
        void Describe(engine::Fields& fields) { fields(NAMED(sub, exp)); }
    };
};
