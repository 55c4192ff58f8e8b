/*
 * Draws the enabled cameras by their order and brings the world's picture to the screen. World
 * cameras draw one after another into a WorldPicture kept for each window, and ShowWorld stretches
 * that over the screen when a camera needs the screen itself or the frame ends. The flags waiting
 * and postProcessed collect what the cameras have asked for until ShowWorld takes and resets them.
 */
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
        // A little more contrast and colour, and darker corners. Lines that a small picture has blurred get sharp
        // again, without a rim: no colour leaves the range of its neighbours.
        postProcessing->name = "post-processing";
        // The corners lose about 14 % of their light: there the dot product is 0.78, its power
        // 0.69, and a fifth of that 0.14.
        postProcessing->shader = Quads::MakeShader("post-processing", R"(
            uniform vec3 _Sharpen; // a pixel of the picture; how much
            vec4 Paint(vec2 uv, vec4 color)
            {
                vec3 seen = Texel(uv).rgb;
                if (_Sharpen.z > 0.0)
                {
                    vec2 x = vec2(_Sharpen.x, 0), y = vec2(0, _Sharpen.y);
                    vec3 a = Texel(uv - x).rgb, b = Texel(uv + x).rgb, c = Texel(uv - y).rgb, d = Texel(uv + y).rgb;
                    vec3 least = min(seen, min(min(a, b), min(c, d))), most = max(seen, max(max(a, b), max(c, d)));
                    seen = clamp(seen + (seen * 4.0 - a - b - c - d) * _Sharpen.z, least, most);
                }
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
        // The copy has to match the target in size, so it goes too; Copy makes a new one when it
        // is needed.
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
    // The order of a camera can change at any time, so it is checked each frame. Equal ones stay
    // in the order in which they were enabled.
    if (!std::is_sorted(all.begin(), all.end(), earlier))
        std::stable_sort(all.begin(), all.end(), earlier);
    static std::vector<Camera*> cameras;
    cameras = all; // handlers may switch some on or off
    auto& world = OnePerWindow<WorldPicture>();
    for (Camera* camera : cameras)
    {
        // A handler may have switched this camera off or destroyed it since. Only its address is
        // compared before it is known to be still there.
        if (std::find(all.begin(), all.end(), camera) == all.end())
            continue;
        if (camera->target || camera->resolution == Resolution::Screen)
        {
            if (!camera->target)
                ShowWorld();
            camera->Draw();
            continue;
        }
        // A screen of 1920 by 1080 at a scale of 0.5 gives 960 by 540.
        world.Resize(glm::max(glm::ivec2(glm::round(Vector2(Screen::size()) * scale)), 1));
        // Camera::Draw would open the screen, so its steps are done here around the shared
        // picture, events included.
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
    // Several screen cameras in a row put the picture up just once, so it doesn't cover what the
    // first of them drew.
    if (!std::exchange(world.waiting, false))
        return;
    glm::ivec2 size = Screen::size();
    glm::ivec2 drawn(world.target->width(), world.target->height());
    // Sharpens only a picture narrower than the screen: 960 of 1920 gives 0.5, full size gives 0.
    world.postProcessing->values.Set("_Sharpen", Vector3(1.0f / Vector2(drawn), drawn.x < size.x ? 0.5f : 0));
    DrawInto into(size.x, size.y);
    world.quads.Begin(Quads::Pixels(size.x, size.y));
    world.quads.material(std::exchange(world.postProcessed, false) ? world.postProcessing : nullptr);
    world.quads.Add({{0, 0}, size}, *world.target->colorTexture());
    world.quads.End();
}

} // namespace engine
