#pragma once

#include "engine/scene/Component.h"

namespace engine
{

// Sounds are heard from where this stands.
class AudioListener final : public Component
{
public:
    void OnEnable() override;
    void OnDisable() override;
};

} // namespace engine
