#pragma once

#include "engine/scene/Component.h"

// Marks the place in a template where a liquid, grain or a held object is shown.
class ContainerItemController : public engine::Component
{
};
