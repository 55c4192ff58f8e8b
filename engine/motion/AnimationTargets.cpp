/*
 * Ties each channel of a state machine to a float, a component's field or an object's active
 * switch, and writes values there. The constructor fills one slot for each channel and notes the
 * values at rest; Apply takes values in the same order. Positions, angles and scales are first
 * written to copies in the bones and then handed to the objects together, while component fields
 * are written in place and their components told afterwards. Slots and rest values point into
 * deques, whose elements stay where they are as more are added at the end.
 */
#include "engine/motion/AnimationTargets.h"

#include "engine/motion/WarnOnce.h"

namespace engine
{

AnimationTargets::AnimationTargets(SceneObject& root, const StateMachine& machine, float size)
    : slots(machine.channels.size())
{
    atRest.numbers.resize(slots.size());
    atRest.texts.resize(slots.size());
    for (size_t i = 0; i < slots.size(); i++)
    {
        const AnimationChannel& channel = machine.channels[i];
        Slot& slot = slots[i];
        bool own = channel.path.empty() || channel.path == ".";
        SceneObject* object = own ? &root : root.child(channel.path);
        std::string fault = object ? Bind(slot, channel, *object) : "there is no such object";
        if (!fault.empty())
        {
            // Bind may have filled part of the slot before it failed. An empty slot makes Apply do
            // nothing for this channel, and its rest stays 0 without a text.
            slot = {};
            WarnOnce(fmt::format("Animation '{}' can't set '{}' of '{}' below '{}': {}", machine.name, channel.field,
                channel.path, root.name, fault));
        }

        if (slot.number)
        {
            // A scale multiplies the one at rest, so 2 at rest and 1.5 in the clip set 3.
            // Positions and angles are added to theirs. Numbers in components keep base 0 and
            // factor 1 and are set as they are.
            if (channel.field == "scale")
                slot.factor = *slot.number;
            else if (!slot.part)
                slot.base = *slot.number;
            // Movements grow with the figure: 1 at rest, size 2 and 0.5 in the clip set 2.
            if (channel.field == "position")
                slot.factor = size;
            // For bones this is the neutral value, which leads back to the placement at rest: 1
            // for a factor, 0 for an offset.
            atRest.numbers[i] = slot.part ? *slot.number : channel.field == "scale" ? 1 : 0;
        }
        else if (slot.type)
            atRest.texts[i] = &restTexts.emplace_back(slot.type->Write(slot.field));
        else if (slot.switched)
            atRest.texts[i] = &restTexts.emplace_back(slot.switched->active() ? "true" : "false");
        // The rest counts as applied already, so a text is not written until another one comes.
        slot.applied = atRest.texts[i];
        // Such a field can also be driven by numbers, so its text at rest is read as one, or 0 if
        // it is none.
        if (slot.type && !slot.number)
            atRest.numbers[i] = ParseFloat(*atRest.texts[i]).value_or(0);
        slot.appliedNumber = atRest.numbers[i];
    }
}

std::string AnimationTargets::Bind(Slot& slot, const AnimationChannel& channel, SceneObject& object)
{
    if (channel.field == "active")
    {
        slot.switched = &object;
        // The bone's Ref lets ApplyText see whether the object still exists.
        slot.bone = &BoneOf(object);
        return "";
    }
    return channel.field.find('.') == std::string::npos ? BindPlacement(slot, channel, BoneOf(object))
                                                        : BindField(slot, channel, object);
}

std::string AnimationTargets::BindPlacement(Slot& slot, const AnimationChannel& channel, Bone& bone)
{
    if (channel.part > 2)
        return "it has three parts";
    if (channel.field == "position")
    {
        slot.number = &bone.position[channel.part];
        bone.moves[channel.part] = true;
    }
    else if (channel.field == "angles")
    {
        slot.number = &bone.angles[channel.part];
        // Angles are not split by axis: once one of them is animated, Apply sets all three.
        slot.angle = bone.turns = true;
    }
    else if (channel.field == "scale")
    {
        slot.number = &bone.scale[channel.part];
        bone.stretches[channel.part] = true;
    }
    else
        return "an object has a position, angles, a scale and active; fields of components read \"Component.field\"";
    return "";
}

// The floats that a field of this type consists of.
static int FloatsIn(const FieldType& type)
{
    // Types are compared by address, so a type that is not listed gives 0 and is set through its
    // text.
    const std::pair<const FieldType*, int> known[] = {{&FieldTypeOf<float>(), 1}, {&FieldTypeOf<Vector2>(), 2},
        {&FieldTypeOf<Vector3>(), 3}, {&FieldTypeOf<Vector4>(), 4}, {&FieldTypeOf<Color>(), 4}};
    for (auto& [floats, count] : known)
        if (floats == &type)
            return count;
    return 0;
}

std::string AnimationTargets::BindField(Slot& slot, const AnimationChannel& channel, SceneObject& object)
{
    std::vector<std::string_view> names = Split(channel.field, '.');
    auto component = std::find_if(object.components().begin(), object.components().end(),
        [&](auto& component) { return component->type().name == names[0]; });
    if (component == object.components().end())
        return "it has no such component";

    const FieldTable* table = &(*component)->type().fields();
    void* place = (*component)->type().Instance(**component);
    const FieldTable::Field* field = nullptr;
    // Each name moves place to the field's own address and table to the fields inside it. A field
    // that is no record leaves no table, so a further name is reported as not found.
    for (size_t i = 1; i < names.size(); i++)
    {
        field = table ? table->Find(names[i]) : nullptr;
        if (!field)
            return fmt::format("there is no field '{}'", names[i]);
        place = field->In(place);
        table = field->type->record();
    }
    if (field->type->reference() || field->type->list() || field->type->record())
        return "only single values can be animated";

    slot.part = &PartOf(**component);
    if (int count = FloatsIn(*field->type))
    {
        if (channel.part >= count)
            return fmt::format("it has only {} parts", count);
        // The parts lie one after another as floats, so part 2 of a Color is its third float.
        slot.number = static_cast<float*>(place) + channel.part;
        return "";
    }
    slot.field = place;
    slot.type = field->type;
    return "";
}

AnimationTargets::Bone& AnimationTargets::BoneOf(SceneObject& object)
{
    for (Bone& bone : bones)
        if (bone.object == &object)
            return bone;
    // The placement is read when the first channel of an object asks for it, and later channels
    // share the bone.
    return bones.emplace_back(&object, object.position(), object.angles(), object.scale());
}

AnimationTargets::Part& AnimationTargets::PartOf(Component& component)
{
    for (Part& part : parts)
        if (part.component == &component)
            return part;
    return parts.emplace_back(&component);
}

static Vector3 Chosen(glm::bvec3 axes, Vector3 value, Vector3 otherwise)
{
    return {axes.x ? value.x : otherwise.x, axes.y ? value.y : otherwise.y, axes.z ? value.z : otherwise.z};
}

void AnimationTargets::Apply(const AnimationValues& values)
{
    for (size_t i = 0; i < slots.size(); i++)
    {
        Slot& slot = slots[i];
        // The slot's pointers lead into the component and must not be used after it is gone.
        if (slot.part && !slot.part->component)
            continue;
        if (slot.number)
        {
            float value = slot.base + slot.factor * values.numbers[i];
            // Only a real change is noted, so a field that holds still causes no call of
            // OnFieldsChanged.
            if (slot.part && *slot.number != value)
                slot.part->changed = true;
            *slot.number = value;
        }
        else if (values.texts[i] != slot.applied)
            ApplyText(slot, values.texts[i]);
        else if (slot.type && slot.appliedNumber != values.numbers[i])
        {
            slot.appliedNumber = values.numbers[i];
            ApplyText(slot, nullptr);
        }
    }
    for (Bone& bone : bones)
        if (SceneObject* object = bone.object.get())
        {
            // Axes that are not animated are read from the object now, so what the game has put
            // there since binding stays.
            if (glm::any(bone.moves))
                object->position(Chosen(bone.moves, bone.position, object->position()));
            if (bone.turns)
                object->angles(bone.angles);
            if (glm::any(bone.stretches))
                object->scale(Chosen(bone.stretches, bone.scale, object->scale()));
        }
    // However many fields changed, a component is told once, after all of them are set. It is
    // looked up anew because an earlier handler may have destroyed it.
    for (Part& part : parts)
        if (std::exchange(part.changed, false) && part.component)
            part.component->Guard(&Component::OnFieldsChanged, "OnFieldsChanged");
}

void AnimationTargets::ApplyText(Slot& slot, const std::string* text)
{
    if (text)
        slot.applied = text;
    if (slot.type)
    {
        // Without a text the number counts, rounded to a whole one: 1.6 is read as "2".
        slot.type->Read(slot.field, text ? *text : fmt::format("{}", std::lround(*slot.appliedNumber)));
        slot.part->changed = true;
    }
    else if (slot.switched && slot.bone->object && text)
        slot.switched->active(*text == "true");
}

} // namespace engine
