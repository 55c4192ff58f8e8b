#include "client/app/Rooms.h"
#include "engine/sound/RegisterSound.h"
#include "engine/ui/Scrollbar.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/ToggleGroup.h"
#include "tests/client/kit/KitFixture.h"

#include "tests/engine/ui/Allocations.h"

using namespace engine;

struct Gallery : KitTest, testing::WithParamInterface<glm::ivec2>
{
    Gallery() : KitTest(GetParam()) {}
};
INSTANTIATE_TEST_SUITE_P(
    Screens, Gallery, testing::Values(glm::ivec2(1280, 720), glm::ivec2(390, 844), glm::ivec2(844, 390)));

static Vector2 SizeOnScreen(const Control& control)
{
    Element& element = Element::Of(control);
    Rectangle area = element.rectangle();
    return Canvas::LocalToScreen(element, area.max) - Canvas::LocalToScreen(element, area.min);
}

// Turns all pages of the gallery, on a desktop and on a phone held both ways: nothing is logged, and a frame costs
// few draw calls and no memory, and a finger hits what can be used. The pictures lie in the temporary folder for
// whoever wants to look.
TEST_P(Gallery, ShowsAllPages)
{
    engine::RegisterSound();
    RegisterRooms();
    resources.AddFolder(BUILT_CONTENT "/content");
    runtime->buildScene = [&](const std::string& name, SceneObject& root) { templates.BuildScene(name, root); };
    auto cameras = runtime->draw.Add(
        [&]
        {
            window->Clear();
            Cameras::Draw();
        });
    runtime->LoadScene("gallery");
    Frame();

    auto pictures = std::filesystem::temp_directory_path() / "gallery";
    std::filesystem::create_directories(pictures);
    auto pages = runtime->sceneRoot().child("gallery/bar/tabs")->Get<ToggleGroup>()->toggles();
    ASSERT_GE(pages.size(), 5);
    for (Toggle* page : pages)
    {
        page->isOn(true);
        for (int i = 0; i < 20; i++)
            Frame();
        Graphics::ResetCounters();
        int64_t before = allocations();
        Frame();
        EXPECT_EQ(allocations(), before) << page->object().name;
        EXPECT_LT(Graphics::drawCalls(), 30) << page->object().name;
        for (Control* control : runtime->sceneRoot().GetAllInChildren<Control>())
            if (Vector2 size = SizeOnScreen(*control); !SceneObject::Cast<Scrollbar>(control))
                EXPECT_GE(std::min(size.x, size.y), 44) << "too small for a finger: " << PathOf(control->object());
        window->Capture().SavePng(
            pictures / fmt::format("{}_{}x{}.png", page->object().name, GetParam().x, GetParam().y));
    }
}
