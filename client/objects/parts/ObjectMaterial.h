#pragma once

#include "engine/draw/Material.h"

// What all sprites of world objects are drawn with. The values of single objects are their renderers': _BaseCoat and
// _TopCoat dye them, _DissHeight lets them fade.
const std::shared_ptr<const engine::Material>& ObjectMaterial();
