/*
 * Keeps one shared material for each look of the ground and the water, and fills in their textures
 * when drawing begins. Pictures are decoded on other threads, and LayerOf gives each ground
 * picture a fixed number when a tile first asks for it. BeforeDrawing then puts new pictures into
 * one layered texture. The list of names lasts for the whole run but the textures belong to a
 * window, so a new window decodes the pictures again.
 */
#include "client/map/view/GroundMaterials.h"

#include "client/map/view/GroundShader.h"
#include "client/map/view/WaterShader.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"

#include <future>

using engine::DepthTest;
using engine::DepthWrite;
using engine::Filter;
using engine::Material;
using engine::Picture;
using engine::Sprite;
using engine::Texture;
using engine::TextureFormat;
using engine::TextureSettings;
using engine::Vector3;
using engine::Vector4;
using engine::Wrap;

namespace
{

GroundMaterials::Pointer Make(std::string name, std::shared_ptr<const engine::Shader> shader, DepthWrite write)
{
    auto material = std::make_shared<Material>();
    material->name = std::move(name);
    material->shader = std::move(shader);
    material->state.depthTest = DepthTest::LessOrEqual;
    material->state.depthWrite = write;
    return material;
}

// A picture that is decoded on a thread of its own until it is needed.
class Decoding
{
public:
    explicit Decoding(std::string name) : name(std::move(name)) {}
    void Begin()
    {
        // get() in Take leaves the future invalid, so a picture that was taken can be decoded once
        // more for a new window. While decoding runs or its result waits, another Begin does
        // nothing.
        if (!picture.valid())
            picture = std::async(std::launch::async, Sprite::LoadPicture, name);
    }
    Picture Take()
    {
        Begin();
        return picture.get();
    }
    const std::string name;

private:
    std::future<Picture> picture;
};
Decoding fray("ground/blend_noise"), noise("ground/water_noise"), waves("ground/water_waves");
std::vector<Decoding> grounds; // by layers: those that were seen in this run

std::shared_ptr<const Texture> Repeated(Decoding& picture)
{
    return std::make_shared<Texture>(picture.Take(),
        TextureSettings{.format = TextureFormat::Coverage, .filter = Filter::Mipmaps, .wrap = Wrap::Repeat});
}

// The materials live as long as the program, their textures as long as the window.
struct Textures
{
    std::shared_ptr<const Texture> layers;

    Textures()
    {
        auto frayed = Repeated(fray);
        for (auto& ground : {GroundMaterials::Ground(), GroundMaterials::BlendedGround()})
            ground->values.Set("_Fray", frayed);
        GroundMaterials::Water()->values.Set("_Noise", Repeated(noise));
        GroundMaterials::Water()->values.Set("_Waves", Repeated(waves));
    }
    // A texture can't grow, so a larger one takes over what is there.
    void AddGrounds()
    {
        // Layers are only added at the end, so the count in the texture tells which are missing.
        // In a new window it is 0 and the whole list is loaded.
        size_t known = layers ? size_t(layers->layers()) : 0;
        if (known == grounds.size())
            return;
        // Taken ahead of the loop because its size sets that of the texture. With 2 layers there
        // and 4 wanted, layers 0 and 1 are read back from the old texture, 2 is this picture and 3
        // is taken in the loop.
        Picture next = grounds[known].Take();
        auto larger = std::make_shared<Texture>(next.width, next.height,
            TextureSettings{.filter = Filter::Mipmaps, .wrap = Wrap::Repeat, .layers = int(grounds.size())});
        for (size_t i = 0; i < grounds.size(); i++)
            larger->Write(i < known ? layers->Read(int(i)) : i == known ? next : grounds[i].Take(), int(i));
        layers = larger;
        engine::Shader::globals().Set("_MainTex", layers);
    }
    // The materials outlive the window and would hold on to these textures.
    ~Textures()
    {
        for (auto& ground : {GroundMaterials::Ground(), GroundMaterials::BlendedGround()})
            ground->values.Remove("_Fray");
        for (const char* name : {"_Noise", "_Waves"})
            GroundMaterials::Water()->values.Remove(name);
    }
};

} // namespace

const GroundMaterials::Pointer& GroundMaterials::Ground()
{
    static const Pointer material = Make("ground", MakeGroundShader(GroundLook::Plain), DepthWrite::On);
    return material;
}

const GroundMaterials::Pointer& GroundMaterials::BlendedGround()
{
    static const Pointer material = Make("blended ground", MakeGroundShader(GroundLook::Blended), DepthWrite::On);
    return material;
}

const GroundMaterials::Pointer& GroundMaterials::Water()
{
    static const Pointer material = []
    {
        auto water = Make("water", MakeWaterShader(WaterLook::Refraction), DepthWrite::Off);
        water->state.depthTest = DepthTest::Always;
        water->values.Set("_WaveVisuals", Vector3(0.02f, 4, 0.7f)); // steepness, length, speed
        water->values.Set("_WaveDirections", Vector4(0.05f, 0.3f, 0.62f, 0.85f));
        return water;
    }();
    return material;
}

const GroundMaterials::Pointer& GroundMaterials::Simple()
{
    static const Pointer material = Make("simple ground", MakeSimpleGroundShader(), DepthWrite::On);
    return material;
}

void GroundMaterials::Refraction(bool on)
{
    // The material is shared, so water tiles that already exist change along with new ones.
    Water()->shader = MakeWaterShader(on ? WaterLook::Refraction : WaterLook::Plain);
    Water()->state.depthTest = on ? DepthTest::Always : DepthTest::LessOrEqual; // one that refracts sees for itself
}

void GroundMaterials::Prepare()
{
    for (Decoding* picture : {&fray, &noise, &waves})
        picture->Begin();
}

int GroundMaterials::LayerOf(std::string_view picture)
{
    auto known = std::ranges::find(grounds, picture, &Decoding::name);
    // Worked out before the list grows, which may invalidate `known`. For a new name it is the old
    // size, the very place that emplace_back fills: with 3 pictures listed, the next gets layer 3.
    int layer = int(known - grounds.begin());
    if (known == grounds.end())
    {
        grounds.emplace_back(std::string(picture));
        // Without a graphics context decoding waits until Take needs the picture.
        if (engine::Graphics::context())
            grounds.back().Begin();
    }
    return layer;
}

void GroundMaterials::BeforeDrawing(const engine::Camera& camera)
{
    // Layers that are asked for after this call are missing from `_MainTex` until the next one.
    engine::OnePerWindow<Textures>().AddGrounds();
    engine::Shader::globals().Set("_myInvVP", glm::inverse(camera.toClip()));
    engine::Shader::globals().Set("_wave_time", float(engine::Timeline::Current().clock.sceneTime()));
}
