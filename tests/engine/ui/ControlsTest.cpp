/*
 * Plays a user at a canvas of 400 by 300 units, with the origin at the bottom left. A test builds
 * its controls from markup with Show, sends clicks, drags, touches, keys or typed text to a point
 * or to the selection, and then compares values, places and what listeners wrote into a string.
 * Since the input goes by place, the coordinates in a test follow from the sizes and anchors in
 * its markup, and both have to change together. Area gives the left, bottom, right and top edge of
 * an element, in that order.
 */
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/ToggleGroup.h"
#include "tests/engine/ui/UiFixture.h"

using namespace engine;

TEST_F(UiTest, ValuesTellOfChangesUnlessAskedNotTo)
{
    // The toggle a is wired to the button in the markup, so a change of a also clicks the button,
    // ahead of the listeners added below.
    Show(R"(<object name="group" rect="stretch"><ToggleGroup/>
              <object name="a" rect="bottom left" size="50 50"><Image/><Toggle on="true" group=".." changed="../../button Click"/></object>
              <object name="b" rect="bottom right" size="50 50"><Image/><Toggle group=".."/></object>
            </object>
            <object name="slider" size="110 20"><Image/>
              <Slider max="10" wholeNumbers="true" handle="handle"/><object name="handle" anchor="0 0.5" size="10 20"/></object>
            <object name="button" rect="top" size="50 50"><Image/><Button/></object>)");
    std::string heard;
    auto& a = Get<Toggle>("group/a");
    auto& b = Get<Toggle>("group/b");
    auto& slider = Get<Slider>("slider");
    std::vector<Connection> connections;
    connections.push_back(a.changed.Add([&](bool on) { heard += on ? "a on, " : "a off, "; }));
    connections.push_back(b.changed.Add([&](bool on) { heard += on ? "b on, " : "b off, "; }));
    connections.push_back(slider.changed.Add([&](float value) { heard += fmt::format("{}, ", value); }));
    connections.push_back(Get<Button>("button").clicked.Add([&] { heard += "button, "; }));

    Click({375, 25});
    // Turning b on first turns a off, which clicks the button: one click of the player gives three
    // notices in this order.
    EXPECT_EQ(std::exchange(heard, ""), "button, a off, b on, ");
    Click({375, 25}); // the last one stays on
    b.isOn(true);
    EXPECT_EQ(heard, "");
    // The silence covers the whole group: b goes off because of this, and doesn't tell either.
    a.isOn(true, Notify::No);
    EXPECT_FALSE(b.isOn());
    EXPECT_EQ(heard, "");

    // The slider spans x 145 to 255 and its handle is 10 wide, so the middle of the handle runs
    // from 150 to 250, 10 units a step. 155 is then 0.5 and 185 is 3.5, which round to 1 and 4.
    Press({155, 150});
    Move({185, 150});
    Release();
    EXPECT_EQ(std::exchange(heard, ""), "1, 4, ") << "from the press on, in whole steps";
    // Cut to the maximum of 10 and told once: the second call changes nothing, and the third is
    // silent.
    slider.value(99);
    slider.value(99);
    slider.value(3, Notify::No);
    EXPECT_EQ(std::exchange(heard, ""), "10, ");

    // Switched off with a group around it, it hears the program but not the player.
    canvas->Add<CanvasGroup>().interactable(false);
    Click({200, 275});
    Click({25, 25});
    Click({150, 150});
    EXPECT_EQ(heard, "");
    EXPECT_EQ(Get<Button>("button").state(), ControlState::Disabled);
    b.isOn(true);
    // Here a goes off without "button, ", unlike above, because a disabled button ignores the
    // click it is wired to.
    EXPECT_EQ(heard, "a off, b on, ");
}

