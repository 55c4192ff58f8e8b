#pragma once

#include "engine/draw/Camera.h"
#include "engine/draw/Material.h"

// How the ground and the water look. All tiles share these materials; what differs is in the values of each tile.
class GroundMaterials
{
public:
    using Pointer = std::shared_ptr<engine::Material>;

    static const Pointer& Ground();        // of one biome
    static const Pointer& BlendedGround(); // of several
    static const Pointer& Water();         // `_WaveVisuals`, `_WaveDirections`: whatever swims reads them, too
    static const Pointer& Simple();        // `_BaseColor`

    // Water that one can look through, or plain.
    static void Refraction(bool on);

    // The layer of a ground picture in `_MainTex`, which every shader can read. Only those that were asked for take
    // memory.
    static int LayerOf(std::string_view picture);

    // Begins to decode what all grounds need, on threads of its own. Whoever will show ground calls it early.
    static void Prepare();
    // Hands the pictures to the graphics card, and to the shaders what they need to know of the camera.
    static void BeforeDrawing(const engine::Camera& camera);
};
