/*
 * Checks the lookup of texts by family, key and language, the aliases between object names, and
 * the layout of names and lines. The fixture builds a small Chinese and English set of terms,
 * which the static functions of CultureManager use without being handed it, so it has to live
 * while they are called. The last test loads the packaged texts instead.
 */
#include "client/core/text/CultureManager.h"
#include "client/core/cipher/StringCipher.h"
#include "client/core/text/Terms.h"

#include "engine/base/Log.h"
#include "engine/content/Resources.h"

#include <gtest/gtest.h>

struct Culture : testing::Test
{
    Culture()
    {
        // The cipher's offset is derived from family and key together, so the text is enciphered
        // for the place it has below.
        uint32_t offset = Utils::StringCipher::SimpleHash("ui/Secret", 0);
        // fmt turns doubled braces into single ones, so {{0}} reaches the terms as {0}, while the
        // lone {} takes the enciphered text.
        terms.Add(fmt::format(R"xml(<terms language="zh" name="Chinese" passPhrase="key">
            <family name="ui">
              <term key="Stone Age{{0:stage}} IV">石器时代{{0}}四</term><term key=", Stage">·阶段</term>
              <term key="Asia">亚洲</term><term key="preview">预览</term><term key="Normal">普通</term>
              <term key="Unnamed tribe ({{0}})">部落{{0}}</term>
              <term key="Secret" enciphered="true">{}</term>
            </family>
            <family name="objects">
              <term key="torch">火把</term><term key="lamp">&amp;torch.lit</term>
              <term key="a">&amp;b</term><term key="b">&amp;a</term>
              <term key="torch#description">--</term><term key="lamp#description">&amp;fire</term>
              <term key="fire#description">热</term>
            </family></terms>)xml",
            Utils::StringCipher::EncryptLite("秘密", "key", offset)));
        terms.Add(
            R"(<terms language="en" name="English"><family name="ui"><term key="Asia">Asia</term></family></terms>)");
    }
    Terms terms;
};

TEST_F(Culture, FindsTexts)
{
    using Manager = CultureManager;
    EXPECT_EQ(Manager::Tr::ui("Asia"), "亚洲");
    EXPECT_EQ(Manager::Tr::ui("Asia", "en"), "Asia");
    EXPECT_EQ(Manager::Tr::ui("Asia", "English"), "Asia");
    EXPECT_EQ(Manager::Tr::ui("Asia", "xx"), "亚洲");
    EXPECT_EQ(Manager::Tr::ui("Secret"), "秘密");
    EXPECT_EQ(Manager::Tr::ui("Secret"), "秘密"); // deciphered once
    EXPECT_EQ(Manager::Tr::ui("no such text"), "");
    // The text of ", Stage" takes the place of {0:stage}; in the next line that place stays empty.
    EXPECT_EQ(Manager::Localize(TechLevel::stone_age_4, Manager::Stage::Show), "石器时代·阶段四");
    EXPECT_EQ(Manager::Localize(12.34f, TechLevel::stone_age_4), "石器时代四 (12.3%)");
    EXPECT_EQ(Manager::Localize(EGameDifficulty::easy), "普通");
    EXPECT_EQ(Manager::GetLocalizedRegionName("Asia - preview"), "亚洲 (预览)");
    EXPECT_EQ(Manager::GetTribeName("", 7), "部落7");
    EXPECT_THROW(Manager::Localize(TechLevel::None), std::out_of_range);
}

TEST_F(Culture, FollowsAliasesOfObjects)
{
    using Manager = CultureManager;
    EXPECT_EQ(Manager::GetLocalizedObjectName("torch.burnt"), "火把");
    // "lamp" leads to torch.lit, which has no term of its own, so the name of "torch" is taken.
    EXPECT_EQ(Manager::GetLocalizedObjectName("lamp"), "火把");
    EXPECT_EQ(Manager::GetLocalizedObjectDescription("torch"), "");
    EXPECT_EQ(Manager::GetLocalizedObjectDescription("lamp"), "热");
    engine::LogCapture log;
    // a leads to b and b back to a; the chain is cut with one log line and an empty text.
    EXPECT_EQ(Manager::GetLocalizedObjectName("a"), "");
    EXPECT_EQ(log.Count("has already appeared in the recursion stack!"), 1);
}

TEST_F(Culture, ArrangesNamesAndLines)
{
    std::string family = "?", given;
    EXPECT_EQ(CultureManager::ConvertNameFromServer("* 5p2O", "zh", family, given), "李 ");
    EXPECT_EQ(CultureManager::ConvertNameFromServer("5p2O", "en", family, given), "李 ");
    EXPECT_EQ(CultureManager::CJLangReformat("一二三四五六", 8, 3, " "), "一二三四五六");
    // Six characters stay whole, and a seventh brings the split into four and three; twenty digits
    // give pieces of 7, 7 and 6.
    EXPECT_EQ(CultureManager::CJLangReformat("一二三四五六七", 8, 3, " "), "一二三四 五六七");
    EXPECT_EQ(CultureManager::CJLangReformat("12345678901234567890", 8, 3, "|"), "1234567|8901234|567890");
}

// The files of the package: each can be read, and what a player needs first is there.
TEST(Texts, AreAllReadable)
{
    engine::Resources resources;
    resources.AddFolder("content");
    Terms terms;
    // The capture starts before the files are added, so that a complaint about them fails the
    // test.
    engine::LogCapture log;
    terms.AddPackaged();
    EXPECT_TRUE(log.lines().empty());
    EXPECT_EQ(terms.NameOf("zh"), "Chinese (Simplified)");
    EXPECT_EQ(CultureManager::Format(CultureManager::Tr::ui("Pick up {0:item to pick up}"),
                  CultureManager::GetLocalizedObjectName("stone")),
        "捡起石头");
}
