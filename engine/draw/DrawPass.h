#pragma once

#include "engine/draw/Camera.h"
#include "engine/draw/GpuBuffer.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/TextureSlots.h"

namespace engine
{

class SpriteMask;

// A flat picture in the world as the graphics card gets it: a corner, two edges, and what it shows.
struct SpriteQuad
{
    Vector3 origin{0}, right{1, 0, 0}, up{0, 1, 0};
    Rectangle uv{{0, 0}, {1, 1}};
    Color color;
    uint32_t slot = 0; // filled in by the pass
    uint32_t id = 0;   // for picking; 0 can't be picked
    std::array<Vector4, ObjectValues::forSprites> own{ObjectValues::unset, ObjectValues::unset, ObjectValues::unset};
};

// One camera's way through the drawing order. It gathers sprites and draws neighbours with the same material in one
// call, whatever textures they have.
class DrawPass
{
public:
    enum class Kind
    {
        Colors,
        Ids,
        Shadows,
        Depth // of what is solid, after the colours: sprites blend by their order and leave none themselves
    };

    DrawPass(const Camera& camera, Kind kind);

    const Camera& camera;
    const Matrix4 toClip;
    const Kind kind;

    // From within Renderer::Draw. Without a material the plain one is taken. The texture must live until the frame
    // is drawn.
    void Add(
        std::span<const SpriteQuad> quads, const Texture& texture, const std::shared_ptr<const Material>& material);
    // A part of a mesh, with the values of one object as its MeshShader wants them.
    void Add(const std::shared_ptr<const Mesh>& mesh, int part, const std::shared_ptr<const Material>& material,
        std::span<const Vector4> object);
    // Draws what was added so far; before drawing in any other way.
    void Flush();

    // How the pixels of the current renderer have to meet the masks, for those who draw in another way.
    DrawState Masked(DrawState state) const;

    // Where the shadow of a point falls on the ground. The light comes from the upper left.
    static Vector3 ShadowOf(Vector3 point) { return {point.x + point.y * 0.45f, 0, point.z - point.y * 1.45f}; }

private:
    friend class Camera;
    void Draw(Renderer& renderer);
    void End();
    bool Mask(const Renderer& renderer);
    void DrawMasks(int change);

    void Use(const std::shared_ptr<const Material>& material, const std::shared_ptr<const Mesh>& mesh, int part);
    void DrawSprites(const Shader& shader);
    void DrawMeshes(const Shader& shader);

    struct Stream;
    Stream& stream;
    TextureSlots slots;
    std::shared_ptr<const Material> current;
    std::shared_ptr<const Mesh> mesh; // none: sprites are gathered
    int meshPart = 0;
    std::span<SpriteMask* const> masks; // raised in the stencil now
    MaskInteraction interaction = MaskInteraction::None;
};

} // namespace engine
