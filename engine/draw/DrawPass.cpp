/*
 * Gathers what renderers hand over and draws it in as few calls as their order allows. Camera
 * makes a pass, calls Draw for each renderer in view and End at last; the renderer answers with
 * Add, which collects quads or mesh objects while material, mesh and part stay the same. Flush
 * draws and empties the collection when one of these changes, the texture slots run out or the
 * masks change. The collection is shared by all passes of a window, so one pass has to end before
 * the next begins.
 */
#include "engine/draw/DrawPass.h"

#include "engine/draw/Cameras.h"
#include "engine/draw/DrawingOrder.h"
#include "engine/draw/MeshShader.h"
#include "engine/draw/SpriteMask.h"
#include "engine/draw/SpriteShader.h"

namespace engine
{

namespace
{

struct StandardMaterials
{
    std::shared_ptr<Material> plain = std::make_shared<Material>(), shadow = std::make_shared<Material>(),
                              shadowEdge = std::make_shared<Material>();
    std::shared_ptr<Material> raise = std::make_shared<Material>(), lower = std::make_shared<Material>();

    StandardMaterials()
    {
        plain->name = "sprites";
        plain->shader =
            std::make_shared<SpriteShader>("sprites", "vec4 Paint(vec2 uv, vec4 color) { return Texel(uv) * color; }");
        // First what is covered whole, then the edges of all, so that none is seen where shadows meet.
        MakeShadow(*shadow, "shadows", "inside < 0.0 ? 0.0 : 1.0");
        // One pixel outside the edge gives 0, half a pixel 0.5, the edge itself and all within 1.
        // The 0.001 avoids a division by zero where the texture is even.
        MakeShadow(*shadowEdge, "edges of shadows", "clamp(inside / max(fwidth(inside), 0.001) + 1.0, 0.0, 1.0)");
        raise->name = lower->name = "sprite masks";
        raise->shader = lower->shader = std::make_shared<SpriteShader>("sprite masks",
            "vec4 Paint(vec2 uv, vec4 color) { vec4 texel = Texel(uv); if (texel.a < 0.5) discard; return texel; }");
        // Both draw the same quads, one with 1 and the other with -1, so lowering takes back what
        // raising added, even where masks overlap.
        raise->state.stencil = lower->state.stencil = StencilTest::Count;
        raise->state.stencilValue = 1;
        lower->state.stencilValue = -1;
    }

    static void MakeShadow(Material& material, const std::string& name, const std::string& covered)
    {
        material.name = name;
        material.shader = std::make_shared<SpriteShader>(name, R"(
            vec4 Paint(vec2 uv, vec4 color)
            {
                float inside = Texel(uv).a * color.a - 0.5, covered = )" +
                                                                   covered + R"(;
                if (covered == 0.0)
                    discard;
                return vec4(0.05, 0.03, 0.08, 0.28) * covered;
            })");
        material.state.stencil = StencilTest::Once;
    }
};

} // namespace

struct DrawPass::Stream
{
    GpuBuffer buffer;
    std::vector<SpriteQuad> quads;
    std::vector<Vector4> objects; // of meshes
    int objectCount = 0;
    ShaderValues values; // for the shaders of the current pass

    Stream()
    {
        using Type = VertexField::Type;
        // Slot and id travel as one field of two numbers, so they have to stay neighbours in
        // SpriteQuad. The own values take three fields because one holds four floats at most.
        buffer.Fields(Step::Instance, sizeof(SpriteQuad),
            {{0, 3, Type::Float, offsetof(SpriteQuad, origin)}, {1, 3, Type::Float, offsetof(SpriteQuad, right)},
                {2, 3, Type::Float, offsetof(SpriteQuad, up)}, {3, 4, Type::Float, offsetof(SpriteQuad, uv)},
                {4, 4, Type::Float, offsetof(SpriteQuad, color)}, {5, 2, Type::Id, offsetof(SpriteQuad, slot)},
                {6, 4, Type::Float, offsetof(SpriteQuad, own)}, {7, 4, Type::Float, offsetof(SpriteQuad, own) + 16},
                {8, 4, Type::Float, offsetof(SpriteQuad, own) + 32}});
    }
};

