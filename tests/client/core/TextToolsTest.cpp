/*
 * Holds the text helpers to fixed expectations: pattern filling and number formatting, two string
 * ciphers, a block cipher with known output, the table of names and ids, and version comparison.
 * Each test stands alone. StringManager keeps its table in static state, so its test purges before
 * it starts and again when it is done.
 */
#include "client/core/cipher/Rijndael256.h"
#include "client/core/cipher/StringCipher.h"
#include "client/core/settings/VersionManager.h"
#include "client/core/text/CompositeFormat.h"
#include "client/core/text/StringManager.h"

#include "engine/base/Log.h"

#include <gtest/gtest.h>

using Data::StringManager;
using Utils::StringCipher;

TEST(CompositeFormat, FillsPatternsAsTranslatorsWriteThem)
{
    std::vector<FormatArgument> arguments{"six", 12.25, 99.96f, -0.04};
    // Halves round away from zero (12.25 gives 12.3), 99.96 carries over to 100.0, and -0.04 loses
    // its sign once it rounds to 0.0. An index past the last argument, a negative index or a brace
    // without its partner gives no text at all, not a half-filled one.
    std::map<std::string, std::optional<std::string>> cases{
        {"{0:number of items} items", "six items"}, // a note to the translator
        {"{1:0.0#} {1:F1} {2:F1} {1:F0}", "12.25 12.3 100.0 12"},
        {"{3:F1}", "0.0"},
        {"{{{0}}}", "{six}"},
        {"[{0,5}] [{0,-5}]", "[  six] [six  ]"},
        {"{4}", std::nullopt},
        {"{0", std::nullopt},
        {"a } b", std::nullopt},
        {"{-1}", std::nullopt},
    };
    for (auto& [pattern, text] : cases)
        EXPECT_EQ(CompositeFormat(pattern, arguments), text) << pattern;
    EXPECT_EQ(FormatNumber(1.125, "0.0#"), "1.13"); // weights come in thousandths
    EXPECT_EQ(FormatNumber(15, "0.0#"), "15.0");
    EXPECT_EQ(FormatNumber(0.256, "P1"), "25.6%");
}

TEST(StringCipher, ReadsWhatItWrote)
{
    std::string text = "三十二 bytes and a little more than that";
    std::string cipher = StringCipher::Encrypt(text, "secret");
    // The same text and password give another cipher each time, so a caller can't compare ciphers
    // to find equal texts.
    EXPECT_NE(cipher, StringCipher::Encrypt(text, "secret"));
    EXPECT_EQ(StringCipher::Decrypt(cipher, "secret"), text);
    EXPECT_EQ(StringCipher::Encrypt("", "secret").size(), 128u);
    // 80 characters are fewer than even an empty text takes, so the cut cipher is refused with
    // nullopt.
    EXPECT_EQ(StringCipher::Decrypt(cipher.substr(0, 80), "secret"), std::nullopt);
    EXPECT_EQ(StringCipher::Decrypt("no cipher", "secret"), std::nullopt);

    std::string light = StringCipher::EncryptLite(text, "abc", 2);
    // The start within the key wraps around its length: 5 mod 3 is 2, so both calls begin at 'c'.
    EXPECT_EQ(light, StringCipher::EncryptLite(text, "abc", 5));
    EXPECT_EQ(StringCipher::DecryptLite(light, "abc", 2), text);
    // Both pairs give 0x23, and those two bytes are "IyM=" in Base64.
    EXPECT_EQ(StringCipher::EncryptLite("AB", "ab", 1), "IyM="); // 'A'^'b', 'B'^'a'
}

TEST(Rijndael256, GivesThePublishedCipherText)
{
    // Two hex digits make one byte, so the 64 digits below become blocks of 32 bytes.
    auto bytes = [](std::string_view hex)
    {
        std::string text;
        for (size_t i = 0; i < hex.size(); i += 2)
            text += char(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16));
        return text;
    };
    std::string plain = bytes("3243f6a8885a308d313198a2e03707344a4093822299f31d0082efa98ec4e6c8");
    std::string key = bytes("2b7e151628aed2a6abf7158809cf4f3c762e7160f38b4da56a784d9045190cfe");
    std::string cipher = Utils::Rijndael256::Encrypt(plain, key, std::string(32, '\0'));
    EXPECT_EQ(cipher, bytes("a49406115dfb30a40418aafa4869b7c6a886ff31602a7dd19c889dc64f7e4e7a"));
}

TEST(StringManager, UnderstandsTheServersIds)
{
    StringManager::Purge();
    EXPECT_EQ(StringManager::StringId(""), 0u);
    EXPECT_EQ(StringManager::StringId("early"), 2u);

    engine::LogCapture log;
    // The server gives 2 to "axe", which "early" already holds here, and 9 to "early". Looking up
    // the name keeps the old answer 2, while both server ids lead to the server's names. The next
    // new name goes behind the highest id, hence 10.
    StringManager::Initialize({{"stone", "axe", "early"}, {5, 2, 9}});
    EXPECT_TRUE(log.Has("the name 'early' has already appeared"));
    EXPECT_EQ(StringManager::StringId("early"), 2u);
    EXPECT_EQ(StringManager::GetString(9), "early");
    EXPECT_EQ(StringManager::GetString(2), "axe");
    EXPECT_EQ(StringManager::StringId("new"), 10u);
    StringManager::Purge();
}

TEST(VersionManager, ReadsAndComparesVersions)
{
    struct Case
    {
        const char* text;
        int comparison;
    };
    VersionManager version(60);
    for (auto [text, comparison] : {Case{"1.16", -1}, {"1.15.2.9", 0}, {"1.14.9", 1}, {"57", 1}, {"61", -1},
             {"nonsense", -1}, {"1.-2", -1}, {"1.2.3.4.5", -1}})
        EXPECT_EQ(version.CompareToServerVersion(text), comparison) << text;
    EXPECT_EQ(version.fullVersion(), "1.15.2.60");
}
