#pragma once

#include "client/kit/theme/SkinnableButton.h"
#include "engine/ui/InputField.h"
#include "engine/ui/LineLayout.h"
#include "engine/ui/Text.h"

// The window of a dialog: see PopUpController. Its buttons stand side by side or, when their texts are long, on top of
// each other.
class PopUp : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

    engine::Text& Content() const { return *content; }
    SkinnableButton& AcceptButton() const { return *acceptButton; }
    SkinnableButton& RejectButton() const { return *rejectButton; }
    engine::InputField& TextInput() const { return *inputField; }
    engine::Ref<engine::Text> AcceptLabel, RejectLabel;

    bool blockBackground() const { return blackCover && blackCover->enabled(); }
    void blockBackground(bool on);
    bool isButtonHorizontal() const { return !isButtonVertical(); }
    void isButtonHorizontal(bool on) { isButtonVertical(!on); }
    bool isButtonVertical() const;
    void isButtonVertical(bool on);
    bool isButtonExpandWidth() const { return Buttons().expandWidth(); }
    void isButtonExpandWidth(bool on) { Buttons().expandWidth(on); }

private:
    engine::LineLayout& Buttons() const; // the group that holds them now

    engine::Ref<engine::Text> content;
    engine::Ref<SkinnableButton> acceptButton, rejectButton;
    engine::Ref<engine::InputField> inputField;
    engine::Ref<engine::HorizontalLayout> horizButtonRoot;
    engine::Ref<engine::VerticalLayout> vertButtonRoot;
    engine::Ref<engine::Image> blackCover;
};
