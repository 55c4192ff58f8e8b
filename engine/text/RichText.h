#pragma once

#include "engine/text/Font.h"

namespace engine
{

enum class HorizontalAlignment
{
    Left,
    Center,
    Right,
    Justified
};

// A picture that stands in the text like a character, named as the tag names it.
struct InlinePicture
{
    std::string name;
    int index = 0;
    std::optional<Color> color;
};

// What the characters from `begin` to the next run have in common. Without a value the text's own style holds.
struct TextRun
{
    size_t begin = 0;
    float size = 0;
    FontStyle font;
    std::optional<Color> color;
    std::optional<HorizontalAlignment> alignment;
    int link = -1;    // number in RichText::links
    int picture = -1; // number in RichText::pictures; the run is then one character long
};

// A text taken apart into its characters and what its tags say of them:
//     <b>  <i>  <color=red>  <color=#rrggbb>  <size=40>  <size=+4>  <align=center>  <link=id>    each until </tag>
//     <sprite="name" index=0 color=#rrggbb>
// Tags may overlap. One that is never closed holds to the end; what is no tag stands in the text as it is.
struct RichText
{
    static RichText Parse(std::string_view text, float size, FontStyle font = {});
    static RichText Plain(std::string_view text, float size, FontStyle font = {}); // tags are ordinary characters

    std::u32string characters;
    std::vector<TextRun> runs; // at least one, the first begins at 0
    std::vector<std::string> links;
    std::vector<InlinePicture> pictures;
    std::string fault; // what is wrong with the text, for the log; empty when all is well
};

} // namespace engine
