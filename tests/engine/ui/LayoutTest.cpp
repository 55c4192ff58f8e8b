/*
 * Checks where elements end up on a canvas of 400 by 300 units: by anchors alone, in rows, columns
 * and grids, and after changes from code. Changes are gathered and take effect when a frame or
 * Layout::Run lays things out, so a test changes something, lets that happen and then compares
 * areas, given as left, bottom, right and top. A counter of arranged layouts shows how much work a
 * change caused.
 */
#include "engine/ui/Layout.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LineLayout.h"
#include "engine/ui/Text.h"
#include "tests/engine/ui/UiFixture.h"

using namespace engine;

TEST_F(UiTest, AnchorsPlaceElementsInTheirParent)
{
    // Margins go left, top, right, bottom: "1 2 3 4" gives the edges 1, 4, 400 - 3 and 300 - 2.
    // Along a stretched side the size is added to that of the parent, so -100 in the last case
    // leaves 300, centred from 50 to 350 and then moved by 20.
    struct
    {
        const char* attributes;
        Vector4 area;
    } cases[] = {
        {R"(rect="stretch")", {0, 0, 400, 300}},
        {R"(rect="stretch 10")", {10, 10, 390, 290}},
        {R"(rect="stretch 1 2 3 4")", {1, 4, 397, 298}},
        {R"(rect="stretch bottom 12" height="20")", {12, 0, 388, 20}},
        {R"(rect="top right" size="50 40" offset="-5 -5")", {345, 255, 395, 295}},
        {R"(size="100 100")", {150, 100, 250, 200}},
        {R"(anchor="0 0, 0.5 1")", {0, 0, 200, 300}},
        {R"(anchor="0.5 0.5" pivot="0 1" size="20 10")", {200, 140, 220, 150}},
        {R"(anchor="0 0, 1 1" size="-100 0" offset="20 0")", {70, 0, 370, 300}},
    };
    std::string elements;
    // The index in the table is the name of the element.
    for (auto& one : cases)
        elements += fmt::format("<object name=\"{}\" {}/>", &one - cases, one.attributes);
    Show(elements);
    for (auto& one : cases)
        EXPECT_EQ(Area(std::to_string(&one - cases)), one.area) << one.attributes;

    // The same from code, and whoever moves the object moves the element.
    Element& element = Get<Element>("5");
    element.object().worldPosition({300, 200, 0});
    element.size({50, 50});
    Frame();
    Canvas::MoveTo(Get<Element>("4"), {400, 300});
    Frame();
    EXPECT_EQ(Area("4"), Vector4(350, 260, 400, 300));
    EXPECT_EQ(Area("5"), Vector4(275, 175, 325, 225));
    // The offset counts from the anchor in the middle, (200, 150), to the new place (300, 200).
    EXPECT_EQ(element.offset(), Vector2(100, 50));
    element.Stretch({1, 2, 3, 4});
    Screen::size({600, 300});
    Frame();
    EXPECT_EQ(Area("5"), Vector4(1, 4, 597, 298));
    // The margins at the right and top turn negative here, as both offsets count towards the right
    // and up. A wider screen doesn't change them.
    EXPECT_EQ(element.offsetMin(), Vector2(1, 4));
    EXPECT_EQ(element.offsetMax(), Vector2(-3, -2));
}

TEST_F(UiTest, LayoutsShareTheirRoom)
{
    Show(R"(<object name="row" rect="bottom left" size="300 40">
              <HorizontalLayout padding="10 5" spacing="10"/>
              <object name="fixed" size="50 20"/>
              <object name="one"><LayoutElement flexibleWidth="1"/></object>
              <object name="gone" active="false" size="50 20"/>
              <object name="two"><LayoutElement flexibleWidth="2" minWidth="30"/></object>
              <object name="free" rect="top right" size="5 5"><LayoutElement ignoreLayout="true"/></object>
            </object>
            <object name="grid" rect="top left" size="100 auto">
              <GridLayout cell="40 20" spacing="5 5"/>
              <object name="a" size="1 1"/><object name="b" size="1 1"/><object name="c" size="1 1"/>
            </object>)");
    EXPECT_EQ(Area("row/fixed"), Vector4(10, 15, 60, 35));
    EXPECT_EQ(Area("row/one"), Vector4(70, 5, 130, 35)); // a third of 180
    // 280 are left inside the padding, 210 after the fixed one and two gaps. The minimum of 30
    // goes off first, then 180 are shared 1 to 2: 60 for one, 30 + 120 for two. The inactive one
    // takes neither room nor a gap.
    EXPECT_EQ(Area("row/two"), Vector4(140, 5, 290, 35));
    EXPECT_EQ(Area("row/free"), Vector4(295, 35, 300, 40));
    // Two cells of 40 and a gap make 85, and a third would not fit in 100, so there are two rows:
    // 20 + 5 + 20 = 45 high.
    EXPECT_EQ(Area("grid"), Vector4(0, 255, 100, 300));
    EXPECT_EQ(Area("grid/c"), Vector4(0, 255, 40, 275));

    // Too little room: each gives way down to its smallest size. Then one leaves, and the others close the gap.
    Get<Element>("row").width(100);
    Frame();
    // The smallest sizes of 50, 0 and 30 with their gaps need more than the 80 inside, so the last
    // one sticks out of the row, to 110.
    EXPECT_EQ(Area("row/two"), Vector4(80, 5, 110, 35));
    canvas->child("row/fixed")->SetParent(canvas->child("grid"));
    Frame();
    // Of 80, a gap and the minimum leave 40 to share. A third is 13.3, but places are whole, so
    // two begins at 10 + 13 + 10 = 33.
    EXPECT_EQ(Area("row/two"), Vector4(33, 5, 90, 35));
    EXPECT_EQ(Area("grid/fixed"), Vector4(45, 255, 85, 275));
    Get<LayoutElement>("row/free").ignoreLayout(false);
    canvas->child("row/two")->siblingIndex(0);
    Frame();
    EXPECT_EQ(Area("row/two").x, 10);
}