DrawPass::DrawPass(const Camera& camera, Kind kind)
    : camera(camera), toClip(camera.toClip()), kind(kind), stream(OnePerWindow<Stream>())
{
    assert(
        stream.quads.empty() && !stream.objectCount && "A camera can't be drawn while another one draws its renderers");
    // The stream outlives the pass, so the matrix of the previous camera would otherwise still be
    // in it.
    stream.values.Set("toClip", toClip);
}

void DrawPass::Draw(Renderer& renderer)
{
    // Without an id it is left out altogether, so what lies behind it can be picked through it.
    if (kind == Kind::Ids && !renderer.pickingId())
        return;
    if (kind == Kind::Shadows)
    {
        if (renderer.shadowMode() == ShadowMode::On && renderer.maskInteraction() == MaskInteraction::None)
            renderer.Draw(*this);
        return;
    }
    if (kind == Kind::Depth && renderer.maskInteraction() != MaskInteraction::None)
        return; // it lies in something that leaves its own
    // The shadow pass has returned above: a renderer of which only the shadow is in view doesn't
    // count as seen. The depth pass adds nothing, as the colours came before it.
    if (kind != Kind::Depth)
        DrawingOrder::Current().Seen(renderer);
    if (Mask(renderer))
        renderer.Draw(*this);
}

void DrawPass::End()
{
    // The masks are lowered at the end, so that the next pass finds the stencil without them.
    Flush();
    DrawMasks(-1);
}

void DrawPass::Add(
    std::span<const SpriteQuad> quads, const Texture& texture, const std::shared_ptr<const Material>& material)
{
    auto& standard = OnePerWindow<StandardMaterials>();
    // This comes before the search for a slot: it may flush, which clears the slots and would
    // leave an earlier answer pointing at nothing.
    Use(kind == Kind::Shadows ? standard.shadow : material ? material : standard.plain, nullptr, 0);
    auto slot = slots.Find(texture);
    if (!slot)
    {
        // No slot is free. Drawing what was gathered empties them, so the second search succeeds.
        Flush();
        slot = slots.Find(texture);
    }
    for (const SpriteQuad& quad : quads)
    {
        SpriteQuad& added = stream.quads.emplace_back(quad);
        added.slot = *slot;
        // ShadowOf is linear, so it can flatten the edges just like the corner: an up of (0, 1, 0)
        // becomes (0.45, 0, -1.45).
        if (kind == Kind::Shadows)
            for (Vector3* part : {&added.origin, &added.right, &added.up})
                *part = ShadowOf(*part);
    }
}

void DrawPass::Add(const std::shared_ptr<const Mesh>& wanted, int part, const std::shared_ptr<const Material>& material,
    std::span<const Vector4> object)
{
    if (kind == Kind::Shadows)
        return; // only sprites throw them
    if (kind == Kind::Depth && material->state.depthWrite == DepthWrite::On)
        return; // it has left its own
    Use(material, wanted, part);
    stream.objects.insert(stream.objects.end(), object.begin(), object.end());
    stream.objectCount++;
}

void DrawPass::Use(const std::shared_ptr<const Material>& material, const std::shared_ptr<const Mesh>& wanted, int part)
{
    if (material == current && wanted == mesh && part == meshPart)
        return;
    // What was gathered belongs to the old material and mesh, so it has to be drawn before they
    // are replaced.
    Flush();
    current = material;
    mesh = wanted;
    meshPart = part;
}

void DrawPass::Flush()
{
    if (stream.quads.empty() && !stream.objectCount)
        return;
    bool solidOnly = kind == Kind::Ids || kind == Kind::Depth;
    // A shader without a variant for ids draws nothing in these passes, but what was gathered is
    // still dropped below.
    if (const Shader* shader = solidOnly ? current->shader->ids.get() : current->shader.get())
    {
        DrawState state = Masked(current->state);
        // A blend of two ids would be the id of something else.
        if (solidOnly)
            state.blend = Blend::None;
        if (kind == Kind::Depth)
        {
            state.depthWrite = DepthWrite::On;
            state.colorWrite = ColorWrite::Off;
        }
        Graphics::Apply(state);
        mesh ? DrawMeshes(*shader) : DrawSprites(*shader);
        // The same quads once more with the shader for edges; the state applied above still holds.
        if (kind == Kind::Shadows && Cameras::softShadows)
            DrawSprites(*OnePerWindow<StandardMaterials>().shadowEdge->shader);
    }
    stream.quads.clear();
    stream.objects.clear();
    stream.objectCount = 0;
    slots.Clear();
}

