/*
 * Turns a view's events into shader values, layers and picking numbers for the renderers below its
 * object. The handlers keep what they are told in fields, and Apply builds the whole set of values
 * from these, so dyes, fading and highlight don't need to know of each other. A fade runs in
 * OnAfterFrame, and the component is enabled only while it lasts. Initialize has to come first,
 * since the other steps read the view it stores.
 */
#include "client/objects/parts/ObjectRenderer.h"

#include "client/objects/InstancedObject.h"
#include "client/objects/parts/ColorCoatUtils.h"
#include "client/objects/parts/ObjectMaterial.h"
#include "client/objects/parts/SubObjectVisController.h"
#include "engine/draw/SpriteRenderer.h"

// Dissolve heights at the two ends of a fade: appearing goes from gone to shown, going takes the
// same way back.
static constexpr float shown = 0.9f, gone = -1;

void ObjectRenderer::Describe(engine::Fields& fields)
{
    fields("dyed", affectedByColorSequence);
    fields(NAMED(givesWay, sway));
}

void ObjectRenderer::Initialize(InstancedObject& root)
{
    view = &root;
    Listen(root.objectLayerChanged, &ObjectRenderer::OnLayerChanged);
    Listen(root.materializeChanged, &ObjectRenderer::OnMaterializeChanged);
    Listen(root.selectionIdChanged, &ObjectRenderer::OnSelectionIdChanged);
    Listen(root.highlightModeChanged, &ObjectRenderer::OnHighlightModeChanged);
    if (affectedByColorSequence)
    {
        // The coats are worked out here because the event only tells of later changes.
        // OnColorCoatingChanged compares with them.
        auto coats = ColorCoatUtils::CalculateColorCoats(root.colorSequence());
        baseCoat = coats.baseCoat;
        topCoat = coats.topCoat;
        Listen(root.colorCoatingChanged, &ObjectRenderer::OnColorCoatingChanged);
    }
    // Nothing fades yet, so OnAfterFrame rests until OnMaterializeChanged wakes it.
    enabled(false);
    Refresh();
}

// Goes down depth first. A child with its own view or ObjectRenderer is left out with all that is
// below it; the object it starts from isn't tested, or the search would end at once.
template <typename Call>
void ObjectRenderer::ForEachRenderer(const engine::SceneObject& object, Call&& call) const
{
    for (auto& part : object.components())
        if (auto* renderer = engine::SceneObject::Cast<engine::Renderer>(part.get()))
            call(*renderer);
    for (auto& child : object.children())
        if (!child->Get<InstancedObject>() && !child->Get<ObjectRenderer>())
            ForEachRenderer(*child, call);
}

void ObjectRenderer::Refresh()
{
    auto* part = Get<SubObjectVisController>();
    // Without a controller that says otherwise, shadows are cast.
    auto shadow = !part || part->castsShadow ? engine::ShadowMode::On : engine::ShadowMode::Off;
    ForEachRenderer(object(),
        [shadow](engine::Renderer& renderer)
        {
            renderer.shadowMode(shadow);
            auto* sprite = dynamic_cast<engine::SpriteRenderer*>(&renderer);
            // A sprite that already has a material keeps it.
            if (sprite && !sprite->material())
                sprite->material(ObjectMaterial());
        });
    // Renderers added later have missed the layer event, so the handler is called directly with
    // the view's present layer.
    OnLayerChanged(*view, view->object().layer);
    Apply();
}

void ObjectRenderer::OnLayerChanged(IObject&, int layer)
{
    ForEachRenderer(object(), [layer](engine::Renderer& renderer) { renderer.object().layer = layer; });
}

void ObjectRenderer::OnColorCoatingChanged(IObject&, engine::Color base, engine::Color top)
{
    // Apply walks the whole tree, so it is spared when the coats are the same.
    if (base == baseCoat && top == topCoat)
        return;
    baseCoat = base;
    topCoat = top;
    Apply();
}

void ObjectRenderer::OnSelectionIdChanged(IObject&, int id)
{
    // The cast wraps negative numbers: -1 becomes 4294967295.
    ForEachRenderer(object(), [id](engine::Renderer& renderer) { renderer.pickingId(uint32_t(id)); });
}

void ObjectRenderer::OnHighlightModeChanged(IObject&, bool on)
{
    if (std::exchange(highlighted, on) != on)
        Apply();
}

// --- Appearing and going

void ObjectRenderer::OnMaterializeChanged(IObject&, bool appears, bool animated)
{
    // Without animation the end is reached at once: what appears loses its dissolve height, what
    // goes stays at gone. An animated going starts from shown, an animated appearing from gone.
    direction = !animated ? 0 : appears ? 1 : -1;
    enabled(animated);
    if (appears && !animated)
        return DisableDissolve();
    dissolveHeight = appears || !animated ? gone : shown;
    Apply();
}

void ObjectRenderer::OnAfterFrame()
{
    // With the end at 12 s, a duration of 2 s and the clock at 11 s, progress is 0.5, which puts
    // the height at -0.05.
    float progress = 1 - (view->materializeETA() - float(clock().time())) / view->materializeDuration();
    // Read before direction is reset below, since the last step still depends on it.
    bool appears = direction > 0;
    if (progress > 1)
    {
        direction = 0;
        enabled(false);
        // What has appeared needs no dissolve height any more. What has gone runs on to Apply once
        // more, with the share clamped to 1, and so ends exactly at gone.
        if (appears)
            return DisableDissolve();
    }
    float share = std::clamp(progress, 0.f, 1.f);
    dissolveHeight = glm::mix(gone, shown, appears ? share : 1 - share);
    Apply();
}

void ObjectRenderer::DisableDissolve()
{
    direction = 0;
    enabled(false);
    // The exchange empties the height, and the renderers are only told if there was one.
    if (std::exchange(dissolveHeight, std::nullopt))
        Apply();
}

// What is as usual isn't said: the material has it.
void ObjectRenderer::Apply()
{
    engine::ShaderValues values;
    if (baseCoat != engine::Color::white)
        values.Set("_BaseCoat", baseCoat);
    if (topCoat != engine::Color::clear)
        values.Set("_TopCoat", topCoat);
    if (dissolveHeight)
    {
        values.Set("_DissHeight", *dissolveHeight);
        // The ground is the height of the view's object, not of this one, which may sit higher up
        // in it.
        values.Set("_Ground", view->object().worldPosition().y);
    }
    if (highlighted)
        values.Set("_Highlight", 1.0f);
    if (givesWay)
        values.Set("_GivesWay", 1.0f);
    if (sway != 0)
        values.Set("_Sway", sway);
    ForEachRenderer(object(), [&](engine::Renderer& renderer) { renderer.values(values); });
}
