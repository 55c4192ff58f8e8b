#include "client/map/view/WaterShader.h"

#include "engine/draw/MeshShader.h"

using engine::MeshShader;

namespace
{

const char* const passed = R"(
PASSED vec2 flow;
)";

const char* const vertices = R"(
#define MOVES_VERTICES
uniform vec3 _WaveVisuals;    // steepness, length, speed
uniform vec4 _WaveDirections; // 0 to 1 each, once round
uniform float _wave_time;

vec3 Wave(float turn, vec2 at)
{
    float angle = (2.0 * turn - 1.0) * 3.14159265;
    vec2 direction = vec2(cos(angle), sin(angle));
    float k = 6.2831853 / _WaveVisuals.y, height = _WaveVisuals.x / k;
    float phase = k * (dot(direction, at) - _wave_time * _WaveVisuals.z);
    return height * vec3(direction.x * cos(phase), sin(phase), direction.y * cos(phase));
}

vec3 Place(vec3 world)
{
    // The samples are the centre, then the corners clockwise from the north-west.
    vec2 at = position.xz + 0.5;
    flow = mix(mix(_FlowVector4.xz, _FlowVector3.xz, at.x), mix(_FlowVector1.xz, _FlowVector2.xz, at.x), at.y);
    vec2 from = world.xz;
    for (int i = 0; i < 4; i++)
        world += Wave(_WaveDirections[i], from);
    return world;
}
)";

const char* const pixels = R"(
uniform sampler2D _Noise, _Waves;
uniform float _wave_time;
#ifdef REFRACTION_ON
uniform sampler2D _CameraOpaqueTexture;
uniform highp sampler2D _CameraDepthTexture;
uniform mat4 _myInvVP;

// How much water is between the surface and what was drawn below it.
float Thickness(vec2 screen)
{
    vec4 below = _myInvVP * vec4(vec3(screen, texture(_CameraDepthTexture, screen).r) * 2.0 - 1.0, 1);
    return world.y - below.y / below.w;
}

// How much deeper it gets a few pixels further. Of both sides the flatter one counts: the other may lie beyond the rim of
// something that stands in the water.
float Fall(vec2 screen, float here, vec2 way)
{
    float ahead = Thickness(screen + way) - here, behind = here - Thickness(screen - way);
    return abs(ahead) < abs(behind) ? ahead : behind;
}

// How far away the shore is, and whether there really is one that near: the bottom may fall more steeply further out.
float Shore(vec2 screen, float thickness, vec2 unit, float near, out float isThere)
{
    vec2 pixel = 1.0 / vec2(textureSize(_CameraDepthTexture, 0));
    vec2 slope = vec2(Fall(screen, thickness, vec2(3.0 * pixel.x, 0)), Fall(screen, thickness, vec2(0, 3.0 * pixel.y))) /
                 (3.0 * unit);
    float steep = length(slope);
    float beyond = Thickness(screen - slope / max(steep, 0.0001) * near / unit * pixel);
    isThere = smoothstep(0.07, 0.0, beyond / max(steep, 0.05));
    return thickness / clamp(steep, 0.05, 0.25);
}
#endif

// A picture that drifts with the current. It would be torn apart where the current changes, so two of them take turns.
float Drifting(sampler2D picture, vec2 at, vec2 current)
{
    float first = fract(_wave_time * 0.25), second = fract(_wave_time * 0.25 + 0.5);
    return mix(texture(picture, at - current * first).a, texture(picture, at + 0.37 - current * second).a,
        abs(first * 2.0 - 1.0));
}

vec4 Paint()
{
    const vec3 shallow = vec3(0.62, 0.87, 0.93), middle = vec3(0.38, 0.73, 0.85), deep = vec3(0.18, 0.52, 0.68);
    float time = _wave_time;
    float ripple = texture(_Noise, world.xz * 0.11 + time * vec2(0.012, 0.007)).r +
                   texture(_Noise, world.zx * 0.17 - time * vec2(0.009, 0.011)).r - 1.0;
    vec2 current = flow + vec2(0.16, 0.07) * (1.0 - min(length(flow), 1.0)); // still water drifts a little
    float strokes = Drifting(_Waves, world.xz * 0.25, current);

#ifdef REFRACTION_ON
    vec2 screen = gl_FragCoord.xy / vec2(textureSize(_CameraDepthTexture, 0));
    float thickness = max(Thickness(screen), 0.0);
    vec2 bent = screen + ripple * 0.012 * min(thickness, 1.0);
    if (Thickness(bent) < 0.0) // something stands before it there
        bent = screen;
    vec3 bottom = texture(_CameraOpaqueTexture, bent).rgb;

    vec3 body = mix(shallow, middle, smoothstep(0.0, 0.7, thickness));
    body = mix(body, deep, smoothstep(0.7, 4.0, thickness + ripple * 0.5));
    vec3 color = mix(bottom * mix(vec3(1), shallow, 0.5), body, 0.2 + 0.75 * smoothstep(0.0, 0.9, thickness));

    // The line of foam is as wide on a steep bank as on a flat beach.
    vec2 unit = vec2(length(dFdx(world.xz)), length(dFdy(world.xz)));
    float breath = 0.1 + 0.025 * sin(time * 1.3 + ripple * 6.0) + ripple * 0.08, isThere;
    float shore = Shore(screen, thickness, unit, breath, isThere);
    float foam = smoothstep(breath + 0.03, breath, shore) * isThere;
    float clear = smoothstep(0.1, 0.35, thickness);
    color = mix(color, vec3(1), max(foam * 0.85, strokes * 0.45 * clear));
    return vec4(mix(bottom, color, smoothstep(0.0, 2.0 * unit.x, shore)), 1); // no hard edge
#else
    vec3 color = mix(middle, shallow, 0.3 + ripple * 0.3);
    return vec4(mix(color, vec3(1), strokes * 0.45), 1) * 0.85;
#endif
}
)";

} // namespace

std::shared_ptr<const engine::Shader> MakeWaterShader(WaterLook look)
{
    std::vector<std::string> keywords;
    if (look == WaterLook::Refraction)
        keywords.push_back("REFRACTION_ON");
    return std::make_shared<MeshShader>("water", MeshShader::Code{passed, vertices, pixels},
        engine::ObjectValues{
            "vec4 _FlowVector0", "vec4 _FlowVector1", "vec4 _FlowVector2", "vec4 _FlowVector3", "vec4 _FlowVector4"},
        keywords);
}
