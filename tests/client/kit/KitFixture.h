/*
 * Sets up a screen on which the kit's templates can be shown and clicked. The constructor
 * registers drawing, motion and the kit, then opens the packaged pictures, resources and terms, so
 * that Show can build elements from templates afterwards.
 */
#pragma once

#include "client/core/text/Terms.h"
#include "client/kit/RegisterKit.h"
#include "engine/draw/Cameras.h"
#include "engine/draw/RegisterDraw.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/RegisterMotion.h"
#include "engine/store/DataFolder.h"
#include "tests/engine/ui/UiFixture.h"

// A screen that shows the templates of the game: as UiTest, with all that is packaged. One unit is one pixel.
struct KitTest : engine::UiTest
{
    engine::TemporaryDataFolder data;
    Terms terms;

    explicit KitTest(glm::ivec2 size = {720, 720}) : UiTest(size)
    {
        engine::RegisterDraw();
        engine::RegisterMotion();
        RegisterKit();
        // Found from the place of the executable, not the working directory: one in /b/x/y reads
        // /b/content/art.
        auto built = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../../content/art";
        engine::Sprite::OpenAtlas(built);
        resources.AddFolder("content");
        terms.AddPackaged();
    }
    void Show(std::string_view elements)
    {
        UiTest::Show(elements);
        canvas->Get<engine::Canvas>()->shortSide = 720;
        Frame();
    }
    void Click(const engine::Component& element)
    {
        auto& rectangle = engine::Element::Of(element);
        // Aims at the middle of the element as it lies on the screen, so whatever covers it gets
        // the click instead.
        UiTest::Click(engine::Canvas::LocalToScreen(rectangle, rectangle.rectangle().center()));
    }
};
