/*
 * Sends mouse events through the fixture's Input and checks which element or listener they reach.
 * The tests place elements at known spots on the 400 by 300 canvas, then either click there and
 * look at what was heard, or ask ElementAt directly. Listener and Dragged write into one shared
 * text, so the order of events between different objects can be compared as a whole.
 */
#include "engine/draw/Camera.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "tests/engine/ui/UiFixture.h"

using namespace engine;

// A button of 100 by 20, turned upright, mirrored and enlarged, on a canvas over the screen and before a camera.
TEST_F(UiTest, ThePointerFindsTurnedElements)
{
    Show(
        R"(<object name="button" size="100 20" angles="0 0 90" scale="-1 2 1" offset="100 0"><Image/><Button/></object>)");
    int clicks = 0;
    auto connection = Get<Button>("button").clicked.Add([&] { clicks++; });
    auto& camera = NewObject("camera").Add<Camera>();
    // An oblique view shows that the pointer is carried back through the camera's own transform;
    // the expected points stay the same in both modes.
    camera.object().position({50, 3, -7});
    camera.object().angles({45, 30, 0});
    camera.layers.bits = 1;
    for (CanvasMode mode : {CanvasMode::Screen, CanvasMode::Camera})
    {
        canvas->Get<Canvas>()->camera(&camera);
        canvas->Get<Canvas>()->mode(mode);
        Frame();
        clicks = 0;
        // Twice as high and turned upright, the button covers 280 to 320 by 100 to 200. The second
        // and third points lie just inside opposite corners, and 282 would miss it without the
        // scale.
        for (Vector2 inside : {Vector2(300, 150), Vector2(282, 102), Vector2(318, 198)})
            Click(inside);
        EXPECT_EQ(clicks, 3);
        for (Vector2 outside : {Vector2(278, 150), Vector2(300, 98), Vector2(340, 150)})
            Click(outside);
        EXPECT_EQ(clicks, 3);
        EXPECT_EQ(ui->ElementAt({340, 150}), nullptr);
    }
}

namespace
{

// Writes down what it hears.
struct Listener : Component, virtual IPointerHover, virtual IPointerPress, virtual IPointerClick, virtual IPointerDrop
{
    // Shared by all listeners and kept from one test to the next, so a test empties it before it
    // compares.
    inline static std::string heard;
    void Say(std::string_view what) { heard += fmt::format("{} {}, ", object().name, what); }
    void OnPointerEnter(const Pointer&) override { Say("enter"); }
    void OnPointerExit(const Pointer&) override { Say("exit"); }
    void OnPointerDown(const Pointer&) override { Say("down"); }
    void OnPointerUp(const Pointer&) override { Say("up"); }
    void OnPointerClick(const Pointer&) override { Say("click"); }
    void OnDrop(const Pointer& pointer) override { Say("gets " + pointer.dragged->name); }
};
struct Dragged : Component, virtual IPointerDrag
{
    Vector2 way{0, 0};
    void OnBeginDrag(const Pointer&) override { Listener::heard += "begin, "; }
    // Adds up every step, so the sum shows whether the movement that began the drag was handed on
    // or lost.
    void OnDrag(const Pointer& pointer) override { way += pointer.delta; }
    void OnEndDrag(const Pointer&) override { Listener::heard += "end, "; }
};

// Takes the text and leaves it empty, so each comparison sees only what came after the last one.
std::string Heard() { return std::exchange(Listener::heard, ""); }

} // namespace

TEST_F(UiTest, EventsGoToTheNearestWhoListens)
{
    Show(R"(<object name="shelf" size="200 200"><Image/>
              <object name="book" rect="bottom left" size="100 100"><Image/><object name="title" rect="stretch"><Image/></object></object>
            </object>
            <object name="bin" rect="right" size="50 50"><Image/></object>)");
    for (const char* name : {"shelf", "bin"})
        canvas->child(name)->Add<Listener>();
    auto& dragged = canvas->child("shelf/book")->Add<Dragged>();
    Heard();

    // The title lies on top here, but neither it nor the book has a Listener, so the events climb
    // to the shelf.
    Click({120, 70});
    EXPECT_EQ(Heard(), "shelf enter, shelf down, shelf up, shelf click, ");
    Press({120, 70});
    Move({121, 70}); // hands tremble
    Release();
    EXPECT_EQ(Heard(), "shelf down, shelf up, shelf click, ");
    Press({120, 70});
    Move({200, 100});
    Move({380, 150});
    Release();
    // The shelf was pressed and so hears the release, though the pointer is over the bin by then.
    // Once a drag has begun there is no click.
    EXPECT_EQ(Heard(), "shelf down, begin, shelf exit, bin enter, shelf up, bin gets book, end, ");
    // From (120, 70) to (380, 150), counted from the press and not from where the drag began.
    EXPECT_EQ(dragged.way, Vector2(260, 80));

    // Losing the window's focus cancels: no click follows.
    Press({250, 200});
    Heard();
    input.FocusChanged(false);
    EXPECT_EQ(Heard(), "shelf up, ");
    input.FocusChanged(true);

    // Who is destroyed by what he hears takes nothing with him.
    Listener* last = canvas->child("bin")->Get<Listener>();
    Listener::heard.clear();
    auto& button = canvas->child("bin")->Add<Button>();
    // The bin carries both a Listener and this Button, so the object vanishes while its click is
    // still being handed out.
    button.Listen(button.clicked, [last] { Destroy(&last->object()); });
    Click({380, 150});
    EXPECT_EQ(canvas->child("bin"), nullptr);
    EXPECT_EQ(ui->ElementAt({380, 150}), nullptr);
}

