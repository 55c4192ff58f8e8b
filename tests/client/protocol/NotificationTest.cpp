/*
 * Checks how a notice from the server becomes text: a typed argument is translated, decoded or
 * shown as it came, and the format is picked by language and then filled. The first test builds
 * arguments directly, the second sends whole notices through the decoder. Both rest on the small
 * Chinese term table that the fixture loads, so the expected words change with it.
 */
#include "Records.h"

#include "client/core/cipher/Base64.h"
#include "client/core/text/Terms.h"
#include "client/protocol/changes/ServerGenericMessage.h"
#include "engine/base/Log.h"

#include <gtest/gtest.h>

using Protocol::Changes::ServerGenericMessage;

struct Translated : testing::Test
{
    Terms terms;
    Translated()
    {
        terms.Add(R"(<terms language="zh" name="Chinese">
            <family name="ui"><term key="and">he</term><term key="Hello">Nihao</term></family>
            <family name="objects"><term key="axe">Futou</term><term key="bowl">Wan</term></family></terms>)");
    }
};

TEST_F(Translated, ArgumentsAreTranslatedOrShownAsTheyAre)
{
    // Names come as Base64 words with spaces between. PlayerNameDisplayer turns two of them around
    // and drops the space after Ada, which gives "Li Ada"; base64 keeps the order. In the list of
    // objects the second axe is dropped, so two names are left, joined by the ui term "and".
    std::string ada = Base64::Encode("Ada "), li = Base64::Encode("Li");
    struct
    {
        std::string type, value, text;
    } cases[] = {
        {"plain", "a b", "a b"},
        {"ObjectLocalizer", "axe", "Futou"},
        {"ObjectLocalizer", "axe bowl", "axe bowl"}, // takes one name only
        {"ObjectListLocalizer", "axe;bowl;axe", "Futou he Wan"},
        {"UILocalizer", "Hello", "Nihao"},
        {"PlayerNameDisplayer", ada + " " + li, "Li Ada"},
        {"PlayerNameDisplayer", ada, "Ada"},
        {"base64", li + "  " + li, "Li Li"},
        {"base64", "?", "?"},
        {"System", "rm", "rm"},
    };
    for (auto& [type, value, text] : cases)
        EXPECT_EQ((ServerGenericMessage::GenericArgument{type, value}.Print()), text) << type << " " << value;
}

// The one argument is 5, so {0} in a format turns into 5.
static zell::servermsg::NotificationT Notice(std::string_view format)
{
    zell::servermsg::NotificationT notice;
    notice.format.assign(format.begin(), format.end());
    notice.args.push_back(std::make_unique<zell::servermsg::GenericArgumentT>());
    notice.args[0]->type = "plain";
    notice.args[0]->value = {'5'};
    return notice;
}

TEST_F(Translated, TheTextIsTheOneOfThePlayersLanguage)
{
    // A format is plain text, a JSON object of texts by language, or the key of a term. With
    // Chinese terms zh_tw wins over en and is reported as zh; cs is taken when it is the sole
    // text. A key without a term stays as it is.
    struct
    {
        std::string_view format, text, language;
    } cases[] = {
        {"{0} left", "5 left", "en"}, {R"({"en": "{0} left", "zh_tw": "hai {0}"})", "hai 5", "zh"},
        {R"({"cs": "jeste {0}"})", "jeste 5", "cs"}, {"ui/Hello", "Nihao", "en"}, {"ui/Unheard", "ui/Unheard", "en"},
        {R"({"en": 5})", "", "en"}, // no text in several languages, and no pattern either
    };
    for (auto& [format, text, language] : cases)
    {
        auto message = Decoded().Only<ServerGenericMessage>(Notice(format));
        EXPECT_EQ(message.Print().value_or(""), text) << format;
        EXPECT_EQ(message.language(), language) << format;
    }
}
