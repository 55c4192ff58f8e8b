#pragma once

#include "client/interaction/BaseInputEventHandler.h"
#include "client/workshop/ground/BiomeTexturePreviewer.h"
#include "client/workshop/ground/PreviewCamera.h"

// What the pointer does in the scenes of the workshop: the right button drags the ground, the left one paints it, and
// the wheel zooms. Where there is nothing to paint, both drag. What begins on a button of the screen is that button's.
class PreviewInputEventHandler : public BaseInputEventHandler
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

    engine::Ref<PreviewCamera> camera;
    engine::Ref<BiomeTexturePreviewer> previewer;

private:
    enum class Mode
    {
        None,
        MoveCamera,
        PaintBiome
    };
    void Begin(const Context& context, Mode wanted);
    void Paint();
    void move_camera(const Context& context) { Begin(context, Mode::MoveCamera); }
    void paint_biome(const Context& context);
    void pointer_update(const Context&) { Paint(); }
    void pointer_delta(const Context& context);
    void free_zoom(const Context& context);

    Mode mode = Mode::None;
};
