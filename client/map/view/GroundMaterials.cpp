#include "client/map/view/GroundMaterials.h"

#include "client/map/view/BiomeTextureInfo.h"
#include "client/map/view/GroundShader.h"
#include "client/map/view/WaterShader.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"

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

std::shared_ptr<const Texture> Repeated(std::string_view name)
{
    return std::make_shared<Texture>(
        Sprite::LoadPicture(name), TextureSettings{.filter = Filter::Mipmaps, .wrap = Wrap::Repeat});
}

// The materials live as long as the program, their textures as long as the window.
struct Textures
{
    Textures()
    {
        auto& biomes = BiomeTextureInfo::Get().biomes;
        if (!biomes.empty())
        {
            Picture first = Sprite::LoadPicture(biomes[0].texture);
            auto layers = std::make_shared<Texture>(first.width, first.height,
                TextureSettings{.filter = Filter::Mipmaps, .wrap = Wrap::Repeat, .layers = int(biomes.size())});
            for (size_t i = 0; i < biomes.size(); i++)
                layers->Write(i ? Sprite::LoadPicture(biomes[i].texture) : first, int(i));
            for (auto& ground : {GroundMaterials::Ground(), GroundMaterials::BlendedGround()})
                ground->values.Set("_MainTex", std::shared_ptr<const Texture>(layers));
        }
        auto fray = Repeated("ground/blend_noise");
        for (auto& ground : {GroundMaterials::Ground(), GroundMaterials::BlendedGround()})
            ground->values.Set("_Fray", fray);
        GroundMaterials::Water()->values.Set("_Noise", Repeated("ground/water_noise"));
        GroundMaterials::Water()->values.Set("_Waves", Repeated("ground/water_waves"));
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

void GroundMaterials::LoadTextures() { engine::OnePerWindow<Textures>(); }
