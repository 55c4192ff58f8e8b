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
    if (std::string clothes = "person/clothes/" + root.name(); !worn && Sprite::Exists(clothes))
        worn = Sprite::Find(clothes);
    Listen(root.onStateChanged, [this](IObject&, const std::string&) { Update(); });
    Listen(root.onVisModeChanged, [this](InstancedObject&, VisualisationMode) { Update(); });
    Update();
}

// None when there are no pictures at all: nothing is drawn then.
static Sprite Search(const std::string& fullName)
{
    std::string state = fullName;
    std::ranges::replace(state, '.', '_');
    for (const std::string& sprite : {"objects/" + state, "objects/" + fullName.substr(0, fullName.find('.'))})
        if (Sprite::Exists(sprite))
            return Sprite::Find(sprite);
    constexpr std::string_view bundle = "objects/unknown";
    if (!Sprite::Exists(bundle))
        return {};
    engine::Log::Warning("There is no picture of '{}'", fullName);
    return Sprite::Find(bundle);
}

const Sprite& ObjectPicture::Find(const std::string& fullName)
{
    static std::unordered_map<std::string, Sprite> known;
    auto found = known.find(fullName);
    return found != known.end() ? found->second : known.emplace(fullName, Search(fullName)).first->second;
}

const Sprite& ObjectPicture::Choose() const
{
    static const Sprite none;
    if (view->visualisationMode() == VisualisationMode::WORN && worn)
        return worn;
    if (onlyWorn)
        return none;
    for (const StatePicture& picture : states)
        if (picture.state == view->fullName())
            return picture.sprite;
    return Find(view->fullName());
}

void ObjectPicture::Update()
{
    if (auto* renderer = Get<engine::SpriteRenderer>())
        renderer->sprite(Choose());
    if (shadow)
        shadow->active(view->holdable() && view->visualisationMode() == VisualisationMode::GROUND);
}