TEST_F(UiTest, KeysMoveTheSelection)
{
    // The grid covers x 90 to 310 and y 40 to 260, with a and b above c and d. The click below
    // hits the middle of a, and c can't be selected.
    Show(R"(<object name="grid" size="220 220"><GridLayout cell="100 100" spacing="20 20"/>
              <object name="a"><Image/><Button/></object><object name="b"><Image/><Button/></object>
              <object name="c"><Image/><Button interactable="false"/></object><object name="d"><Image/><Button/></object></object>)");
    int clicks = 0;
    auto connection = Get<Button>("grid/d").clicked.Add([&] { clicks++; });
    auto selected = [&] { return ui->selected() ? ui->selected()->name : ""; };
    Click({140, 210});
    EXPECT_EQ(selected(), "a");
    Key("right");
    EXPECT_EQ(selected(), "b");
    EXPECT_EQ(Get<Button>("grid/b").state(), ControlState::Selected);
    Key("down");
    EXPECT_EQ(selected(), "d");
    Key("enter");
    EXPECT_EQ(clicks, 1);
    // From d, the last one, the tab key starts again at a.
    Key("tab");
    EXPECT_EQ(selected(), "a");
    // What is hidden can't stay selected.
    canvas->child("grid")->active(false);
    EXPECT_EQ(selected(), "");
}

TEST_F(UiTest, TextIsWritten)
{
    Show(R"(<object name="field" rect="stretch top" size="0 60"><Image/>
              <InputField label="area/text" placeholder="area/hint" limit="8"/>
              <object name="area" rect="stretch"><RectangleMask/>
                <object name="hint" rect="stretch"><Text text="Name"/></object><object name="text" rect="stretch"><Text/></object></object>
            </object>
            <object name="button" rect="stretch bottom" size="0 60"><Image/><Button/></object>)");
    auto& field = Get<InputField>("field");
    std::string heard;
    std::vector<Connection> connections;
    connections.push_back(field.ended.Add([&](const std::string& text) { heard += "ended " + text + ", "; }));
    connections.push_back(Get<Button>("button").clicked.Add([&] { heard += "clicked, "; }));
    connections.push_back(field.submitted.Add([&](const std::string& text) { heard += "submitted " + text + ", "; }));

    // Nothing has the focus yet, so this text goes nowhere.
    input.Typed("lost");
    Click({200, 280});
    EXPECT_TRUE(input.textWanted());
    input.Typed("Ann");
    Key("left");
    // Text still being composed is shown at the cursor, between the two n, but is not part of the
    // field's text until it is typed.
    input.Composed({"shui", 4, 0});
    EXPECT_EQ(field.text(), "Ann");
    EXPECT_EQ(Get<Text>("field/area/text").text(), "Anshuin");
    input.Composed({"", 0, 0});
    input.Typed("水🔥");
    EXPECT_EQ(field.text(), "An水🔥n");
    // Two steps to the left select both characters, the fire as one although it counts two towards
    // the limit.
    Key("left", {"leftShift"});
    Key("left", {"leftShift"});
    Key("x", {"leftControl"});
    EXPECT_EQ(field.text(), "Ann");
    Key("v", {"leftControl"});
    // The first paste makes 6 of 8: one each for A, n, 水 and n, two for the fire. The second adds
    // 水 for 7, and another fire would make 9, so it is left out while the rest stays.
    Key("v", {"leftControl"});
    EXPECT_EQ(field.text(), "An水🔥水n") << "the fire no longer fits: it counts two";
    EXPECT_EQ(std::exchange(heard, ""), "");

    field.text("Bo"); // as a question begins with the last answer
    // The cursor stands at the end of a text set by the program, so typing continues it.
    input.Typed("b");
    EXPECT_EQ(field.text(), "Bob");
    field.text("An水🔥水n");

    // The end comes before the click that caused it.
    Click({200, 30});
    EXPECT_EQ(std::exchange(heard, ""), "ended An水🔥水n, clicked, ");
    EXPECT_FALSE(input.textWanted());
    Click({200, 280});
    Key("a", {"leftControl"});
    Key("backspace");
    EXPECT_TRUE(canvas->child("field/area/hint")->active());
    // Escape brings back the text the field had when it got the focus, and that is what the end
    // reports.
    Key("escape");
    EXPECT_EQ(field.text(), "An水🔥水n");
    EXPECT_EQ(std::exchange(heard, ""), "ended An水🔥水n, ");

    // Asked for each character, and what it returns is written instead.
    field.filter = [](const std::string&, int, char32_t character) { return character == 'x' ? U'y' : character; };
    field.text("");
    field.Activate();
    // The line break becomes a space in this field, hence the gap before the commas. Enter submits
    // first and then ends.
    input.Typed("axe\n");
    Key("enter");
    EXPECT_EQ(heard, "submitted aye , ended aye , ");
}

