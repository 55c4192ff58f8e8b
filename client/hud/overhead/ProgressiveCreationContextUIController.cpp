/*
 * Places a panel over an object under construction and shows its progress, a button to go on and
 * an efficiency hint. SetupSize comes first, since it sets the cost and the offset that
 * UpdateWorldPosition uses to place and scale the panel. Progress is kept as a share from 0 to 1,
 * so the bar can be refilled correctly whenever zooming changes its length. The setters for
 * expansion, interaction and efficiency all end in ShowEfficiency, which combines their states.
 */
#include "client/hud/overhead/ProgressiveCreationContextUIController.h"

#include "client/contracts/IObject.h"
#include "client/core/text/StringManager.h"
#include "client/map/view/WorldViewer.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Runtime.h"
#include "engine/ui/Canvas.h"

using engine::Vector2;
using engine::Vector3;
using Change = StatusBarController::Change;

void ProgressiveCreationContextUIController::Describe(engine::Fields& fields)
{
    fields(NAMED(statusBar, tools, createButton, efficiencyIndicator, upArrow, downArrow, efficiencyText));
}

void ProgressiveCreationContextUIController::OnCreate()
{
    Listen(createButton->clicked, [this] { onCreateButtonClicked(); });
}

void ProgressiveCreationContextUIController::SetupPreview(const std::string& result)
{
    createButton->SetPreview(Data::StringManager::StringId(result), 1);
}

// Over the middle of what is seen of the host; at the place itself when nothing is.
static Vector3 OffsetOver(const IObject* host)
{
    // Stays empty without a host or without active renderers, which leads to the zero offset
    // below.
    engine::Box bounds;
    if (host)
        host->gameObject()->ForEach<engine::Renderer>(
            engine::Inactive::Leave, [&](engine::Renderer& renderer) { bounds.Include(renderer.bounds()); });
    return bounds.empty() ? Vector3(0) : Vector3(bounds.center().x, bounds.max.y, bounds.max.z) - host->position();
}

void ProgressiveCreationContextUIController::SetupSize(const IObject* host, float cost)
{
    constexpr int reference = 20;
    totalCost = std::max(cost, 0.f);
    statusBar->referenceMax = reference;
    // The length grows with the root of the cost, so that dear things don't get endless bars: a
    // cost of 100 gives 10, and 400 gives 20.
    statusBar->Init(std::sqrt(totalCost), 0, 0);
    offset = OffsetOver(host);
}

void ProgressiveCreationContextUIController::UpdateWorldPosition(Vector3 position)
{
    constexpr float usualTile = 0.0453f; // of the screen's width
    const WorldViewer* viewer = WorldViewer::CurrentOrNone();
    if (!viewer)
        return;
    const engine::Camera& camera = *viewer->camera();
    const Vector3 place = position + offset;
    engine::Canvas::MoveTo(engine::Element::Of(*this), Vector2(camera.WorldToScreen(place)));

    constexpr float uprightWidth = 0.6f;
    // Applies to upright screens: an aspect of 0.5 gives 0.6 / 0.5 = 1.2.
    tallness = camera.aspect() >= 1 ? 1 : uprightWidth / camera.aspect();
    efficiencyIndicator->scale({tallness, tallness, 1});
    // Projects the place and a point one tile beside it; the difference is a tile's width as a
    // share of the screen's, and it grows as the player zooms in.
    const float tile = camera.WorldToViewport(place + Vector3(1, 0, 0)).x - camera.WorldToViewport(place).x;
    const float newScale = std::min(tile, tile * camera.aspect()) / usualTile;
    // Spares the bar and the button needless updates while the zoom rests. The first scale of 1
    // fits the unscaled length that SetupSize gave the bar.
    if (std::abs(newScale - scale) < 0.001f)
        return;
    scale = newScale;
    const float length = std::sqrt(totalCost) * scale;
    // The maximum changes first, then the value is set to the same share of it. Both happen at
    // once, because zooming isn't progress and shouldn't look like it.
    statusBar->SetMaxValue(length, Change::AtOnce);
    statusBar->SetValue(length * progress, Change::AtOnce);
    tools->scale({scale, scale, 1});
}

void ProgressiveCreationContextUIController::UpdateProgress(float value)
{
    progress = std::clamp(value, 0.f, 1.f);
    statusBar->SetValue(statusBar->maxValue() * progress, Change::Animated);
}

void ProgressiveCreationContextUIController::SetExpanded(bool expanded)
{
    createButton->object().active(expanded);
    // Collapsed, the bar has half its height. The factor tallness is the one that the last
    // UpdateWorldPosition left.
    statusBar->object().scale({1, tallness * (expanded ? 1 : 0.5f), 1});
    ShowEfficiency();
}

void ProgressiveCreationContextUIController::SetInteractable(bool interactable)
{
    createButton->interactable(interactable);
    ShowEfficiency();
}

void ProgressiveCreationContextUIController::SetEfficiencyPercent(int percent)
{
    // The percentage starts at 0, so a first call with 0 changes nothing. The indicator stays
    // hidden at 0, which is why neither arrow nor colour has a case for it.
    if (std::exchange(efficiency, percent) == percent)
        return;
    efficiencyText->text(fmt::format("{}%", std::abs(percent)));
    efficiencyText->color(percent > 0 ? engine::Color{0.62f, 0.9f, 0.4f, 1} : engine::Color{1, 0.55f, 0.45f, 1});
    upArrow->active(percent > 0);
    downArrow->active(percent < 0);
    ShowEfficiency();
}

void ProgressiveCreationContextUIController::ShowEfficiency()
{
    efficiencyIndicator->active(efficiency != 0 && createButton->object().active() && createButton->interactable());
}

// Destroys the whole scene object, so the panel mustn't be used afterwards.
void ProgressiveCreationContextUIController::Close() { engine::Destroy(&object()); }
