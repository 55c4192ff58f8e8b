#include "client/workshop/island/IslandMaterials.h"

#include "engine/draw/MeshShader.h"

using engine::Material;
using engine::MeshShader;

static std::shared_ptr<Material> Make(const char* name, const MeshShader::Code& code)
{
    auto material = std::make_shared<Material>();
    material->name = name;
    material->shader = std::make_shared<MeshShader>(name, code);
    material->state.depthTest = engine::DepthTest::LessOrEqual;
    material->state.depthWrite = engine::DepthWrite::On;
    return material;
}

std::shared_ptr<Material> IslandMaterials::Land()
{
    return Make("island", {.pixels = R"(
uniform sampler2DArray _MainTex;

vec3 Ground(float layer) { return texture(_MainTex, vec3(world.xz / 12.0, layer)).rgb; }

vec4 Paint()
{
    // Each cell is tinted along its sides, where it isn't transparent.
    vec3 ground = mix(Ground(uv2.x), color.rgb / color.a, 0.08 * color.a * color.a);
    ground = mix(Ground(uv2.z), ground, smoothstep(0.3, 1.3, world.y)); // the beach
    float light = 0.42 + 0.8 * max(dot(normalize(normal), normalize(vec3(-0.7, 0.8, 0.35))), 0.0);
    vec3 water = mix(vec3(0.45, 0.79, 0.8), vec3(0.16, 0.43, 0.6), smoothstep(0.0, 4.0, -world.y));
    return vec4(mix(ground * light, water, uv2.y), 1);
}
)"});
}

std::shared_ptr<Material> IslandMaterials::Line()
{
    return Make("island lines", {.pixels = "vec4 Paint() { return color; }"});
}