TEST_F(UiTest, ListsScroll)
{
    std::string rows;
    for (int i = 0; i < 200; i++)
        rows += fmt::format(
            R"(<object name="{}" size="auto 40"><Image/><Button/><object rect="stretch"><Text text="row {}"/></object></object>)",
            i, i);
    Show(R"(<object name="list" rect="stretch"><ScrollView content="view/content"/>
              <object name="view" rect="stretch"><RectangleMask/>
                <object name="content" rect="stretch top"><VerticalLayout/>)" +
         rows + "</object></object></object>");
    auto& list = Get<ScrollView>("list");
    int clicks = 0;
    // Row 3 reaches from y 140 to 180, right under the press at 160, so a drag mistaken for a
    // click would be counted.
    auto connection = Get<Button>("list/view/content/3").clicked.Add([&] { clicks++; });
    // 1 is the upper end of the list.
    EXPECT_EQ(list.position().y, 1);
    float top = Area("list/view/content/0").w;

    // A drag moves the list and clicks nothing; let go, it rolls on and comes to rest.
    Press({200, 160});
    for (int i = 1; i <= 10; i++)
    {
        // A frame after each move lets time pass during the drag, from which the list gets the
        // speed it rolls on with.
        Move({200, 160 + i * 10});
        Frame();
    }
    EXPECT_NEAR(Area("list/view/content/0").w, top + 100, 1);
    Release();
    for (int i = 0; i < 300; i++)
        Frame();
    EXPECT_GT(Area("list/view/content/0").w, top + 150);
    EXPECT_EQ(clicks, 0);
    EXPECT_EQ(list.velocity, Vector2(0));

    // Pulled over the end it gives way half-heartedly, and springs back.
    list.position({0, 1});
    Press({200, 160});
    Move({200, 20});
    EXPECT_LT(Area("list/view/content/0").w, top);
    // The pointer went 140 down, and the list has to follow by less than 120 of that.
    EXPECT_GT(Area("list/view/content/0").w, top - 120);
    Release();
    for (int i = 0; i < 100; i++)
        Frame();
    EXPECT_EQ(Area("list/view/content/0").w, top);

    input.Scrolled({0, -1});
    for (int i = 0; i < 100; i++)
        Frame();
    EXPECT_GT(Area("list/view/content/0").w, top + 50);
    list.Reveal(Get<Element>("list/view/content/150"));
    // The row was below the view, so the list moves just far enough to put it at the lower edge,
    // not at the top or in the middle.
    EXPECT_EQ(Area("list/view/content/150").y, 0);

    Graphics::ResetCounters();
    Frame();
    // Images and texts of all visible rows have to fit in a single draw call.
    EXPECT_EQ(Graphics::drawCalls(), 1);
    // The backgrounds of 200 rows alone would take 400 triangles at two each; about 8 rows are in
    // sight.
    EXPECT_LT(Graphics::trianglesDrawn(), 300) << "rows out of sight are drawn";
}

TEST_F(UiTest, AListIsInTheMiddleWhileItHasNoBar)
{
    Show(R"(<object name="list" rect="stretch"><ScrollView content="view/content" bar="bar"/>
              <object name="view" rect="stretch 10 0 40 0"><object name="content" rect="stretch top" height="100"/></object>
              <object name="bar" rect="stretch right" size="20 0"><Scrollbar target="handle" handle="handle"/>
                <object name="handle" rect="stretch"><Image/></object></object></object>)");
    // The view has a margin of 10 on the left and 40 on the right, where the bar is. A content of
    // 100 fits, so the right margin shrinks to 10 and the edge is at 390; with 900 the bar needs
    // its room, 360. The last case shows that the way back works too.
    for (auto [height, right] : {std::pair(100, 390), {900, 360}, {100, 390}})
    {
        Get<Element>("list/view/content").height(float(height));
        for (int i = 0; i < 3; i++)
            Frame();
        EXPECT_EQ(Area("list/view").x, 10);
        EXPECT_EQ(Area("list/view").z, right) << height;
    }
}

