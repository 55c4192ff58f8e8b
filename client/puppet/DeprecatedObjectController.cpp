/*
 * Runs a sprite-built view: its place, age, timed animations and looks. OnCreate finds the parts,
 * pictures and rig on which most other methods depend. The place is kept as two values, mapPlace
 * for the goal on the map and slide for the world offset at which the view is still drawn; OnFrame
 * shortens the slide and advances the clocks, then OnAfterFrame corrects what must not slide
 * along. Animation types and ages go out as events, for listeners to act on.
 */
#include "client/puppet/DeprecatedObjectController.h"

#include "client/map/WorldMap.h"
#include "client/objects/ObjectUtils.h"
#include "client/objects/animation/RandomBetween.h"
#include "client/puppet/ObjectPartController.h"
#include "client/puppet/ObjectSwitchClothingController.h"

using engine::Inactive;
using engine::Vector2;
using engine::Vector3;

void DeprecatedObjectController::Describe(engine::Fields& fields)
{
    fields(NAMED(age, legs, overridenId));
    fields("animation", rootAnimations);
    fields.Optional(NAMED(creationSound, usingSound, eatingSound, decaySound));
}

void DeprecatedObjectController::OnCreate()
{
    parts = object().child("Parts");
    if (!parts)
        parts = object().child("Billboard/Parts");
    if (!parts)
        throw std::logic_error(object().name + " has no \"Parts\"");
    // Kept before any flip, because flips are always worked out from this scale.
    ownScale = parts->scale();
    object().ForEach<SubObjectVisController>(
        Inactive::Include, [this](auto& picture) { pictures.emplace_back(&picture); });
    // There is at least one picture after this, so a change of visualisation mode has something to
    // act on.
    if (pictures.empty())
        pictures.emplace_back(&parts->Add<SubObjectVisController>());
    LookAtParts();
    Initialize(0, object().GetInParents<WorldMap>(), nullptr);
    // The first rig has no predecessor, so nothing is moved over. Without any rig the bone getters
    // must not be called, as they dereference it.
    if (auto* own = object().GetInChildren<ObjectRigController>())
        SetCurrentRig(*own);
}

void DeprecatedObjectController::LookAtParts()
{
    // The fallback when the lowest part has no sprite: the lower edge is then the height of the
    // parts themselves, with an offset of 0.
    lowestPart = parts;
    ObjectPartController* lowest = nullptr;
    parts->ForEach<ObjectPartController>(Inactive::Include,
        [&](ObjectPartController& part)
        {
            if (!lowest || part.object().worldPosition().y <= lowest->object().worldPosition().y)
                lowest = &part;
            if (part.stationary)
                stationaryParts.emplace_back(&part);
            anySpriteBehindPlayer |= part.spriteBehindPlayer;
        });
    auto* picture = lowest ? lowest->Get<engine::SpriteRenderer>() : nullptr;
    if (!picture || !picture->sprite())
        return;
    lowestPart = &lowest->object();
    // From the part's origin down to the sprite's lower edge. A pivot at 0.25 of a sprite 2 high
    // gives -0.5, so the edge lies half a unit below.
    lowestOffset = -picture->sprite().pivot().y * picture->sprite().size().y;
}

float DeprecatedObjectController::lowestWdPosY() const { return lowestPart->worldPosition().y + lowestOffset; }

// What the scene has put on a map lies there for all others too.
void DeprecatedObjectController::OnStart()
{
    if (ownedByWorld())
    {
        mapPlace = ObjectUtils::ToMap(position());
        if (rig)
            worldMap()->UpdateNonGridObject(ToTile(mapPlace), *this); // it stands between tiles
        else
            worldMap()->UpdateTile(ToTile(mapPlace), *this);
    }
    if (auto* resting = GetRootAnimationDataForType(EAnimType::ground); resting && resting->randomStartPhase)
        animTime = RandomBetween(0, 60);
    // The age stays the same, but the event gives listeners their first value.
    SetCurrentAge(age);
}

void DeprecatedObjectController::OnFrame()
{
    if (ownedByWorld() || slidesAnywhere)
    {
        // In the frame of arrival SlideOn still returns true with a slide of zero, so the view is
        // put exactly on its goal before the sliding ends.
        if (SlideOn())
            SetPosition(ObjectUtils::ToWorld(mapPlace) + slide, Height::Keep);
        else
            slidesAnywhere = false;
    }
    PlayStack();
    // A pause stops the clocks only; sliding and timed animations have already had their turn.
    if (animPaused)
        return;
    constexpr float blendPerSecond = 3.33f, smallestBlend = 0.001f;
    float passed = clock().delta() * animScaler;
    animTime += passed;
    if (blend > smallestBlend)
    {
        blend -= blendPerSecond * passed;
        previousAnimTime += passed;
    }
    if (animation == EAnimType::moving)
        rotationTime += passed;
}

void DeprecatedObjectController::OnAfterFrame()
{
    for (auto& part : stationaryParts)
        if (part)
        {
            // The whole view is drawn at its goal plus the slide. Taking the slide away again
            // leaves these parts standing at the goal while the rest catches up.
            part->localPosOffset({0, 0});
            part->object().worldPosition(part->object().worldPosition() - slide);
        }
    PlaceProxies();
}

