/*
 * Keeps the list's words in lower case and searches a lowered copy of each text for them. Only A
 * to Z are changed, byte for byte, so a place in the copy is the same place in the text.
 */
#include "client/kit/filter/LocalBadWords.h"

#include "engine/text/Utf16.h"

static std::string Lower(std::string_view text)
{
    std::string lower(text);
    for (char& letter : lower)
        if (letter >= 'A' && letter <= 'Z')
            letter = char(letter + 'a' - 'A');
    return lower;
}

LocalBadWords::LocalBadWords(std::string_view list)
{
    while (!list.empty())
    {
        std::string_view line = list.substr(0, list.find('\n'));
        // The last line may lack a line break, hence the smaller of the two lengths.
        list.remove_prefix(std::min(list.size(), line.size() + 1));
        if (!line.empty() && line[0] != '#')
            words.push_back(Lower(line));
    }
}

static bool IsLetter(std::string_view text, size_t place)
{
    return place < text.size() && text[place] >= 'a' && text[place] <= 'z';
}

std::vector<CensorMark> LocalBadWords::Find(std::string_view text) const
{
    std::vector<CensorMark> marks;
    const std::string lower = Lower(text);
    for (const std::string& word : words)
        for (size_t at = lower.find(word); at != lower.npos; at = lower.find(word, at + 1))
        {
            // At the start of the text, at - 1 wraps to the largest size_t, which IsLetter turns
            // down as out of range. "cat" isn't found in "concat", but is in "a cat!".
            bool partOfAnother = IsLetter(word, 0) && (IsLetter(lower, at - 1) || IsLetter(lower, at + word.size()));
            if (partOfAnother)
                continue;
            int start = int(engine::Utf16Length(text.substr(0, at)));
            // The end belongs to the mark: three units from place 4 give 4 to 6.
            marks.push_back({start, start + int(engine::Utf16Length(word)) - 1});
        }
    return marks;
}