TEST_F(UiTest, TheHandleOfALongListCanBeHeld)
{
    Show(R"(<object name="bar" rect="stretch right" size="20 0"><Scrollbar target="way/handle" handle="way/handle"/>
              <object name="way" rect="stretch"><object name="handle" rect="stretch"><Image/></object></object></object>)");
    auto& bar = Get<Scrollbar>("bar");
    // A true share of the 300 units would be 0.3, far too thin to grab.
    bar.size(0.001f);
    for (float place : {0.0f, 0.5f, 1.0f})
    {
        bar.value(place);
        Frame();
        const auto handle = Area("bar/way/handle"), way = Area("bar/way");
        EXPECT_GE(handle.w - handle.y, 44);
        // The value spreads over what the handle leaves free: with a handle of 44 that is 256, so
        // 0.5 puts its lower edge at 128.
        EXPECT_NEAR(handle.y - way.y, place * (way.w - way.y - (handle.w - handle.y)), 1);
    }
    // Taken by its upper end it follows the pointer from there.
    const auto handle = Area("bar/way/handle");
    // The handle is at the top after the loop. Did it jump to have its middle under the pointer,
    // its upper edge would be off by about 17 after the move.
    const Vector2 grip((handle.x + handle.z) / 2, handle.w - 5);
    Press(grip);
    Move(grip - Vector2(0, 50));
    Frame();
    EXPECT_NEAR(Area("bar/way/handle").w, handle.w - 50, 1);
    Release();
}

// A row of cards that scrolls sideways, in a page that scrolls up and down.
TEST_F(UiTest, ListsInListsShareThePointer)
{
    Show(R"(<object name="page" rect="stretch"><Image/><ScrollView content="content"/>
              <object name="content" rect="stretch top" height="900">
                <object name="row" rect="stretch top" height="100"><Image/>
                  <ScrollView horizontal="true" vertical="false" content="cards"/>
                  <object name="cards" rect="left" size="900 100"/></object></object></object>)");
    auto drag = [&](Vector2 way)
    {
        Press({200, 250});
        Move(Vector2(200, 250) + way / 2.0f);
        Move(Vector2(200, 250) + way);
        Release();
        // Tells whether the cards have left their place sideways, and whether the page has left
        // its place at the top.
        return std::pair(Area("page/content/row/cards").x != 0, Area("page/content").w != 300);
    };
    EXPECT_EQ(drag({-50, 10}), std::pair(true, false));
    // The first true is left from the drag before, as the cards are still shifted; what counts
    // here is that the page moved.
    EXPECT_EQ(drag({10, 50}), std::pair(true, true));
}

TEST_F(UiTest, AFingerScrollsAcrossASlider)
{
    Show(R"(<object name="list" rect="stretch"><Image/><ScrollView content="content" limit="None"/>
              <object name="content" size="400 900">
                <object name="slider" size="200 40"><Image/><Slider value="0.5"/></object>
            </object></object>)");
    auto& slider = Get<Slider>("list/content/slider");
    auto& content = Get<Element>("list/content");
    float place = content.offset().y;
    auto swipe = [&](Vector2 from, Vector2 to)
    {
        input.TouchChanged(1, TouchPhase::Began, from);
        input.TouchChanged(1, TouchPhase::Moved, to);
        input.TouchChanged(1, TouchPhase::Ended, to);
    };
    // Mostly upwards, so it belongs to the list. The slider must not take a value at the touch
    // either: 250 would have given 0.75.
    swipe({250, 150}, {255, 190});
    EXPECT_EQ(slider.value(), 0.5f);
    EXPECT_EQ(content.offset().y, place + 40);
    // The slider has moved up by 40 with the content, hence y 190. It spans x 100 to 300, so
    // ending at 250 gives 150 / 200 = 0.75.
    swipe({200, 190}, {250, 195});
    EXPECT_EQ(slider.value(), 0.75f);
    EXPECT_EQ(content.offset().y, place + 40);
    swipe({150, 190}, {150, 190});
    EXPECT_EQ(slider.value(), 0.25f) << "a tap sets it";
}

