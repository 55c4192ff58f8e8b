/*
 * Turns short texts into anchors, sizes, placements and margins, and back. ReadWords separates
 * place words from the numbers after them. Anchors take such words only without numbers and
 * otherwise read corner points; a placement passes the numbers to MarginsOf and works out pivot,
 * size and offset from the result. A reader that returns false may already have changed part of
 * its value.
 */
#include "engine/ui/ElementPlacement.h"

#include "engine/scene/FieldText.h"

namespace engine
{

namespace
{

// The anchors start at the centre by default, so an axis that no word names stays centred.
struct Words
{
    Anchors anchors;
    bool stretches = false;
    std::vector<float> numbers;
};

// "stretch bottom 12": places in any order, numbers after them.
std::optional<Words> ReadWords(std::string_view text)
{
    static const std::map<std::string_view, std::pair<int, float>> places = {
        {"left", {0, 0.0f}}, {"right", {0, 1.0f}}, {"bottom", {1, 0.0f}}, {"top", {1, 1.0f}}};
    Words words;
    // A number counts once a word is known, so "0 0, 1 1" is refused here and Anchors can go on to
    // read it as points.
    bool fixed[2] = {false, false}, known = false;
    for (std::string_view word : Split(text, ' '))
    {
        if (word.empty())
            continue;
        if (auto place = places.find(word); place != places.end())
        {
            auto [axis, share] = place->second;
            // The later word wins on the same axis: "left right" ends at 1.
            words.anchors.min[axis] = words.anchors.max[axis] = share;
            fixed[axis] = known = true;
        }
        else if (word == "stretch")
            words.stretches = known = true;
        else if (word == "center")
            known = true;
        else if (auto number = ParseFloat(word); number && known)
            words.numbers.push_back(*number);
        else
            return std::nullopt;
    }
    // This waits until all words are read, since a place may follow "stretch". "stretch bottom"
    // gives 0 to 1 across and 0 to 0 upwards.
    for (int axis = 0; axis < 2; axis++)
        if (words.stretches && !fixed[axis])
        {
            words.anchors.min[axis] = 0;
            words.anchors.max[axis] = 1;
        }
    return known ? std::optional(words) : std::nullopt;
}

std::optional<Margins> MarginsOf(const std::vector<float>& numbers)
{
    // Two numbers 8 and 4 give left 8, top 4, right 8, bottom 4. Three are refused.
    switch (numbers.size())
    {
        case 0: return Margins{};
        case 1: return Margins{numbers[0], numbers[0], numbers[0], numbers[0]};
        case 2: return Margins{numbers[0], numbers[1], numbers[0], numbers[1]};
        case 4: return Margins{numbers[0], numbers[1], numbers[2], numbers[3]};
        default: return std::nullopt;
    }
}

} // namespace

bool FieldText<Anchors>::Read(std::string_view text, Anchors& value)
{
    if (auto words = ReadWords(text); words && words->numbers.empty())
    {
        value = words->anchors;
        return true;
    }
    auto points = Split(text, ',');
    // A single point is both first and last, so both corners become the same.
    return points.size() <= 2 && FieldText<Vector2>::Read(points[0], value.min) &&
           FieldText<Vector2>::Read(points.back(), value.max);
}

std::string FieldText<Anchors>::Write(const Anchors& value)
{
    return FieldText<Vector2>::Write(value.min) + ", " + FieldText<Vector2>::Write(value.max);
}

bool FieldText<ElementSize>::Read(std::string_view text, ElementSize& value)
{
    int axis = 0;
    for (std::string_view word : Split(text, ' '))
    {
        if (word.empty())
            continue;
        auto number = word == "auto" ? ElementSize::automatic : ParseFloat(word);
        // A third word must fail here, before it is written behind y.
        if (!number || axis == 2)
            return false;
        value.value[axis++] = *number;
    }
    // One word is enough just for "auto"; "120" alone leaves axis at 1 and fails.
    if (axis == 1 && value.value.x == ElementSize::automatic) // "auto" alone
        value.value.y = ElementSize::automatic, axis = 2;
    return axis == 2;
}

std::string FieldText<ElementSize>::Write(const ElementSize& value)
{
    auto word = [](float length) { return length == ElementSize::automatic ? "auto" : fmt::format("{}", length); };
    return word(value.value.x) + " " + word(value.value.y);
}

bool FieldText<ElementPlacement>::Read(std::string_view text, ElementPlacement& value)
{
    auto words = ReadWords(text);
    if (!words)
        return false;
    value.anchors = words->anchors;
    // "top left" gives the pivot (0, 1), so the element hangs by its own corner; a stretched axis
    // gets 0.5.
    value.pivot = (value.anchors.min + value.anchors.max) * 0.5f;

    bool stretches[2];
    for (int axis = 0; axis < 2; axis++)
        stretches[axis] = value.anchors.min[axis] != value.anchors.max[axis];
    auto margins = MarginsOf(words->numbers);
    // Margins need an axis that stretches: "top left 5" is refused.
    if (!margins || (!words->numbers.empty() && !stretches[0] && !stretches[1]))
        return false;
    if (stretches[0])
    {
        // The size is added to the stretched length, and the offset moves the middle. Left 10 and
        // right 30 give size -40 and offset -10: in a parent 100 wide the element runs from 10 to
        // 70.
        value.size.value.x = -margins->left - margins->right;
        value.offset.x = (margins->left - margins->right) * 0.5f;
    }
    if (stretches[1])
    {
        value.size.value.y = -margins->bottom - margins->top;
        value.offset.y = (margins->bottom - margins->top) * 0.5f;
    }
    return true;
}

std::string FieldText<ElementPlacement>::Write(const ElementPlacement& value)
{
    return fmt::format("{} at {}", FieldText<ElementSize>::Write(value.size), FieldText<Anchors>::Write(value.anchors));
}

bool FieldText<Margins>::Read(std::string_view text, Margins& value)
{
    std::vector<float> numbers;
    for (std::string_view word : Split(text, ' '))
        if (auto number = ParseFloat(word))
            numbers.push_back(*number);
        else if (!word.empty())
            return false;
    // MarginsOf would take no numbers as no margins, but an empty text is refused here.
    auto margins = numbers.empty() ? std::nullopt : MarginsOf(numbers);
    value = margins.value_or(Margins{});
    return margins.has_value();
}

std::string FieldText<Margins>::Write(const Margins& value)
{
    return fmt::format("{} {} {} {}", value.left, value.top, value.right, value.bottom);
}

} // namespace engine
