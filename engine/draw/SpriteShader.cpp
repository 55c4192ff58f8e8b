/*
 * Builds the GLSL for sprites around a Paint function given by the caller. One vertex text serves
 * two shaders that differ in the main of their pixels: one writes colours, the other, kept in ids,
 * writes numbers for picking. Both get the same paint and move code, so picking follows the shape
 * that is drawn.
 */
#include "engine/draw/SpriteShader.h"

namespace engine
{

namespace
{

const char* const spriteVertices = R"(
layout(location = 0) in vec3 origin;
layout(location = 1) in vec3 right;
layout(location = 2) in vec3 up;
layout(location = 3) in vec4 area;
layout(location = 4) in vec4 tint;
layout(location = 5) in uvec2 numbers;
uniform mat4 toClip;
out vec2 uv, corner;
out vec3 world;
out vec4 color;
flat out uint slot, id;
layout(location = 6) in vec4 own0;
layout(location = 7) in vec4 own1;
layout(location = 8) in vec4 own2;
flat out vec4 object0, object1, object2;
)";

// gl_VertexID 0 to 3 gives the corners (0, 0), (1, 0), (0, 1), (1, 1). The tint is multiplied by
// its alpha: (1, 0, 0, 0.5) becomes (0.5, 0, 0, 0.5).
const char* const vertexMain = R"(
void main()
{
    corner = vec2(gl_VertexID & 1, gl_VertexID >> 1);
    uv = mix(area.xy, area.zw, corner);
    world = origin + right * corner.x + up * corner.y;
    color = vec4(tint.rgb * tint.a, tint.a);
    slot = numbers.x;
    id = numbers.y;
    object0 = own0;
    object1 = own1;
    object2 = own2;
#ifdef MOVES_CORNERS
    Move(world, color);
#endif
    gl_Position = toClip * vec4(world, 1);
    // What hangs below the pivot of an upright sprite would lie behind the ground, so the depth is a little nearer.
    vec4 nearer = toClip * vec4(world + vec3(0, 0.14, -0.14), 1);
    gl_Position.z = nearer.z / nearer.w * gl_Position.w;
})";

// The move code must define Move(world, color); when it is empty, the define is absent and main
// skips the call.
std::string VertexCode(const ObjectValues& values, std::string_view moveCode)
{
    std::string move = moveCode.empty() ? "" : values.Code("own") + "#define MOVES_CORNERS\n" + std::string(moveCode);
    return spriteVertices + move + vertexMain;
}

// Texel comes first so that the paint code can call it, and the line directive makes messages
// count from that code.
std::string PixelCode(const ObjectValues& values, std::string_view paintCode, std::string_view mainCode)
{
    return std::string(Shader::texelCode) +
           "in vec2 uv, corner;\nin vec3 world;\nin vec4 color;\nflat in uint id;\n"
           "flat in vec4 object0, object1, object2;\n" +
           values.Code("object") + "#line 1\n" + std::string(paintCode) + std::string(mainCode);
}

const char* const colorMain = R"(
out vec4 pixel;
void main()
{
    pixel = Paint(uv, color);
    if (pixel.a < 0.004)
        discard;
})";

// Pixels less than half opaque are left out, so a click there reaches what lies behind.
const char* const idMain = R"(
out uvec4 pixel;
void main()
{
    if (Paint(uv, color).a < 0.5)
        discard;
    pixel = uvec4(id, 0, 0, 0);
})";

} // namespace

SpriteShader::SpriteShader(std::string_view name, std::string_view paintCode, ObjectValues values,
    const std::vector<std::string>& keywords, std::string_view moveCode)
    : Shader(name, VertexCode(values, moveCode), PixelCode(values, paintCode, colorMain), keywords)
{
    // The values are still needed here, so they are moved only afterwards, and the assert reads
    // the member.
    ids = std::make_shared<Shader>(name, VertexCode(values, moveCode), PixelCode(values, paintCode, idMain), keywords);
    objectValues = std::move(values);
    assert(objectValues.vectors() <= ObjectValues::forSprites);
}

} // namespace engine
