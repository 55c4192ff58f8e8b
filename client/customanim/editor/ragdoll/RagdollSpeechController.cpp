/*
 * Keeps the text, colour and size of what is said and shows them in a bubble. Text from the field
 * and text set by code both go through OnTextEntered, which censors it, writes it back to the
 * field, refreshes the bubble and then tells the listeners. The bubble is copied from its template
 * when there is first something to say, and afterwards only switched on and off.
 */
#include "client/customanim/editor/ragdoll/RagdollSpeechController.h"

#include "engine/content/Resources.h"
#include "engine/scene/Runtime.h"

void RagdollSpeechController::OnCreate()
{
    badWords.emplace(engine::Resources::Current().Read("bad_words").value_or(""));
}

void RagdollSpeechController::SetUserInputField(engine::InputField& field)
{
    input = &field;
    Listen(field.ended,
        [this](const std::string& written)
        {
            // The field holds the censored text, so ending an edit without a change reports
            // nothing.
            if (written != ownText)
                OnTextEntered(written, true);
        });
}

void RagdollSpeechController::text(const std::string& value)
{
    input->text(value, engine::Notify::No);
    // Reads the text back from the field, so what the field made of the value is what gets stored.
    OnTextEntered(input->text(), false);
}

void RagdollSpeechController::OnTextEntered(const std::string& value, bool userInput)
{
    ownText = ReplaceCensoredText(value, badWords->Find(value));
    input->text(ownText, engine::Notify::No);
    RefreshText();
    textChangedEvent(ownText, userInput);
}

void RagdollSpeechController::color(const engine::Color& value)
{
    ownColor = value;
    RefreshText();
    colorChangedEvent(ownColor);
}

void RagdollSpeechController::sizeLevel(int value)
{
    ownSizeLevel = value;
    RefreshText();
}

void RagdollSpeechController::RefreshText()
{
    if (ownText.empty())
    {
        if (bubble)
            bubble->object().active(false);
        return;
    }
    if (!bubble)
        bubble = engine::Copy(*bubbleTemplate, &object()).Get<TypedTextController>();
    bubble->object().active(true);
    bubble->SetText(ownText, textLastDuration(), ownColor, ownSizeLevel);
}

void RagdollSpeechController::ShowBubble(bool shown)
{
    if (bubble)
        bubble->object().active(shown && !ownText.empty());
}

void RagdollSpeechController::StayOver(const DeprecatedObjectController& character)
{
    if (bubble)
        SpeechOverHead::Place(*bubble, character);
}
