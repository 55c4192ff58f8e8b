/*
 * Works only while a person holds the cart in HAND mode: OnCarrierChanged switches the component
 * on and off, and each frame Tip turns the part about its grip before Roll turns the wheels by the
 * way covered on the ground.
 */
#include "client/objects/animation/HandCartAnimationBalancer.h"

#include "client/map/TerrainHeightUtils.h"
#include "client/objects/people/HumanoidController.h"

using engine::Vector2;
using engine::Vector3;

void HandCartAnimationBalancer::Describe(engine::Fields& fields)
{
    fields("handle", handlePosition);
    fields("axis", axisPosition);
    fields("rim", wheelPosition);
    fields("wheel", rollingWheels);
}

void HandCartAnimationBalancer::OnCreate()
{
    cart = object().GetInParents<InstancedObject>();
    Listen(cart->onParentChanged, &HandCartAnimationBalancer::OnCarrierChanged);
    enabled(false);
}

void HandCartAnimationBalancer::OnCarrierChanged(InstancedObject&, const ParentChangesParams& change)
{
    bool isHeld = change.newParent && change.newParent->As<HumanoidController>() &&
                  cart->visualisationMode() == VisualisationMode::HAND;
    heldPosition = object().position();
    // Starts measuring from here, so that the first frame doesn't roll the wheels by a way covered
    // while nobody held the cart.
    lastWheel = WheelOnGround();
    enabled(isHeld);
}

void HandCartAnimationBalancer::OnAfterFrame()
{
    Tip();
    Roll();
}

// What stands upright leans back by 45 degrees, so a height is longer along the picture.
void HandCartAnimationBalancer::Tip()
{
    constexpr float leaning = 1.414f, steepest = 0.5235988f;
    Vector3 handle = handlePosition->position(), way = handle - axisPosition->position();
    float length = glm::length(Vector2(way));
    if (length == 0 || !cart->worldMap())
        return;
    float ground = Map::TerrainHeightUtils::HeightAt(wheelPosition->worldPosition(), *cart->worldMap()).value_or(0);
    float below = (handlePosition->worldPosition().y - ground) * leaning - radius(); // from the grip to the axle
    // The first term is the slope that brings the axle to its height above the ground, the second
    // the slope the part has when level; the difference is what remains to turn. The clamp keeps
    // asin defined when the ground is out of reach.
    float angle = std::asin(std::clamp(below / length, -1.f, 1.f)) - std::atan2(std::abs(way.y), std::abs(way.x));
    angle = std::clamp(angle, -steepest, steepest) * (way.x < 0 ? -1.f : 1.f);

    object().rotation(glm::angleAxis(angle, Vector3(0, 0, 1)));
    // Turning moves the grip, so the part is shifted back by as much. This reads the rotation set
    // just before.
    object().position(heldPosition + (handle - object().rotation() * handle) * object().scale());
}

void HandCartAnimationBalancer::Roll()
{
    float way = glm::distance(std::exchange(lastWheel, WheelOnGround()), lastWheel);
    if (way == 0 || radius() == 0)
        return;
    // Way divided by radius is the angle in radians: 0.5 on a radius of 0.25 turns a wheel by 2.
    glm::quat turn = glm::angleAxis(-way / radius(), Vector3(0, 0, 1)); // forwards, wherever that is
    for (auto& wheel : rollingWheels)
        if (wheel)
            wheel->rotation(wheel->rotation() * turn);
}

Vector2 HandCartAnimationBalancer::WheelOnGround() const
{
    Vector3 place = wheelPosition->worldPosition();
    return {place.x, place.z};
}
