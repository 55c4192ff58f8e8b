/*
 * Checks text from markup to pixels: RichText parses tags, TextLayout breaks lines and places
 * quads, and GlyphAtlas keeps the glyph images that the quads refer to. The tests use a real font
 * of the system with ideographs, whose width equals the text size, so a width of 30 at size 10
 * holds three of them. Heights grow upwards, so the first line has the greatest y. Damaged fonts
 * and hostile markup must end in something visible and at most one message.
 */
#include "engine/base/Text.h"
#include "engine/base/Log.h"
#include "engine/draw/Quads.h"
#include "engine/draw/Window.h"
#include "engine/text/GlyphTextures.h"

#include <gtest/gtest.h>

#include <fstream>
#include <random>

using namespace engine;

namespace
{

const char* const fontFile = "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc";

// Gives an empty string if the file can't be opened.
std::string FontBytes()
{
    std::ifstream stream(fontFile, std::ios::binary);
    return {std::istreambuf_iterator<char>(stream), {}};
}

struct Text : testing::Test
{
    // The order of these three matters: the atlas refers to the font and the layout to the atlas,
    // so each has to be built after and destroyed before the one it uses.
    std::unique_ptr<Font> font = Font::Load(fontFile);
    GlyphAtlas atlas{*font};
    TextLayout layout{atlas};

    void Show(std::string_view text, TextStyle style, float width, float height = 1000)
    {
        layout.Set(text, style);
        layout.Fit({{0, 0}, {width, height}});
    }

    // The characters of each line, joined by '|'.
    std::string Lines()
    {
        // Marking the whole text gives one rectangle a line. Asking for the character left of the
        // text, at x = -1, at the height of each rectangle gives the first character of that line,
        // and the next line's first character ends it.
        std::vector<Rectangle> marks;
        // Parsed anew for the characters without tags, so shown must hold the same text that was
        // last laid out; otherwise the positions don't match.
        std::u32string characters = RichText::Parse(shown, 10).characters;
        layout.AppendMarks(0, layout.length(), TextLayout::Mark::Back, marks);
        std::string lines;
        for (size_t i = 0; i < marks.size(); i++)
        {
            size_t begin = layout.CharacterAt({-1, marks[i].center().y});
            size_t end = i + 1 < marks.size() ? layout.CharacterAt({-1, marks[i + 1].center().y}) : layout.length();
            lines += (i ? "|" : "") + ToUtf8(characters.substr(begin, end - begin));
        }
        return lines;
    }
    std::string shown;
};

} // namespace

TEST_F(Text, BreaksLinesByTheRulesOfChineseAndLatin)
{
    struct
    {
        const char* text;
        float width; // in ideographs
        const char* lines;
    } cases[] = {
        {"你出生在岛上", 3, "你出生|在岛上"}, {"你出生，在岛上", 3, "你出|生，在|岛上"}, // no comma begins a line
        {"你出（生）", 3, "你出|（生）"},                                                // and no bracket ends one
        {"an axe of stone", 4, "an axe |of stone"}, {"拿axe砍树", 3, "拿axe|砍树"},
        {"incomprehensible", 3, "incom|prehe|nsible"}, // a word longer than the line breaks anywhere
        {"a\nb", 9, "a\n|b"}, {"<b>你出</b>生<size=20>在</size>", 3, "你出生|在"},
        {"花费30 <sprite=\"gem\">", 4, "花费|30 \uFFFC"}, // an amount and its sign
    };
    for (const auto& [text, width, lines] : cases)
    {
        shown = text;
        Show(text, {.size = 10}, width * 10);
        EXPECT_EQ(Lines(), lines) << text;

        // The wanted size is used as the exact room, so a small rounding error would be enough to
        // push a character onto another line.
        Vector2 size = layout.PreferredSize(width * 10); // a text must fit the room that it asked for
        int count = layout.lineCount();
        layout.Fit({{0, 0}, size});
        EXPECT_EQ(layout.lineCount(), count) << text;
    }
}

