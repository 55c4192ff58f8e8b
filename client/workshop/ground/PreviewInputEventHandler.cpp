/*
 * Turns input actions into dragging, painting and zooming. Begin chooses a mode when a press
 * starts and drops it when the press ends; pointer events in between act only if the mode is
 * theirs. Zooming needs no mode.
 */
#include "client/workshop/ground/PreviewInputEventHandler.h"

using engine::Vector2;

void PreviewInputEventHandler::Describe(engine::Fields& fields)
{
    fields(NAMED(camera));
    fields.Optional(NAMED(previewer));
}

void PreviewInputEventHandler::OnCreate()
{
    ConnectCallbacks("editing actions");
    // The two presses are heard at both ends, since without the cancel the mode would never be
    // left.
    Callback("move_camera", Started | Canceled, &PreviewInputEventHandler::move_camera);
    Callback("paint_biome", Started | Canceled, &PreviewInputEventHandler::paint_biome);
    Callback("pointer_update", Performed, &PreviewInputEventHandler::pointer_update);
    Callback("pointer_delta", Performed, &PreviewInputEventHandler::pointer_delta);
    Callback("free_zoom", Performed, &PreviewInputEventHandler::free_zoom);
}

void PreviewInputEventHandler::Begin(const Context& context, Mode wanted)
{
    // There is one mode for both buttons: a second press replaces it, and letting go of either
    // ends it.
    mode = context.phase == engine::InputPhase::Canceled || isPointerOverUI() ? Mode::None : wanted;
}

void PreviewInputEventHandler::paint_biome(const Context& context)
{
    Begin(context, previewer ? Mode::PaintBiome : Mode::MoveCamera);
    // Paints at once, so that a click without any movement counts too. After a release the mode is
    // None and this does nothing.
    Paint();
}

void PreviewInputEventHandler::Paint()
{
    if (mode == Mode::PaintBiome)
        previewer->PaintBiomeAt(camera->ScreenToWorld(input().pointerPosition()));
}

void PreviewInputEventHandler::pointer_delta(const Context& context)
{
    if (mode == Mode::MoveCamera)
        camera->MoveCameraWithScreenDelta(input().pointerPosition(), context.Value<Vector2>());
}

void PreviewInputEventHandler::free_zoom(const Context& context)
{
    if (!isPointerOverUI())
        camera->ZoomCameraWithScreenDelta(context.Value<Vector2>().y);
}
