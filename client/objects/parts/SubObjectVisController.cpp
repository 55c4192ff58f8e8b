/*
 * Puts its object into the pose stored for the place where the thing is: ground, hand, arm,
 * container or body. On the ground it can add a shift and a size that come from the tile, so the
 * same tile gives the same result at every call. It also passes the mask mode on to the renderers
 * and ties wounds to the dying event.
 */
#include "client/objects/parts/SubObjectVisController.h"

#include "client/objects/parts/RandomUtils.h"
#include "client/objects/people/HumanoidController.h"

using engine::Vector3;

void SubObjectVisController::Describe(engine::Fields& fields)
{
    fields("ground", groundPosition);
    fields("hand", handPosition);
    fields("arm", armPosition);
    fields("container", containerPosition);
    fields("flatContainer", flatContainerPosition);
    fields("worn", wornPosition);
    fields("useScale", useScalingFromStoredPositions);
    fields(NAMED(castsShadow));
    fields("scatter", enableRandGroundOffset);
    fields("scatterRange", randGroundOffsetRange);
    fields(NAMED(sizes));
}

void SubObjectVisController::Initialize(InstancedObject& root)
{
    ApplyBillboardRotation(&root);
    // Taken after the pose is applied, so it includes the shift on the ground.
    restingPosition = object().position();
    isInitialized = true;
}

void SubObjectVisController::ApplyBillboardRotation(const IObject* mainObj)
{
    using enum VisualisationMode;
    switch (visualisationMode)
    {
        case HAND:
        case SETHAND: return Take(handPosition);
        case ARM:
        case SETARM: return Take(armPosition);
        case CONTAINER:
        // Without a pose of its own for containers, the flat one serves, laid without tilt.
        case SETCONTAINER: return containerPosition ? Take(containerPosition) : TakeWithoutTilt(flatContainerPosition);
        case FLATCONTAINER:
        case SETFLATCONTAINER: return Take(flatContainerPosition);
        case FLATCONTAINER_NO_ROT: return TakeWithoutTilt(flatContainerPosition);
        case WORN:
        case SETWORN:
        case SETHEAD:
        case SET_FRONT_SHOE:
        case SET_BACK_SHOE:
        case SET_WORN_AT_ARM:
            // Only position and rotation are taken here; the scale stays even if
            // useScalingFromStoredPositions is set.
            if (wornPosition)
            {
                object().position(wornPosition->position());
                object().rotation(wornPosition->rotation());
            }
            return;
        default: break;
    }
    // Without a main object there is no tile to reckon from, so neither shift nor growth takes
    // place.
    bool scattered = enableRandGroundOffset && mainObj;
    Take(groundPosition);
    // Starts from the stored position and not from the present one, or repeated calls would add up
    // the shifts.
    if (scattered)
        object().position((groundPosition ? groundPosition->position() : Vector3(0)) + GroundOffset(mainObj));
    if (sizes != engine::Vector2(1) && mainObj)
        GrowHere(*mainObj);
}

void SubObjectVisController::GrowHere(const IObject& mainObj)
{
    TilePosition tile = mainObj.gridPosition();
    // Sizes of 0.8 and 1.2 with a random value of 0.25 give 0.9. The next line multiplies the
    // pose's scale, not the present one, so the object doesn't grow with each call.
    float size = glm::mix(sizes.x, sizes.y, RandomUtils::uniformRand(tile.x, tile.y, 0.25f));
    object().scale((groundPosition ? groundPosition->scale() : Vector3(1)) * size);
}

void SubObjectVisController::Take(const engine::Ref<engine::SceneObject>& pose)
{
    // A missing pose leaves the object as it was.
    if (!pose)
        return;
    object().position(pose->position());
    object().rotation(pose->rotation());
    if (useScalingFromStoredPositions)
        object().scale(pose->scale());
}

void SubObjectVisController::TakeWithoutTilt(const engine::Ref<engine::SceneObject>& pose)
{
    if (!pose)
        return;
    Vector3 angles = pose->angles();
    // Depth and the turn about x are set to zero; the rest comes from the pose.
    object().position({pose->position().x, pose->position().y, 0});
    object().angles({0, angles.y, angles.z});
    if (useScalingFromStoredPositions)
        object().scale(pose->scale());
}

Vector3 SubObjectVisController::GroundOffset(const IObject* mainObj) const
{
    TilePosition tile = mainObj->gridPosition();
    // Spreads a value from 0 to 1 over -range to range: a range of 0.3 and a value of 0.75 give
    // 0.15.
    auto within = [&](float range, float sequence)
    { return range * 2 * RandomUtils::uniformRand(tile.x, tile.y, sequence) - range; };
    // The second range goes along z, and the height stays untouched. The two offsets keep both
    // shifts from being alike.
    return {within(randGroundOffsetRange.x, 0), 0, within(randGroundOffsetRange.y, 0.5f)};
}

void SubObjectVisController::SetSpriteInteractMode(engine::MaskInteraction mode)
{
    ForEachRenderer([&](engine::Renderer& renderer) { renderer.maskInteraction(mode); });
}

void SubObjectVisController::ListenToDyingEvent(HumanoidController& player)
{
    std::vector<engine::SceneObject*> open{&object()};
    // Walks by index because the list grows meanwhile, and push_back may move its elements.
    // Children are added before the name is tested, so wounds at any depth are found.
    for (size_t i = 0; i < open.size(); i++)
    {
        engine::SceneObject* found = open[i];
        for (auto& child : found->children())
            open.push_back(child.get());
        if (found->name != "wound")
            continue;
        // Hidden until the event shows it.
        found->active(false);
        Listen(player.dyingEvent,
            [wound = engine::Ref(found)](HumanoidController&, bool dying, HumanoidController::DyingReason reason)
            {
                // The reference is tested at each event, as the wound may be gone by then. Other
                // reasons leave it as it is.
                if (wound && reason == HumanoidController::DyingReason::Wound)
                    wound->active(dying);
            });
    }
}