TEST_F(Text, ShowsWhatIsWrongWithATextAndSaysItOnce)
{
    struct
    {
        // characters is the text left after parsing, and an empty fault means that nothing may be
        // logged. Tags may overlap, loose angle brackets stay text, an unreadable tag is shown as
        // it stands, and each broken byte becomes one U+FFFD, so "\xff\xe4\xbd" gives three.
        const char *text, *characters, *fault;
    } cases[] = {
        {"<b>x</b> <i>y</i>", "x y", ""},
        {"<b><color=red>x</b>y</color>", "xy", ""},
        {"1 < 2 > 0 <3 <>", "1 < 2 > 0 <3 <>", ""},
        {"<color=red>x", "x", "<color> is not closed"},
        {"<color=nocolour>x", "<color=nocolour>x", "cannot be read"},
        {"<size=nan>x", "<size=nan>x", "cannot be read"},
        {"x</b>", "x", "closes nothing"},
        {"<b", "<b", ""},
        {"a\xff\xe4\xbd", "a\uFFFD\uFFFD\uFFFD", "broken UTF-8"},
        {"<sprite=\"a b\" index=99999999999999999999>", "\uFFFC", "no sprite 'a b'"},
    };
    for (const auto& [text, characters, fault] : cases)
    {
        EXPECT_EQ(ToUtf8(RichText::Parse(text, 10).characters), characters) << text;
        LogCapture log;
        Show(text, {.size = 10}, 500);
        // Another size forces a new layout of the same text, and the fault must not be logged a
        // second time.
        Show(text, {.size = 11}, 500);
        EXPECT_FALSE(layout.quads().empty() && layout.pictures().empty()) << text;
        EXPECT_EQ(log.lines().size(), *fault ? 1 : 0) << text;
        EXPECT_TRUE(!*fault || log.Has(fault)) << text;
    }
}

TEST_F(Text, TagsMakeNothingHuge)
{
    // An absolute, a relative and an enormous size, which all have to end within the limit of 256.
    for (const char* text : {"<size=900>x", "<size=+1e30>x", "<size=99999999>x"})
        EXPECT_LE(RichText::Parse(text, 20).runs[0].size, 256) << text;
}