// --- The body

void DeprecatedObjectController::SetCurrentRig(ObjectRigController& value)
{
    // Only what hangs on the hands and the body moves over, and a bone that the new rig lacks is
    // passed by.
    if (rig)
        for (auto bone : {&ObjectRigController::frontHand, &ObjectRigController::backHand, &ObjectRigController::body})
            if (engine::SceneObject* place = (value.*bone).get())
                ObjectUtils::MoveChildren(((*rig).*bone).get(), *place);
    rig = &value;
}

void DeprecatedObjectController::SetVisualFlipped(bool flip)
{
    // A permanent object with a sprite behind the player is never mirrored. Since the scale is set
    // from ownScale and not negated in place, asking for the same flip twice changes nothing.
    flip = flip && !(anySpriteBehindPlayer && IsPermanent());
    parts->scale({flip ? -ownScale.x : ownScale.x, ownScale.y, ownScale.z});
}

void DeprecatedObjectController::ReconcileFlipState()
{
    // Must be read before the scale is reset to 1. Two mirrorings cancel out: a mirrored object
    // whose parts are flipped too ends up unflipped.
    bool mirrored = object().scale().x < 0;
    object().scale(Vector3(1));
    SetVisualFlipped(mirrored != visualFlipped());
}

// --- Age

void DeprecatedObjectController::SetCurrentAge(float value) { agingEvent(std::exchange(age, value), value); }

void DeprecatedObjectController::hideLegs(bool value)
{
    if (std::exchange(legsHidden, value) == value)
        return;
    for (auto& leg : legs)
        SetPartTreeEnabled(leg.get(), !value);
    // Raises the aging event with the same age twice, so that listeners run again now that
    // legsHidden has changed.
    SetCurrentAge(age);
}

void DeprecatedObjectController::SetPartTreeEnabled(engine::SceneObject* part, bool enable)
{
    if (!part)
        return;
    // Climbs to the branch directly under the parts, so everything else on that branch is switched
    // as well. The part must lie below the parts, or the climb goes on to its topmost ancestor.
    while (part->parent() && part->parent() != parts.get())
        part = part->parent();
    part->active(enable);
}

// --- Animation

void DeprecatedObjectController::SetAnimationType(EAnimType type)
{
    DoSetAnimationType(type);
    // Cleared after the event, so whatever a listener stacks during it is dropped too.
    timed.clear();
}

void DeprecatedObjectController::StackAnimation(EAnimType type, float duration)
{
    if (timed.empty())
        timed.push_back({animation, -1}); // to return to
    timed.push_back({type, duration});
}

void DeprecatedObjectController::PlayStack()
{
    if (timed.empty())
        return;
    TimedAnim& latest = timed.back();
    if (latest.startTime < 0)
    {
        // The duration counts from the first frame in which the entry is on top, not from when it
        // was stacked. One of 2 seconds that starts at 10 ends in the first frame at 12 or later.
        latest.startTime = clock().time();
        // SetAnimationType would clear the list, and this entry with it.
        DoSetAnimationType(latest.type);
    }
    else if (clock().time() - latest.startTime >= latest.duration)
    {
        timed.pop_back();
        // Only the entry to return to is left. It never plays from the list: this call announces
        // its type and empties the list.
        if (timed.size() == 1)
            SetAnimationType(timed.front().type);
    }
}

void DeprecatedObjectController::SyncStateFrom(const DeprecatedObjectController& other)
{
    animation = other.animation;
    animTime = other.animTime;
    previousAnimTime = other.previousAnimTime;
    rotationTime = other.rotationTime;
    blend = other.blend;
    // Comes last, so that listeners find the copied clocks already in place. The timed animations
    // of the other are not taken over.
    DoSetAnimationType(animation);
}

const RootAnimData* DeprecatedObjectController::GetRootAnimationDataForType(EAnimType type) const
{
    auto found = std::ranges::find(rootAnimations, type, &RootAnimData::type);
    return found == rootAnimations.end() ? nullptr : &*found;
}

// --- Place

bool DeprecatedObjectController::ownedByWorld() const { return worldMap() && worldMap()->OwnObject(*this); }

void DeprecatedObjectController::SetGridPosition(Vector2 place)
{
    mapPlace = place;
    // The slide is kept, so one under way goes on towards the new place.
    SetPosition(ObjectUtils::ToWorld(place) + slide);
}

void DeprecatedObjectController::SetGridPosition(Vector2 old, Vector2 place)
{
    // Moves the goal without a visible jump: from tile 4 to tile 3 along x, the slide grows by one
    // tile, and the view is still drawn at 4. Adding lets a new step begin before the last one has
    // ended.
    slide += ObjectUtils::ToWorld(old - place);
    SetGridPosition(place);
    // A positive x means that it is drawn to the right of its goal and so moves left.
    SetVisualFlipped(slide.x > 0);
}

