/*
 * Draws a canvas in two passes. Gather walks the tree, carrying alpha, clip, mask depth and pixel
 * shift down in Surroundings, and records a Step for each thing to draw. Paint then goes through
 * the steps in order, sets clip and material, and lets each graphic add its quads through Add,
 * which reads the current step. Upright rectangle masks become clips; skewed ones and picture
 * masks are counted in the stencil around their children.
 */
#include "engine/ui/Painter.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Fonts.h"
#include "engine/ui/Masks.h"
#include "engine/ui/ScrollView.h"

namespace engine
{

namespace
{

// Variants of materials that only draw inside of masks, and the one that draws masks themselves.
class MaskMaterials
{
public:
    // Gives the material that draws only where the stencil equals the number of masks around.
    // Outside of masks the base is returned as it is, which may be null.
    std::shared_ptr<const Material> Inside(const std::shared_ptr<const Material>& base, int masks)
    {
        if (masks == 0)
            return base;
        // The reference outlives the clearing below: erasing from a map leaves other entries in
        // place, and this one is spared while its value is still empty. Cleared are entries whose
        // base is held by nothing but their key.
        auto& known = inside[{base, masks}];
        if (!known)
        {
            // Whoever changes a value of his own gives a new material each time.
            std::erase_if(inside, [](auto& entry) { return entry.second && entry.first.first.use_count() == 1; });
            Material made = base ? *base : *plain;
            made.state.stencil = StencilTest::Equal;
            made.state.stencilValue = masks;
            known = std::make_shared<Material>(std::move(made));
        }
        return known;
    }
    std::shared_ptr<const Material> begin = Counting(1), end = Counting(-1);

private:
    static std::shared_ptr<const Material> Counting(int change)
    {
        auto material = std::make_shared<Material>();
        material->name = "mask";
        // Texels with alpha below one half are discarded and so don't count. The colour isn't
        // read, so a faded group doesn't change the shape of its mask.
        material->shader = Quads::MakeShader(
            "mask", "vec4 Paint(vec2 uv, vec4 color) { if (Texel(uv).a < 0.5) discard; return vec4(0); }");
        material->state.stencil = StencilTest::Count;
        material->state.stencilValue = change;
        return material;
    }
    static std::shared_ptr<const Material> Plain()
    {
        auto material = std::make_shared<Material>();
        material->name = "masked";
        material->shader = Quads::MakeShader("masked", "vec4 Paint(vec2 uv, vec4 color) { return Texel(uv) * color; }");
        return material;
    }
    std::shared_ptr<const Material> plain = Plain();
    std::map<std::pair<std::shared_ptr<const Material>, int>, std::shared_ptr<const Material>> inside;
};

Rectangle Around(const std::array<Vector3, 4>& corners)
{
    // Starts from a real corner, not from zero, which would pull the origin into every area.
    Rectangle area{corners[0], corners[0]};
    for (const Vector3& corner : corners)
    {
        area.min = glm::min(area.min, Vector2(corner));
        area.max = glm::max(area.max, Vector2(corner));
    }
    return area;
}

Vector3 Move(const Matrix4& matrix, Vector2 point)
{
    Vector4 moved = matrix * Vector4(point, 0, 1);
    // The division by w is needed for canvases seen in perspective.
    return Vector3(moved) / moved.w;
}

Rectangle Around(const Matrix4& matrix, const Rectangle& area)
{
    // After a rotation any of the four corners may be the outermost, so two wouldn't do.
    return Around({Move(matrix, area.min), Move(matrix, {area.max.x, area.min.y}), Move(matrix, area.max),
        Move(matrix, {area.min.x, area.max.y})});
}

// A little above the half, so that what lies between two pixels always goes the same way.
float Snap(float pixels) { return std::floor(pixels + 0.51f); }

} // namespace

void Painter::Draw(const Canvas& canvas, const Matrix4& toPixels, const Matrix4& toClip)
{
    worldToPixels = toPixels;
    steps.clear();
    Surroundings around;
    // Only a canvas inside another one has to collect what lies above it; a root starts with plain
    // surroundings.
    for (const SceneObject* above = canvas.object().parent(); above && &canvas != &canvas.root();
         above = above->parent())
        if (!Enter(*above, around))
            return;
    Gather(canvas.object(), around);
    // Comes after Gather, which prepares the graphics, and before the first quad is drawn.
    Fonts::textures().Update();

    quads.Begin(toClip);
    for (const Step& next : steps)
        Paint(next);
    quads.End();
}

// --- Gathering

// What groups and masks on the object mean for all that is in it. Answers false when nothing can be seen.
bool Painter::Enter(const SceneObject& object, Surroundings& around)
{
    // Shifted before the object's own parts are looked at, so that its clip and graphics move
    // along with its children.
    if (&object == around.scrolled)
        ShiftToPixels(object, around);
    for (auto& part : object.components())
    {
        if (!part->activeAndEnabled())
            continue;
        if (auto* group = SceneObject::Cast<CanvasGroup>(part.get()))
            around.alpha *= group->alpha;
        else if (auto* scroll = SceneObject::Cast<ScrollView>(part.get()))
            around.scrolled = scroll->content() ? &scroll->content()->object() : nullptr;
        else if (SceneObject::Cast<RectangleMask>(part.get()))
        {
            const Element* element = object.Get<Element>();
            Step step = StepFor(Work::BeginMask, nullptr, *element, around);
            if (!step.upright)
                continue; // drawn as a shape
            Rectangle area = Around(step.toPixels, element->rectangle());
            area = {{Snap(area.min.x), Snap(area.min.y)}, {Snap(area.max.x), Snap(area.max.y)}};
            // Nested masks can only make the clip smaller. Once nothing is left of it, the whole
            // branch is dropped.
            if (around.clip)
                area = {glm::max(area.min, around.clip->min), glm::min(area.max, around.clip->max)};
            around.clip = area;
            if (area.min.x >= area.max.x || area.min.y >= area.max.y)
                return false;
        }
    }
    return around.alpha > 0;
}

// What scrolls moves as one: if each edge in it found its own pixel, thin lines would come and go on the way.
void Painter::ShiftToPixels(const SceneObject& object, Surroundings& around) const
{
    const Element& element = *object.Get<Element>();
    Step step = StepFor(Work::Paint, nullptr, element, around);
    if (!step.upright)
        return;
    Vector3 corner = Move(step.toPixels, element.rectangle().min);
    // A corner at 10.3 snaps to 10 and adds -0.3 to everything inside. StepFor has already applied
    // the outer shift, so nested scrolling adds only what is still missing.
    around.shift += Vector2(Snap(corner.x), Snap(corner.y)) - Vector2(corner);
}

Painter::Step Painter::StepFor(Work work, Graphic* graphic, const Element& element, const Surroundings& around) const
{
    Step step{work, graphic, &element, worldToPixels * element.object().worldMatrix()};
    // Column 3 holds the translation, so the shift is in pixels whatever the scale.
    step.toPixels[3] += Vector4(around.shift, 0, 0);
    const Matrix4& m = step.toPixels;
    // The first two terms show rotation or skew, the other two perspective. Only when all are
    // close to zero do edges run along the pixels, so that snapping and a rectangular clip are
    // possible.
    step.upright = std::abs(m[0][1]) + std::abs(m[1][0]) + std::abs(m[0][3]) + std::abs(m[1][3]) < 1e-5f;
    // Taken from the height of a unit. The lower bound keeps it above zero even for an element
    // scaled to nothing.
    step.pixelsPerUnit = std::max(0.01f, glm::length(Vector3(m[1])));
    step.alpha = around.alpha;
    step.masks = around.masks;
    step.clip = around.clip;
    return step;
}

// The surroundings are passed by value: what this object adds reaches its children but not its
// siblings.
void Painter::Gather(const SceneObject& object, Surroundings around)
{
    if (!object.activeInTree() || !Enter(object, around))
        return;
    std::optional<Step> mask;
    for (size_t i = 0; i < object.components().size(); i++)
    {
        Component* part = object.components()[i].get();
        if (!part->activeAndEnabled())
            continue;
        if (auto* graphic = SceneObject::Cast<Graphic>(part))
        {
            Step step = StepFor(Work::Paint, graphic, graphic->element(), around);
            auto* pictureMask = object.Get<PictureMask>();
            // Only the first enabled graphic becomes the picture mask; later ones are painted as
            // usual.
            bool masks = pictureMask && pictureMask->activeAndEnabled() && !mask;
            if (masks)
                mask = step;
            if (masks && !pictureMask->showPicture)
                continue;
            // Checked after the mask was noted, so a mask outside of the clip still begins and
            // ends around its children.
            if (around.clip && !around.clip->Overlaps(Around(step.toPixels, graphic->paintedArea())))
                continue;
            graphic->Prepare(step.pixelsPerUnit);
            steps.push_back(step);
        }
        else if (SceneObject::Cast<RectangleMask>(part))
            if (Step step = StepFor(Work::BeginMask, nullptr, *object.Get<Element>(), around); !step.upright)
                mask = step;
    }
    if (mask)
    {
        mask->work = Work::BeginMask;
        // The object's own graphics are already in the list with the old count, so the mask holds
        // only for the children that follow.
        steps.push_back(*mask);
        around.masks++;
    }
    for (size_t i = 0; i < object.children().size(); i++)
    {
        const SceneObject& child = *object.children()[i];
        if (!child.activeInTree())
            continue;
        if (auto* inner = child.Get<Canvas>(); !inner || !inner->activeAndEnabled()) // a canvas paints itself
            Gather(child, around);
    }
    if (mask)
    {
        // The same shape is counted down again after the last child, which leaves the stencil as
        // the next sibling expects it.
        mask->work = Work::EndMask;
        steps.push_back(*mask);
    }
}

// --- Painting

void Painter::Paint(const Step& next)
{
    auto& materials = OnePerWindow<MaskMaterials>();
    // Add and ToPixel work on this step. The pointer holds because `steps` doesn't grow while
    // painting.
    step = &next;
    snaps = next.upright;
    quads.clip(next.clip);
    quads.material(next.work == Work::BeginMask ? materials.begin
                   : next.work == Work::EndMask ? materials.end
                                                : materials.Inside(next.graphic->material, next.masks));
    // A picture mask paints its graphic with the counting material. A skewed rectangle mask has no
    // graphic, so its rectangle is filled instead.
    if (next.graphic)
        next.graphic->Paint(*this);
    else
        Add(next.element->rectangle(), Color::white);
}

Vector3 Painter::ToPixel(Vector2 point) const
{
    Vector3 pixel = Move(step->toPixels, point);
    // Each corner is snapped by itself, so rectangles that share an edge meet without a gap.
    // Tilted shapes are left alone, as snapping would bend them.
    return snaps ? Vector3(Snap(pixel.x), Snap(pixel.y), pixel.z) : pixel;
}

static Painter::Corners CornersOf(const Rectangle& area)
{
    // Both areas and uvs use this order, which pairs each corner with its texel.
    return {area.min, Vector2(area.max.x, area.min.y), area.max, Vector2(area.min.x, area.max.y)};
}

void Painter::Add(const Rectangle& area, const Texture& texture, const Rectangle& uv, Color color)
{
    Add(CornersOf(area), texture, CornersOf(uv), color);
}

void Painter::Add(const Corners& corners, const Texture& texture, const Corners& uvs, Color color)
{
    // Fading is applied here for all graphics; what has become fully transparent adds no quad.
    color.a *= step->alpha;
    if (color.a > 0)
        quads.Add(
            {ToPixel(corners[0]), ToPixel(corners[1]), ToPixel(corners[2]), ToPixel(corners[3])}, texture, uvs, color);
}

} // namespace engine
