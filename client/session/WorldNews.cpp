/*
 * Routes the broker's world messages to their receivers and turns some into events for listeners.
 * Object updates and removals pass through WorldChanges, while terrain goes straight into the map.
 * A humanoid update takes a longer path: WorldChanges applies it and yields the character, then
 * PlayerManager hears of a changed suspension, of the update itself and of anything said. Simple
 * stats skip WorldChanges and reach only characters that PlayerManager already knows.
 */
#include "client/session/WorldNews.h"

#include "client/core/text/LanguageVariedText.h"
#include "client/core/text/Terms.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"

using namespace Protocol::Changes;
using Game::PlayerManager;

WorldNews::WorldNews(MessageBroker& broker, WorldMap& map) : map(map), changes(map)
{
    // The connections are the last member, so they are destroyed before the changes that the
    // handlers use.
    subscriptions = broker.Subscribe(this, &WorldNews::OnHumanoid, &WorldNews::OnHumanoidSimpleStats,
        &WorldNews::OnObjectRemoved, &WorldNews::OnGridChunkChanged, &WorldNews::OnObject<GenericObjectUpdate>,
        &WorldNews::OnObject<GenericContainerUpdate>, &WorldNews::OnObject<GenericHeatStationUpdate>,
        &WorldNews::OnObject<GenericFluidUpdate>, &WorldNews::OnObject<GenericHolderUpdate>,
        &WorldNews::OnObject<ObjectTeleporterUpdate>, &WorldNews::OnObject<ProgressiveCreationContextUpdate>,
        &WorldNews::OnObject<AnimalUpdate>, &WorldNews::OnObject<TribeAccessorUpdate>, &WorldNews::OnTerrain);
}

void WorldNews::OnObjectRemoved(const MessagePayload<ObjectRemoved>& message) { changes.Apply(message.What); }

void WorldNews::OnTerrain(const MessagePayload<TerrainUpdate>& message)
{
    const TerrainUpdate& update = message.What;
    bool changed = map.UpdateTerrainSamples(update.position, update.size, update.samples, update.sparseIndices);
    // Only a size of zero in both directions takes the chunk off the map's aware ones; otherwise
    // it is added when its samples really changed.
    if (update.size == glm::ivec2(0))
        map.RmvAwaredChunk(update.position);
    else if (changed)
        map.AddAwaredChunk(update.position);
}

// --- Characters

void WorldNews::OnHumanoid(const MessagePayload<HumanoidUpdate>& message)
{
    const HumanoidUpdate& update = message.What;
    // The old state must be read before Apply, which can alter the character. An unknown one
    // counts as not suspended, so somebody who first appears suspended is still announced, with
    // true.
    HumanoidController* known = PlayerManager::Current().FindPlayer(update.instanceId);
    bool wasSuspended = known && known->suspended();
    HumanoidController* character = changes.Apply(update, message.Context);
    if (!character)
        return;

    if (character->suspended() != wasSuspended)
        PlayerManager::Current().onSuspended(*character, !wasSuspended);
    PlayerManager::Current().HandleUpdate(update);
    Speak(*character, update);
}

void WorldNews::OnHumanoidSimpleStats(const MessagePayload<HumanoidSimpleStats>& message)
{
    HumanoidController* character = PlayerManager::Current().FindPlayer(message.What.instanceId);
    if (!character)
        return;
    character->UpdateSimpleStats(message.What);
    if (character->isSelfPlayer())
        PlayerManager::Current().HandleSelfUpdate(message.What);
}

// --- Speech

static std::pair<std::string, std::string> SplitAtLineBreak(const std::string& text)
{
    // Without a line break the whole text is the first part and the second is empty. Only the
    // first break splits: "a\nb\nc" gives "a" and "b\nc".
    size_t end = text.find('\n');
    return {text.substr(0, end), end == std::string::npos ? "" : text.substr(end + 1)};
}

// The server sends its own lines in all languages, or as terms to translate.
static std::pair<std::string, std::string> LinesOfServer(const std::string& saidText)
{
    // Text in several languages counts only if its first line has something in it. Otherwise the
    // raw text is split and each part looked up as a term, staying as it is when there is none.
    if (auto varied = LanguageVariedText::FromJson(saidText))
        if (auto lines = SplitAtLineBreak(varied->text()); !lines.first.empty())
            return lines;
    auto [first, rest] = SplitAtLineBreak(saidText);
    return {Terms::Current().Find(first).value_or(first), Terms::Current().Find(rest).value_or(rest)};
}

void WorldNews::Speak(HumanoidController& character, const HumanoidUpdate& update)
{
    // The own character's words are dropped here unless the server wrote them.
    bool isEcho = character.isSelfPlayer() && !update.saidTextFromServer;
    if (update.saidText.empty() || isEcho)
        return;
    auto say = [&](const std::string& text)
    {
        if (!text.empty())
            PlayerManager::Current().onSaid(character, text);
    };
    // What players type is passed on whole, neither split nor translated.
    if (!update.saidTextFromServer)
        return say(update.saidText);
    auto [first, rest] = LinesOfServer(update.saidText);
    say(first);
    say(rest);
}
