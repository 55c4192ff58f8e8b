#pragma once

#include "engine/motion/StateMachine.h"
#include "engine/scene/SceneObject.h"

namespace engine
{

// One value for each channel of a state machine. Texts point into its clips.
struct AnimationValues
{
    std::vector<float> numbers;
    std::vector<const std::string*> texts;
};

// The objects and fields that one animator sets, found once below its object. What was there then is the rest:
// channels return to it when no clip sets them, and clips give positions, angles and scales relative to it. So
// figures of other proportions share them.
class AnimationTargets
{
public:
    AnimationTargets(SceneObject& root, const StateMachine& machine, float size);
    AnimationTargets(const AnimationTargets&) = delete;

    const AnimationValues& rest() const { return atRest; }
    // The channel is an angle: the way from 350 to 10 degrees leads over 0.
    bool isAngle(int channel) const { return slots[channel].angle; }
    void Apply(const AnimationValues& values);

private:
    struct Bone
    {
        Ref<SceneObject> object;
        Vector3 position, angles, scale;
        bool turns = false;
        glm::bvec3 moves{false}, stretches{false}; // by axis: the others belong to the game
    };
    struct Part
    {
        Ref<Component> component;
        bool changed = false;
    };
    // Where a channel goes: a number in a bone or component, a field that only takes text, or a switch.
    struct Slot
    {
        Part* part = nullptr; // of the two that follow; none for bones
        float* number = nullptr;
        float base = 0, factor = 1; // from the clips' value to the one that is set
        bool angle = false;

        void* field = nullptr;
        const FieldType* type = nullptr;
        SceneObject* switched = nullptr;
        Bone* bone = nullptr; // of the switch
        const std::string* applied = nullptr;
        std::optional<float> appliedNumber; // for fields that take whole numbers
    };

    std::string Bind(Slot& slot, const AnimationChannel& channel, SceneObject& object); // answers what is wrong
    std::string BindPlacement(Slot& slot, const AnimationChannel& channel, Bone& bone);
    std::string BindField(Slot& slot, const AnimationChannel& channel, SceneObject& object);
    Bone& BoneOf(SceneObject& object);
    Part& PartOf(Component& component);
    void ApplyText(Slot& slot, const std::string* text);

    std::deque<Bone> bones;
    std::deque<Part> parts;
    std::deque<std::string> restTexts;
    std::vector<Slot> slots; // by channel
    AnimationValues atRest;
};

} // namespace engine
