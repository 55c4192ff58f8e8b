#pragma once

#include "engine/draw/GpuBuffer.h"
#include "engine/draw/Material.h"
#include "engine/draw/TextureSlots.h"

namespace engine
{

// Draws flat pictures in the order in which they are given: the whole user interface goes through here.
// Textures and glyph pages share a draw call, eight at a time; a material of its own takes one.
// The textures must live until End.
//     quads.Begin(Quads::Pixels(window.width(), window.height()));
//     quads.Add({{20, 20}, {120, 60}}, color);
//     quads.End();
class Quads
{
public:
    using Corners = std::array<Vector3, 4>; // lower left, lower right, upper right, upper left

    // Units are pixels, the origin is the lower left corner.
    static Matrix4 Pixels(int width, int height);

    // A shader for materials: the code defines `vec4 Paint(vec2 uv, vec4 color)` and may call `Texel(uv)`.
    // All colours there are multiplied with their alpha.
    static std::shared_ptr<const Shader> MakeShader(
        std::string_view name, std::string_view paintCode, const std::vector<std::string>& keywords = {});

    void Begin(const Matrix4& toClip);
    void End(); // draws what is left

    void Add(const Rectangle& area, Color color) { Add(area, Texture::White(), {{0, 0}, {1, 1}}, color); }
    void Add(const Rectangle& area, const Texture& texture, const Rectangle& uv = {{0, 0}, {1, 1}},
        Color color = Color::white);
    void Add(const Corners& corners, const Texture& texture, const Rectangle& uv, Color color);
    void Add(const Corners& corners, const Texture& texture, const std::array<Vector2, 4>& uvs, Color color);

    // What lies outside is cut off, in the units of the corners. None: nothing is.
    void clip(const std::optional<Rectangle>& area) { clipArea = area; }
    // For the quads that follow. None: plain.
    void material(const std::shared_ptr<const Material>& material);

private:
    struct Vertex
    {
        Vector3 position;
        Vector2 uv;
        Color color;
        uint32_t slot;
    };
    uint32_t SlotOf(const Texture& texture);
    void AddClipped(std::span<const Vertex, 4> quad);
    void AddPolygon(std::span<const Vertex> corners);
    void Flush();

    std::unique_ptr<GpuBuffer> buffer;
    std::vector<Vertex> vertices;
    TextureSlots slots;
    std::optional<Rectangle> clipArea;
    std::shared_ptr<const Material> current;
    ShaderValues toClip;
};

} // namespace engine
