/*
 * Holds the GLSL text of the water surface and assembles it into a shader. The vertex part moves
 * the mesh in waves and hands the current and the place within the tile on to the pixel part,
 * which works out the distance to the shore, foam and colour. One keyword switches between looking
 * through to the ground and a plain tint.
 */
#include "client/map/view/WaterShader.h"

#include "client/map/view/DepthCode.h"
#include "engine/draw/MeshShader.h"

using engine::MeshShader;

namespace
{

// Both stages see these: flow is written by Place and read by Paint, as is place, which runs from
// -0.5 to 0.5 over the tile.
const char* const passed = R"(
PASSED vec2 flow, place;
)";

// Four waves are summed, and each takes its phase from the unmoved position, so their order does
// not matter. The phase uses world coordinates, which lets neighbouring tiles move alike along
// their common edge. Height is steepness * length / 6.283: steepness 0.1 and length 2 give about
// 0.032. A turn of 0.5 heads along positive x, 0.75 along positive z.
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
    place = position.xz;
    vec2 at = place + 0.5;
    flow = mix(mix(_FlowVector4.xz, _FlowVector3.xz, at.x), mix(_FlowVector1.xz, _FlowVector2.xz, at.x), at.y);
    vec2 from = world.xz;
    for (int i = 0; i < 4; i++)
        world += Wave(_WaveDirections[i], from);
    return world;
}
)";

// In Drifting, each picture has no weight at the moment its offset jumps back: when first is 0 the
// mix shows only second, which is then at 0.5. In Paint, the distance to the shore is share.x over
// the length of share.yz, so 0.1 over 0.5 gives 0.2; the lower bound of 0.2 keeps flat ground from
// dividing by nearly nothing. The bent lookup falls back to the straight one where it would hit
// something standing before the water.
const char* const pixels = R"(
uniform sampler2D _Noise, _Waves;
uniform float _wave_time;
#ifdef REFRACTION_ON
uniform sampler2D _CameraOpaqueTexture;
uniform highp sampler2D _CameraDepthTexture;
uniform mat4 _myInvVP;

// Sprites tell the depth of what is a little higher than they are, see SpriteShader.
const float above = -0.13;

// How much water is between the surface and what was drawn below it.
float Thickness(vec2 screen)
{
    vec4 below = _myInvVP * vec4(vec3(screen, texture(_CameraDepthTexture, screen).r) * 2.0 - 1.0, 1);
    return world.y - below.y / below.w;
}

#endif

// A picture that drifts with the current. It would be torn apart where the current changes, so two of them take turns.
float Drifting(sampler2D picture, vec2 at, vec2 current)
{
    float first = fract(_wave_time * 0.25), second = fract(_wave_time * 0.25 + 0.5);
    return mix(texture(picture, at - current * first).a, texture(picture, at + 0.37 - current * second).a,
        abs(first * 2.0 - 1.0));
}

// Two lines of foam that come and go: one at the shore itself, and a thin broken one before it.
float Foam(float fromShore, float ripple)
{
    float breath = sin(_wave_time * 1.1 + ripple * 7.0), width = 0.055 + 0.02 * breath + ripple * 0.06;
    float second = 0.2 + 0.045 * breath + ripple * 0.12, thin = 0.018 * smoothstep(-0.12, 0.1, ripple);
    return max(smoothstep(width + 0.02, width, fromShore),
        0.6 * smoothstep(thin + 0.012, thin, abs(fromShore - second)) * step(0.004, thin));
}

vec4 Paint()
{
    const vec3 shallow = vec3(0.62, 0.87, 0.93), middle = vec3(0.38, 0.73, 0.85), deep = vec3(0.18, 0.52, 0.68);
    float time = _wave_time;
    float ripple = texture(_Noise, world.xz * 0.11 + time * vec2(0.012, 0.007)).r +
                   texture(_Noise, world.zx * 0.17 - time * vec2(0.009, 0.011)).r - 1.0;
    vec2 current = flow + vec2(0.16, 0.07) * (1.0 - min(length(flow), 1.0)); // still water drifts a little
    float strokes = Drifting(_Waves, world.xz * 0.25, current);

    vec3 share = Share(place);
    float fromShore = share.x / max(length(share.yz), 0.2); // in tiles
    float edge = smoothstep(0.0, 2.0 * length(dFdx(world.xz)), fromShore);
    if (edge <= 0.0)
        discard;
    float isBank = smoothstep(0.05, 0.2, length(share.yz)); // not a shoal
    float foam = max(Foam(fromShore, ripple) * 0.9 * isBank, strokes * 0.45 * smoothstep(0.3, 0.6, fromShore));

#ifdef REFRACTION_ON
    vec2 screen = gl_FragCoord.xy / vec2(textureSize(_CameraDepthTexture, 0));
    float thickness = Thickness(screen);
    if (thickness < above) // something stands before it
        discard;
    vec2 bent = screen + ripple * 0.012 * clamp(thickness, 0.0, 1.0);
    if (Thickness(bent) < above)
        bent = screen;
    bool isThing = thickness < DepthOf(share.x) - 0.16; // which stands in the water
    float waterline = isThing ? smoothstep(above + 0.03, above + 0.015, thickness) : 0.0;
    thickness = max(thickness, 0.0);
    vec3 straight = texture(_CameraOpaqueTexture, screen).rgb, bottom = texture(_CameraOpaqueTexture, bent).rgb;

    vec3 body = mix(shallow, middle, smoothstep(0.0, 0.7, thickness));
    body = mix(body, deep, smoothstep(0.7, 4.0, thickness + ripple * 0.5));
    if (isThing) // its own colours turn grey in blue water, so that only light and dark are left of them
        bottom = mix(bottom, vec3(0.86, 0.91, 0.84) * (0.5 + 0.62 * dot(bottom, vec3(0.3, 0.59, 0.11))), 0.8);
    vec3 color = mix(bottom * mix(vec3(1), shallow, 0.7), body, 0.2 + 0.75 * smoothstep(0.0, 0.9, thickness));
    return vec4(mix(straight, mix(color, vec3(1), max(foam, waterline * 0.8)), edge), 1);
#else
    vec3 color = mix(middle, shallow, 0.3 + ripple * 0.3);
    return vec4(mix(color, vec3(1), foam), 1) * 0.85 * edge;
#endif
}
)";

} // namespace

std::shared_ptr<const engine::Shader> MakeWaterShader(WaterLook look)
{
    std::vector<std::string> keywords;
    // Without the keyword, the preprocessor drops the camera copies along with the code that
    // samples them, so the plain look does not depend on them.
    if (look == WaterLook::Refraction)
        keywords.push_back("REFRACTION_ON");
    // The depth code goes in front because GLSL knows a function only after its declaration. The
    // object values must keep the names used in the text: the vertex code reads _FlowVector1 to
    // _FlowVector4 without declaring them.
    return std::make_shared<MeshShader>("water", MeshShader::Code{passed, vertices, std::string(depthCode) + pixels},
        engine::ObjectValues{"vec4 _FlowVector0", "vec4 _FlowVector1", "vec4 _FlowVector2", "vec4 _FlowVector3",
            "vec4 _FlowVector4", "vec4 _depths0", "vec4 _depths1", "vec4 _depths2", "vec4 _depths3"},
        keywords);
}
