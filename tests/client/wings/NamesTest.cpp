/*
 * Checks the sorting of Chinese names and the search for CJK characters in mixed text.
 */
#include "client/wings/blocks/CjkCharacters.h"
#include "client/wings/people/NameOrder.h"

#include "engine/scene/Runtime.h"
#include "engine/store/DataFolder.h"

#include <gtest/gtest.h>

TEST(NameOrder, IsThatOfTheLanguageWithTheNamelessLast)
{
    engine::TemporaryDataFolder folder;
    engine::Runtime runtime;
    std::set<std::string, NameOrder> names{"", "林", "张", "阿春", "陈", "李"};
    EXPECT_EQ(std::vector(names.begin(), names.end()),
        (std::vector<std::string>{"阿春", "陈", "李", "林", "张", ""})); // a, chen, li, lin, zhang
}

TEST(CjkCharacters, AreFoundAmongOthers)
{
    // Kana and Hangul don't count, but the ideographic full stop does. The last two both take four
    // bytes in UTF-8, so length can't decide.
    for (auto [text, found] : {std::pair("", false), {"Ada", false}, {"カナ", false}, {"한국", false}, {"Ada 林", true},
             {"。", true}, {"𠮷", true}, {"😀", false}})
        EXPECT_EQ(CjkCharacters::ContainsCJKCharacter(text), found) << text;
}
