#pragma once

#include "engine/input/Input.h"
#include "engine/ui/Control.h"

namespace engine
{

class Text;

enum class InputLines
{
    Single, // enter submits
    Submit, // breaks into lines, enter submits
    Many    // enter begins a new line
};
enum class InputContent
{
    Any,
    WholeNumber,
    Number,
    Name,    // no more than one blank at a time
    Password // shows dots
};

// A text that the player writes. Lengths count in 16-bit units, as servers do.
//     <InputField label="area/text" placeholder="area/hint" limit="20" ended="../panel Save"/>
class InputField : public Control,
                   public virtual IPointerDrag,
                   public virtual IPointerClick,
                   public virtual IKeyTarget,
                   public virtual ISubmit
{
public:
    void Describe(Fields& fields) override;

    const std::string& text() const { return content; }
    void text(std::string value, Notify notify = Notify::Yes); // cut to the limit
    int limit() const { return mostUnits; }                    // 0: none
    void limit(int value) { mostUnits = value; }
    void placeholderText(const std::string& text); // shown while nothing is written
    InputLines lines = InputLines::Single;
    InputContent contentKind = InputContent::Any;
    bool readOnly = false;
    // Answers the character to take in its place, or 0 for none. `place` is where it would go.
    std::function<char32_t(const std::string& text, int place, char32_t character)> filter;

    AuthoredEvent<const std::string&> changed;
    AuthoredEvent<const std::string&> submitted; // enter was pressed
    AuthoredEvent<const std::string&> ended;     // the player has left the field, in whatever way

    // --- Writing
    bool editing() const { return isEditing; }
    void Activate(); // as if the player tapped it
    void Deactivate();
    int caret() const { return caretPlace; }
    void Select(int from, int to); // characters; the caret goes to the second place
    void SelectAll() { Select(0, int(characters.size())); }
    bool canceled() const { return wasCanceled; } // it ended by escape, with the old text

    void OnEnable() override;
    void OnDisable() override;
    void OnFieldsChanged() override;
    void OnAfterFrame() override;
    void OnSelect() override;
    void OnDeselect() override;
    void OnSubmit() override;
    void OnPointerDown(const Pointer& pointer) override;
    void OnPointerClick(const Pointer& pointer) override {}
    void OnBeginDrag(const Pointer& pointer) override {}
    void OnDrag(const Pointer& pointer) override;
    void OnEndDrag(const Pointer& pointer) override {}
    bool OnKey(const KeyEvent& key) override;

protected:
    bool ShowsSelection() const override { return isEditing; }

private:
    friend class InputMarks;
    void Begin();
    void End();
    void Typed(const std::string& text);
    void Composed(const Composition& composition);
    void Replace(int from, int to, std::u32string_view text);
    std::u32string Filtered(std::u32string_view typed, int place) const;
    void Insert(std::string_view text);
    void Erase(int from, int to);
    void MoveCaret(int place, bool extend);
    int NextWord(int place, int direction) const;
    int LineAway(int direction) const;
    int PlaceAt(const Pointer& pointer) const;
    std::string Selected() const;
    void Changed();
    void Show();
    void KeepCaretInView();

    std::string content;
    std::u32string characters; // the same
    int mostUnits = 0;
    Ref<Text> label, placeholder;
    Color caretColor{0.29f, 0.18f, 0.13f, 1}, selectionColor{0.38f, 0.72f, 0.83f, 0.4f};

    bool isEditing = false, wasCanceled = false;
    std::string before; // what escape brings back
    int caretPlace = 0, selectionStart = 0;
    std::u32string composition;
    int compositionCaret = 0;
    double caretSince = 0; // it blinks from here on
    Vector2 scrolled{0, 0};
    std::vector<Connection> typing;
};

} // namespace engine
