/*
 * Connects the switches of the panel to the global settings and to the world's viewer, and
 * measures the frames. OnEnable reads the present values anew each time and hands each control a
 * callback that writes changes straight back. OnFrame keeps a smoothed frame time for the text.
 */
#include "client/panels/tools/RenderSettingsController.h"

#include "client/core/settings/GlobalSettingsManager.h"
#include "client/map/view/WorldViewer.h"

void RenderSettingsController::Describe(engine::Fields& fields)
{
    fields(NAMED(shadowToggle, lowResToggle, biomeToggle, lowTexToggle, objectsToggle, waterToggle,
        postProcessingToggle, cameraFollowSpeed, targetFPSButton, targetFPS));
    fields("FPS", fps);
    fields.Operation("OnToggleVisibility", &RenderSettingsController::OnToggleVisibility);
}

void RenderSettingsController::OnCreate()
{
    // Read before any slide, as this is the place to which the panel returns.
    heightOffset = Get<engine::Element>()->offset().y;
    Listen(targetFPSButton->onClick, &RenderSettingsController::OnTargetFPSClicked);
}

void RenderSettingsController::OnEnable()
{
    auto& stored = GlobalSettingsManager::Current();
    auto* viewer = &WorldViewer::Current();
    // Made anew for the current viewer, and before the controls below that read it. Their
    // callbacks reach it through the member, so they meet the new one.
    settings.emplace(viewer);
    elapsedTime = 0;
    shadowToggle->Show(stored.shadowIsOn(), [&stored](bool on) { stored.shadowIsOn(on); });
    lowResToggle->Show(stored.shadowLowRes(), [&stored](bool on) { stored.shadowLowRes(on); });
    biomeToggle->Show(viewer->showBiomes(), [viewer](bool on) { viewer->showBiomes(on); });
    lowTexToggle->Show(viewer->simpleMode(), [viewer](bool on) { viewer->simpleMode(on); });
    objectsToggle->Show(viewer->showObjects(), [viewer](bool on) { viewer->showObjects(on); });
    waterToggle->Show(viewer->showWater(), [viewer](bool on) { viewer->showWater(on); });
    postProcessingToggle->Show(
        settings->enablePostProcessing(), [this](bool on) { settings->enablePostProcessing(on); });
    cameraFollowSpeed->Show(settings->cameraFollowSpeed(), "Camera follow speed",
        [this](float speed) { settings->cameraFollowSpeed(speed); });
    targetFPS->text(GetTargetFPSText());
}

std::string RenderSettingsController::GetTargetFPSText()
{
    switch (GlobalSettingsManager::Current().targetFPSLevel())
    {
        case 0: return "target at 30 FPS";
        case 1: return "target at 60 FPS";
        default: return "infinite FPS";
    }
}

void RenderSettingsController::OnTargetFPSClicked()
{
    auto& stored = GlobalSettingsManager::Current();
    stored.targetFPSLevel((stored.targetFPSLevel() + 1) % 2);
    targetFPS->text(GetTargetFPSText());
}

void RenderSettingsController::OnToggleVisibility()
{
    auto& panel = *Get<engine::Element>();
    const float hidden = panel.size().y, now = panel.offset().y;
    tweens().CancelOf(panel);
    // The panel hides at an offset equal to its own height. Only when it is within 0.01 of that
    // does it return; a tap halfway through a slide sends it to the hidden place.
    tweens().Move<float>(panel, now, std::abs(now - hidden) > 0.01f ? hidden : heightOffset, 0.3, engine::Ease::QuadOut,
        [&panel](float height) {
            panel.offset({panel.offset().x, height});
        });
}

void RenderSettingsController::OnFrame()
{
    // Each frame moves the mean by a tenth of the difference: from 0.020, a frame of 0.030 gives
    // 0.021. It starts at 0, so the dots cover the first second while it settles.
    deltaTime += (clock().delta() - deltaTime) * 0.1f;
    elapsedTime += clock().delta();
    if (elapsedTime <= 1)
        fps->text("...");
    else if (frames++ % 3 == 0)
        fps->text(fmt::format("{:.0f}, {:.1f} ms", 1 / deltaTime, deltaTime * 1000));
}
