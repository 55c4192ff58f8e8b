#pragma once

#include "client/objects/InstancedObject.h"

// Marks the part of a template that is shown a second time by a phantom: the other shoe of a pair.
class PhantomObjectMarker : public engine::Component
{
};

// Shows a part of a real object in a second place. It stands for nothing itself: it looks like the real one and answers
// every question with that one's answers.
class PhantomObjectController : public InstancedObject
{
public:
    // None when the template has no marked part. While the phantom exists, the real object hides that part.
    static PhantomObjectController* CreatePhantom(IObject& mainObj);
    static void DestroyPhantom(engine::Ref<PhantomObjectController>& phantom);

    uint32_t colorSequence() const override;
    const std::string& name() const override { return mainObj->name(); }
    const std::string& layer() const override { return mainObj->layer(); }
    const std::string& fullName() const override { return mainObj->fullName(); }
    const std::string& showStateName() const override { return mainObj->showStateName(); }
    std::string displayName() const override { return mainObj->displayName(); }
    TechLevel techLevel() const override { return mainObj->techLevel(); }
    bool HasNameOrCategory(std::string_view value) const override { return mainObj->HasNameOrCategory(value); }
    TilePosition gridPosition() const override { return mainObj->gridPosition(); }
    void gridPosition(TilePosition) override {}
    float materializeETA() const override { return mainObj->materializeETA(); }
    float materializeDuration() const override { return mainObj->materializeDuration(); }
    bool holdable() const override { return mainObj->holdable(); }
    bool holdableBySelfPlayer() const override { return mainObj->holdableBySelfPlayer(); }
    Grip grip() const override { return mainObj->grip(); }
    bool holdLevel() const override { return mainObj->holdLevel(); }
    void StartTeleportAnimation(TeleportPhase phase, bool animate) override;

protected:
    std::string OnState() const override { return mainObj->state(); }
    bool OnState(const std::string&) override { return true; }
    void OnData(std::unique_ptr<Data::DataObject>) override {}

private:
    engine::Ref<IObject> mainObj; // outlives the phantom, which its wearer destroys
    engine::Ref<engine::SceneObject> originalChild;
};
