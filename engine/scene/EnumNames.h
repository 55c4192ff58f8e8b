/*
 * Turns enum values into names and back through a table of 64 names, built at compile time by
 * instantiating Name for each number and cutting the name out of the function's own signature.
 * Numbers without an enumerator have an empty name.
 */
#pragma once

#include "engine/base/Standard.h"

namespace engine
{

// The names of an enum's values, taken from the compiler. Values from 0 to 63 are known.
template <typename E>
class EnumNames
{
public:
    static std::string_view Of(E value)
    {
        // A negative value wraps to a huge index and so gets the empty name.
        auto index = size_t(value);
        return index < names.size() ? names[index] : std::string_view{};
    }
    static std::optional<E> Find(std::string_view name)
    {
        // Gaps in the table are empty, so an empty text must not match them.
        for (size_t i = 0; i < names.size(); i++)
            if (!name.empty() && names[i] == name)
                return E(i);
        return std::nullopt;
    }

private:
    template <E value>
    static constexpr std::string_view Name()
    {
        std::string_view text = __PRETTY_FUNCTION__; // "... [E = Ease, value = engine::Ease::Linear]"
        // From "engine::Ease::Linear]" the bracket goes first, then all up to the last colon,
        // which leaves "Linear".
        text = text.substr(text.rfind("value = ") + 8);
        text.remove_suffix(1);
        text = text.substr(text.rfind(':') + 1);
        bool known = !text.empty() && text.find(')') == text.npos && text[0] != '-' && (text[0] < '0' || text[0] > '9');
        return known ? text : std::string_view{}; // no such value: "(engine::Ease)63"
    }
    template <size_t... indexes>
    static constexpr auto All(std::index_sequence<indexes...>)
    {
        return std::array<std::string_view, sizeof...(indexes)>{Name<static_cast<E>(indexes)>()...};
    }
    static constexpr std::array<std::string_view, 64> names = All(std::make_index_sequence<64>());
};

} // namespace engine
