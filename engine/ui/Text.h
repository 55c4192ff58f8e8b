#pragma once

#include "engine/scene/AuthoredEvent.h"
#include "engine/text/TextLayout.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"

namespace engine
{

// Writing in its element's rectangle, with the tags that RichText knows.
//     <Text text="&lt;b&gt;Axe&lt;/b&gt;" size="28" color="#4a2f22" align="Center" vertical="Middle"/>
// What the player reads comes from the game's translation:
//     <Text term="Food"/>
class Text : public Graphic, public virtual IPointerClick
{
public:
    Text();
    ~Text() override;
    void Describe(Fields& fields) override;

    const std::string& text() const { return content; }
    void text(std::string value); // the term counts no longer

    // The text in the player's language for a term; the game sets it. Without it the term itself is shown.
    static inline std::function<std::string(const std::string& term)> translate;
    static std::string Translated(const std::string& term) { return translate ? translate(term) : term; }
    const std::string& term() const { return followedTerm; }
    void term(std::string value);

    // --- Its look
    float size() const { return style.size; }
    HorizontalAlignment horizontal() const { return style.horizontal; }
    VerticalAlignment vertical() const { return style.vertical; }
    float lineSpacing() const { return style.lineSpacing; }
    Wrapping wrapping() const { return style.wrapping; }
    Overflow overflow() const { return style.overflow; }
    Markup markup() const { return style.markup; }
    void size(float value) { Set(style.size, value); }
    void horizontal(HorizontalAlignment value) { Set(style.horizontal, value); }
    void vertical(VerticalAlignment value) { Set(style.vertical, value); }
    void lineSpacing(float value) { Set(style.lineSpacing, value); }
    void wrapping(Wrapping value) { Set(style.wrapping, value); }
    void overflow(Overflow value) { Set(style.overflow, value); }
    void markup(Markup value) { Set(style.markup, value); }

    // --- Links
    AuthoredEvent<const std::string&> linkClicked; // with the link's id
    std::string LinkAt(Vector2 screenPoint) const; // empty beside all links

    // --- Measures
    Vector2 PreferredSize(float width = std::numeric_limits<float>::infinity()) const;
    const TextLayout& layout() const; // up to date, in the element's coordinates

    void Prepare(float pixelsPerUnit) override;
    void Paint(Painter& painter) override;
    Rectangle paintedArea() const override;
    bool Catches(Vector2 point) const override;
    LayoutWish Measure(Axis axis) override;
    bool WantsClick(const Pointer& pointer) const override;
    void OnPointerClick(const Pointer& pointer) override;
    void OnEnable() override;
    void OnFieldsChanged() override;

private:
    template <typename Value>
    void Set(Value& place, Value value)
    {
        if (place == value)
            return;
        place = value;
        element().MarkForLayout();
    }
    void Shape() const;
    void Show(std::string value);

    std::string content, followedTerm;
    TextStyle style{.size = 24, .color = {-1, -1, -1, 1}, .vertical = VerticalAlignment::Middle};
    mutable std::unique_ptr<TextLayout> shaped; // made when first needed
    mutable float fittedScale = 0;              // pixels a unit that the glyphs are drawn for
    float lastScale = 0;
};

} // namespace engine
