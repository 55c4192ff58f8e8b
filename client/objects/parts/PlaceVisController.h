#pragma once

#include "client/contracts/VisualisationMode.h"
#include "client/objects/IInitializable.h"
#include "engine/scene/SceneObject.h"

// Shows some parts in one place and others everywhere else: a rolled mat on the back, a spread one on the ground.
//     <HeldGroundVisualController onGround="spread" held="rolled"/>      <WornGroundVisController .../>
class PlaceVisController : public engine::Component, public virtual IInitializable
{
public:
    std::vector<engine::Ref<engine::SceneObject>> there, elsewhere;

    bool initialized() const override { return isInitialized; }
    void Initialize(InstancedObject& root) override;

protected:
    explicit PlaceVisController(VisualisationMode place) : place(place) {}

private:
    void Show(VisualisationMode mode);

    const VisualisationMode place;
    bool isInitialized = false;
};

class HeldGroundVisualController : public PlaceVisController
{
public:
    HeldGroundVisualController() : PlaceVisController(VisualisationMode::GROUND) {}
    void Describe(engine::Fields& fields) override
    {
        fields("onGround", there);
        fields("held", elsewhere);
    }
};

class WornGroundVisController : public PlaceVisController
{
public:
    WornGroundVisController() : PlaceVisController(VisualisationMode::WORN) {}
    void Describe(engine::Fields& fields) override
    {
        fields("worn", there);
        fields("onGround", elsewhere);
    }
};
