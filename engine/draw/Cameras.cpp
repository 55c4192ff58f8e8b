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
    bool waiting = false; // to be put on the screen
    std::shared_ptr<Material> postProcessing = std::make_shared<Material>();
    bool postProcessed = false;

    WorldPicture()
    {
        // A little more contrast and colour, and darker corners.
        postProcessing->name = "post-processing";
        postProcessing->shader = Quads::MakeShader("post-processing", R"(
            vec4 Paint(vec2 uv, vec4 color)
            {
                vec3 seen = Texel(uv).rgb;
                seen = mix(vec3(dot(seen, vec3(0.3, 0.59, 0.11))), seen, 1.08);
                seen = mix(seen, seen * seen * (3.0 - 2.0 * seen), 0.18);
                vec2 fromMiddle = (uv - 0.5) * 1.25;
                return vec4(seen * (1.0 - 0.2 * pow(dot(fromMiddle, fromMiddle), 1.5)), 1);
            })");
    }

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
    auto earlier = [](Camera* a, Camera* b) { return a->order < b->order; };
    if (!std::is_sorted(all.begin(), all.end(), earlier))
        std::stable_sort(all.begin(), all.end(), earlier);
    static std::vector<Camera*> cameras;
    cameras = all; // handlers may switch some on or off
    auto& world = OnePerWindow<WorldPicture>();
    for (Camera* camera : cameras)
    {
        if (std::find(all.begin(), all.end(), camera) == all.end())
            continue;
        if (camera->target || camera->resolution == Resolution::Screen)
        {
            if (!camera->target)
                ShowWorld();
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
        world.waiting = true;
        world.postProcessed |= camera->postProcessing;
    }
    ShowWorld();
    DrawingOrder::Current().EndFrame();
}

void Cameras::ShowWorld()
{
    auto& world = OnePerWindow<WorldPicture>();
    if (!std::exchange(world.waiting, false))
        return;
    glm::ivec2 size = Screen::size();
    DrawInto into(size.x, size.y);
    world.quads.Begin(Quads::Pixels(size.x, size.y));
    world.quads.material(std::exchange(world.postProcessed, false) ? world.postProcessing : nullptr);
    world.quads.Add({{0, 0}, size}, *world.target->colorTexture());
    world.quads.End();
}

} // namespace engine