TEST_F(UiTest, ADropdownOpensItsList)
{
    Show(R"(<object name="drop" rect="bottom" size="200 40"><Image/>
              <Dropdown caption="label" list="list" item="list/item" value="1"><option text="low"/><option text="high"/></Dropdown>
              <object name="label" rect="stretch"><Text/></object>
              <object name="list" size="200 80"><Image/><VerticalLayout/>
                <object name="item" size="auto 40"><Image/><Toggle/><object name="text" rect="stretch"><Text/></object></object>
              </object></object>)");
    auto& dropdown = Get<Dropdown>("drop");
    std::string heard;
    auto connection = dropdown.changed.Add([&](int value) { heard += std::to_string(value); });
    EXPECT_EQ(Get<Text>("drop/label").text(), "high");

    Click({200, 20});
    // The lines below look into the open list, so there is no point in going on without it.
    ASSERT_TRUE(dropdown.isOpen());
    EXPECT_EQ(Area("dropdown/list"), Vector4(100, 40, 300, 120)) << "above, as there is no room below";
    EXPECT_TRUE(Get<Toggle>("dropdown/list/option 1").isOn());
    // A click beside the list closes it without a choice, which is why "0" alone is heard at the
    // end.
    Click({10, 290});
    EXPECT_FALSE(dropdown.isOpen());
    Click({200, 20});
    // The list covers y 40 to 120 in two rows of 40, so 100 is in the upper one, option 0.
    Click({200, 100});
    EXPECT_EQ(heard, "0");
    EXPECT_EQ(Get<Text>("drop/label").text(), "low");
    // -1 stands for no choice and leaves the caption empty.
    dropdown.value(-1, Notify::No);
    EXPECT_EQ(Get<Text>("drop/label").text(), "");
    EXPECT_EQ(heard, "0");
}

TEST_F(UiTest, KeysDoNotReachBehindAWindow)
{
    Show(R"(<object name="behind" rect="left" size="50 50"><Image/><Button/></object>
            <object name="window" rect="stretch" active="false"><CanvasGroup modal="true"/>
              <object name="a" rect="bottom" size="50 50"><Image/><Button/></object>
              <object name="b" rect="top" size="50 50"><Image/><Button/></object>
            </object>)");
    int clicks = 0;
    auto connection = Get<Button>("behind").clicked.Add([&] { clicks++; });
    // Turned off for the open game; a modal window still gets the tab key, as the loop below
    // shows.
    ui->keysMoveSelection = false; // the game walks by them
    Key("tab");
    EXPECT_EQ(ui->selected(), nullptr);

    ui->Select(canvas->child("behind"));
    canvas->child("window")->active(true);
    Key("enter");
    EXPECT_EQ(clicks, 0);
    for (const char* name : {"window/a", "window/b", "window/a"})
    {
        Key("tab");
        EXPECT_EQ(ui->selected(), canvas->child(name));
    }
    // The button behind lies at the left edge, but the selection may not leave the window.
    Key("left");
    EXPECT_EQ(ui->selected(), canvas->child("window/a"));
    canvas->child("window")->active(false);
    Key("tab");
    EXPECT_EQ(ui->selected(), nullptr);
}

TEST_F(UiTest, TextsFollowTheirTerm)
{
    // Shared by all texts of the program, so it has to be taken back at the end or later tests
    // would translate too.
    Text::translate = [](const std::string& term) { return term == "Food" ? "食物" : ""; };
    Show(R"(<object name="food" size="100 30"><Text term="Food" text="for whoever writes the template"/></object>)");
    EXPECT_EQ(Get<Text>("food").text(), "食物");
    Get<Text>("food").text("3");
    canvas->active(false);
    canvas->active(true);
    EXPECT_EQ(Get<Text>("food").text(), "3") << "what the program says counts";
    Text::translate = nullptr;
}
