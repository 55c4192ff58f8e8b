/*
 * Compares what a page of 500 characters costs with a new atlas, with a filled atlas but a new
 * layout, and with both kept. Show does the same work in all three, so they differ only in what
 * outlives an iteration.
 */
#include "engine/text/TextLayout.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace
{

const Rectangle page{{0, 0}, {600, 800}};

Font& TheFont()
{
    // Loaded at the first call and shared afterwards. It is used unchecked, so the machine must
    // have this font.
    static auto font = Font::Load("/usr/share/fonts/truetype/wqy/wqy-microhei.ttc");
    return *font;
}

// 500 different ideographs.
std::string Characters()
{
    std::string text;
    // Writes each character as three bytes of UTF-8: 0x4E00 becomes E4 B8 80.
    for (char32_t c = 0x4E00; c < 0x4E00 + 500; c++)
        text += {char(0xE0 | c >> 12), char(0x80 | (c >> 6 & 63)), char(0x80 | (c & 63))};
    return text;
}

void Show(TextLayout& layout, const std::string& text)
{
    layout.Set(text, {.size = 24});
    layout.Fit(page);
    benchmark::DoNotOptimize(layout.quads().data());
}

void PageSeenForTheFirstTime(benchmark::State& state)
{
    std::string text = Characters();
    for (auto _ : state)
    {
        GlyphAtlas atlas(TheFont());
        TextLayout layout(atlas);
        Show(layout, text);
    }
}

void PageSeenAgain(benchmark::State& state)
{
    std::string text = Characters();
    GlyphAtlas atlas(TheFont());
    for (auto _ : state)
    {
        TextLayout layout(atlas);
        Show(layout, text);
    }
}

void PageUnchanged(benchmark::State& state)
{
    std::string text = Characters();
    GlyphAtlas atlas(TheFont());
    TextLayout layout(atlas);
    for (auto _ : state)
        Show(layout, text);
}

BENCHMARK(PageSeenForTheFirstTime)->Unit(benchmark::kMicrosecond);
BENCHMARK(PageSeenAgain)->Unit(benchmark::kMicrosecond);
BENCHMARK(PageUnchanged)->Unit(benchmark::kMicrosecond);

} // namespace