TEST_F(UiTest, ADoubleClickThatClosesSomethingDoesNotReachWhatIsBehind)
{
    Show(R"(<object name="behind" size="100 100"><Image/><Button/></object>
            <object name="cross" size="50 50"><Image/><Button/></object>)");
    int clicks = 0;
    auto behind = Get<Button>("behind").clicked.Add([&] { clicks++; });
    Button& cross = Get<Button>("cross");
    auto closing = cross.clicked.Add([&] { cross.object().active(false); });
    // Both buttons are centred, so this point lies on the one behind as well. It is taken before
    // the cross is switched off.
    const Vector2 middle = Canvas::LocalToScreen(*cross.Get<Element>(), {0, 0});
    for (int click = 0; click < 2; click++)
    {
        // Not Click, which lets a whole second pass: the two presses must be 0.1 seconds apart to
        // count as a double click.
        Press(middle);
        Release();
        Frame(0.1);
    }
    EXPECT_EQ(clicks, 0);
    // After this pause the same place counts as a new click, and the button behind answers.
    Frame(0.5);
    Click(middle);
    EXPECT_EQ(clicks, 1);
}

// What lies on top catches the pointer, unless it is cut off, faded out or lets it through.
TEST_F(UiTest, CoversAndMasksDecideWhoIsHit)
{
    Show(R"(<object name="floor" rect="stretch"><Image/></object>
            <object name="window" rect="left" size="100 100"><RectangleMask/><object name="in" size="400 50"><Image/></object></object>
            <object name="cover" rect="right" size="100 100"><CanvasGroup/><Image/></object>
            <object name="note" rect="top"><Text text="note" size="40"/></object>)");
    // Asks at the moment of the call and no frame runs in between, so changes to the group or to
    // an active flag must count at once.
    auto at = [&](float x, float y) { return ui->ElementAt({x, y}) ? ui->ElementAt({x, y})->name : "nothing"; };
    EXPECT_EQ(at(50, 150), "in");
    // The element "in" reaches from -150 to 250, but its mask ends at 100.
    EXPECT_EQ(at(150, 150), "floor");
    EXPECT_EQ(at(350, 150), "cover");
    EXPECT_EQ(at(200, 280), "floor") << "texts are looked through";
    auto& group = Get<CanvasGroup>("cover");
    group.alpha = 0;
    EXPECT_EQ(at(350, 150), "floor");
    // Made visible again, so that the next answer depends on blocksPointer alone.
    group.alpha = 1;
    group.blocksPointer = false;
    EXPECT_EQ(at(350, 150), "floor");
    canvas->child("floor")->active(false);
    EXPECT_EQ(at(350, 150), "nothing");
}

TEST_F(UiTest, LinksInTextsAreClicked)
{
    Show(R"(<object name="button" rect="stretch"><Image/><Button/>
              <object name="text" rect="stretch"><Text size="40" vertical="Top" text="see &lt;link=help&gt;HELP&lt;/link&gt;"/></object>
            </object>)");
    std::string clicked;
    auto& text = Get<Text>("button/text");
    auto link = text.linkClicked.Add([&](const std::string& id) { clicked += id; });
    auto button = Get<Button>("button").clicked.Add([&] { clicked += "button"; });
    // The first click is on the link and must not reach the button as well; the second is on "see"
    // and falls through to it. Hence one "button" in the result, after "help".
    Click({100, 280});
    Click({10, 280});
    EXPECT_EQ(clicked, "helpbutton");
}
