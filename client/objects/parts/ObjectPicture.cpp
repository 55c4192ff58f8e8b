#include "client/objects/parts/ObjectPicture.h"

#include "client/objects/InstancedObject.h"
#include "engine/base/Log.h"
#include "engine/draw/SpriteRenderer.h"

using engine::Sprite;

void ObjectPicture::StatePicture::Describe(engine::Fields& fields)
{
    fields("state", state);
    fields("sprite", sprite);
}

void ObjectPicture::Describe(engine::Fields& fields)
{
    fields("show", states);
    fields("worn", worn);
    fields("onlyWorn", onlyWorn);
    fields("shadow", shadow);
}

void ObjectPicture::Initialize(InstancedObject& root)
{
    view = &root;
    Listen(root.onStateChanged, [this](IObject&, const std::string&) { Update(); });
    Listen(root.onVisModeChanged, [this](InstancedObject&, VisualisationMode) { Update(); });
    Update();
}

Sprite ObjectPicture::Find(const std::string& name, const std::string& state)
{
    for (const std::string& sprite : {fmt::format("objects/{}_{}", name, state), "objects/" + name})
        if (Sprite::Exists(sprite))
            return Sprite::Find(sprite);
    constexpr std::string_view bundle = "objects/unknown";
    if (!Sprite::Exists(bundle)) // nothing is drawn at all
        return {};
    static std::unordered_set<std::string> missed;
    if (missed.insert(name).second)
        engine::Log::Warning("There is no picture of '{}'", name);
    return Sprite::Find(bundle);
}

Sprite ObjectPicture::Choose() const
{
    if (view->visualisationMode() == VisualisationMode::WORN)
        if (std::string name = worn.empty() ? "person/clothes/" + view->name() : worn; Sprite::Exists(name))
            return Sprite::Find(name);
    if (onlyWorn)
        return {};
    std::string state = view->state();
    for (const StatePicture& picture : states)
        if (picture.state == state)
            return Sprite::Find(picture.sprite);
    return Find(view->name(), state);
}

void ObjectPicture::Update()
{
    if (auto* renderer = Get<engine::SpriteRenderer>())
        renderer->sprite(Choose());
    if (shadow)
        shadow->active(view->holdable() && view->visualisationMode() == VisualisationMode::GROUND);
}
