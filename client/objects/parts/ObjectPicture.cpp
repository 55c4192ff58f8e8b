/*
 * Chooses the sprite of a view and sets it on the object and on the further ones of its stack.
 * Initialize listens to the state, the mode and the stack count of the view, and each change leads
 * to Update, which asks Choose. That prefers the worn sprite while the thing is worn, then a
 * picture listed for the state, then what is found by name.
 */
#include "client/objects/parts/ObjectPicture.h"

#include "client/contracts/ICountable.h"
#include "client/objects/InstancedObject.h"
#include "client/objects/parts/RandomUtils.h"
#include "engine/base/Log.h"
#include "engine/draw/SpriteRenderer.h"

using engine::Sprite;

void ObjectPicture::StatePicture::Describe(engine::Fields& fields) { fields(NAMED(state, sprite)); }

void ObjectPicture::Describe(engine::Fields& fields)
{
    fields("show", states);
    fields(NAMED(worn, onlyWorn, more));
    fields.Optional(NAMED(shadow));
}

void ObjectPicture::Initialize(InstancedObject& root)
{
    view = &root;
    // A worn sprite that the template sets itself goes before the one found by name.
    if (std::string clothes = "person/clothes/" + root.name(); !worn && Sprite::Exists(clothes))
        worn = Sprite::Find(clothes);
    Listen(root.onStateChanged, [this](IObject&, const std::string&) { Update(); });
    Listen(root.onVisModeChanged, [this](InstancedObject&, VisualisationMode) { Update(); });
    if (auto* counted = root.As<ICountable>())
    {
        // Read before the first Update, which shows as many of the further objects as this count
        // asks for.
        stackCount = counted->GetCurrStackCount();
        Listen(counted->partStackVisibilityEvent, &ObjectPicture::OnStackCount);
    }
    Update();
}

// None when there are no pictures at all: nothing is drawn then.
static std::vector<Sprite> Search(const std::string& fullName)
{
    // For bush.ripe it looks for objects/bush_ripe, then for objects/bush. Variants are numbered
    // from 2 on, and the first gap ends them.
    std::string state = fullName;
    std::ranges::replace(state, '.', '_');
    for (const std::string& sprite : {"objects/" + state, "objects/" + fullName.substr(0, fullName.find('.'))})
        if (Sprite::Exists(sprite))
        {
            std::vector<Sprite> found{Sprite::Find(sprite)};
            while (Sprite::Exists(fmt::format("{}-{}", sprite, found.size() + 1)))
                found.push_back(Sprite::Find(fmt::format("{}-{}", sprite, found.size() + 1)));
            return found;
        }
    constexpr std::string_view bundle = "objects/unknown";
    // Even here the list holds one empty sprite, as Choose relies on a first element.
    if (!Sprite::Exists(bundle))
        return {Sprite()};
    engine::Log::Warning("There is no picture of '{}'", fullName);
    return {Sprite::Find(bundle)};
}

const std::vector<Sprite>& ObjectPicture::FindAll(const std::string& fullName)
{
    // Also keeps what wasn't found, so the warning comes once for a name. References to the values
    // of an unordered_map stay valid when others are added, so callers may hold them.
    static std::unordered_map<std::string, std::vector<Sprite>> known;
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
    const Sprite& usual = OnGround(view->fullName());
    const std::vector<Sprite>& variants = FindAll(view->fullName());
    // Variants are for the ground only. If the state has its own picture, which differs from the
    // first one found, that one stays.
    if (variants.size() == 1 || view->visualisationMode() != VisualisationMode::GROUND || usual != variants[0])
        return usual;
    TilePosition tile = view->gridPosition();
    // Of three variants, 0.5 chooses 1.5, cut to index 1. The random number must stay below 1, or
    // the index would pass the end.
    return variants[size_t(RandomUtils::uniformRand(tile.x, tile.y, 0.75f) * float(variants.size()))];
}

const Sprite& ObjectPicture::OnGround(const std::string& fullName) const
{
    for (const StatePicture& picture : states)
        if (picture.state == fullName)
            return picture.sprite;
    return Find(fullName);
}

void ObjectPicture::OnStackCount(int count)
{
    if (std::exchange(stackCount, count) != count)
        Update();
}

static void Show(const engine::SceneObject& object, const Sprite& sprite)
{
    if (auto* renderer = object.Get<engine::SpriteRenderer>())
        renderer->sprite(sprite);
}

void ObjectPicture::Update()
{
    const Sprite& sprite = Choose();
    Show(object(), sprite);
    for (size_t i = 0; i < more.size(); i++)
        if (more[i])
        {
            // The object itself is the first of the stack, so more[0] needs a count of 2 and
            // more[1] one of 3.
            more[i]->active(int(i) + 1 < stackCount);
            if (more[i]->active())
                Show(*more[i], sprite);
        }
    if (shadow)
        shadow->active(view->holdable() && view->visualisationMode() == VisualisationMode::GROUND);
}
