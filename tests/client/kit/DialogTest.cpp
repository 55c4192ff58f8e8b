/*
 * Drives the pop-up window of the kit as a player would, with clicks, keys and typed letters, and
 * checks which answers come back. The fixture puts one PopUpController on the screen, and the
 * callbacks made by Note add their question, a plus or minus and the typed text to one string, so
 * a test can compare the order and number of answers at once. A Frame between Show and a click
 * lets the window take its place before its buttons are looked up on the screen.
 */
#include "client/kit/dialogs/PopUpController.h"
#include "tests/client/kit/KitFixture.h"

using Result = IPopUp::Result;

struct DialogTest : KitTest
{
    PopUpController* popUps = nullptr;
    std::string answers;

    DialogTest()
    {
        Show(R"(<object name="popups" template="ui/PopUps"/>)");
        popUps = &Get<PopUpController>("popups");
    }
    // The question is captured by value, since the callback runs long after this call. An accepted
    // "name" with the text Fire adds "name+Fire;", a refusal without text adds "name-;".
    IPopUp::Callback Note(std::string question)
    {
        return [this, question](Result result, const std::string& text)
        { answers += fmt::format("{}{}{};", question, result == IPopUp::Accepted ? "+" : "-", text); };
    }
};

TEST_F(DialogTest, AnswersOnceAndItsAnswerOpensTheNext)
{
    popUps->Show("Leave?", "Yes", "No",
        [&](Result, auto&)
        {
            EXPECT_FALSE(popUps->isShowing());
            // Showing from within an answer works because the window already counts as closed when
            // the callback runs.
            popUps->Show("Sure?", "Yes", "", Note("sure"));
        });
    // A window is still showing here, so this request is lost and its callback is not called:
    // "dropped" is missing from the answers below.
    popUps->Show("Dropped", "Yes", "", Note("dropped"));
    Frame();
    Click(popUps->window()->AcceptButton());
    EXPECT_EQ(popUps->window()->Content().text(), "Sure?");
    EXPECT_FALSE(popUps->window()->RejectButton().object().active());
    // Close counts as a refusal, hence "sure-;". The second Close finds nothing showing and must
    // not answer again.
    popUps->Close();
    popUps->Close();
    EXPECT_EQ(answers, "sure-;");
    EXPECT_FALSE(popUps->isShowing());
}

TEST_F(DialogTest, WhatIsTypedGoesStraightIntoTheLine)
{
    popUps->Show(
        {.text = "Name it", .acceptText = "OK", .inputPlaceHolderText = "4 letters at most", .characterLimit = 4},
        Note("name"));
    Frame();
    // Nothing selects the line first, so the window has to do that by itself. Of the five letters
    // the limit of 4 keeps "Fire".
    input.Typed("Fires");
    Frame();
    Click(popUps->window()->AcceptButton());
    EXPECT_EQ(answers, "name+Fire;");
}

TEST_F(DialogTest, AKeyboardOnTheScreenLiftsIt)
{
    popUps->Show({.text = "Name it", .acceptText = "OK", .inputPlaceHolderText = "Name"}, Note("name"));
    Frame();
    auto& button = popUps->window()->AcceptButton();
    // Gives the height on the screen of the button's lower edge, read after two frames so that a
    // changed keyboard has had its effect.
    auto low = [&]
    {
        Frame();
        Frame();
        auto& element = *button.Get<engine::Element>();
        return engine::Canvas::LocalToScreen(element, element.rectangle().min).y;
    };
    const float usual = low();
    // The 0 in the middle checks that the window stands no lower than usual once the keyboard
    // goes, and the second 400 that it can be lifted again.
    for (int keyboard : {400, 0, 400})
    {
        input.screenKeyboardHeight = keyboard;
        EXPECT_GE(low(), std::max(usual, float(keyboard)));
    }
    Click(button); // it doesn't slip away from the finger
    EXPECT_EQ(answers, "name+;");
}

TEST_F(DialogTest, OnlyACoverKeepsClicksFromWhatLiesBehind)
{
    for (bool covers : {false, true})
    {
        popUps->Show("Wait", "", "", {}, covers);
        Frame();
        // The point lies near a corner, away from the window, so an element is found there only if
        // the cover catches clicks.
        EXPECT_EQ(ui->ElementAt({20, 20}) != nullptr, covers);
        popUps->Close();
    }
}

TEST_F(DialogTest, ASecretIsShownButNotLogged)
{
    engine::LogCapture log;
    popUps->Show({.text = "Your code: QUAIL7", .acceptText = "OK", .secret = true}, {});
    EXPECT_EQ(popUps->window()->Content().text(), "Your code: QUAIL7");
    EXPECT_FALSE(log.Has("QUAIL7"));
    // The label of the button is still logged, which shows that the secret was left out and not
    // the whole entry.
    EXPECT_TRUE(log.Has("OK"));
}

TEST_F(DialogTest, HoweverLongTheTextItsButtonsStayOnTheScreen)
{
    auto height = [&](const std::string& text)
    {
        popUps->Show(text, "OK", "", Note(""));
        Frame();
        const float found = popUps->window()->Content().element().outer()->size().y;
        Click(popUps->window()->AcceptButton()); // where the screen has it
        return found;
    };
    // The last text has 301 lines. The window must grow with its text but stay below the 720 of
    // the screen, and the click inside height proves for each length that the button can be
    // reached.
    const float one = height("Short"), three = height("One\nTwo\nThree"), many = height(std::string(300, '\n') + "End");
    EXPECT_LT(one, three);
    EXPECT_LT(three, many);
    EXPECT_LT(many, 720);
    EXPECT_EQ(answers, "+;+;+;");
}

TEST_F(DialogTest, ButtonsMoveTogetherAndKeepTheirWidth)
{
    popUps->Show("Choose", "One", "Other", {});
    PopUp& window = *popUps->window();
    window.isButtonExpandWidth(false);
    window.isButtonVertical(true);
    Frame();
    EXPECT_FALSE(window.isButtonExpandWidth());
    auto top = [](SkinnableButton& button) { return button.object().worldPosition().y; };
    EXPECT_GT(std::abs(top(window.AcceptButton()) - top(window.RejectButton())), 60);
    window.isButtonHorizontal(true);
    Frame();
    EXPECT_EQ(top(window.AcceptButton()), top(window.RejectButton()));
}

TEST_F(DialogTest, KeysReachItsButtonsAndNoneBehindIt)
{
    Show(R"(<object name="behind" template="ui/SkinnableButton"/><object name="popups" template="ui/PopUps"/>)");
    // The pointer from the constructor belongs to the elements shown before, so it has to be
    // fetched anew.
    popUps = &Get<PopUpController>("popups");
    popUps->Show("Leave?", "Yes", "No", Note("leave"));
    Frame();
    for (const char* key : {"tab", "tab", "enter"})
        Key(key);
    EXPECT_EQ(answers, "leave+;");
}

TEST_F(DialogTest, AForgottenOneCanBeClosed)
{
    popUps->Show("Please wait", "", "", Note("wait"));
    // After 59 there is no way out yet, after 61 the reject button has appeared although no label
    // was given for it.
    Frame(59);
    EXPECT_FALSE(popUps->window()->RejectButton().object().active());
    Frame(2);
    Frame();
    Click(popUps->window()->RejectButton());
    EXPECT_EQ(answers, "wait-;");
}
