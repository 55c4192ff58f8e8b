/*
 * Turns presses, drags and keys into caret moves, selections and edits of the written text.
 * Pointer positions become character places, which go through MoveCaret or Select so that both
 * ends stay inside the text and the display follows. Keys act only while the field is being edited
 * and are swallowed during a composition. Commands and movement are handled here, while tab is
 * handed back to the caller.
 */
#include "engine/input/SdlInput.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"

namespace engine
{

// selectionStart is the end that stays and caretPlace the one that moves, so `from` may be greater
// than `to`. Callers may pass places just outside the text, such as -1, because both are clamped
// here.
void InputField::Select(int from, int to)
{
    selectionStart = std::clamp(from, 0, int(characters.size()));
    caretPlace = std::clamp(to, 0, int(characters.size()));
    Show();
}

void InputField::MoveCaret(int place, bool extend) { Select(extend ? selectionStart : place, place); }

int InputField::PlaceAt(const Pointer& pointer) const
{
    return label ? int(label->layout().CharacterAt(Canvas::ScreenToLocal(label->element(), pointer.position))) : 0;
}

void InputField::OnPointerDown(const Pointer& pointer)
{
    Control::OnPointerDown(pointer);
    // Asked only after the base class has handled the press, as that can change the state.
    if (!isEditing)
        return Begin(); // it was selected already, but left by enter
    int place = PlaceAt(pointer);
    if (pointer.clicks == 2)
        Select(NextWord(place, -1), NextWord(place, 1));
    else if (pointer.clicks == 3)
        SelectAll();
    else
        MoveCaret(place, Ui::Current().input.FindControl("keyboard/shift")->pressed());
}

void InputField::OnDrag(const Pointer& pointer)
{
    if (isEditing)
        MoveCaret(PlaceAt(pointer), true);
}

int InputField::NextWord(int place, int direction) const
{
    auto isBlank = [&](int at) { return characters[size_t(at)] == ' ' || characters[size_t(at)] == '\n'; };
    int end = direction < 0 ? 0 : int(characters.size());
    // A place lies between characters: looking left the next one is at place - 1, looking right at
    // place. In "one two" a step left from 7 ends at 4, a step right from 3 skips the blank and
    // ends at 7.
    auto next = [&] { return direction < 0 ? place - 1 : place; };
    while (place != end && isBlank(next()))
        place += direction;
    while (place != end && !isBlank(next()))
        place += direction;
    return place;
}

int InputField::LineAway(int direction) const
{
    if (!label)
        return caretPlace;
    Rectangle caret = label->layout().CaretAt(size_t(caretPlace));
    // Half a caret height beyond the edge lands in the neighbouring line; y grows upwards. A caret
    // from 20 to 40 asks at 10 for down and at 50 for up.
    float y = direction > 0 ? caret.min.y - caret.height() / 2 : caret.max.y + caret.height() / 2;
    return int(label->layout().CharacterAt({caret.min.x, y}));
}

bool InputField::OnKey(const KeyEvent& event)
{
    std::string_view key = event.key.path();
    // "keyboard/left" becomes "left". Without a slash find gives npos, which plus 1 wraps to 0,
    // and the path stays whole.
    key.remove_prefix(std::min(key.size(), key.find('/') + 1));
    if (!isEditing)
        return false;
    if (!composition.empty())
        return true; // the input method has the keys

    int last = int(characters.size());
    bool selected = selectionStart != caretPlace;
    bool many = lines != InputLines::Single;
    // A selection is erased whole, whatever `to` says. Otherwise the clamp makes backspace at
    // place 0 an empty range.
    auto erase = [&](int to)
    { selected ? Erase(selectionStart, caretPlace) : Erase(caretPlace, std::clamp(to, 0, last)); };

    if (event.control && (key == "c" || key == "x"))
    {
        if (selected && contentKind != InputContent::Password)
        {
            SdlInput::clipboard(Selected());
            if (key == "x")
                Erase(selectionStart, caretPlace);
        }
    }
    else if (event.control && key == "v")
        Insert(SdlInput::clipboard());
    else if (event.control && key == "a")
        SelectAll();
    else if (key == "backspace")
        erase(event.control ? NextWord(caretPlace, -1) : caretPlace - 1);
    else if (key == "delete")
        erase(event.control ? NextWord(caretPlace, 1) : caretPlace + 1);
    else if (key == "left" || key == "right")
    {
        int direction = key == "left" ? -1 : 1;
        int place = event.control ? NextWord(caretPlace, direction) : caretPlace + direction;
        if (selected && !event.shift) // goes to the end of the selection on that side
            place = direction < 0 ? std::min(selectionStart, caretPlace) : std::max(selectionStart, caretPlace);
        MoveCaret(place, event.shift);
    }
    else if (key == "up" || key == "down")
        MoveCaret(many ? LineAway(key == "up" ? -1 : 1) : key == "up" ? 0 : last, event.shift);
    else if (key == "home")
        MoveCaret(0, event.shift);
    else if (key == "end")
        MoveCaret(last, event.shift);
    else if (key == "enter" || key == "numpadEnter")
    {
        if (lines == InputLines::Many)
            Insert("\n");
        else
        {
            // A listener may destroy the field, so End is called only if the reference still
            // holds.
            Ref<InputField> self = this;
            submitted(content);
            if (self)
                End();
        }
    }
    else if (key == "escape")
    {
        // Set before End, so that canceled() is already true and the old text is back while
        // editing ends.
        wasCanceled = true;
        text(before);
        End();
    }
    else
        return key != "tab"; // letters arrive as text
    return true;
}

} // namespace engine
