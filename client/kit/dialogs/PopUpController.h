#pragma once

#include "client/contracts/IPopUp.h"
#include "client/contracts/IWayBack.h"
#include "client/kit/dialogs/PopUp.h"

// Asks the player something, one question at a time. Every scene that asks has one:
//     popUp->Show(Tr::ui("Leave the mortal world?"), Tr::ui("OK"), Tr::ui("Cancel"),
//         [this](auto result, auto&) { if (result == PopUpController::Accepted) Leave(); });
// The answer comes when the window has closed, so it may open the next one.
class PopUpController : public engine::Component, public virtual IPopUp, public virtual IWayBack
{
public:
    struct Question
    {
        std::string text, acceptText, rejectText = {};
        std::string inputPlaceHolderText = {}; // with a line to write into, unless this is empty
        int characterLimit = -1;
        bool blockBackground = false;
        bool secret = false; // keeps the text out of the log: an invitation code, say
    };

    void Init(engine::SceneObject& canvas) { rootCanvas = &canvas; } // where the windows go; else below this object

    engine::Event<PopUp&> shown;

    bool isShowing() const override { return activePopUpWindow.get() != nullptr; }
    PopUp* window() const { return activePopUpWindow.get(); } // to change its look after Show
    void Show(const std::string& text, const std::string& acceptText, const std::string& rejectText, Callback answered,
        bool blockBackground = false) override;
    void Show(const Question& question, Callback answered);
    void Close() override;

    void OnAccept();
    void OnReject() { Close(); }
    void Dismiss();         // as the player who only wants it gone; not while there is nothing to press
    bool GoBack() override; // as the player who presses cancel or, when there is but one button, that
    bool ClosePopUp();      // without an answer; false when there was none to close

    void Describe(engine::Fields& fields) override;

private:
    void UpdateInputField(const std::string& placeholderText, int maxCharacters);
    void Answer(Result result, const std::string& text);

    engine::Ref<engine::SceneObject> windowTemplate, rootCanvas;
    engine::Ref<PopUp> activePopUpWindow;
    std::array<engine::Connection, 2> clicks;
    engine::Connection submitted;
    Callback callback;
};
