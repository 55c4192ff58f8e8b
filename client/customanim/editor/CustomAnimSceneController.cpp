/*
 * Builds the scene in steps: OnStart switches to portrait and starts SetUp, a routine that copies
 * character, editor, puppet and file list from their templates and hands the last two to the
 * editor. SetUp pauses for a frame twice, because sizes on the screen are only right after the
 * turn and the layout. As soon as the editor exists, OnAfterFrame aims the camera anew each frame,
 * so the character follows the stage area. OnDestroy puts the orientation back.
 */
#include "client/customanim/editor/CustomAnimSceneController.h"

#include "client/core/settings/GlobalSettingsManager.h"
#include "client/puppet/DeprecatedObjectController.h"
#include "client/puppet/PersonLook.h"
#include "engine/draw/Screen.h"

void CustomAnimSceneController::Describe(engine::Fields& fields)
{
    fields(NAMED(simpleEditor, timeLineEditor));
    fields("puppet", puppetTemplate);
    fields("files", fileList);
    fields(NAMED(model, eye));
}

void CustomAnimSceneController::OnStart()
{
    auto& settings = GlobalSettingsManager::Current();
    orientationBefore = settings.orientationMode();
    settings.orientationMode.Keep(GlobalSettingsManager::Portrait);
    settings.displayChanged();
    Start(SetUp());
}

void CustomAnimSceneController::OnDestroy()
{
    auto& settings = GlobalSettingsManager::Current();
    // If OnStart never ran, there is nothing to restore and the present setting stays.
    settings.orientationMode.Keep(orientationBefore.value_or(settings.orientationMode()));
    settings.displayChanged();
}

engine::Routine CustomAnimSceneController::SetUp()
{
    co_await engine::NextFrame(); // the screen has turned
    PersonLook::DrawAnew();
    auto& character = *engine::Copy(*model, &object()).Get<DeprecatedObjectController>();
    character.SetAnimationType(EAnimType::free);

    editor = engine::Copy(withTimeLine ? *timeLineEditor : *simpleEditor).Get<CustomAnimEditingUIController>();
    auto& puppet = *engine::Copy(*puppetTemplate, &editor->ragdollPanel()).Get<RagdollUIController>();
    puppet.SetCharacterObject(character);
    co_await engine::NextFrame(); // everything has its place
    // PuppetScale comes first, since FitIntoPanel only ever lowers the scale it finds.
    puppet.scale(PuppetScale(engine::Screen::size()));
    FitIntoPanel(puppet);

    auto& files = *engine::Copy(*fileList, &editor->object()).Get<CustomAnimSelectionUIController>();
    files.Initialize();
    editor->Initialize(puppet, files);
}

void CustomAnimSceneController::OnAfterFrame()
{
    // Frames pass while SetUp waits, so the editor may not be there yet.
    if (editor)
        LookAtStage(editor->stage());
}

// The character stands in the part of the screen that the editor leaves free, whatever its shape.
void CustomAnimSceneController::LookAtStage(const engine::Element& stage)
{
    using engine::Canvas;
    constexpr float unitsOnStage = 2.7f, widthOnStage = 1.5f, feet = 0.12f,
                    distance = 20; // its feet stand at this share of the height
    engine::Rectangle area = stage.rectangle();
    engine::Vector2 low = Canvas::LocalToScreen(stage, area.min), high = Canvas::LocalToScreen(stage, area.max);
    // The tighter side decides: an area of 1080 by 1350 pixels allows 720 by width and 500 by
    // height, so a unit gets 500.
    float pixelsPerUnit = std::min((high.y - low.y) / unitsOnStage, (high.x - low.x) / widthOnStage);
    engine::Vector2 screen = engine::Screen::size();
    // An area without width or height would make the divisions below fail.
    if (pixelsPerUnit <= 0)
        return;
    engine::Vector2 stand((low.x + high.x) / 2, glm::mix(low.y, high.y, feet));
    // The camera moves against the wanted shift: to show the origin 100 pixels left of the middle
    // at 500 pixels per unit, it goes 0.2 units right.
    engine::Vector2 aside = (screen / 2.f - stand) / pixelsPerUnit;
    // This is half the visible height: 2000 pixels at 500 per unit give 2.
    eye->orthographicSize = screen.y / pixelsPerUnit / 2;
    eye->object().position(eye->object().rotation() * engine::Vector3(aside, -distance));
}

// Low screens have a low panel.
void CustomAnimSceneController::FitIntoPanel(RagdollUIController& puppet) const
{
    constexpr float height = 275; // of the puppet with its handles
    const engine::SceneObject& place = editor->ragdollPanel();
    // The panel's height is divided by the scale of the place, because the puppet's own scale
    // counts within it.
    float room = place.parent()->Get<engine::Element>()->size().y / place.scale().y;
    puppet.scale(std::min(puppet.scale(), room / height));
}

// Larger on slim screens.
float CustomAnimSceneController::PuppetScale(engine::Vector2 screen)
{
    // A ratio of height to width up to 1.3 gives 1.4, 1.54 gives 1.6, and from 1.78 on it stays at
    // 1.8.
    return 1.4f + 0.4f * std::clamp((screen.y / screen.x - 1.3f) / 0.48f, 0.f, 1.f);
}
