/*
 * Turns a text with tags such as <b> or <size=+4> into plain characters and runs, each of which
 * holds the look from its begin onwards. The parser goes from front to back: a tag starts a copy
 * of the last run with one property changed, and its end tag puts that property back from the run
 * kept in openTags. What isn't a known tag stays in the text as characters. Of several faults the
 * last one is kept.
 */
#include "engine/text/RichText.h"

#include "engine/base/Text.h"

namespace engine
{

// Unicode's character for an embedded object; it holds the picture's place in the text.
static constexpr char32_t pictureCharacter = 0xFFFC;
static constexpr float largestSize = 256;

// "+4" and "-4" change the text's own size, "40" replaces it.
static bool ReadSize(std::string_view value, float textSize, float& size)
{
    // Only the plus is cut off, as the minus belongs to the number. In a text of size 20, "+4"
    // gives 24, "-4" gives 16 and "40" gives 40.
    bool relative = value.starts_with('+') || value.starts_with('-');
    std::optional<float> number = ParseFloat(value.starts_with('+') ? value.substr(1) : value);
    // NaN has to go here, as clamp would pass it on.
    if (!number || !std::isfinite(*number))
        return false;
    size = std::clamp(relative ? textSize + *number : *number, 1.f, largestSize);
    return true;
}

static bool ReadAlignment(std::string_view value, std::optional<HorizontalAlignment>& alignment)
{
    static const std::map<std::string_view, HorizontalAlignment> names{{"left", HorizontalAlignment::Left},
        {"center", HorizontalAlignment::Center}, {"right", HorizontalAlignment::Right},
        {"justified", HorizontalAlignment::Justified}};
    auto known = names.find(value);
    if (known != names.end())
        alignment = known->second;
    return known != names.end();
}

namespace
{

// Both are views into the parsed text, so what outlives the parser is copied into strings.
struct Attribute
{
    std::string_view name, value;
};

// Reads one text from front to back.
class Parser
{
public:
    Parser(std::string_view text, float size, FontStyle font) : rest(text), textSize(size)
    {
        // There is a last run from the start, even for an empty text, so back() can be used
        // throughout.
        result.runs.push_back({.size = size, .font = font});
    }

    RichText Run()
    {
        while (!rest.empty())
        {
            size_t start = std::min(rest.find('<'), rest.size());
            AddCharacters(start);
            if (rest.empty())
                break;
            // Stops at the next "<" as well: in "a < b <i>c" the first bracket becomes a character
            // and <i> is still read.
            size_t end = rest.find_first_of("<>", 1);
            if (end != rest.npos && rest[end] == '>' && ReadTag(rest.substr(1, end - 1)))
                rest.remove_prefix(end + 1);
            else
                AddCharacters(1);
        }
        // Names the tag that was opened last among those still open.
        for (const OpenTag& open : openTags)
            if (open.tag->needsEnd)
                result.fault = fmt::format("<{}> is not closed", open.tag->name);
        return std::move(result);
    }

private:
    // open changes a copied run and answers whether it could read the value. close puts back its
    // own property only, so tags may cross: in <b>x<i>y</b>z</i> the z is still italic.
    struct Tag
    {
        std::string_view name;
        bool needsEnd;
        bool (*open)(Parser&, TextRun&, std::string_view value);
        void (*close)(TextRun&, const TextRun& before);
    };
    struct OpenTag
    {
        const Tag* tag;
        TextRun before;
    };
    static const Tag tags[6];

    void AddCharacters(size_t bytes)
    {
        // Cuts lie only beside "<", which is never part of a longer UTF-8 sequence.
        result.characters += ToCodePoints(rest.substr(0, bytes));
        rest.remove_prefix(bytes);
    }

    // False when it is no tag of ours.
    bool ReadTag(std::string_view inside)
    {
        bool closing = inside.starts_with('/');
        // closing counts as 0 or 1 here and so skips the slash.
        std::vector<Attribute> attributes = ReadAttributes(inside.substr(closing));
        if (attributes.empty())
            return false;
        // A picture needs no end tag and isn't in the table; </sprite> therefore stays as text.
        if (attributes[0].name == "sprite" && !closing)
            return AddPicture(attributes);

        auto tag = std::find_if(
            std::begin(tags), std::end(tags), [&](const Tag& known) { return known.name == attributes[0].name; });
        // These tags take one value and nothing more: <b x> stays as text.
        if (tag == std::end(tags) || attributes.size() > 1)
            return false;
        if (closing)
            return Close(*tag);

        TextRun run = result.runs.back();
        // Works on the copy, so after a failure the runs are as before and the tag is shown as
        // text.
        if (!tag->open(*this, run, attributes[0].value))
        {
            result.fault = fmt::format("<{}> cannot be read", inside);
            return false;
        }
        // Must come before Begin, which may remove the run that is kept here.
        openTags.push_back({&*tag, result.runs.back()});
        Begin(run);
        return true;
    }

