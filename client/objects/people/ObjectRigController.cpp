/*
 * Ties one body to the person at the root of its template and shows or hides it as that person's
 * state changes. Initialize completes the bones, splits the served states and subscribes, in that
 * order, because the first state is handled at once. A body that serves the state makes itself the
 * person's current rig, and SetCurrentRig then calls back into Show with wounds, bandages and
 * heat. A body that doesn't serve it only hides; its views move when another takes over.
 * ResetInstance undoes the tie, so that Initialize can run again.
 */
#include "client/objects/people/ObjectRigController.h"

#include "client/objects/Placing.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/people/PlayerRigSpecializer.h"
#include "engine/base/Text.h"
#include "engine/draw/SpriteRenderer.h"

void ObjectRigController::Describe(engine::Fields& fields)
{
    fields(NAMED(state));
    // FindBones doesn't look for flippedBackLowerArm, so it stays empty unless it is given here.
    fields.Optional(NAMED(backHand, frontHand, body, backFoot, frontFoot, head, frontUpperArm, frontLowerArm,
        backLowerArm, flippedBackLowerArm, clothing_top, clothing_bottom, leaf_body, leaf_bottom));
    fields("wound", wounds);
    fields("bandage", bandages);
    fields.Optional("mouth", mouthPos);
}

// What a template doesn't say goes by the names of the bones, which are the same in all bodies.
void ObjectRigController::FindBones()
{
    auto find = [this](engine::Ref<engine::SceneObject>& bone, std::string_view name)
    {
        if (!bone)
            bone = object().FindDeep(name);
    };
    find(backHand, "backHand");
    find(frontHand, "frontHand");
    find(body, "carried");
    find(backFoot, "backShoe");
    find(frontFoot, "frontShoe");
    find(head, "hat");
    find(frontUpperArm, "bracer");
    find(frontLowerArm, "frontLowerArm");
    find(backLowerArm, "backLowerArm");
    find(clothing_top, "clothing_top");
    find(clothing_bottom, "clothing_bottom");
    find(leaf_body, "leaf_body");
    find(leaf_bottom, "leaf_bottom");
    find(mouthPos, "Head_mouth");
    // A name that isn't found still takes its place in the list, so the index keeps matching the
    // level in SetWounds. A list that already has entries isn't added to.
    if (wounds.empty())
        for (std::string_view name : {"wound1", "wound2", "wound3", "wound4"})
            wounds.emplace_back(object().FindDeep(name));
    if (bandages.empty())
        for (std::string_view name : {"bandage_arm", "bandage_leg", "bandage_torso"})
            bandages.emplace_back(object().FindDeep(name));
}

void ObjectRigController::Initialize(InstancedObject& root)
{
    person = dynamic_cast<HumanoidController*>(&root);
    if (!person || isInitialized)
        return;
    FindBones();
    states.clear();
    for (std::string_view served : engine::Split(state, ';'))
        states.emplace_back(served);
    stateChange = person->onStateChanged.Add(this, &ObjectRigController::OnStateChanged);
    isInitialized = true;
    // The event tells only of later changes, so the present state is handled once by hand.
    OnStateChanged(*person, person->state());
}

void ObjectRigController::OnStateChanged(IObject&, const std::string& newState)
{
    // With "baby;child" the body serves "child" but not "adult"; a "*" among the pieces serves any
    // state.
    bool serves = std::ranges::find(states, newState) != states.end() || std::ranges::find(states, "*") != states.end();
    object().active(serves);
    if (serves)
        person->SetCurrentRig(*this);
}

void ObjectRigController::Show(int woundLevel, Bandages visibleBandages, int bodyHeat)
{
    SetWounds(woundLevel);
    SetBandages(visibleBandages);
    SetBodyHeat(bodyHeat);
}

void ObjectRigController::SetWounds(int level)
{
    // Level 2 shows the first two, 0 or less shows none, and a level beyond the list shows all.
    for (size_t i = 0; i < wounds.size(); i++)
        if (wounds[i])
            wounds[i]->active(int(i) < level);
}

void ObjectRigController::SetBandages(Bandages visibility)
{
    // In the same order as the bandages that FindBones collects. Flags add up: 17 is arm and leg.
    // Bandages past the third are left alone.
    constexpr std::array places{Arm, Leg, Torso};
    for (size_t i = 0; i < std::min(bandages.size(), places.size()); i++)
        if (bandages[i])
            bandages[i]->active((visibility & places[i]) != 0);
}

void ObjectRigController::SetBodyHeat(int heat)
{
    if (auto* specializer = Get<PlayerRigSpecializer>())
        specializer->SetBodyHeat(heat);
}

// --- What hangs on it

static void MoveViews(const engine::Ref<engine::SceneObject>& from, const engine::Ref<engine::SceneObject>& to)
{
    if (!from || !to || from == to)
        return;
    std::vector<engine::SceneObject*> views;
    for (auto& child : from->children())
        if (child->Get<InstancedObject>())
            views.push_back(child.get());
    for (engine::SceneObject* view : views)
        view->SetParent(to.get(), engine::Placement::KeepLocal);
}

void ObjectRigController::TakeOver(ObjectRigController& old)
{
    for (auto bone : {&ObjectRigController::frontHand, &ObjectRigController::backHand, &ObjectRigController::body,
             &ObjectRigController::clothing_top, &ObjectRigController::clothing_bottom, &ObjectRigController::head,
             &ObjectRigController::frontFoot, &ObjectRigController::backFoot, &ObjectRigController::frontUpperArm})
        MoveViews(old.*bone, this->*bone);
}

void ObjectRigController::Attach(InstancedObject& view, engine::SceneObject& bone, int sortingOffset)
{
    AttachTo(view.object(), bone);
    // A bone without a sprite leaves the sorting as it was; otherwise order 10 with offset 1 gives
    // 11.
    if (auto* reference = bone.Get<engine::SpriteRenderer>())
        view.SetSortingOverride(
            reference->sortingOrder() + sortingOffset, reference->object().GetInParents<SortingOrderController>());
}

// The hands turn with the arms; a full bowl and a hen must not.
void ObjectRigController::OnAfterFrame()
{
    auto staysLevel = [](const InstancedObject& thing)
    { return thing.holdLevel() || thing.currentAnimation() == EAnimType::held; };
    // The hand's rotation is undone and the body's put in its place: with the hand at 30 degrees
    // and the body at 0, the thing gets -30 and ends up level. The hand may turn again, so this is
    // redone after each frame.
    for (auto& hand : {frontHand, backHand})
        if (hand)
            for (auto& held : hand->children())
                if (auto* thing = held->Get<InstancedObject>(); thing && staysLevel(*thing))
                    held->rotation(glm::inverse(hand->worldRotation()) * object().worldRotation());
}

void ObjectRigController::ResetInstance()
{
    // Initialize does nothing while this is set. The bones found earlier are kept.
    isInitialized = false;
    stateChange.Disconnect();
    states.clear();
    object().active(true);
}
