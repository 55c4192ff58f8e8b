#pragma once

#include "client/panels/carried/PlayerHeldItemViewController.h"
#include "engine/ui/GridLayout.h"

class HumanoidController;

// What the own character carries: the two hands, and what lies in the bag on its back, which a tap takes out.
class CarriedViewController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnAfterFrame() override;

private:
    void SetPlayer(HumanoidController* player);
    void Update();
    void UpdateBag(IObject* bag);

    engine::Ref<PlayerHeldItemViewController> primaryHeld, secondaryHeld;
    engine::Ref<engine::SceneObject> bagRoot;
    engine::Ref<engine::GridLayout> itemRoot;
    engine::Ref<HintBookPreviewButton> containerIcon, itemPrefab;

    engine::Vector2 corner{0, 0};
    std::vector<uint64_t> items; // of the bag, as they are shown
    std::array<engine::Connection, 3> hands;
    engine::Connection contents; // of the bag
};
