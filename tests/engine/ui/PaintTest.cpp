/*
 * Draws small scenes into an offscreen window and compares the captured picture with what should
 * be seen. Paint adds the cameras to what the fixture draws, and At runs a frame, captures it and
 * returns one pixel as text, so a change made between two checks is drawn before the second. The
 * scrolling test reads a whole column of pixels instead.
 */
#include "engine/draw/Cameras.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/Image.h"
#include "tests/engine/ui/UiFixture.h"

using namespace engine;

namespace
{

struct Paint : UiTest
{
    // Belongs to the derived struct, so it is destroyed before ~UiTest resets the runtime and the
    // window that the callback draws to.
    Connection cameras;
    Paint()
    {
        // Before the interface, as in the program.
        ui.reset();
        cameras = runtime->draw.Add(
            [this]
            {
                window->Clear();
                Cameras::Draw();
            });
        // The fixture has already made a Ui, which had to go first so that this one joins after
        // the cameras.
        ui.emplace(input);
    }
    std::string At(int x, int y)
    {
        Frame();
        // Rows of the picture count from the top, heights on the screen from the bottom: height
        // 150 is row 149.
        auto pixel = window->Capture().at(x, 299 - y);
        return Color{pixel.r / 255.0f, pixel.g / 255.0f, pixel.b / 255.0f, 1}.ToText().substr(0, 7);
    }
};

} // namespace

// A canvas before a camera, a sprite over it, and a canvas within the canvas over both.
TEST_F(Paint, SpritesLieBetweenElements)
{
    Show(R"(<Image color="#ff0000"/>
            <object name="inner" size="100 100"><Canvas sortingOrder="2"/><Image color="#0000ff"/></object>)");
    auto& camera = NewObject("camera").Add<Camera>();
    camera.object().angles({45, 20, 0});
    camera.resolution = Resolution::Screen;
    canvas->Get<Canvas>()->camera(&camera);
    canvas->Get<Canvas>()->mode(CanvasMode::Camera);
    auto& sprite = NewObject("sprite", canvas).Add<SpriteRenderer>();
    sprite.sprite(Sprite(std::make_shared<Texture>(Picture(2, 2, {0, 255, 0, 255})), 2));
    sprite.object().position({0, 0, 0});
    sprite.object().rotation({1, 0, 0, 0});
    sprite.object().scale({200, 200, 1});
    sprite.sortingOrder(1);

    // The inner canvas spans 150 to 250 in x, so 10 shows the outer canvas, 120 the sprite, and
    // 200 whichever of them has the highest order.
    EXPECT_EQ(At(10, 150), "#ff0000");
    EXPECT_EQ(At(120, 150), "#00ff00");
    EXPECT_EQ(At(200, 150), "#0000ff");
    sprite.sortingOrder(3);
    EXPECT_EQ(At(200, 150), "#00ff00");
    canvas->Get<Canvas>()->mode(CanvasMode::Screen); // now over everything that cameras see
    EXPECT_EQ(At(120, 150), "#ff0000");
    EXPECT_EQ(At(200, 150), "#0000ff");
    sprite.sprite({});
}

// Masks within masks, one of them turned; what stands beside them is not cut.
TEST_F(Paint, MasksCutWhatIsInThem)
{
    Show(R"(<object name="outer" size="200 200"><RectangleMask/>
              <object name="turned" size="100 100" offset="100 0" angles="0 0 45"><RectangleMask/>
                <object name="full" size="400 400"><Image color="#ff0000"/></object></object></object>
            <object name="beside" rect="right" size="40 40"><Image color="#0000ff"/></object>
            <object name="half" rect="left" size="40 40"><Image color="#00ff00" fill="0.5" fillDirection="Clockwise"/></object>)");
    EXPECT_EQ(At(290, 150), "#ff0000");
    // Turned by 45 degrees, the mask around (300, 150) reaches 70.7 units to each side, so 60 to
    // the left is still inside. At (240, 190) the distances 60 and 40 add up to more than 70.7.
    EXPECT_EQ(At(240, 150), "#ff0000");
    EXPECT_EQ(At(240, 190), "#000000") << "outside of the turned mask";
    EXPECT_EQ(At(310, 150), "#000000") << "outside of the outer one";
    EXPECT_EQ(At(380, 150), "#0000ff");
    EXPECT_EQ(At(30, 150), "#00ff00");
    EXPECT_EQ(At(10, 150), "#000000");
}

// Rows of 10.4 pixels are 10 or 11 high, but each keeps its height while the list moves.
TEST_F(Paint, WhatScrollsKeepsItsLook)
{
    Show(R"(<object name="list" rect="stretch"><Image color="#0000ff"/><ScrollView content="content" limit="None"/>
              <object name="content" rect="top" size="100 52">
                <object name="1" rect="stretch top" height="10.4"><Image color="#ff0000"/></object>
                <object name="2" rect="stretch top" height="10.4" offset="0 -10.4"><Image color="#00ff00"/></object>
                <object name="3" rect="stretch top" height="10.4" offset="0 -20.8"><Image color="#ff0000"/></object>
                <object name="4" rect="stretch top" height="10.4" offset="0 -31.2"><Image color="#00ff00"/></object>
              </object></object>)");
    auto heights = [&]
    {
        Frame();
        Picture picture = window->Capture();
        std::vector<int> runs;
        for (int y = 0; y < 300; y++)
        {
            auto pixel = picture.at(200, y), before = picture.at(200, std::max(0, y - 1));
            if (runs.empty() || pixel.r != before.r || pixel.g != before.g)
                runs.push_back(0);
            runs.back()++;
        }
        // The first and last runs are the blue above and below the rows, so both must be in the
        // picture.
        return std::vector(runs.begin() + 1, runs.end() - 1);
    };
    auto& content = Get<Element>("list/content");
    content.offset({0, -20});
    auto first = heights();
    ASSERT_EQ(first.size(), 4u);
    for (int i = 1; i < 10; i++)
    {
        // Rounding each moved edge by itself would fail here: the first row from 20 to 30.4 is 10
        // high, but from 20.13 to 30.53 it is 11.
        content.offset({0, -20 - float(i) * 0.13f});
        EXPECT_EQ(heights(), first) << i;
    }
}
