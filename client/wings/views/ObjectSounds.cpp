/*
 * Plays the sounds of the views below this object through one shared source, which moves to the
 * tile of each event. OnStart subscribes to four events of each view found at that time, inactive
 * ones included, and all of them end in UniquePlayAtPos.
 */
#include "client/wings/views/ObjectSounds.h"

#include "client/objects/ObjectUtils.h"
#include "client/objects/animation/RandomBetween.h"

void ObjectSounds::OnStart()
{
    object().ForEach<DeprecatedObjectController>(engine::Inactive::Include, [this](auto& view) { Follow(view); });
}

void ObjectSounds::Follow(DeprecatedObjectController& view)
{
    using View = DeprecatedObjectController;
    // The sound is kept as a member pointer and read when the event fires, so a view whose sound
    // has changed since plays the new one.
    for (auto [event, sounds] :
        {std::pair(&View::justCreatedEvent, &View::creationSound), {&View::justUsedEvent, &View::usingSound},
            {&View::justAteEvent, &View::eatingSound}, {&View::aboutToDecayEvent, &View::decaySound}})
        Listen(view.*event,
            [this, sounds](View& changed, TilePosition tile) { UniquePlayAtPos(tile, (changed.*sounds).get()); });
}

void ObjectSounds::UniquePlayAtPos(TilePosition place, const SoundUsageData* sounds)
{
    if (std::exchange(heardAt, clock().time()) != clock().time())
        heard.clear();
    if (!sounds || sounds->variants.empty() || std::ranges::find(heard, place) != heard.end())
        return;
    const auto& variant = OneOf(sounds->variants);
    // A variant without a clip leaves before the tile is noted, so another sound can still be
    // heard there in this frame.
    if (!variant.clip)
        return;
    source->object().worldPosition(ObjectUtils::ToWorld(place));
    source->PlayOnce(variant.clip, variant.volume);
    heard.push_back(place);
}
