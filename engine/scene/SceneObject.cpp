/*
 * Keeps the tree of objects: parents own their children through `below`, and `above` points back
 * without owning. Each change of parent or flag ends in LifeCycle::Update, which makes the calls
 * on components. World matrices are worked out when asked for: a change marks the object and all
 * below it, and the next reader computes anew from the top down. References written as paths are
 * resolved here as well.
 */
#include "engine/base/Log.h"
#include "engine/scene/LifeCycle.h"

namespace engine
{

static uint32_t lastNumber = 0;
static uint64_t lastAge = 0;
int64_t liveObjects = 0;

// Counted up first, so numbers begin at 1.
SceneObject::SceneObject(std::string name) : name(std::move(name)), number(++lastNumber) { liveObjects++; }
SceneObject::~SceneObject() { liveObjects--; }

// --- The tree

bool SceneObject::IsBelow(const SceneObject& other) const
{
    // Starts at the parent, so an object is not below itself.
    for (const SceneObject* object = above; object; object = object->above)
        if (object == &other)
            return true;
    return false;
}

std::unique_ptr<SceneObject> SceneObject::TakeFromParent()
{
    if (!above)
        return nullptr;
    auto& siblings = above->below;
    auto place = std::find_if(siblings.begin(), siblings.end(), [&](auto& sibling) { return sibling.get() == this; });
    // Taken out before the erase, which would otherwise delete the object. The caller owns it from
    // here on.
    auto self = std::move(*place);
    siblings.erase(place);
    above = nullptr;
    return self;
}

bool SceneObject::SetParent(SceneObject* parent, Placement placement)
{
    if (!parent)
        parent = &Runtime::Current().sceneRoot();
    if (parent == above)
        return true;
    // Going below its own descendant would make a ring that no root owns.
    if (parent == this || parent->IsBelow(*this))
    {
        Log::Error("'{}' can't go below itself", PathOf(*this));
        return false;
    }
    if (!above) // destroyed, or owned apart from every scene
    {
        Log::Error("'{}' is not in a scene", name);
        return false;
    }
    Vector3 oldPosition, oldScale;
    Quaternion oldRotation;
    // Read before the move, as these values depend on the old parents.
    if (placement == Placement::KeepWorld)
        oldPosition = worldPosition(), oldRotation = worldRotation(), oldScale = worldScale();

    auto self = TakeFromParent();
    above = parent;
    parent->below.push_back(std::move(self));
    // Needed for KeepLocal too: the local values stay, but the world matrix has another parent.
    MarkMoved();
    if (placement == Placement::KeepWorld)
    {
        worldPosition(oldPosition);
        worldRotation(oldRotation);
        Vector3 outer = parent->worldScale();
        // For a world scale of 6 below a parent of 2, the local scale becomes 3. Where the
        // parent's scale is 0 no value would do, and the local one stays.
        for (int i = 0; i < 3; i++)
            oldScale[i] = outer[i] != 0 ? oldScale[i] / outer[i] : localScale[i];
        scale(oldScale);
    }
    TellOfParent();
    // The new parent may be on where the old one was off, or the reverse.
    LifeCycle::Update(*this);
    return true;
}

SceneObject* SceneObject::child(std::string_view path) const
{
    const SceneObject* object = this;
    for (std::string_view step : Split(path, '/'))
    {
        // Empty steps count for nothing: "frame//fill" is "frame/fill", and an empty path gives
        // the object itself.
        if (step.empty() || step == ".")
            continue;
        if (step == "..")
            object = object->above;
        else
        {
            auto named = std::find_if(
                object->below.begin(), object->below.end(), [&](auto& child) { return child->name == step; });
            object = named == object->below.end() ? nullptr : named->get();
        }
        if (!object)
            return nullptr;
    }
    return const_cast<SceneObject*>(object);
}

SceneObject* SceneObject::FindDeep(std::string_view wanted) const
{
    // The list serves as a queue: children are added behind all objects of the present level, so
    // the nearest match is found first. The starting object itself is not tested.
    std::vector<const SceneObject*> level{this};
    for (size_t i = 0; i < level.size(); i++)
        for (auto& child : level[i]->below)
        {
            if (child->name == wanted)
                return child.get();
            level.push_back(child.get());
        }
    return nullptr;
}

int SceneObject::siblingIndex() const
{
    if (!above)
        return 0;
    auto& siblings = above->below;
    return int(
        std::find_if(siblings.begin(), siblings.end(), [&](auto& s) { return s.get() == this; }) - siblings.begin());
}

void SceneObject::siblingIndex(int index)
{
    if (!above)
        return;
    auto& siblings = above->below;
    int from = siblingIndex(), to = std::clamp(index, 0, int(siblings.size()) - 1);
    auto begin = siblings.begin();
    // Moves one entry and shifts those between. In A B C D, 0 to 2 gives B C A D, and 3 to 1 gives
    // A D B C.
    if (from < to)
        std::rotate(begin + from, begin + from + 1, begin + to + 1);
    else
        std::rotate(begin + to, begin + from, begin + from + 1);
    if (from != to)
        TellOfParent();
}

void SceneObject::TellOfParent()
{
    // By index, since a call may add components to this list.
    for (size_t i = 0; i < parts.size(); i++)
        if (parts[i]->created)
            parts[i]->Guard(&Component::OnParentChanged, "OnParentChanged");
}

void SceneObject::active(bool on)
{
    wantsToBeActive = on;
    LifeCycle::Update(*this);
}

void SceneObject::SetLayerInTree(int value)
{
    layer = value;
    for (auto& child : below)
        child->SetLayerInTree(value);
}

// --- Placement

void SceneObject::MarkMoved()
{
    // The rule behind this: below a marked object everything is marked. It holds because
    // worldMatrix clears a parent's mark before the child's. Clearing a mark elsewhere would leave
    // old matrices in use.
    if (moved)
        return; // and so is all below
    moved = true;
    for (auto& child : below)
        child->MarkMoved();
}

const Matrix4& SceneObject::worldMatrix() const
{
    if (moved)
    {
        glm::mat3 turn = glm::mat3_cast(localRotation);
        // The columns are the turned axes, each times its scale, then the position: scale applies
        // first, then rotation, then the move. Unturned with scale (2, 1, 1), the first column is
        // (2, 0, 0, 0).
        Matrix4 local(Vector4(turn[0] * localScale.x, 0), Vector4(turn[1] * localScale.y, 0),
            Vector4(turn[2] * localScale.z, 0), Vector4(localPosition, 1));
        world = above ? above->worldMatrix() * local : local;
        // Counts computations, not changes: two moves without a reader between them add 1.
        // placementVersion therefore asks for the matrix first.
        version++;
        moved = false;
    }
    return world;
}

void SceneObject::worldPosition(Vector3 value)
{
    // The parent's inverse turns the world point into the parent's space, where the local position
    // is measured.
    position(above ? Vector3(glm::inverse(above->worldMatrix()) * Vector4(value, 1)) : value);
}

Quaternion SceneObject::worldRotation() const { return above ? above->worldRotation() * localRotation : localRotation; }

void SceneObject::worldRotation(Quaternion value)
{
    // From world = parent * local follows local = inverse(parent) * world; the order of the
    // factors matters.
    rotation(above ? glm::inverse(above->worldRotation()) * value : value);
}

// Multiplied axis by axis, without regard to rotations between the levels.
Vector3 SceneObject::worldScale() const { return above ? above->worldScale() * localScale : localScale; }

// --- Components

Component& SceneObject::Add(ComponentType& type)
{
    auto made = type.Create();
    Component& component = *made;
    // Owner and type must be set before Create and SwitchOn, which read them. On an object that is
    // off both do nothing, and Update makes the calls later.
    component.owner = this;
    component.componentType = &type;
    component.age = ++lastAge;
    parts.push_back(std::move(made));
    LifeCycle::Create(component);
    LifeCycle::SwitchOn(component);
    return component;
}

// --- References in templates

std::string PathOf(const SceneObject& object)
{
    // parent() hides the root, so a path begins with the topmost visible object, as in
    // "hud/frame/fill".
    return object.parent() ? PathOf(*object.parent()) + "/" + object.name : object.name;
}

SceneObject& ObjectOf(const Component& component) { return component.object(); }

// Finds nothing until another function is put in its place.
SceneObject* (*findTemplate)(std::string_view name) = [](std::string_view) -> SceneObject* { return nullptr; };

SceneObject* FindByPath(Component& owner, std::string_view path)
{
    // "@lamp" asks for the template "lamp"; other paths start at the owner's object.
    return path.starts_with('@') ? findTemplate(path.substr(1)) : owner.object().child(path);
}

Component* FirstComponent(SceneObject& object, const std::function<bool(Component&)>& test)
{
    for (auto& part : object.components())
        if (test(*part))
            return part.get();
    // The implied type is tried on a throwaway instance first, so the object gains a component
    // only if that one passes.
    if (ComponentType::implied && test(*ComponentType::implied->Create()))
        if (Component& added = object.Add(*ComponentType::implied); test(added))
            return &added;
    return nullptr;
}

} // namespace engine
