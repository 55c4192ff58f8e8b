#pragma once

#include "client/contracts/VisualisationMode.h"
#include "client/objects/IInitializable.h"
#include "engine/draw/Renderer.h"

struct IObject;
class HumanoidController;

// One part of an object's look. It takes another pose on the ground, in a hand, in a container and on a body, and may
// lie a little beside the middle of its tile.
class SubObjectVisController : public engine::Component, public virtual IInitializable
{
public:
    VisualisationMode visualisationMode = VisualisationMode::GROUND;

    // The poses are objects of the template whose placement is taken over. Without one the part stays as it is.
    engine::Ref<engine::SceneObject> groundPosition, handPosition, armPosition, containerPosition,
        flatContainerPosition, wornPosition;
    bool useScalingFromStoredPositions = false;
    bool castsShadow = true;
    bool enableRandGroundOffset = false;
    engine::Vector2 randGroundOffsetRange{0, 0};
    engine::Vector2 sizes{1, 1}; // on the ground, from the smallest to the largest of its kind

    void Describe(engine::Fields& fields) override;

    bool initialized() const override { return isInitialized; }
    void Initialize(InstancedObject& root) override;
    void ApplyBillboardRotation(const IObject* mainObj); // takes the pose of the mode
    void SetSpriteInteractMode(engine::MaskInteraction mode);
    engine::Vector3 originalPosition() const { return restingPosition; }
    void ListenToDyingEvent(HumanoidController& player); // shows its wounds

    // Calls for each renderer of this part, not for those of parts below it.
    template <typename Call>
    void ForEachRenderer(Call&& call) const
    {
        Visit(object(), call);
    }

private:
    template <typename Call>
    static void Visit(const engine::SceneObject& object, Call& call)
    {
        for (auto& part : object.components())
            if (auto* renderer = engine::SceneObject::Cast<engine::Renderer>(part.get()))
                call(*renderer);
        for (auto& child : object.children())
            if (!child->Get<SubObjectVisController>())
                Visit(*child, call);
    }
    void Take(const engine::Ref<engine::SceneObject>& pose);
    void GrowHere(const IObject& mainObj);
    void TakeWithoutTilt(const engine::Ref<engine::SceneObject>& pose);
    engine::Vector3 GroundOffset(const IObject* mainObj) const;

    bool isInitialized = false;
    engine::Vector3 restingPosition{0};
};