// A server may send anything: laying out megabytes would stop the game and fill the memory.
TEST_F(Text, LeavesOutWhatNobodyWouldReadToTheEnd)
{
    Show(std::string(5'000'000, 'a'), {}, 100);
    EXPECT_EQ(layout.length(), 100'000);
}

TEST_F(Text, AnswersWhereCharactersAndLinksAre)
{
    Show("你好<link=help>帮助</link>吧\n\n好", {.size = 10}, 30);
    // Positions count characters without tags, line ends included: 你 is 0, 帮 2, 助 3, 吧 4, the two
    // line ends 5 and 6, the last 好 7.
    EXPECT_EQ(layout.lineCount(), 4); // 你好帮, 助吧, nothing, 好
    // Includes the place after the last character, where a caret can stand too.
    for (size_t place = 0; place <= layout.length(); place++)
        EXPECT_EQ(layout.CharacterAt(layout.CaretAt(place).center()), place);

    // A caret stands at the left edge of its character, so 5 to the right is the middle of one 10
    // wide. The link is broken over two lines and must answer on both; 吧 after it must not.
    EXPECT_EQ(layout.LinkAt(layout.CaretAt(2).center() + Vector2(5, 0)), "help");
    EXPECT_EQ(layout.LinkAt(layout.CaretAt(3).center() + Vector2(5, 0)), "help");
    EXPECT_FALSE(layout.LinkAt(layout.CaretAt(4).center() + Vector2(5, 0)));
    EXPECT_FALSE(layout.LinkAt({5, 500}));

    Show("", {.size = 10, .horizontal = HorizontalAlignment::Center}, 30);
    // The middle of the empty line, 30 / 2.
    EXPECT_EQ(layout.CaretAt(0).min.x, 15); // an empty input field shows its caret
    EXPECT_GT(layout.CaretAt(0).height(), 9);
}

TEST_F(Text, EndsInDotsWhereItIsCut)
{
    const char* text = "你出生在部落的岛上，母亲带上斧头。";
    auto rightEnd = [&]
    {
        float right = 0;
        for (const GlyphQuad& quad : layout.quads())
            right = std::max(right, quad.area.max.x);
        return right;
    };
    Show(text, {.size = 10, .wrapping = Wrapping::Off}, 60);
    // Seventeen characters of 10 make about 170, far beyond the width of 60, so without wrapping
    // or dots the text runs out of its box.
    EXPECT_GT(rightEnd(), 150);
    Show(text, {.size = 10, .wrapping = Wrapping::Off, .overflow = Overflow::Ellipsis}, 60);
    EXPECT_LE(rightEnd(), 60);
    // Five characters take 50, and the dots fill the remaining 10.
    EXPECT_EQ(layout.quads().size(), 6u); // five characters and the dots
    Show(text, {.size = 10, .overflow = Overflow::Ellipsis}, 60, 26);
    // A height of 26 has room for two lines at this size, and the dots come at the end of the
    // second.
    EXPECT_EQ(layout.lineCount(), 2);
    Show(text, {.size = 10, .overflow = Overflow::Ellipsis}, 1, 1); // room for nothing
}

TEST(Font, ShowsBoxesWhenTheFileIsDamaged)
{
    std::string whole = FontBytes();
    for (size_t size : {size_t(0), size_t(100)})
    {
        LogCapture log;
        Font font(whole.substr(0, size), "broken.ttf");
        GlyphAtlas atlas(font);
        TextLayout layout(atlas);
        layout.Set("你好 axe", {.size = 20});
        layout.Fit({{0, 0}, {300, 50}});
        // One box for each visible character: two ideographs and three letters, the space being
        // free to have none.
        EXPECT_GE(layout.quads().size(), 5u);
        EXPECT_EQ(log.lines().size(), 1u);
        EXPECT_TRUE(log.Has("broken.ttf"));
    }

    // Whatever stands in the file, nothing is read or written outside of it.
    std::mt19937 random(7);
    for (int i = 0; i < 20; i++)
    {
        std::string bytes = whole;
        // Even rounds damage only the first 20000 bytes, odd ones the whole file. The fixed seed
        // above makes each run meet the same bytes.
        for (int change = 0; change < 2000; change++)
            bytes[random() % (i % 2 ? bytes.size() : 20000)] = char(random());
        LogCapture log;
        Font font(bytes, "noise.ttf");
        GlyphAtlas atlas(font);
        TextLayout layout(atlas);
        layout.Set("你出生在部落的岛上 The quick brown fox", {.size = 20});
        layout.Fit({{0, 0}, {300, 50}});
        // What is drawn doesn't matter here, only that the layout ends and that the log isn't
        // flooded.
        EXPECT_LE(log.lines().size(), 1u);
    }
}

TEST(GlyphAtlas, GrowsWithoutMovingWhatIsThereAndThenReplacesTheOldest)
{
    auto font = Font::Load(fontFile);
    // At most two pages, so that the atlas is soon full and has to replace.
    GlyphAtlas atlas(*font, 2);
    AtlasGlyph first = atlas.Find(100, 200, {}, 0);
    EXPECT_GE(atlas.TakeChanges(0).width, first.area.width);

    uint32_t next = 1000;
    // Each call asks for a glyph not asked for before, so the page fills up until a second one is
    // needed.
    while (atlas.pageCount() == 1)
        atlas.Find(next++, 200, {}, 0);
    // The first glyph kept its place when the atlas grew, and a generation of 0 says that nothing
    // has been replaced yet.
    EXPECT_EQ(atlas.Find(100, 200, {}, 0).area.x, first.area.x);
    EXPECT_EQ(atlas.generation(), 0);

    TextLayout layout(atlas);
    layout.Set("你好", {.size = 100});
    layout.Fit({{0, 0}, {300, 200}});
    std::vector<GlyphQuad> before = layout.quads();
    while (atlas.generation() < 2) // both pages were emptied
        atlas.Find(next++, 200, {}, 0);
    // The glyphs of 你好 were thrown out with their pages, so Fit has to fetch them again, with new
    // places in the atlas but the same areas in the text.
    layout.Fit({{0, 0}, {300, 200}});
    for (size_t i = 0; i < before.size(); i++)
    {
        const GlyphQuad& quad = layout.quads()[i];
        EXPECT_EQ(quad.area, before[i].area);
        // From the texture's 0 to 1 to pixels of the page. The exact middle of a character may be
        // blank, so 30 pixels to each side are searched for ink.
        Vector2 middle = quad.texture.center() * float(GlyphAtlas::pageSize);
        const uint8_t* row = atlas.Pixels(quad.page) + int(middle.y) * GlyphAtlas::pageSize;
        EXPECT_TRUE(std::any_of(row + int(middle.x) - 30, row + int(middle.x) + 30, [](uint8_t ink) { return ink; }));
    }
}

// Also a page to look at: every feature in one picture, /tmp/text.png.
TEST_F(Text, IsDrawnSharpAndUpright)
{
    std::string error;
    auto window = Window::Open({.width = 1000, .height = 720, .kind = WindowKind::Offscreen}, error);
    ASSERT_TRUE(window) << error;
    window->Clear(Color::white);
    Picture picture;
    {
        LogCapture log; // the story's picture is missing here
        GlyphTextures textures(atlas);
        Quads quads;
        quads.Begin(Quads::Pixels(1000, 720));
        float top = 710;
        auto show = [&](const char* text, TextStyle style, float width)
        {
            style.color = Color::black;
            layout.Set(text, style);
            float height = std::ceil(layout.PreferredSize(width).y);
            Rectangle box{{10, top - height}, {10 + width, top}};
            quads.Add(box, {0.95f, 0.95f, 0.9f, 1});
            layout.Fit(box);
            // Comes after Fit, which may have put new glyphs into the atlas, and before the quads
            // that draw from these textures.
            textures.Update();
            for (const PictureQuad& quad : layout.pictures())
                quads.Add(quad.area, quad.color * Color{0.3f, 0.6f, 0.9f, 1});
            for (const GlyphQuad& quad : layout.quads())
                quads.Add(quad.area, textures.page(quad.page), quad.texture, quad.color);
            top -= height + 8;
        };
        // Has to be the first text shown, because the check at the end looks for it in the topmost
        // rows of the picture.
        show("LLLL", {.size = 50}, 300);
        const char* story =
            "你出生在部落的岛上，母亲叫 <color=#CD0400>Alice</color>。她说：“带上斧头（还有 3 个浆果），"
            "去 northern shore 找叔叔！”于是你走了……天黑之前，你必须<b>回到火边</b>。获得 "
            "<size=+8><sprite=\"soul_shards\" index=0></size> 12，点<link=help><color=blue>这里</color>"
            "</link>看<i>说明 manual</i>。";
        for (float size : {12.f, 14.f, 16.f, 20.f, 24.f})
            show(story, {.size = size, .horizontal = HorizontalAlignment::Justified}, 620);
        show(story, {.size = 18, .horizontal = HorizontalAlignment::Center, .lineSpacing = 1.3f}, 500);
        show(story, {.size = 18, .overflow = Overflow::Ellipsis, .maxLines = 2}, 500);
        show("维护公告 <size=48>大字 Big</size> <color=silver>小字</color>", {.size = 32, .font = {.bold = true}}, 800);
        show("The quick brown fox 跳过 <b>the quick brown fox</b> 0123456789 AVATAR Привет ñ é ü 日本語 한국어 😀",
            {.size = 16}, 900);
        quads.End();
        picture = window->Capture();
    }
    picture.SavePng("/tmp/text.png");

    auto inkIn = [&](int begin, int end)
    {
        int ink = 0;
        // Rows count from the top of the picture: the box begins at 720 - 710 = 10. Upright, the
        // rows 35 to 60 hold the bars of the letters and more dark pixels than those above; upside
        // down it would be the reverse.
        for (int y = begin; y < end; y++)
            for (int x = 10; x < 200; x++)
                ink += picture.at(x, y).r < 50;
        return ink;
    };
    EXPECT_GT(inkIn(35, 60), inkIn(10, 35)); // an "L" stands on its bar
}