// A column of texts: one that grows takes more lines, what is below moves down, and the rest of the screen rests.
TEST_F(UiTest, OnlyWhatAChangeTouchesIsLaidOut)
{
    std::string rows;
    for (int i = 0; i < 50; i++)
        rows += fmt::format("<object name=\"{}\"><Text text=\"row\" size=\"20\"/></object>", i);
    Show("<object name=\"left\" rect=\"top left\" size=\"100 auto\"><VerticalLayout/>" + rows +
         "</object><object name=\"right\" rect=\"top right\" size=\"100 auto\"><VerticalLayout/>" + rows + "</object>");
    Vector4 second = Area("left/1");
    float height = Get<Element>("left").size().y;

    int64_t before = Layout::arranged();
    Frame();
    EXPECT_EQ(Layout::arranged(), before);
    Get<Text>("left/0").text("several words that take more than one line");
    Frame();
    float grown = Get<Element>("left").size().y - height;
    EXPECT_GT(grown, 30);
    EXPECT_EQ(Area("left/1").y, second.y - grown);
    // The text's own column may be arranged again, but not the one at the right.
    EXPECT_LE(Layout::arranged() - before, 3);

    // What is hidden asks for nothing until it is shown.
    before = Layout::arranged();
    canvas->child("right")->active(false);
    for (int i = 0; i < 50; i++)
        Get<Text>(fmt::format("right/{}", i)).text("changed while nobody sees it, in a rather long text");
    Frame();
    EXPECT_EQ(Layout::arranged(), before);
    canvas->child("right")->active(true);
    Frame();
    // Both columns began with the same rows, so the height of the left one serves as the measure
    // for the right.
    EXPECT_GT(Get<Element>("right").size().y, height * 2);
}

// Who hears of a new size may change others and ask for the layout at once: it goes on when this round is over.
TEST_F(UiTest, ListenersToSizesMayAskForALayout)
{
    std::string elements;
    for (int i = 0; i < 40; i++)
        elements += fmt::format("<object name=\"{0}\" rect=\"bottom left\" size=\"10 10\"><object name=\"in\" "
                                "rect=\"stretch\"/></object>",
            i);
    Show(elements);
    // The first listener widens elements that were not part of this round, and the second asks for
    // a layout in the middle of it. The inner elements show whether both rounds reached everyone.
    auto grows = Get<Element>("0").sizeChanged.Add(
        [this]
        {
            for (int i = 20; i < 40; i++)
                Get<Element>(std::to_string(i)).width(50);
        });
    auto asks = Get<Element>("1").sizeChanged.Add([] { Layout::Run(); });
    for (int i = 0; i < 20; i++)
        Get<Element>(std::to_string(i)).width(30);
    Layout::Run();
    for (int i = 0; i < 40; i++)
        EXPECT_EQ(Get<Element>(fmt::format("{}/in", i)).size().x, i < 20 ? 30 : 50) << i;
}

TEST_F(UiTest, WhatIsAddedWhereOnlyTheHeightChangesGetsItsWidth)
{
    Show(R"(<object name="column" rect="stretch">
              <VerticalLayout/>
              <object name="head" size="auto 50" active="false"/>
              <object name="page"><LayoutElement flexibleHeight="1"/>
                <object name="list" rect="stretch top"><VerticalLayout/></object>
              </object>
            </object>)");
    canvas->child("column/head")->active(true);
    // Added before the next layout, in which the page just gets lower, from 300 to 250, and keeps
    // its width. The new row still has to get the full 400.
    NewObject("row", canvas->child("column/page/list")).Add<Element>().height(20);
    Frame();
    EXPECT_EQ(Area("column/page/list/row"), Vector4(0, 230, 400, 250));
}
