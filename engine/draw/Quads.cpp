/*
 * Collects quads as triangles in one list and draws them together when something forces a break.
 * Each Add finds a slot for its texture, cuts the quad to the clip area on the CPU and appends
 * triangles. Flush draws the list and empties it together with the slots; it runs on a change of
 * material, when the slots are full, and at End. As the list is drawn in the order of the calls,
 * later quads lie over earlier ones. Begin must come first, since it makes the buffer and sets the
 * matrix.
 */
#include "engine/draw/Quads.h"

#include "engine/draw/Gl.h"
#include "engine/draw/Texture.h"

#include <glm/gtc/matrix_transform.hpp>

namespace engine
{

namespace
{

// Colours are multiplied with their alpha here, before Paint sees them. The slot is flat because a
// texture number must not be interpolated.
const char* vertexCode = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 vertexUv;
layout(location = 2) in vec4 vertexColor;
layout(location = 3) in uint vertexSlot;
uniform mat4 toClip;
out vec2 uv;
out vec4 color;
flat out uint slot;
void main()
{
    uv = vertexUv;
    color = vec4(vertexColor.rgb * vertexColor.a, vertexColor.a);
    slot = vertexSlot;
    gl_Position = toClip * vec4(position, 1);
})";

struct PlainMaterial : Material
{
    PlainMaterial()
    {
        name = "quads";
        shader = Quads::MakeShader(name, "vec4 Paint(vec2 uv, vec4 color) { return Texel(uv) * color; }");
    }
};

} // namespace

std::shared_ptr<const Shader> Quads::MakeShader(
    std::string_view name, std::string_view paintCode, const std::vector<std::string>& keywords)
{
    // Resets the line count, so that compiler messages give lines of the paint code.
    std::string code = std::string(Shader::texelCode) + R"(
in vec2 uv;
in vec4 color;
out vec4 pixel;
#line 1
)" + std::string(paintCode) +
                       "\nvoid main() { pixel = Paint(uv, color); }";
    return std::make_shared<Shader>(name, vertexCode, code, keywords);
}

Matrix4 Quads::Pixels(int width, int height) { return glm::ortho(0.0f, float(width), 0.0f, float(height)); }

void Quads::Begin(const Matrix4& matrix)
{
    if (!buffer)
    {
        buffer = std::make_unique<GpuBuffer>();
        buffer->Fields(Step::Vertex, sizeof(Vertex),
            {{0, 3, VertexField::Type::Float, offsetof(Vertex, position)},
                {1, 2, VertexField::Type::Float, offsetof(Vertex, uv)},
                {2, 4, VertexField::Type::Float, offsetof(Vertex, color)},
                {3, 1, VertexField::Type::Id, offsetof(Vertex, slot)}});
    }
    toClip.Set("toClip", matrix);
    // Clip area and material don't carry over from the last round; both are to be set after Begin.
    clipArea.reset();
    current.reset();
}

void Quads::End() { Flush(); }

void Quads::material(const std::shared_ptr<const Material>& material)
{
    if (material == current)
        return;
    // The waiting triangles were added for the old material, so they are drawn before it is
    // replaced.
    Flush();
    current = material;
}

void Quads::Add(const Rectangle& area, const Texture& texture, const Rectangle& uv, Color color)
{
    Add({Vector3(area.min, 0), Vector3(area.max.x, area.min.y, 0), Vector3(area.max, 0),
            Vector3(area.min.x, area.max.y, 0)},
        texture, uv, color);
}

void Quads::Add(const Corners& corners, const Texture& texture, const Rectangle& uv, Color color)
{
    Add(corners, texture, std::array{uv.min, Vector2(uv.max.x, uv.min.y), uv.max, Vector2(uv.min.x, uv.max.y)}, color);
}

