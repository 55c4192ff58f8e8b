/*
 * Draws into offscreen windows and render targets and reads the pixels back, and also sends
 * pictures through PNG and JPEG. Drawing counts y from the bottom and a Picture counts rows from
 * the top, so a point at height y in a window 48 high is found in row 47 - y. Textures and targets
 * are let go before their window closes.
 */
#include "engine/base/Log.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/MouseCursor.h"
#include "engine/draw/Quads.h"
#include "engine/draw/RenderTarget.h"
#include "engine/draw/Window.h"

#include <gtest/gtest.h>

using namespace engine;
using Pixel = Picture::Pixel;

namespace
{

std::unique_ptr<Window> Open()
{
    std::string error;
    auto window = Window::Open({.width = 64, .height = 48, .kind = WindowKind::Offscreen}, error);
    EXPECT_TRUE(window) << error;
    return window;
}

const Pixel red{255, 0, 0, 255}, green{0, 255, 0, 255}, black{0, 0, 0, 255};

} // namespace

// Ten textures, one of them a page of glyph coverage, a rotated and a clipped quad: two draw calls.
TEST(Draw, QuadsShareDrawCallsAndAreClipped)
{
    // Made before the window, so that it also hears what is logged while the window closes.
    LogCapture log;
    auto window = Open();
    {
        // The block ends the life of the textures and of Quads before window.reset() below.
        std::vector<std::unique_ptr<Texture>> textures;
        // The red value is i * 20, so each quad shows which texture it was drawn with.
        for (int i = 0; i < 9; i++)
            textures.push_back(std::make_unique<Texture>(Picture(2, 2, {uint8_t(i * 20), 0, 0, 255})));
        Texture glyphs(4, 4, {.format = TextureFormat::Coverage, .filter = Filter::Nearest});
        // One byte covers one texel, the first. The length of 1 leaves out the zero that ends the
        // literal.
        glyphs.WriteRows(0, 0, 1, 1, std::as_bytes(std::span("\xff", 1)));

        Quads quads;
        Graphics::ResetCounters();
        quads.Begin(Quads::Pixels(window->width(), window->height()));
        for (int i = 0; i < 9; i++)
            quads.Add({{i * 4, 0}, {i * 4 + 4, 4}}, *textures[i]);
        // Four texels spread over 16 pixels make each 4 wide, so the covered one fills x 0 to 4
        // and y 8 to 12. The point (1, 9) lies in it and (8, 16) doesn't.
        quads.Add({{0, 8}, {16, 24}}, glyphs, {{0, 0}, {1, 1}}, {0, 1, 0, 1});
        // Only quads added from here on are cut. The glyph lies outside this rectangle and still
        // shows.
        quads.clip(Rectangle{{30, 30}, {40, 40}});
        // A diamond that reaches 20 pixels from (35, 35). The point (29, 35) is inside it but left
        // of the clip, so it must stay black.
        quads.Add({Vector3(35, 15, 0), Vector3(55, 35, 0), Vector3(35, 55, 0), Vector3(15, 35, 0)}, Texture::White(),
            {{0, 0}, {1, 1}}, {1, 0, 0, 1});
        quads.End();
        EXPECT_EQ(Graphics::drawCalls(), 2);

        Picture picture = window->Capture();
        picture.SavePng("/tmp/draw_quads.png");
        for (int i = 0; i < 9; i++)
            EXPECT_EQ(picture.at(i * 4 + 2, 46).r, i * 20);
        EXPECT_EQ(picture.at(1, 47 - 9), green); // the covered corner is the lower left one
        EXPECT_EQ(picture.at(8, 47 - 16), black);
        EXPECT_EQ(picture.at(31, 47 - 31), red);
        EXPECT_EQ(picture.at(39, 47 - 39), red);
        EXPECT_EQ(picture.at(29, 47 - 35), black);
        EXPECT_EQ(picture.at(35, 47 - 41), black);
    }
    window.reset();
    EXPECT_EQ(log.lines().size(), 0); // nothing outlived the window, no shader complained
}

TEST(Draw, TargetsAreReadBackWithTheirAlpha)
{
    auto window = Open();
    RenderTarget target(8, 8);
    Quads quads;
    {
        DrawInto into(target);
        into.Clear();
        quads.Begin(Quads::Pixels(8, 8));
        quads.Add({{0, 0}, {4, 4}}, {1, 0, 0, 0.5f});
        quads.End();
        Picture picture = into.ReadPicture({0, 0, 8, 8});
        // The quad fills the lower left 4 by 4 pixels, which are rows 4 to 7 of the picture. Red
        // stays 255 and is not darkened by the alpha, and 0.5 becomes 128.
        EXPECT_EQ(picture.at(0, 7), (Pixel{255, 0, 0, 128}));
        EXPECT_EQ(picture.at(0, 0), Pixel{});
    }
    EXPECT_EQ(target.colorTexture()->Read().at(3, 4), (Pixel{255, 0, 0, 128}));
}

TEST(Draw, TheMouseShowsASprite)
{
    auto window = Open();
    // At 0.5 pixels per unit, 4 by 2 pixels become 8 by 4, so (7, 3) is the last pixel.
    Sprite sprite(std::make_shared<Texture>(Picture(4, 2, {255, 0, 0, 128})), 0.5f); // twice as large
    Picture picture = MouseCursor::Paint(sprite);
    EXPECT_EQ(glm::ivec2(picture.width, picture.height), glm::ivec2(8, 4));
    EXPECT_EQ(picture.at(7, 3), (Pixel{255, 0, 0, 128}));
    MouseCursor::Show(sprite, {4, 2});
    EXPECT_EQ(MouseCursor::shown(), sprite);
    // The empty sprite takes the place of the other while the window is still open.
    MouseCursor::Show({});
}

TEST(Draw, PicturesSurviveFilesAndDamagedOnesShow)
{
    Picture picture(3, 2, green);
    picture.at(2, 1) = {10, 20, 30, 40};
    std::string error;
    EXPECT_EQ(Picture::TryDecode(picture.EncodePng(), error)->pixels, picture.pixels);

    auto jpeg = Picture(16, 16, red).EncodeJpeg(90);
    auto decoded = Picture::TryDecode(jpeg, error);
    ASSERT_TRUE(decoded) << error;
    // JPEG loses a little, so the red may be off by 4.
    EXPECT_NEAR(decoded->at(5, 5).r, 255, 4);

    // Cut off, not a picture at all, and one that claims to be huge.
    auto png = picture.EncodePng();
    // 40 bytes hold the PNG signature and the header of 33 bytes together, so the cut comes after
    // the size is known.
    EXPECT_FALSE(Picture::TryDecode(std::span(png).first(40), error));
    auto huge = png;
    // Byte 16 is the highest byte of the width in a PNG header. The width of 3 becomes 0x7f000003,
    // more than two billion.
    huge[16] = std::byte{0x7f};
    EXPECT_FALSE(Picture::TryDecode(huge, error));
    LogCapture log;
    // TryDecode tells its caller about a failure, while Decode gives the checker picture and logs
    // the name it was handed.
    EXPECT_EQ(Picture::Decode(std::as_bytes(std::span("nonsense")), "hat").pixels, Picture::Checker().pixels);
    EXPECT_EQ(log.Count("'hat'"), 1);
}
