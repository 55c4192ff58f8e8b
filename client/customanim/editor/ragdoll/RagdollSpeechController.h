/*
 * Holds the words with their colour and size level, and the field and bubble that show them.
 * SetUserInputField must come before text is set or EnableInteraction is called, since both use
 * the field unchecked. Changes of text and colour are announced by events; a change of size level
 * only refreshes the bubble.
 */
#pragma once

#include "client/customanim/editor/SpeechOverHead.h"
#include "client/kit/filter/LocalBadWords.h"
#include "engine/ui/InputField.h"

// What the puppet says: written in the editor's field, looked through at once, shown over the character's head.
class RagdollSpeechController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields("bubble", bubbleTemplate); }
    void OnCreate() override;

    engine::Event<const std::string&, bool> textChangedEvent; // whether the player wrote it
    engine::Event<const engine::Color&> colorChangedEvent;

    const std::string& text() const { return ownText; }
    void text(const std::string& value);
    const engine::Color& color() const { return ownColor; }
    void color(const engine::Color& value);
    int sizeLevel() const { return ownSizeLevel; }
    void sizeLevel(int value);

    float textLastDuration() const { return ownText.empty() ? 0 : SpeechOverHead::DurationOf(ownText); } // seconds

    void SetUserInputField(engine::InputField& field);
    void StayOver(const DeprecatedObjectController& character);
    void ShowBubble(bool shown);
    void EnableInteraction(bool enable) { input->interactable(enable); }

private:
    void OnTextEntered(const std::string& value, bool userInput);
    void RefreshText();

    engine::Ref<engine::SceneObject> bubbleTemplate;
    // Empty until the first text that isn't empty, so whatever uses it checks it first.
    engine::Ref<TypedTextController> bubble;
    engine::Ref<engine::InputField> input;
    // Filled in OnCreate, even when the resource yields nothing; OnTextEntered uses it unchecked,
    // so no text may arrive earlier.
    std::optional<LocalBadWords> badWords;

    std::string ownText;
    engine::Color ownColor = engine::Color::black;
    int ownSizeLevel = 0;
};