void Quads::Add(const Corners& corners, const Texture& texture, const std::array<Vector2, 4>& uvs, Color color)
{
    // Comes before anything is appended, as it may flush: the slot number then belongs to the same
    // draw call as the vertices.
    uint32_t slot = SlotOf(texture);
    const Vertex quad[] = {
        {corners[0], uvs[0], color, slot},
        {corners[1], uvs[1], color, slot},
        {corners[2], uvs[2], color, slot},
        {corners[3], uvs[3], color, slot},
    };

    // The box around the corners decides whether cutting is needed at all. Only x and y count, and
    // a turned quad may pass the test below without touching the area; AddClipped then leaves
    // nothing of it.
    Vector2 low = corners[0], high = corners[0];
    for (const Vector3& corner : corners)
    {
        low = glm::min(low, Vector2(corner));
        high = glm::max(high, Vector2(corner));
    }
    bool inside = !clipArea || (low.x >= clipArea->min.x && low.y >= clipArea->min.y && high.x <= clipArea->max.x &&
                                   high.y <= clipArea->max.y);
    if (inside)
        AddPolygon(quad);
    else if (clipArea->Overlaps({low, high}))
        AddClipped(quad);
}

// Cuts the quad at each of the four sides in turn; each cut adds a corner at most.
void Quads::AddClipped(std::span<const Vertex, 4> quad)
{
    // Four corners and at most one more for each of four sides make 8.
    std::array<Vertex, 8> polygon;
    std::copy(quad.begin(), quad.end(), polygon.begin());
    size_t count = 4;
    for (int side = 0; side < 4 && count > 0; side++)
    {
        // The sides come as left, right, bottom, top: side 3 is axis 1, upper.
        int axis = side / 2;
        bool upper = side % 2;
        // Positive inside, zero on the edge, negative outside.
        auto distance = [&](const Vertex& vertex)
        { return upper ? clipArea->max[axis] - vertex.position[axis] : vertex.position[axis] - clipArea->min[axis]; };

        std::array<Vertex, 8> cut;
        size_t kept = 0;
        for (size_t i = 0; i < count; i++)
        {
            const Vertex &here = polygon[i], &next = polygon[(i + 1) % count];
            float from = distance(here), to = distance(next);
            if (from >= 0)
                cut[kept++] = here;
            // The edge crosses the side. As the signs differ, from - to can't be zero.
            if ((from >= 0) != (to >= 0))
            {
                // With distances 3 and -1 the crossing lies at 3 / (3 + 1) = 0.75 of the way.
                // Position and uv are mixed; colour and slot are the same at all corners, so the
                // copy from `here` is right for them.
                float t = from / (from - to);
                cut[kept] = here;
                cut[kept].position = glm::mix(here.position, next.position, t);
                cut[kept++].uv = glm::mix(here.uv, next.uv, t);
            }
        }
        polygon = cut;
        count = kept;
    }
    // Fewer than three corners have no surface.
    if (count >= 3)
        AddPolygon(std::span(polygon).first(count));
}

void Quads::AddPolygon(std::span<const Vertex> corners)
{
    // A fan around the first corner, which works because a convex quad stays convex when cut:
    // corners 0 to 4 give 012, 023 and 034.
    for (size_t i = 2; i < corners.size(); i++)
        vertices.insert(vertices.end(), {corners[0], corners[i - 1], corners[i]});
}

uint32_t Quads::SlotOf(const Texture& texture)
{
    auto slot = slots.Find(texture);
    if (!slot)
    {
        // No slot is left. Vertices refer to slots by number, so they must be drawn before the
        // numbers are given out anew; after that the second search finds room.
        Flush();
        slot = slots.Find(texture);
    }
    return *slot;
}

void Quads::Flush()
{
    if (!vertices.empty())
    {
        const Material& material = current ? *current : OnePerWindow<PlainMaterial>();
        Graphics::Apply(material.state);
        material.shader->Use({&toClip, &material.values});
        slots.Bind();
        buffer->Fill(Step::Vertex, std::as_bytes(std::span(vertices)));
        buffer->Draw(Topology::Triangles, 0, int(vertices.size()));
    }
    // The slots are cleared even if there was nothing to draw, so no texture is kept from one
    // batch to the next.
    vertices.clear();
    slots.Clear();
}

} // namespace engine
