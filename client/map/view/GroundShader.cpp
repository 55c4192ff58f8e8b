/*
 * Builds the ground's shaders from pieces of shader code. The vertex piece turns the tile's values
 * into a share of water and a depth and lowers the ground by it; the pixel piece receives both
 * through the variables in `passed` and paints pictures, banks and the fade into the deep. Both
 * are worked out at the vertices and interpolated between them, so a finer mesh follows the shore
 * more closely.
 */
#include "client/map/view/GroundShader.h"

#include "client/map/view/DepthCode.h"
#include "engine/draw/MeshShader.h"

using engine::MeshShader;
using engine::ObjectValues;

namespace
{

// The samples are the centre, then the corners clockwise from the north-west.
const char* const passed = R"(
PASSED vec2 place;                 // within the tile, -0.5 to 0.5
PASSED float depth, water;        // its share: 0 is the shore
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

// Each `_weights` value has a single 1, and the dot product with 0, 1, 2, 3 turns it into an
// index: (0, 0, 1, 0) gives 2. A water share of 0.25 gives a depth of 0.25 / 0.5 + 0.12 = 0.62 and
// lowers the ground by 0.67. At -0.12 or less both terms are 0 and the ground keeps its height.
const char* const vertices = R"(
#define MOVES_VERTICES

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

    water = Share(place).x;
    depth = DepthOf(water);
    // Where there is water, the ground keeps clear of its surface: the water alone draws the shore.
    return world - vec3(0, min(depth, 6.0) + 0.05 * smoothstep(-0.04, 0.01, water), 0);
}
)";

// At (0.1, 0.3) Shares gives the centre 0.4, the north-west 0.2 and the north-east 0.4. Paint adds
// these up by biome; its 0.001 keeps the sum above 0 where river or lake beds are alone on dry
// land. Frayed lets only shares within 0.08 of the largest show: where the pattern is neutral,
// 0.5, 0.45 and 0.05 end as 0.73, 0.27 and 0. The largest keeps 0.08, so the last division is
// never by zero.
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

// Sand and earth line every shore, whatever grows behind it. `bed`: how much of the ground is a river's or a lake's.
vec3 Bank(vec3 ground, float bed)
{
    float fray = texture(_Fray, world.xz * 0.31).r - 0.5, isGreen = ground.g - max(ground.r, ground.b);
    float bank = smoothstep(-0.02, 0.0, water + 0.1 + fray * 0.12);
    ground = mix(ground, vec3(0.84, 0.73, 0.5), max(bank * smoothstep(-0.01, 0.02, isGreen), bed));
    ground *= 1.0 - 0.12 * smoothstep(-0.06, -0.04, water + fray * 0.02) * smoothstep(0.04, -0.01, water); // wet
    return mix(ground, vec3(0.86, 0.91, 0.84), 0.8 * smoothstep(-0.01, 0.03, water));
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
    shares *= mix(vec4(1), vec4(smoothstep(-0.1, 0.0, water) + 0.001), greaterThan(_texFalls, vec4(0))); // not on land
    shares = Frayed(shares / (shares.x + shares.y + shares.z + shares.w));
    float bed = dot(shares, vec4(greaterThan(_texFalls, vec4(0))));
    vec3 ground = shares.x * Layer(range0) + shares.y * Layer(range1);
    if (shares.z + shares.w > 0.0)
        ground += shares.z * Layer(range2) + shares.w * Layer(range3);
#else
    float bed = _texFalls.x > 0.0 ? 1.0 : 0.0;
    vec3 ground = Layer(range0);
#endif
    if (water > -0.19)
        ground = Bank(ground, bed);
    // The deepest ground fades into the camera's background, as it may lie beyond what the camera sees.
    return vec4(mix(ground, vec3(0.31, 0.616, 0.733), smoothstep(1.0, 4.5, depth)), 1);
}
)";

} // namespace

// The depth code goes in front because the vertex piece calls its Share and DepthOf. Without
// BLENDED, Paint reads only `_texRange0` and the first of `_texFalls`, so the plain look suits
// just the tiles with a single biome.
std::shared_ptr<const engine::Shader> MakeGroundShader(GroundLook look)
{
    return std::make_shared<MeshShader>("ground", MeshShader::Code{passed, std::string(depthCode) + vertices, pixels},
        ObjectValues{"vec4 _weights0", "vec4 _weights1", "vec4 _weights2", "vec4 _weights3", "vec4 _weights4",
            "vec4 _depths0", "vec4 _depths1", "vec4 _depths2", "vec4 _depths3", "vec4 _texRange0", "vec4 _texRange1",
            "vec4 _texRange2", "vec4 _texRange3", "vec4 _diffseed", "vec4 _texFalls", "float _biomeNum"},
        look == GroundLook::Blended ? std::vector<std::string>{"BLENDED"} : std::vector<std::string>{});
}

// Has no vertex piece, so nothing sinks and no depths are needed.
std::shared_ptr<const engine::Shader> MakeSimpleGroundShader()
{
    return std::make_shared<MeshShader>("simple ground",
        MeshShader::Code{.pixels = "vec4 Paint() { return vec4(_BaseColor.rgb, 1); }"},
        ObjectValues{"vec4 _BaseColor"});
}
