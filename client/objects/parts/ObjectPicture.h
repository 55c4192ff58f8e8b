#pragma once

#include "client/objects/IInitializable.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/SceneObject.h"

struct IObject;
enum class VisualisationMode;

// Shows the picture that has the object's name and state, or on a body the one among the clothes. What has no picture
// gets a bundle, and its name stands in the log. Where there are several pictures, the tile decides.
class ObjectPicture : public engine::Component, public virtual IInitializable
{
public:
    struct StatePicture
    {
        std::string state; // its full name
        engine::Sprite sprite;
        void Describe(engine::Fields& fields);
    };
    std::vector<StatePicture> states; // where names don't say it
    engine::Sprite worn;              // none: the one in "person/clothes" that has the object's name
    bool onlyWorn = false;
    std::vector<engine::Ref<engine::SceneObject>> more; // the second of a stack, the third and so on
    engine::Ref<engine::SceneObject> shadow;            // of what can be taken up, while it lies on the ground

    void Describe(engine::Fields& fields) override;
    bool initialized() const override { return view != nullptr; }
    void Initialize(InstancedObject& root) override;

    // By the full name.
    const engine::Sprite& OnGround(const std::string& fullName) const;
    static const engine::Sprite& Find(const std::string& fullName) { return FindAll(fullName)[0]; }

private:
    static const std::vector<engine::Sprite>& FindAll(const std::string& fullName); // also its variants, "tree_oak-2"
    void Update();
    void OnStackCount(int count);
    const engine::Sprite& Choose() const;

    InstancedObject* view = nullptr; // the one around it
    int stackCount = 1;
};
