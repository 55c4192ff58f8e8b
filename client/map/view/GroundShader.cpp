#include "client/map/view/GroundShader.h"

#include "engine/draw/MeshShader.h"

using engine::MeshShader;
using engine::ObjectValues;

namespace
{

// The samples are the centre, then the corners clockwise from the north-west.
const char* const passed = R"(
PASSED vec2 place;                 // within the tile, -0.5 to 0.5
PASSED float depth;
flat PASSED vec4 corners;          // which biome of the tile each corner shows
flat PASSED float centre;          // the same for the centre
flat PASSED vec4 range0, range1, range2, range3, seeds;

// Four triangles meet in the centre. These are the shares of the centre and of two corners in a point.
vec3 Shares(vec2 at, out ivec2 samples)
{
    vec2 far = abs(at);
    if (far.y >= far.x)
    {
        samples = at.y > 0.0 ? ivec2(1, 2) : ivec2(4, 3);
        return vec3(1.0 - 2.0 * far.y, far.y - at.x, far.y + at.x);
    }
    samples = at.x > 0.0 ? ivec2(2, 3) : ivec2(1, 4);
    return vec3(1.0 - 2.0 * far.x, far.x + at.y, far.x - at.y);
}
)";

const char* const vertices = R"(
#define MOVES_VERTICES

// How deep the bottom is at a place if only this sample counts: the plane through it. A water biome without a depth of
// its own has that of its kind.
float DepthBy(vec2 sampleAt, vec4 plane, vec4 weights, vec2 at)
{
    if (plane.w == 0.0)
        return max(0.0, dot(weights, _texFalls));
    vec3 away = vec3(at.x - sampleAt.x, -plane.w, at.y - sampleAt.y);
    return -plane.y * dot(away, plane.xyz);
}

float DepthOf(int index, vec2 at)
{
    switch (index)
    {
        case 0: return DepthBy(vec2(0), _depths0, _weights0, at) + _shoreCentre;
        case 1: return DepthBy(vec2(-0.5, 0.5), _depths1, _weights1, at) + _shoreCorners.x;
        case 2: return DepthBy(vec2(0.5, 0.5), _depths2, _weights2, at) + _shoreCorners.y;
        case 3: return DepthBy(vec2(0.5, -0.5), _depths3, _weights3, at) + _shoreCorners.z;
        default: return DepthBy(vec2(-0.5, -0.5), _depths4, _weights4, at) + _shoreCorners.w;
    }
}

vec3 Place(vec3 world)
{
    const vec4 numbers = vec4(0, 1, 2, 3);
    place = position.xz;
    centre = dot(_weights0, numbers);
    corners = vec4(
        dot(_weights1, numbers), dot(_weights2, numbers), dot(_weights3, numbers), dot(_weights4, numbers));
    range0 = _texRange0;
    range1 = _texRange1;
    range2 = _texRange2;
    range3 = _texRange3;
    seeds = _diffseed;

    ivec2 samples;
    vec3 shares = Shares(place, samples);
    depth = shares.x * DepthOf(0, place) + shares.y * DepthOf(samples.x, place) + shares.z * DepthOf(samples.y, place);
    return world - vec3(0, clamp(depth, 0.0, 6.0), 0);
}
)";

const char* const pixels = R"(
uniform sampler2DArray _MainTex;
uniform sampler2D _Fray;

vec3 Layer(vec4 range)
{
    vec2 at = range.xy + (place + 0.5) * range.z;
    vec3 picture = texture(_MainTex, vec3(at, max(range.w, 0.0))).rgb;
    return range.w < 0.0 ? vec3(0.31, 0.62, 0.73) : picture; // not known: like the far sea
}

// Each biome reaches over the border here and draws back there, by its own pattern.
vec4 Frayed(vec4 shares)
{
    vec4 pattern;
    for (int i = 0; i < 4; i++)
        pattern[i] = texture(_Fray, world.xz * 0.23 + seeds[i] * 0.137).r;
    shares += (pattern - 0.5) * 5.0 * shares * (1.0 - shares);
    float most = max(max(shares.x, shares.y), max(shares.z, shares.w));
    shares = max(shares - most + 0.08, 0.0);
    return shares / (shares.x + shares.y + shares.z + shares.w);
}

vec4 Paint()
{
#ifdef BLENDED
    ivec2 samples;
    vec3 part = Shares(place, samples);
    vec4 shares = vec4(0);
    shares[int(centre + 0.5)] += part.x;
    shares[int(corners[samples.x - 1] + 0.5)] += part.y;
    shares[int(corners[samples.y - 1] + 0.5)] += part.z;
    shares = Frayed(shares);
    vec3 ground = shares.x * Layer(range0) + shares.y * Layer(range1);
    if (shares.z + shares.w > 0.0)
        ground += shares.z * Layer(range2) + shares.w * Layer(range3);
#else
    vec3 ground = Layer(range0);
#endif
    ground *= 1.0 - 0.16 * smoothstep(0.0, 0.15, depth); // wet ground is darker, and nothing grows below the water
    ground = mix(ground, vec3(0.86, 0.91, 0.84), 0.8 * smoothstep(0.1, 0.22, depth));
    // The deepest ground fades into the camera's background, as it may lie beyond what the camera sees.
    return vec4(mix(ground, vec3(0.31, 0.616, 0.733), smoothstep(1.0, 4.5, depth)), 1);
}
)";

} // namespace

std::shared_ptr<const engine::Shader> MakeGroundShader(GroundLook look)
{
    return std::make_shared<MeshShader>("ground", MeshShader::Code{passed, vertices, pixels},
        ObjectValues{"vec4 _weights0", "vec4 _weights1", "vec4 _weights2", "vec4 _weights3", "vec4 _weights4",
            "vec4 _depths0", "vec4 _depths1", "vec4 _depths2", "vec4 _depths3", "vec4 _depths4", "vec4 _texRange0",
            "vec4 _texRange1", "vec4 _texRange2", "vec4 _texRange3", "vec4 _diffseed", "vec4 _texFalls",
            "vec4 _shoreCorners", "float _shoreCentre", "float _biomeNum"},
        look == GroundLook::Blended ? std::vector<std::string>{"BLENDED"} : std::vector<std::string>{});
}

std::shared_ptr<const engine::Shader> MakeSimpleGroundShader()
{
    return std::make_shared<MeshShader>("simple ground",
        MeshShader::Code{.pixels = "vec4 Paint() { return vec4(_BaseColor.rgb, 1); }"},
        ObjectValues{"vec4 _BaseColor"});
}
