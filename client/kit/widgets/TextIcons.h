#pragma once

#include "engine/base/Standard.h"

// Small pictures between the words of a text.
struct TextIcons
{
    // 0 survival, 1 prosperity, 2 culture. `sizeBump`: how much larger than the text.
    static std::string PrintCurrencySprite(int which, int sizeBump)
    {
        constexpr std::array<std::string_view, 3> medals{"survival_medal", "prosperity_medal", "culture_medal"};
        return Print(which >= 0 && which < int(medals.size()) ? medals[size_t(which)] : "", sizeBump);
    }
    static std::string PrintSoulPointSprite(int sizeBump) { return Print("soul_shards", sizeBump); }

private:
    static std::string Print(std::string_view sprite, int sizeBump)
    {
        return fmt::format("<size=+{}><sprite=\"{}\" index=0></size>", sizeBump, sprite);
    }
};
