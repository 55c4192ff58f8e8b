#pragma once

#include "client/kit/filter/CensorMark.h"

// The packaged list "bad_words", which decides when the word service can't. Latin words count only when they stand
// alone, Chinese ones wherever they are.
class LocalBadWords
{
public:
    explicit LocalBadWords(std::string_view list); // a word a line, "#" begins a note

    std::vector<CensorMark> Find(std::string_view text) const;

private:
    std::vector<std::string> words; // in lower case
};
