/*
 * Keeps the blessing definitions and the current blessings of tribe and player as the server's
 * messages report them, and answers queries from that state. Definitions have to arrive before the
 * updates that name them, since an update resolves its ids at once. Each update replaces the
 * options and blessings of one side, tribe or player, and then raises that side's two events.
 */
#include "client/session/services/BlessingService.h"

#include "engine/base/Log.h"
#include "engine/time/Timeline.h"

namespace Game::Services
{

using namespace Protocol::Changes;
using namespace Blessing;
using Data::Actions::SkillType;

BlessingService::BlessingService(MessageBroker& broker)
{
    subscriptions =
        broker.Subscribe(this, &BlessingService::OnRecvBlessingDefs, &BlessingService::OnRecvBlessableUpdate);
}

template <typename Map, typename Key>
static IBlessingService::Definition Find(const Map& definitions, const Key& key)
{
    auto found = definitions.find(key);
    return found == definitions.end() ? nullptr : found->second;
}

IBlessingService::Definition BlessingService::GetDefinition(const std::string& name) const
{
    return Find(nameToDefMap, name);
}
IBlessingService::Definition BlessingService::GetDefinition(int id) const { return Find(idToDefMap, id); }

bool BlessingService::IsBlessingActive(const BlessingDef& def) const
{
    // Any type but Player is looked up among the tribe's, just as OnRecvBlessableUpdate files
    // them.
    const Blessings& active = def.type == BlessingType::Player ? playerBlessings : tribeBlessings;
    // Compares ids rather than pointers, since a blessing may still hold a definition from before
    // the maps were refilled.
    return std::any_of(active.begin(), active.end(),
        [&](const BlessingObj& blessing) { return !blessing.paused && blessing.def->id == def.id; });
}

bool BlessingService::IsSkillBoosting(const BlessingDef& def, SkillType skillType)
{
    return def.effect == BlessingEffect::BoostAllSkills ||
           (def.effect == BlessingEffect::BoostOneSkill && def.skill == skillType);
}

int BlessingService::GetSkillLevelBoost(SkillType skill) const
{
    float levels = 0;
    for (const Blessings* active : {&tribeBlessings, &playerBlessings})
        for (const BlessingObj& blessing : *active)
            if (!blessing.paused && IsSkillBoosting(*blessing.def, skill))
                levels += blessing.def->value;
    // Rounds the sum, not each value: two boosts of 0.6 make 1.2 and so 1 level, where rounding
    // each would give 2.
    return int(std::nearbyint(levels));
}

void BlessingService::OnRecvBlessingDefs(const MessagePayload<BlessingDefinitions>& message)
{
    // Options and blessings already listed keep their old definitions alive through their shared
    // pointers.
    nameToDefMap.clear();
    idToDefMap.clear();
    for (const BlessingDef& definition : message.What)
        nameToDefMap[definition.name] = idToDefMap[definition.id] = std::make_shared<BlessingDef>(definition);
}

void BlessingService::OnRecvBlessableUpdate(const MessagePayload<BlessableUpdate>& message)
{
    if (message.What.type == BlessingType::Player)
    {
        // Both lists are replaced before either event, so a listener to the options can already
        // query the new blessings.
        Update(playerOptions, playerBlessings, message.What);
        onPlayerOptionsChanged(playerOptions);
        onPlayerBlessingsChanged(playerBlessings);
    }
    else
    {
        Update(tribeOptions, tribeBlessings, message.What);
        onTribeOptionsChanged(tribeOptions);
        onTribeBlessingsChanged(tribeBlessings);
    }
}

void BlessingService::Update(Options& options, Blessings& blessings, const BlessableUpdate& update) const
{
    auto find = [&](int id)
    {
        Definition definition = GetDefinition(id);
        // An unknown id is logged and left out; the rest of the update still applies.
        if (!definition)
            engine::Log::Error("cannot find blessing def for id {}", id);
        return definition;
    };
    options.clear();
    for (int id : update.options)
        if (Definition definition = find(id))
            options.push_back(definition);
    blessings.clear();
    for (const auto& active : update.activated)
        if (Definition definition = find(active.defId))
            blessings.emplace_back(
                definition, active.paused, active.durMillis, engine::Timeline::Current().clock.utc());
}

} // namespace Game::Services