void DeprecatedObjectController::SnapToGridPosition(Vector2 place)
{
    mapPlace = place;
    slide = position() - ObjectUtils::ToWorld(place);
    SetMoveSpeed(3);
    // Lets OnFrame carry the slide to its end even if no map owns the object.
    slidesAnywhere = true;
    // Must follow SetMoveSpeed, which announces moving; here the slide is to look like rest.
    SetAnimationType(EAnimType::ground);
}

void DeprecatedObjectController::SetMapPosition(Vector2 place) { SetPosition(ObjectUtils::ToWorld(place)); }

void DeprecatedObjectController::SetMoveSpeed(float speed)
{
    // A speed of zero leaves the rest of the slide as it is, so the view stays off its goal.
    // Either way the timed animations end.
    slideSpeed = speed;
    SetAnimationType(speed > 0 ? EAnimType::moving : EAnimType::ground);
}

bool DeprecatedObjectController::SlideOn()
{
    float left = glm::length(slide);
    if (slideSpeed <= 0 || left <= 0)
        return false;
    // With 2 units left, a speed of 4 and a frame of 0.1 seconds, the step is 0.4, so a fifth of
    // the slide goes and 1.6 remain. A step longer than the rest would overshoot and ends the
    // slide instead.
    float step = slideSpeed * clock().delta();
    if (step > left)
    {
        slide = Vector3(0);
        SetMoveSpeed(0);
    }
    else
        slide -= slide * (step / left);
    return true;
}

// --- Look

void DeprecatedObjectController::ChangeSubObjectVisualisationMode(VisualisationMode mode)
{
    for (auto& picture : pictures)
        if (picture)
        {
            picture->visualisationMode = mode;
            picture->ApplyBillboardRotation(this);
        }
    if (mode == VisualisationMode::GROUND)
        ClearSortingOverride();
}

engine::SpriteRenderer& DeprecatedObjectController::GetBehindPlayerRenderer(ObjectPartController& part)
{
    constexpr int fartherBack = -66; // a little more than a row of tiles
    // The parent and its sorting group are made at the first call and shared by later proxies.
    if (!behindPlayerProxies)
    {
        behindPlayerProxies = &engine::NewObject("BehindPlayerProxies", &object());
        auto& group = behindPlayerProxies->Add<engine::SortingGroup>();
        group.sortingOrder(fartherBack);
        if (auto* order = object().GetInChildren<SortingOrderController>())
            order->attachedGroups.push_back({&group, fartherBack});
    }
    // Each call makes a new proxy, so a part should ask once and keep the renderer.
    engine::SceneObject& proxy = engine::NewObject("Proxy_" + part.object().name, behindPlayerProxies.get());
    proxy.layer = part.object().layer;
    proxies.push_back({&proxy, &part});
    return proxy.Add<engine::SpriteRenderer>();
}

// They follow their parts, but stay on the tile while the rest slides there.
void DeprecatedObjectController::PlaceProxies()
{
    for (auto& [proxy, original] : proxies)
        if (original)
        {
            proxy->worldPosition(original->object().worldPosition() - slide);
            proxy->worldRotation(original->object().worldRotation());
            // The scale set here is relative to the parent, hence the division: a part of world
            // scale 2 under a parent of 4 gets 0.5.
            proxy->scale(original->object().worldScale() / behindPlayerProxies->worldScale());
        }
}

void DeprecatedObjectController::heldInHand(bool value)
{
    inHand = value;
    ChangeSubObjectVisualisationMode(value ? VisualisationMode::HAND : VisualisationMode::GROUND);
}

void DeprecatedObjectController::WearMode(bool wear)
{
    // Inactive objects are included, so a look that is hidden now is right when it appears.
    object().ForEach<ObjectSwitchClothingController>(
        Inactive::Include, [wear](auto& look) { look.UpdateVisual(wear); });
}

void DeprecatedObjectController::Materialize(bool value, bool force)
{
    if (!force && materialized == value)
        return;
    materialized = value;
    // Set before the trigger, so that materializeETA already gives the new end, one second from
    // now.
    materializeEnd = clock().time() + materializeDuration();
    TriggerMaterializeChanged(value, true);
}

void DeprecatedObjectController::SetCollidable(bool flag)
{
    // Tells listeners even when nothing has changed, unlike activated, which reports changes only.
    collidable = flag;
    collidableEvent(flag);
}

void DeprecatedObjectController::activated(bool value)
{
    if (std::exchange(isActivated, value) != value)
        activeChanged(*this, value);
}

void DeprecatedObjectController::ResetInstance()
{
    // Age and animation are set directly, without their events, so listeners hear nothing of them.
    // The map place goes back to zero, but the drawn position is not moved here.
    age = 0;
    mapPlace = {0, 0};
    slide = Vector3(0);
    object().rotation({1, 0, 0, 0});
    SetVisualFlipped(false);
    slidesAnywhere = false;
    slideSpeed = 0;
    animation = EAnimType::ground;
    timed.clear();
    animTime = previousAnimTime = rotationTime = 0;
    blend = 0;
    stillArms = animPaused = false;
    animScaler = 1;
    collidable = true;
    SetMap(nullptr);
    inHand = false;
    ChangeSubObjectVisualisationMode(VisualisationMode::GROUND);
    selected(false);
    data = nullptr;
}
