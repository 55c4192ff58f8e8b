/*
 * Edits text with a caret, a selection and the composition of an input method. Begin listens to
 * the input and End lets go of it; in between, typed text passes Filtered and goes through Replace
 * into the content, and Show brings it to the label. The same text is held twice, as UTF-8 in
 * content and as code points in characters, and both must change together, since caret and
 * selection are places in characters. After each frame the label is moved to keep the caret in
 * view.
 */
#include "engine/ui/InputField.h"

#include "engine/text/Utf16.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputMarks.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"

namespace engine
{

void InputField::Describe(Fields& fields)
{
    Control::Describe(fields);
    fields("text", content);
    fields("limit", mostUnits);
    fields(NAMED(lines));
    fields("content", contentKind);
    fields(NAMED(readOnly, label));
    fields.Optional(NAMED(placeholder));
    fields(NAMED(caretColor, selectionColor, changed, submitted, ended));
}

void InputField::placeholderText(const std::string& text)
{
    if (placeholder)
        placeholder->text(text);
}

void InputField::text(std::string value, Notify notify)
{
    // The limit counts UTF-16 units, so an emoji can take two; 0 means no limit. Text set this way
    // doesn't pass Filtered.
    value = mostUnits > 0 ? std::string(CutToUtf16Length(value, size_t(mostUnits))) : ValidUtf8(value);
    if (content == value)
        return;
    // Asked before characters changes. A caret behind "abc" moves behind "hello", while one at 1
    // stays at 1.
    const bool atEnd = caretPlace == int(characters.size()); // and stays there
    content = std::move(value);
    characters = ToCodePoints(content);
    caretPlace = selectionStart = atEnd ? int(characters.size()) : std::min(caretPlace, int(characters.size()));
    Show();
    if (notify == Notify::Yes)
        changed(content);
}

void InputField::OnEnable()
{
    Control::OnEnable();
    // The content may have come from the fields and not through text(), so the code points are
    // made anew.
    characters = ToCodePoints(content);
    // Enabling can happen again, and the marks must not be added twice.
    if (label && !label->object().Get<InputMarks>())
        label->object().Add<InputMarks>().field = this;
    if (label)
    {
        // Typed text is shown as it is, tags included.
        label->markup(Markup::Plain);
        label->wrapping(lines == InputLines::Single ? Wrapping::Off : Wrapping::On);
    }
    Show();
}

void InputField::OnDisable()
{
    // Ends an edit that is still going on, so the input isn't listened to while disabled.
    End();
    Control::OnDisable();
}

void InputField::OnFieldsChanged()
{
    Control::OnFieldsChanged();
    characters = ToCodePoints(content);
    Show();
}

// --- Beginning and ending

void InputField::Activate()
{
    Ui::Current().Select(&object());
    // Does nothing if selecting has already begun the edit through OnSelect.
    Begin();
}

void InputField::Deactivate()
{
    // Ending first means that an End from OnDeselect finds nothing left to do, and ended is called
    // once.
    End();
    if (Ui::Current().selected() == &object())
        Ui::Current().Select(nullptr);
}

void InputField::OnSelect()
{
    Control::OnSelect();
    Begin();
}

void InputField::OnDeselect()
{
    Control::OnDeselect();
    End();
}

void InputField::OnSubmit() { Begin(); }

void InputField::Begin()
{
    // Beginning twice would listen twice and enter each text double.
    if (isEditing || readOnly || !CanBeUsed())
        return;
    isEditing = true;
    wasCanceled = false;
    before = content;
    caretPlace = selectionStart = int(characters.size());
    caretSince = clock().realTime();

    Input& input = Ui::Current().input;
    // Both handlers hold this object; End drops them by clearing typing.
    typing.push_back(input.textTyped.Add([this](const std::string& text) { Typed(text); }));
    typing.push_back(input.composing.Add([this](const Composition& composition) { Composed(composition); }));
    Element& place = Element::Of(*this);
    input.BeginText(
        {Canvas::LocalToScreen(place, place.rectangle().min), Canvas::LocalToScreen(place, place.rectangle().max)});
    Refresh();
    Show();
}

void InputField::End()
{
    // The flag falls first, so a second End returns here.
    if (!std::exchange(isEditing, false))
        return;
    typing.clear();
    composition.clear();
    if (Ui::exists()) // else the program ends
        Ui::Current().input.EndText();
    Refresh();
    Show();
    // Called last, when the edit is fully closed, so a listener may begin a new one.
    ended(content);
}

// --- What the player writes

void InputField::Typed(const std::string& text)
{
    // The finished text takes the place of the composition; otherwise both would be shown.
    composition.clear();
    compositionCaret = 0;
    Insert(text);
}

void InputField::Composed(const Composition& news)
{
    // Composing replaces the selection as typing does. Empty news just takes the composition away.
    if (!news.text.empty() && selectionStart != caretPlace)
        Erase(selectionStart, caretPlace);
    // This isn't part of the content yet: Show puts it into the label alone, without filter or
    // limit.
    composition = ToCodePoints(news.text);
    compositionCaret = std::min(int(composition.size()), news.selectionStart + news.selectionLength);
    Show();
}

std::u32string InputField::Filtered(std::u32string_view typed, int place) const
{
    std::u32string taken;
    for (char32_t character : typed)
    {
        // Dropping the carriage return leaves one line break of a pasted pair.
        if (character == '\r' || (character < ' ' && character != '\n') || character == 0x7f)
            continue;
        // A space keeps pasted lines apart where there can't be several.
        if (character == '\n' && lines != InputLines::Many)
            character = ' ';
        // Counts what was taken, not what was typed, so a minus after dropped characters can still
        // be the first. Setting a character to 0 below drops it.
        int at = place + int(taken.size());
        bool digit = character >= '0' && character <= '9';
        char32_t last = taken.empty() ? (place > 0 ? characters[size_t(place) - 1] : U' ') : taken.back();
        switch (contentKind)
        {
            case InputContent::WholeNumber: character = digit || (character == '-' && at == 0) ? character : 0; break;
            case InputContent::Number:
                // One point for old and new text together: "1.2.3" typed into an empty field
                // becomes "1.23".
                if (!digit && !(character == '-' && at == 0) &&
                    !(character == '.' && characters.find('.') == characters.npos && taken.find('.') == taken.npos))
                    character = 0;
                break;
            case InputContent::Name: character = character == ' ' && last == ' ' ? 0 : character; break;
            default: break;
        }
        // The field's own filter sees what the kind of content let through, and may exchange it or
        // drop it with 0.
        if (character && filter)
            character = filter(content, at, character);
        if (character)
            taken += character;
    }
    return taken;
}

void InputField::Insert(std::string_view text)
{
    // The selection can run backwards, with the caret before its start.
    int from = std::min(selectionStart, caretPlace), to = std::max(selectionStart, caretPlace);
    Replace(from, to, Filtered(ToCodePoints(text), from));
}

void InputField::Erase(int from, int to) { Replace(std::min(from, to), std::max(from, to), {}); }

// What is too long loses its new end, not the text that stood there.
void InputField::Replace(int from, int to, std::u32string_view text)
{
    std::string start = ToUtf8(std::u32string_view(characters).substr(0, size_t(from)));
    std::string rest = ToUtf8(std::u32string_view(characters).substr(size_t(to)));
    std::string added = ToUtf8(text);
    if (mostUnits > 0)
    {
        size_t used = Utf16Length(start) + Utf16Length(rest);
        // Room is what the remaining text leaves of the limit: with 5, typing "xyz" in the middle
        // of "abcd" gives "abxcd". The comparison keeps the unsigned difference from wrapping
        // round when the text is already too long.
        added = CutToUtf16Length(added, size_t(mostUnits) > used ? size_t(mostUnits) - used : 0);
    }
    // Counted after the cut, so the caret stands behind what was really added.
    int place = from + int(ToCodePoints(added).size());
    std::string whole = start + added + rest;
    caretPlace = selectionStart = place;
    // The caret may have moved even so, but listeners hear of real changes alone.
    if (whole == content)
        return Show();
    content = std::move(whole);
    characters = ToCodePoints(content);
    Show();
    changed(content);
}

std::string InputField::Selected() const
{
    int from = std::min(selectionStart, caretPlace), to = std::max(selectionStart, caretPlace);
    return ToUtf8(std::u32string_view(characters).substr(size_t(from), size_t(to - from)));
}

// --- What is shown

void InputField::Show()
{
    if (!label)
        return;
    caretSince = clock().realTime();
    std::u32string shown = characters;
    // One dot for each code point, so places in characters still fit the label.
    if (contentKind == InputContent::Password)
        shown.assign(shown.size(), U'●');
    shown.insert(size_t(std::min(selectionStart, caretPlace)), composition);
    label->text(ToUtf8(shown));
    // Looks at the shown text and not the content, so the hint also goes while the first character
    // is being composed.
    if (placeholder)
        placeholder->object().active(shown.empty());
}

void InputField::OnAfterFrame()
{
    // After an edit this goes on until the label is back in its place.
    if (!label || (!isEditing && scrolled == Vector2(0)))
        return;
    KeepCaretInView();
}

// The text moves below its window, which is the label's parent.
void InputField::KeepCaretInView()
{
    // scrolled is what this field has already added to the label's offset.
    Vector2 shift = scrolled;
    if (!isEditing)
        shift = {0, 0};
    else
    {
        // The text may have changed in this frame, and the caret's place has to come from the new
        // layout.
        Layout::Run();
        Rectangle window = label->element().rectangle();
        Rectangle caret = label->layout().CaretAt(size_t(caretPlace + compositionCaret));
        static constexpr float caretWidth = 3;
        // Moves just as far as needed: in a window from 0 to 100 a caret at 140 gives -43 and
        // stands at 97. The shift stays at 0 or below, so no gap opens before the text.
        shift.x =
            std::min(0.0f, std::clamp(shift.x, window.min.x - caret.min.x, window.max.x - caretWidth - caret.min.x));
        // For a caret higher than the window the bounds would cross, which clamp doesn't allow.
        if (caret.height() < window.height())
            shift.y = std::clamp(shift.y, window.min.y - caret.min.y, window.max.y - caret.max.y);
    }
    if (shift == scrolled)
        return;
    // Adding the difference keeps the offset that the label had of its own.
    label->element().offset(label->element().offset() + shift - scrolled);
    scrolled = shift;
}

} // namespace engine
