/*
 * Answers requests for pictures, at once when the picture is known and otherwise through a queue.
 * Get puts the key into waiting and the receiver under that key; OnFrame takes up one key at a
 * time, finds or photographs the picture and tells the receivers. Finished pictures are shared by
 * all creators through made(), while the queue and the receivers belong to each creator.
 */
#include "client/objects/thumbnails/ThumbnailCreator.h"

#include "client/core/text/StringManager.h"
#include "client/objects/parts/ObjectPicture.h"
#include "client/objects/people/PlayerHairSpecializer.h"
#include "client/objects/registry/ObjectManager.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/SpriteRenderer.h"

static const Thumbnail none;

ThumbnailCreator::Name::Name(std::string fullName)
{
    // "chair.broken~3" gives type chair, state broken and hair 3. "chair.default" becomes the same
    // as "chair", so the two share one picture.
    if (size_t mark = fullName.find('~'); mark != fullName.npos)
    {
        hair = engine::ParseInt(fullName.substr(mark + 1));
        fullName.resize(mark);
    }
    size_t point = fullName.find('.');
    type = fullName.substr(0, point);
    if (point != fullName.npos)
        state = fullName.substr(point + 1);
    if (state == "default")
        state.clear();
}

engine::WindowBound<ThumbnailCreator::Made>& ThumbnailCreator::made()
{
    static engine::WindowBound<Made> made;
    // Created on demand, so the first use after ClearCache starts with an empty store.
    if (!made)
        made = std::make_unique<Made>();
    return made;
}

void ThumbnailCreator::OnDisable()
{
    // Another creator may have been enabled in the meantime, and its claim must stay.
    if (current == this)
        current = nullptr;
}

// Where no session is running, the packaged definitions tell what there is.
void ThumbnailCreator::OnStart() { ObjectManager::PreloadObjectTemplates(); }

engine::Connection ThumbnailCreator::Get(uint32_t fullNameId, const engine::Living& who, Receiver receiver)
{
    Name name(Data::StringManager::GetString(fullNameId));
    std::string key = name.key();
    if (const Thumbnail* known = key.empty() ? &none : FindReady(name))
    {
        // The receiver runs before Get returns, and the connection returned is empty.
        receiver(*known);
        return {};
    }
    // A key is queued once, however many ask for it.
    if (std::ranges::find(waiting, key) == waiting.end())
        waiting.push_back(key);
    return receivers[key].Add(
        [life = who.Share(), receiver = std::move(receiver)](const Thumbnail& picture)
        {
            if (life->alive)
                receiver(picture);
        });
}

const Thumbnail* ThumbnailCreator::FindReady(const Name& name)
{
    auto& known = made()->thumbnails;
    auto found = known.find(name.key());
    // Hair is put on only in Take, so a name with hair never uses the packaged picture. Without
    // hair full() equals the key.
    if (found == known.end() && !name.hair && ObjectManager::preloadTemplatesComplete())
        if (auto packaged = FindPackaged(name))
            found = known.emplace(name.full(), *packaged).first;
    return found == known.end() ? nullptr : &found->second;
}

// Those whose template shows nothing but the picture with their name.
std::optional<Thumbnail> ThumbnailCreator::FindPackaged(const Name& name)
{
    const engine::SceneObject* shown = ObjectTemplates::Current().GetPreview(name.type);
    if (!shown)
        return std::nullopt;
    int parts = 0;
    const ObjectPicture* picture = nullptr;
    shown->ForEach<engine::Renderer>(engine::Inactive::Leave,
        [&](engine::Renderer& part)
        {
            parts++;
            auto* sprite = engine::SceneObject::Cast<engine::SpriteRenderer>(&part);
            // A thumbnail carries no colour, so the tint of a sprite that isn't white would be
            // lost. Each part overwrites picture, but more than one part is turned down below
            // anyway.
            picture = sprite && sprite->color() == engine::Color::white ? part.object().Get<ObjectPicture>() : nullptr;
        });
    if (parts != 1 || !picture || picture->onlyWorn)
        return std::nullopt;
    const engine::Sprite& sprite = picture->OnGround(name.full());
    return Thumbnail{sprite, sprite ? sprite.size() / 2.f : engine::Vector2(0)};
}

void ThumbnailCreator::OnFrame()
{
    if (waiting.empty() || !ObjectManager::preloadTemplatesComplete() || !engine::Graphics::context())
        return;
    std::string key = std::move(waiting.front());
    waiting.pop_front();
    // Taken out of the map before the receivers run, so that one who asks for more from within its
    // call doesn't touch the event being sent.
    auto asked = receivers.extract(key);
    if (asked.empty() || asked.mapped().count() == 0) // who wanted to see it has gone
        return;
    Name name(key);
    // Looked up once more: the templates may have finished loading since the request, which opens
    // up the packaged pictures.
    const Thumbnail* known = FindReady(name);
    if (!known)
        known = Take(name);
    // A failure is not stored, so a later request tries again.
    asked.mapped()(known ? *known : none);
}

const Thumbnail* ThumbnailCreator::Take(const Name& name)
{
    InstancedObject* thing = stage->Build(name.type, name.state);
    if (!thing)
        return nullptr;
    if (name.hair)
        thing->object().ForEach<PlayerHairSpecializer>(
            engine::Inactive::Include, [&](PlayerHairSpecializer& looks) { looks.SetHair(*name.hair); });
    // The thing is destroyed in here. The pointer stays good when more pictures are added, but not
    // after ClearCache.
    return &made()->thumbnails.emplace(name.key(), stage->Take(*thing, made()->pages)).first->second;
}
