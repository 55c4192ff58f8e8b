#include "engine/draw/Cameras.h"

#include "engine/draw/DrawingOrder.h"
#include "engine/draw/Quads.h"
#include "engine/draw/Screen.h"

namespace engine
{

namespace
{

// What the world's cameras draw into, and the late copies of it.
struct WorldPicture
{
    std::shared_ptr<RenderTarget> target, copy;
    Quads quads;

    void Resize(glm::ivec2 size)
    {
        if (target && target->width() == size.x && target->height() == size.y)
            return;
        copy.reset();
        target = std::make_shared<RenderTarget>(size.x, size.y);
    }
    void Copy()
    {
        if (!copy)
            copy = std::make_shared<RenderTarget>(target->width(), target->height());
        target->CopyTo(*copy);
        Shader::globals().Set("_CameraDepthTexture", std::shared_ptr<const Texture>(copy->depthTexture()));
        Shader::globals().Set("_CameraOpaqueTexture", std::shared_ptr<const Texture>(copy->colorTexture()));
    }
};

} // namespace

void Cameras::Add(Camera& camera) { all.push_back(&camera); }
void Cameras::Remove(Camera& camera) { std::erase(all, &camera); }

void Cameras::Draw()
{
    std::stable_sort(all.begin(), all.end(), [](auto* a, auto* b) { return a->order < b->order; });
    auto cameras = all; // handlers may switch some on or off
    auto& world = OnePerWindow<WorldPicture>();
    bool waiting = false;
    for (Camera* camera : cameras)
    {
        if (std::find(all.begin(), all.end(), camera) == all.end())
            continue;
        if (camera->target || camera->resolution == Resolution::Screen)
        {
            if (!camera->target)
                ShowWorld(waiting);
            camera->Draw();
            continue;
        }
        world.Resize(glm::max(glm::ivec2(glm::round(Vector2(Screen::size()) * scale)), 1));
        Camera::drawing()(*camera);
        {
            DrawInto into(*world.target);
            camera->DrawContents();
        }
        if (camera->lateCopies)
            world.Copy();
        Camera::drawn()(*camera);
        waiting = true;
    }
    ShowWorld(waiting);
    DrawingOrder::Current().EndFrame();
}

void Cameras::ShowWorld(bool& waiting)
{
    if (!std::exchange(waiting, false))
        return;
    auto& world = OnePerWindow<WorldPicture>();
    glm::ivec2 size = Screen::size();
    DrawInto into(size.x, size.y);
    world.quads.Begin(Quads::Pixels(size.x, size.y));
    world.quads.Add({{0, 0}, size}, *world.target->colorTexture());
    world.quads.End();
}

} // namespace engine
