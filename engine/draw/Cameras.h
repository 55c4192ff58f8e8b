#pragma once

#include "engine/draw/Camera.h"

namespace engine
{

// All enabled cameras. Those of the world share a picture of their own resolution, with its depth; it is put on the
// screen before the first camera that draws at full resolution, at the latest at the end.
//
// After a camera with late copies, shaders find what was drawn so far as `_CameraOpaqueTexture` and its depth as
// `_CameraDepthTexture`: water drawn by a later camera looks through itself with them.
class Cameras
{
public:
    static void Draw(); // each frame
    static float renderScale() { return scale; }
    static void renderScale(float value) { scale = std::clamp(value, 0.1f, 2.0f); }

    inline static bool shadows = true;     // off: no camera draws any
    inline static bool softShadows = true; // off: their edges are rough, and they cost less

    static void Add(Camera& camera);
    static void Remove(Camera& camera);

private:
    static void ShowWorld();

    inline static float scale = 1;
    inline static std::vector<Camera*> all;
};

} // namespace engine
