#pragma once

#include "engine/scene/Singleton.h"

// The templates of world objects by their names. An object that needs nothing special has none of its own: it gets a
// copy of the one for its kind, in "objects/kinds", and only needs a picture.
class ObjectTemplates : public engine::Singleton<ObjectTemplates>
{
public:
    // None for a name that has neither a template nor a definition.
    const engine::SceneObject* Get(const std::string& typeName);
    const engine::SceneObject* GetPreview(const std::string& typeName); // as a picture shows it, when that differs

    // Reads all that the definitions name, a little in each frame. When there are no definitions yet, those of the
    // package are taken.
    void Preload();
    bool preloaded() const { return state == State::Done; }

private:
    enum class State
    {
        NotStarted,
        Running,
        Done
    };
    std::unique_ptr<engine::SceneObject> MakeFromKind(const std::string& typeName) const;
    engine::Routine PreloadAll();

    State state = State::NotStarted;
    std::unordered_map<std::string, std::unique_ptr<engine::SceneObject>> made; // from those of their kinds
    std::unordered_map<std::string, engine::Ref<const engine::SceneObject>> known;
};