    // `a="b c" d=e f` as three pairs.
    static std::vector<Attribute> ReadAttributes(std::string_view text)
    {
        std::vector<Attribute> attributes;
        for (text = Trim(text); !text.empty(); text = Trim(text))
        {
            // Without "=" or a blank the name is all that is left, and its value stays empty.
            Attribute attribute{text.substr(0, text.find_first_of("= ")), {}};
            text.remove_prefix(attribute.name.size());
            if (text.starts_with('='))
            {
                text.remove_prefix(1);
                bool quoted = text.starts_with('"');
                text.remove_prefix(quoted);
                attribute.value = text.substr(0, text.find(quoted ? '"' : ' '));
                // Takes the closing quote along: for "b c" that is 3 + 1 after the opening one.
                // Where it is missing, the value runs to the end and the limit stops there.
                text.remove_prefix(std::min(attribute.value.size() + quoted, text.size()));
            }
            attributes.push_back(attribute);
        }
        return attributes;
    }

    bool AddPicture(const std::vector<Attribute>& attributes)
    {
        InlinePicture picture{std::string(attributes[0].value)};
        for (const Attribute& attribute : attributes)
        {
            // An index that can't be read counts as 0; one outside 0 to 65535 takes the nearer
            // limit.
            if (attribute.name == "index")
                picture.index = int(std::clamp<int64_t>(ParseInteger(attribute.value).value_or(0), 0, 0xFFFF));
            else if (attribute.name == "color")
                picture.color = Color::Parse(attribute.value);
        }
        // The picture's character gets a run of its own, then the look before it goes on:
        // "ab<sprite=x>cd" has runs from 0, 2 and 3.
        TextRun after = result.runs.back();
        TextRun run = after;
        run.picture = int(result.pictures.size());
        result.pictures.push_back(std::move(picture));
        Begin(run);
        result.characters += pictureCharacter;
        Begin(after);
        return true;
    }

    bool Close(const Tag& tag)
    {
        // Searched from the back, so the innermost tag of this kind is closed and those opened
        // after it stay open.
        auto open = std::find_if(
            openTags.rbegin(), openTags.rend(), [&](const OpenTag& candidate) { return candidate.tag == &tag; });
        if (open == openTags.rend())
        {
            result.fault = fmt::format("</{}> closes nothing", tag.name);
            // Counts as read, so the stray end tag doesn't show in the text.
            return true;
        }
        TextRun run = result.runs.back();
        tag.close(run, open->before);
        // base() points one behind the element of a reverse iterator; next makes up for that.
        openTags.erase(std::next(open).base());
        Begin(run);
        return true;
    }

    void Begin(TextRun run)
    {
        run.begin = result.characters.size();
        // A run that got no characters is replaced, so "<b><i>x" ends with a single run that has
        // both, and no two runs begin at the same place.
        if (result.runs.back().begin == run.begin)
            result.runs.pop_back();
        result.runs.push_back(run);
    }

    std::string_view rest;
    float textSize;
    std::vector<OpenTag> openTags;
    RichText result;
};

// Bold and italic take no value: <b=1> sets the fault and stays as text. A link takes any value,
// even none.
const Parser::Tag Parser::tags[6] = {
    {"b", true,
        [](Parser&, TextRun& run, std::string_view value)
        {
            run.font.bold = true;
            return value.empty();
        },
        [](TextRun& run, const TextRun& before) { run.font.bold = before.font.bold; }},
    {"i", true,
        [](Parser&, TextRun& run, std::string_view value)
        {
            run.font.italic = true;
            return value.empty();
        },
        [](TextRun& run, const TextRun& before) { run.font.italic = before.font.italic; }},
    {"color", true,
        [](Parser&, TextRun& run, std::string_view value)
        {
            run.color = Color::Parse(value);
            return run.color.has_value();
        },
        [](TextRun& run, const TextRun& before) { run.color = before.color; }},
    {"size", true,
        [](Parser& parser, TextRun& run, std::string_view value) { return ReadSize(value, parser.textSize, run.size); },
        [](TextRun& run, const TextRun& before) { run.size = before.size; }},
    {"link", true,
        [](Parser& parser, TextRun& run, std::string_view value)
        {
            run.link = int(parser.result.links.size());
            parser.result.links.emplace_back(value);
            return true;
        },
        [](TextRun& run, const TextRun& before) { run.link = before.link; }},
    {"align", false, // mostly said once, at the beginning
        [](Parser&, TextRun& run, std::string_view value) { return ReadAlignment(value, run.alignment); },
        [](TextRun& run, const TextRun& before) { run.alignment = before.alignment; }},
};

void FindBrokenBytes(std::string_view text, RichText& result)
{
    // Such a character that the text doesn't hold itself stands for bytes that couldn't be
    // decoded. This fault replaces one from the tags.
    if (result.characters.find(U'\uFFFD') != std::u32string::npos && text.find("\uFFFD") == text.npos)
        result.fault = "broken UTF-8";
}

} // namespace

RichText RichText::Parse(std::string_view text, float size, FontStyle font)
{
    RichText result = Parser(text, size, font).Run();
    FindBrokenBytes(text, result);
    return result;
}

RichText RichText::Plain(std::string_view text, float size, FontStyle font)
{
    // Brackets stay as characters here, and a single run carries the size and font.
    RichText result{.characters = ToCodePoints(text), .runs = {{.size = size, .font = font}}};
    FindBrokenBytes(text, result);
    return result;
}

} // namespace engine
