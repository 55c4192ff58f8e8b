/*
 * Assembles the vertex and pixel code of a mesh shader around the pieces given in Code. Both
 * stages get the same head, which reads an object's vectors from a shared texture by its instance
 * number. The first three vectors are the rows of its placement, the rest are its own values. The
 * layout must agree with what MeshRenderer packs and the locations with those in Mesh.
 */
#include "engine/draw/MeshShader.h"

namespace engine
{

namespace
{

std::string Common(const ObjectValues& values, const MeshShader::Code& code)
{
    int vectors = MeshShader::matrixVectors + values.vectors();
    // The vectors of all objects lie one after another, wrapped into rows of 1024 texels. With 5
    // vectors each, vector 2 of object 300 is at 300 * 5 + 2 = 1502, so at column 478 of row 1.
    std::string text = fmt::format(R"(
uniform highp sampler2D objects;
vec4 ObjectVector(int index)
{{
    int place = OBJECT * {} + index;
    return texelFetch(objects, ivec2(place % {}, place / {}), 0);
}}
)",
        vectors, MeshShader::objectsWidth, MeshShader::objectsWidth);
    // Own values follow the matrix, so object0 stands for ObjectVector(3).
    for (int i = 0; i < values.vectors(); i++)
        text += fmt::format("#define object{} ObjectVector({})\n", i, MeshShader::matrixVectors + i);
    // The line directive makes the driver's error messages count from the first line of the piece
    // that follows.
    return text + values.Code("object") + code.passed + "\n#line 1\n";
}

std::string VertexCode(const ObjectValues& values, const MeshShader::Code& code)
{
    // PASSED is out here and in for the pixels, so one declaration serves both. Colours are
    // multiplied with alpha before they are interpolated, which keeps hidden colours from bleeding
    // in.
    return R"(
#define PASSED out
#define OBJECT gl_InstanceID
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 vertexNormal;
layout(location = 2) in vec2 vertexUv;
layout(location = 3) in vec4 vertexUv2;
layout(location = 4) in vec4 vertexColor;
uniform mat4 toClip;
out vec3 world, normal;
out vec2 uv;
out vec4 uv2, color;
flat out int object;
)" + Common(values, code) +
           code.vertices + R"(
void main()
{
    object = gl_InstanceID;
    uv = vertexUv;
    uv2 = vertexUv2;
    color = vec4(vertexColor.rgb * vertexColor.a, vertexColor.a);
    vec4 x = ObjectVector(0), y = ObjectVector(1), z = ObjectVector(2);
    vec4 place = vec4(position, 1);
    world = vec3(dot(x, place), dot(y, place), dot(z, place));
    normal = normalize(vec3(dot(x.xyz, vertexNormal), dot(y.xyz, vertexNormal), dot(z.xyz, vertexNormal)));
#ifdef MOVES_VERTICES
    world = Place(world);
#endif
    gl_Position = toClip * vec4(world, 1);
})";
}

std::string PixelCode(const ObjectValues& values, const MeshShader::Code& code, std::string_view mainCode)
{
    // The pixel stage has no gl_InstanceID, so the object's number arrives as a flat value from
    // the vertices.
    return R"(
#define PASSED in
#define OBJECT object
in vec3 world, normal;
in vec2 uv;
in vec4 uv2, color;
flat in int object;
)" + Common(values, code) +
           code.pixels + std::string(mainCode);
}

// Begins on a new line, so that a comment ending the pixel code can't swallow it.
const char* const colorMain = "\nout vec4 pixel;\nvoid main() { pixel = Paint(); }";
} // namespace

MeshShader::MeshShader(
    std::string_view name, const Code& code, ObjectValues values, const std::vector<std::string>& keywords)
    : Shader(name, VertexCode(values, code), PixelCode(values, code, colorMain), keywords)
{
    // Moved only now, because the base class above has been built from the same values.
    objectValues = std::move(values);
}

} // namespace engine
