/*
 * Registers the camera, the mesh and sprite renderers, the sorting group and the sprite mask as
 * component types.
 */
#include "engine/draw/RegisterDraw.h"

#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SortingGroup.h"
#include "engine/draw/SpriteMask.h"
#include "engine/draw/SpriteRenderer.h"

namespace engine
{

void RegisterDraw() { ComponentType::Register<Camera, MeshRenderer, SortingGroup, SpriteMask, SpriteRenderer>(); }

} // namespace engine
