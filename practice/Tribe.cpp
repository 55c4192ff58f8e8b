#include "practice/Tribe.h"

#include "schema/Build.h"

namespace practice
{

using namespace zell::servermsg;
using zell::blessing::EBlessingType;

static std::vector<uint8_t> ToWire(const std::string& text) { return {text.begin(), text.end()}; }

static uint64_t Milliseconds()
{
    auto now = std::chrono::system_clock::now().time_since_epoch();
    return uint64_t(std::chrono::duration_cast<std::chrono::milliseconds>(now).count());
}

static void SetMedals(auto& message, const std::array<int, 3>& medals)
{
    message.survival_medals = medals[0];
    message.prosperity_medals = medals[1];
    message.culture_medals = medals[2];
}

Tribe::Tribe(const Catalogue& catalogue)
    : catalogue(catalogue), age(catalogue.nature.age), end(Milliseconds() + 30 * 86'400'000ull)
{
}

template <typename Record>
void Tribe::Tell(Id to, const Record& record)
{
    news.emplace_back(to, schema::ServerMessage(record));
}

// --- Coming and going

void Tribe::Welcome(const Thing& newcomer)
{
    Id id = newcomer.id;
    Member& member = members[id];
    bool first = member.number == 0;
    member.number = first ? int(members.size()) : member.number;
    member.present = true;

    TellProfile(id);
    TellRewards(id);
    TellBlessings(id, EBlessingType::tribe);
    TellBlessings(id, EBlessingType::player);

    Tell(id, zell::tech::TechAgeUpdate(age));
    zell::tech::TechNodesCompleteT complete;
    for (auto& node : catalogue.technology.definitions)
        if (node->age == age && learnt[node->id] >= node->cost_survival)
            complete.ids.push_back(node->id);
    Tell(id, complete);

    if (first && !catalogue.missions.definitions.empty())
        TakeOnMission(newcomer, catalogue.missions.definitions[0]->name);
    AssignedMissionsT assigned;
    for (auto& [number, mission] : missions)
    {
        TellMission(id, number, nullptr, CarrierAction::none);
        if (mission.carriers.contains(id))
            assigned.mission_ids.push_back(number);
    }
    Tell(id, assigned);

    for (auto& [other, known] : members)
    {
        groupchat::OwnerUpdatedT owner;
        owner.owner_id = owner.account_id = known.number;
        owner.player_id = other;
        owner.state = newcomer.type->name;
        owner.first_name = ToWire(newcomer.person->firstName);
        owner.role = EPlayerRole::member;
        owner.account_name = ToWire("Player " + std::to_string(known.number));
        Tell(other == id ? 0 : id, owner);
    }
    TellPresent();
    if (first && members.size() > 1)
        Notice(0, "newcomer");
}

VillageT Tribe::Describe() const
{
    VillageT village;
    village.id = 1;
    village.name = ToWire("Practice");
    village.time_until_millis = end;
    village.spawn_marker = home;
    return village;
}

void Tribe::Leave(Id character)
{
    members[character].present = false;
    TellPresent();
}

void Tribe::TellPresent()
{
    groupchat::MembersUpdatedT present;
    for (auto& [id, member] : members)
        if (member.present)
            present.live_owner_ids.push_back(member.number);
    Tell(0, present);
}

schema::Bytes Tribe::LookBack(Id character)
{
    Member& member = members[character];
    LifeStatisticsT life;
    SetMedals(life, member.medals);
    auto list = [](auto& counts, auto& items)
    {
        for (auto& [name, count] : counts)
        {
            items.push_back(std::make_unique<ObjectAndCountT>());
            items.back()->name = name;
            items.back()->count = count;
        }
    };
    list(member.foods, life.foods);
    list(member.creations, life.creations);
    return schema::ServerMessage(life);
}

void Tribe::TellProfile(Id to)
{
    const Member& member = members[to];
    PlayerProfileT profile;
    profile.account_id = member.number;
    profile.role = EPlayerRole::member;
    profile.life_played = 1;
    profile.soul_points = member.soulPoints;
    SetMedals(profile, member.medals);
    Tell(to, profile);
}

bool Tribe::Pay(Id character, int soulPoints)
{
    Member& member = members[character];
    if (member.soulPoints < soulPoints)
        return false;
    member.soulPoints -= soulPoints;
    TellProfile(character);
    return true;
}

// --- Chat, notices and food

void Tribe::Notice(Id to, const std::string& notice, const std::string& thing)
{
    auto known = catalogue.nature.notices.find(notice);
    NotificationT message;
    message.format = ToWire(known == catalogue.nature.notices.end() ? notice : known->second);
    message.args.push_back(std::make_unique<GenericArgumentT>());
    message.args[0]->type = "ObjectLocalizer";
    message.args[0]->value = ToWire(thing);
    message.min_secs = 3;
    message.max_secs = 8;
    message.sound = ToWire("new_missions_clip");
    Tell(to, message);
}

void Tribe::Say(const Thing& speaker, const std::string& text)
{
    groupchat::RecordAddedT line;
    line.owner_id = members[speaker.id].number;
    line.said_text = ToWire(text);
    Tell(0, line);
}

void Tribe::Eat(Id eater, const Type& food)
{
    if (members[eater].foods[food.name]++ > 0)
        return;
    FoodCollectionsT collection;
    collection.incremental = true;
    collection.foods = {food.name};
    Tell(eater, collection);
}

// --- Missions

void Tribe::TellMission(Id to, int id, const Thing* carrier, CarrierAction action, bool accomplished)
{
    const Mission& mission = missions.at(id);
    zell::mission::MissionUpdateT update;
    update.id = id;
    update.name = mission.definition->name;
    update.counts = mission.counts;
    update.num_carriers = int(mission.carriers.size());
    update.accomplished = accomplished;
    if (carrier)
    {
        update.last_carrier_id = carrier->id;
        update.last_carrier_first_name = carrier->person->firstName;
        update.last_carrier_last_name = carrier->person->lastName;
        update.last_carrier_action = action;
    }
    Tell(to, update);
}

Tribe::Error Tribe::TakeOnMission(const Thing& carrier, const std::string& name)
{
    auto running = std::find_if(
        missions.begin(), missions.end(), [&](auto& entry) { return entry.second.definition->name == name; });
    if (running != missions.end())
    {
        running->second.carriers.insert(carrier.id);
        TellMission(0, running->first, &carrier, CarrierAction::join);
        return Error::none;
    }
    for (auto& definition : catalogue.missions.definitions)
        if (definition->name == name)
        {
            missions[++lastMission] = {definition.get(), std::vector<int>(definition->goal.size()), {carrier.id}};
            TellMission(0, lastMission, &carrier, CarrierAction::create);
            return Error::none;
        }
    return Error::general_error;
}

Tribe::Error Tribe::AbandonMission(const Thing& carrier, int id)
{
    auto found = missions.find(id);
    if (found == missions.end() || !found->second.carriers.erase(carrier.id))
        return Error::general_error;
    TellMission(0, id, &carrier, CarrierAction::leave);
    return Error::none;
}

void Tribe::Make(const Thing& maker, const Type& type, int count)
{
    members[maker.id].creations[type.name] += count;
    Learn(maker.id, 5);
    if (known.insert(type.name).second)
        Notice(0, "first", type.name);

    std::vector<int> done;
    for (auto& [id, mission] : missions)
    {
        if (!mission.carriers.contains(maker.id))
            continue;
        bool helped = false, complete = true;
        for (size_t i = 0; i < mission.counts.size(); i++)
        {
            auto& goal = *mission.definition->goal[i];
            if (mission.counts[i] < goal.count && catalogue.Matches(type, goal.target))
            {
                mission.counts[i] = std::min(mission.counts[i] + count, goal.count);
                helped = true;
            }
            complete = complete && mission.counts[i] >= goal.count;
        }
        if (helped)
            TellMission(0, id, &maker, CarrierAction::perform, complete);
        if (helped && complete)
            done.push_back(id);
    }
    for (int id : done)
    {
        Mission mission = missions.extract(id).mapped();
        for (Id carrier : mission.carriers)
        {
            auto& medals = members[carrier].medals;
            medals[0] += mission.definition->reward_survival;
            medals[1] += mission.definition->reward_prosperity;
            medals[2] += mission.definition->reward_culture;
            TellProfile(carrier);
        }
    }
}

// --- Technology

Tribe::Error Tribe::SelectTechnology(Id character, const zell::tech::TechNodeSelection& selection)
{
    zell::tech::TechNodeSelectionT choice;
    selection.UnPackTo(&choice);
    if (choice.age != age)
        return Error::no_knowledge;
    members[character].technology = choice.id;
    choice.player_id = character;
    Tell(0, choice);
    return Error::none;
}

// Whoever makes something learns for what it has chosen. Only the first of the three costs counts here.
void Tribe::Learn(Id maker, int amount)
{
    bool allKnown = true;
    for (auto& node : catalogue.technology.definitions)
    {
        if (node->age != age)
            continue;
        int& progress = learnt[node->id];
        int cost = std::max(node->cost_survival, 1);
        if (node->id == members[maker].technology && progress < cost)
        {
            progress += amount;
            zell::tech::TechNodeUpdateT update;
            update.id = node->id;
            update.progress_survival = std::min(progress, cost);
            update.progress_prosperity = node->cost_prosperity * update.progress_survival / cost;
            update.progress_culture = node->cost_culture * update.progress_survival / cost;
            Tell(0, update);
            if (progress >= cost)
            {
                zell::tech::TechNodesCompleteT complete;
                complete.ids = {node->id};
                Tell(0, complete);
            }
        }
        allKnown = allKnown && progress >= cost;
    }
    if (!allKnown || age == zell::objdef::ETechAge::MAX)
        return;
    age = zell::objdef::ETechAge(int(age) + 1);
    learnt.clear();
    Tell(0, zell::tech::TechAgeUpdate(age));
}

// --- Blessings and rewards

void Tribe::TellBlessings(Id to, EBlessingType type)
{
    zell::blessing::BlessableUpdateT update;
    update.type = type;
    for (auto& blessing : catalogue.blessings.definitions)
        if (blessing->type == type && blessing->soul_point_cost >= 0)
            update.options.push_back(blessing->id);
    update.activated = type == EBlessingType::tribe ? blessings : members[to].blessings;
    Tell(to, update);
}

Tribe::Error Tribe::RequestBlessing(Id character, int id)
{
    auto& definitions = catalogue.blessings.definitions;
    auto found = std::find_if(definitions.begin(), definitions.end(), [&](auto& each) { return each->id == id; });
    if (found == definitions.end() || (*found)->soul_point_cost < 0)
        return Error::general_error;
    if (!Pay(character, (*found)->soul_point_cost))
        return Error::insufficient_sp;

    bool forAll = (*found)->type == EBlessingType::tribe;
    auto& active = forAll ? blessings : members[character].blessings;
    std::erase_if(active, [&](auto& each) { return each.def_id() == id; });
    uint64_t seconds = (*found)->last_for_one_life ? 3600 : uint64_t((*found)->duration_secs);
    active.emplace_back(id, false, Milliseconds() + 1000 * seconds);
    TellBlessings(forAll ? 0 : character, (*found)->type);
    return Error::none;
}

static constexpr std::array rewardAges = {20, 30, 40, 50};

void Tribe::TellRewards(Id to)
{
    AgeRewardsT rewards;
    for (int i = 0; i < int(rewardAges.size()); i++)
        rewards.base_rewards.emplace_back(rewardAges[size_t(i)], 5 * (i + 1), i < members[to].rewards);
    rewards.boosters.emplace_back(5);
    Tell(to, rewards);
}

Tribe::Error Tribe::ClaimReward(const Thing& claimer)
{
    Member& member = members[claimer.id];
    if (member.rewards == int(rewardAges.size()) || claimer.person->age < rewardAges[size_t(member.rewards)])
        return Error::not_enough_time;
    member.soulPoints += 5 * ++member.rewards;
    TellRewards(claimer.id);
    TellProfile(claimer.id);
    return Error::none;
}

} // namespace practice
