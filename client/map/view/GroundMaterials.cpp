#include "client/map/view/GroundMaterials.h"

#include "client/map/view/BiomeTextureInfo.h"
#include "client/map/view/GroundShader.h"
#include "client/map/view/WaterShader.h"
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

// They are decoded while the world is still on its way.
struct Pictures
{
    std::vector<Picture> grounds; // by layers
    Picture fray, noise, waves;

    static Pictures Load(const std::vector<std::string>& grounds)
    {
        Pictures pictures{{}, Sprite::LoadPicture("ground/blend_noise"), Sprite::LoadPicture("ground/water_noise"),
            Sprite::LoadPicture("ground/water_waves")};
        for (const std::string& name : grounds)
            pictures.grounds.push_back(Sprite::LoadPicture(name));
        return pictures;
    }
};
std::future<Pictures> decoded;

std::shared_ptr<const Texture> Repeated(const Picture& picture)
{
    return std::make_shared<Texture>(picture, TextureSettings{.filter = Filter::Mipmaps, .wrap = Wrap::Repeat});
}

// The materials live as long as the program, their textures as long as the window.
struct Textures
{
    Textures()
    {
        GroundMaterials::Prepare();
        Pictures pictures = decoded.get();
        auto fray = Repeated(pictures.fray);
        for (auto& ground : {GroundMaterials::Ground(), GroundMaterials::BlendedGround()})
            ground->values.Set("_Fray", fray);
        GroundMaterials::Water()->values.Set("_Noise", Repeated(pictures.noise));
        GroundMaterials::Water()->values.Set("_Waves", Repeated(pictures.waves));
        if (pictures.grounds.empty())
            return;
        const Picture& first = pictures.grounds[0];
        auto layers = std::make_shared<Texture>(first.width, first.height,
            TextureSettings{.filter = Filter::Mipmaps, .wrap = Wrap::Repeat, .layers = int(pictures.grounds.size())});
        for (size_t i = 0; i < pictures.grounds.size(); i++)
            layers->Write(pictures.grounds[i], int(i));
        for (auto& ground : {GroundMaterials::Ground(), GroundMaterials::BlendedGround()})
            ground->values.Set("_MainTex", std::shared_ptr<const Texture>(layers));
    }
    ~Textures()
    {
        for (auto& ground : {GroundMaterials::Ground(), GroundMaterials::BlendedGround()})
            for (const char* name : {"_MainTex", "_Fray"})
                ground->values.Remove(name);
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
    Water()->shader = MakeWaterShader(on ? WaterLook::Refraction : WaterLook::Plain);
    Water()->state.depthTest = on ? DepthTest::Always : DepthTest::LessOrEqual; // one that refracts sees for itself
}

void GroundMaterials::Prepare()
{
    if (!decoded.valid() && !Water()->values.Find("_Noise"))
        decoded = std::async(std::launch::async, Pictures::Load, BiomeTextureInfo::Get().pictures);
}

void GroundMaterials::LoadTextures() { engine::OnePerWindow<Textures>(); }