void DrawPass::DrawSprites(const Shader& shader)
{
    shader.Use({&stream.values, &current->values});
    slots.Bind();
    stream.buffer.Fill(Step::Instance, std::as_bytes(std::span(stream.quads)));
    stream.buffer.DrawInstances(4, int(stream.quads.size()));
}

void DrawPass::DrawMeshes(const Shader& shader)
{
    Mesh::Gpu& gpu = mesh->gpu();
    // When the objects are the same as at the last upload, the texture is used as it is.
    if (gpu.uploaded != stream.objects)
    {
        constexpr int width = MeshShader::objectsWidth;
        // Kept before the list is padded to whole rows; a padded copy wouldn't equal the same
        // objects next time. The rows are rounded up: one value more than a full row takes a
        // second.
        gpu.uploaded = stream.objects;
        int rows = int((stream.objects.size() + width - 1) / width);
        stream.objects.resize(size_t(rows) * width);
        if (!gpu.objects || gpu.objects->height() < rows)
            gpu.objects = std::make_shared<Texture>(width, rows, TextureSettings{TextureFormat::Float4});
        gpu.objects->WriteRows(0, 0, width, rows, std::as_bytes(std::span(stream.objects)));
    }
    stream.values.Set("objects", std::shared_ptr<const Texture>(gpu.objects));
    shader.Use({&stream.values, &current->values});
    auto [first, count] = gpu.parts[size_t(meshPart)];
    gpu.buffer.DrawIndexed(mesh->parts[size_t(meshPart)].topology, first, count, stream.objectCount);
}

// --- Masks. Those of one group are raised in the stencil while something that they cut is drawn.

bool DrawPass::Mask(const Renderer& renderer)
{
    MaskInteraction wanted = renderer.maskInteraction();
    std::span<SpriteMask* const> around;
    if (wanted != MaskInteraction::None)
        around = DrawingOrder::Current().MasksOf(renderer);
    if (around.empty())
    {
        // With no mask around, nothing is inside one, so the renderer isn't drawn. One that is
        // visible outside is drawn whole.
        if (wanted == MaskInteraction::VisibleInside)
            return false;
        wanted = MaskInteraction::None;
    }
    // Masks are told apart by the address of their list. A renderer that ignores masks leaves them
    // raised, so the next one that they cut needn't raise them again.
    if (wanted == interaction && (around.empty() || around.data() == masks.data()))
        return true;

    // Flush asks Masked for the stencil test, so the gathered sprites have to go before
    // interaction changes.
    Flush();
    if (!around.empty() && around.data() != masks.data())
    {
        DrawMasks(-1);
        masks = around;
        DrawMasks(+1);
    }
    interaction = wanted;
    return true;
}

void DrawPass::DrawMasks(int change)
{
    if (masks.empty())
        return;
    // Otherwise the masks themselves would be cut by the ones already raised. Mask sets the wanted
    // value after this.
    interaction = MaskInteraction::None;
    auto& materials = OnePerWindow<StandardMaterials>();
    auto& material = change > 0 ? materials.raise : materials.lower;
    for (SpriteMask* mask : masks)
        if (mask->sprite)
        {
            SpriteQuad quad = mask->Quad();
            quad.id = 1;
            Add({&quad, 1}, mask->sprite.texture(), material);
        }
    Flush();
    if (change < 0)
        masks = {};
}

DrawState DrawPass::Masked(DrawState state) const
{
    if (interaction != MaskInteraction::None)
    {
        // The stencil counts the masks over a pixel: 0 is outside, anything else inside. This
        // replaces the stencil test of the material.
        state.stencil = interaction == MaskInteraction::VisibleInside ? StencilTest::NotEqual : StencilTest::Equal;
        state.stencilValue = 0;
    }
    return state;
}

} // namespace engine
