#pragma once

#include "engine/scene/Component.h"
#include "engine/time/Tweens.h"
#include "engine/ui/CanvasGroup.h"

class HumanoidController;

// Hides the world while the own character goes from one place to another, and holds back what the player wants to do
// meanwhile.
class TeleportCover : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(cover)); }
    void OnCreate() override;

private:
    void Follow(HumanoidController* self);
    void Glow();
    void Cover(bool animate);
    void Uncover(bool animate);
    void Arrive();

    engine::Ref<engine::CanvasGroup> cover;
    engine::Tweens::Id fade = 0;
    std::array<engine::Connection, 3> phases;
};
