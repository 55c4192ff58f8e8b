#include "practice/Tribe.h"

#include "schema/Build.h"

namespace practice
{

using namespace zell::servermsg;
using zell::blessing::BlessingObj;
using zell::blessing::EBlessingType;

static constexpr uint64_t endOfLife = std::numeric_limits<uint64_t>::max(); // until then a blessing can last

static std::vector<uint8_t> ToWire(const std::string& text) { return {text.begin(), text.end()}; }

static uint64_t Milliseconds()
{
    auto now = std::chrono::system_clock::now().time_since_epoch();
    return uint64_t(std::chrono::duration_cast<std::chrono::milliseconds>(now).count());
}

static void SetMedals(auto& message, const Data::GeneralCurrency& medals)
{
    message.survival_medals = medals.survival;
    message.prosperity_medals = medals.prosperity;
    message.culture_medals = medals.culture;
}

Tribe::Tribe(const Catalogue& catalogue, Accounts& accounts)
    : catalogue(catalogue), accounts(accounts), age(catalogue.nature.age), end(Milliseconds() + 30 * 86'400'000ull)
{
}

template <typename Record>
void Tribe::Tell(Id to, const Record& record)
{
    news.emplace_back(to, schema::ServerMessage(record));
}

// --- Coming and going

void Tribe::Welcome(const Thing& newcomer, const Accounts::Player& player)
{
    Id id = newcomer.id;
    bool first = !members.contains(id);
    members[id].account = player;
    members[id].present = true;
    if (first)
        accounts.BeginLife(player);

    TellProfile(id);
    TellRewards(id);
    TellBlessings(id, EBlessingType::tribe);
    TellBlessings(id, EBlessingType::player);

    Tell(id, zell::tech::TechAgeUpdate(age));
    zell::tech::TechNodesCompleteT complete;
    for (auto& node : catalogue.technology.definitions)
        if (node->age == age && IsLearnt(*node))
            complete.ids.push_back(node->id);
    Tell(id, complete);
    TellTechnology(id);

    const auto& toDo = catalogue.missions.definitions;
    if (first && !toDo.empty())
        TakeOnMission(newcomer, toDo[0]->name);
    else if (!std::exchange(members[id].part, "").empty()) // the next part of the tutorial has another
        TakeOnMission(newcomer, toDo[size_t(lastMission) % toDo.size()]->name);
    AssignedMissionsT assigned;
    for (auto& [number, mission] : missions)
    {
        TellMission(id, number, nullptr, CarrierAction::none);
        if (mission.carriers.contains(id))
            assigned.mission_ids.push_back(number);
    }
    Tell(id, assigned);

    groupchat::OwnerUpdatedT& speaker = members[id].speaker;
    if (first)
        speaker.owner_id = int(members.size());
    speaker.player_id = id;
    speaker.state = newcomer.type->name;
    for (auto& [other, known] : members)
        if (other != id)
            TellSpeaker(id, known);
    Rename(newcomer);
    TellPresent();
    for (auto& [other, member] : members)
        if (member.present && !member.technology.empty())
            TellSelection(id, other);
    if (first && members.size() > 1)
        Notice(0, "newcomer");
}

void Tribe::TellSpeaker(Id to, const Member& member)
{
    groupchat::OwnerUpdatedT speaker = member.speaker;
    speaker.account_id = member.account.account;
    speaker.account_name = ToWire(member.account.name);
    speaker.role = zell::servermsg::EPlayerRole(member.account.role);
    speaker.muted = member.muted;
    Tell(to, speaker);
}

void Tribe::Rename(const Thing& person)
{
    auto found = members.find(person.id);
    if (found == members.end()) // a child of the island
        return;
    found->second.speaker.first_name = ToWire(person.person->firstName);
    found->second.speaker.last_name = ToWire(person.person->lastName);
    TellSpeaker(0, found->second);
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
            present.live_owner_ids.push_back(member.speaker.owner_id);
    Tell(0, present);
}

void Tribe::Promote(Id character, ::EPlayerRole role)
{
    if (std::exchange(members[character].account.role, role) == role)
        return;
    TellProfile(character);
    TellSpeaker(0, members[character]);
}

void Tribe::EndLife(const Thing& dead)
{
    auto found = members.find(dead.id);
    if (found == members.end())
        return;
    const Member& member = found->second;
    Accounts::Life life{.walkSteps = dead.person->steps[0],
        .dashSteps = dead.person->steps[1],
        .stamina = dead.person->staminaUsed,
        .medals = member.medals,
        .creations = {member.creations.begin(), member.creations.end()},
        .skills = SkillsOf(member)};
    for (auto& quest : member.account.quests)
        life.quests.emplace_back(quest.name, Progress(member, dead, quest.name));
    accounts.EndLife(member.account, life);
}

schema::Bytes Tribe::LookBack(const Thing& dead)
{
    const Member& member = members[dead.id];
    LifeStatisticsT life;
    life.walk_steps = dead.person->steps[0];
    life.dash_steps = dead.person->steps[1];
    life.stamina = dead.person->staminaUsed;
    SetMedals(life, member.medals);
    for (auto& [skill, gained] : member.experience)
        life.skills.emplace_back(skill, LevelOf(gained), gained);
    for (auto& quest : member.account.quests)
    {
        auto& shown = *life.daily_quests.emplace_back(std::make_unique<DailyQuestT>());
        shown.name = quest.name;
        shown.goal_value = quest.goal;
        shown.curr_value = quest.progress;
        shown.delta_value = Progress(member, dead, quest.name);
        shown.sp_rewards = quest.soulPoints;
    }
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
    const Accounts::Player& account = member.account;
    PlayerProfileT profile;
    profile.account_id = account.account;
    profile.role = zell::servermsg::EPlayerRole(account.role);
    profile.life_played = account.lives + 1;
    profile.soul_points = account.soulPoints;
    profile.karma = account.karma;
    profile.muted = member.muted;
    profile.unmute_time = -1;
    SetMedals(profile, account.medals);
    for (auto& skill : SkillsOf(member))
        profile.skills.emplace_back(zell::objdef::ESkillType(skill.type), skill.level, skill.experience);
    Tell(to, profile);
}

// --- Skills

int Tribe::LevelOf(int experience) const
{
    auto& levels = catalogue.skills.experience_levels;
    return int(std::upper_bound(levels.begin(), levels.end(), experience) - levels.begin()) - 1;
}

std::vector<Accounts::Skill> Tribe::SkillsOf(const Member& member) const
{
    auto experience = member.experience;
    for (auto& skill : member.account.skills)
        experience[zell::objdef::ESkillType(skill.type)] += skill.experience;
    std::vector<Accounts::Skill> skills;
    for (auto& [type, points] : experience)
        skills.push_back({int(type), LevelOf(points), points});
    return skills;
}

// Whoever works learns from it, and more from hard work. So does the tribe.
void Tribe::Train(const Thing& worker, const Recipe& recipe)
{
    if (recipe.skill == zell::objdef::ESkillType::none)
        return;
    members[worker.id].experience[recipe.skill] += int(2 * recipe.cost);
    Learn(worker.id, 5);
    TellProfile(worker.id);
}

// In this life: years, experience in a skill, or a part of the tutorial.
int Tribe::Progress(const Member& member, const Thing& self, const std::string& quest)
{
    if (quest == member.part)
        return 1;
    if (quest == "years_lived")
        return int(self.person->age) - 14;
    for (auto& [skill, experience] : member.experience)
        if (zell::objdef::EnumNameESkillType(skill) == quest)
            return experience;
    return 0;
}

bool Tribe::Pay(Id character, int soulPoints)
{
    Accounts::Player& account = members[character].account;
    if (account.soulPoints < soulPoints || !accounts.Pay(account, soulPoints))
        return false;
    account.soulPoints -= soulPoints;
    TellProfile(character);
    return true;
}

// --- Chat, notices and food

void Tribe::Adopt(Id parent, const Thing& child)
{
    using zell::objdef::ERelationship;
    PlayerRelationshipsT family;
    family.players.emplace_back(child.id, child.type->name == "man" ? ERelationship::son : ERelationship::daughter);
    Tell(parent, family);
}

void Tribe::Mute(Id character)
{
    bool& muted = members[character].muted;
    muted = !muted;
    TellProfile(character);
    TellSpeaker(0, members[character]);
}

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
    line.owner_id = members[speaker.id].speaker.owner_id;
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
        Reward(missions.extract(id).mapped());
}

void Tribe::Accomplish(const Thing& carrier)
{
    std::vector<int> done;
    for (auto& [id, mission] : missions)
        if (mission.carriers.contains(carrier.id))
        {
            for (size_t i = 0; i < mission.counts.size(); i++)
                mission.counts[i] = mission.definition->goal[i]->count;
            TellMission(0, id, &carrier, CarrierAction::perform, /*accomplished*/ true);
            done.push_back(id);
        }
    for (int id : done)
        Reward(missions.extract(id).mapped());
}

void Tribe::Reward(const Mission& mission)
{
    for (Id carrier : mission.carriers)
    {
        members[carrier].accomplished = true;
        for (auto* medals : {&members[carrier].medals, &members[carrier].account.medals})
        {
            medals->survival += mission.definition->reward_survival;
            medals->prosperity += mission.definition->reward_prosperity;
            medals->culture += mission.definition->reward_culture;
        }
        TellProfile(carrier);
    }
}

bool Tribe::FinishPart(const Thing& learner, const std::string& part)
{
    Member& member = members[learner.id];
    if (!part.starts_with("tutorial_") || !std::exchange(member.accomplished, false))
        return false;
    member.part = part;
    if (int reward = accounts.FinishPart(member.account, part))
        member.account.quests.push_back({part, 1, 0, reward});
    BeginnerPartCompleteT complete;
    complete.part = part;
    Tell(learner.id, complete);
    return true;
}

// --- Technology

Tribe::Error Tribe::SelectTechnology(Id character, const zell::tech::TechNodeSelection& selection)
{
    zell::tech::TechNodeSelectionT choice;
    selection.UnPackTo(&choice);
    if (choice.age != age)
        return Error::no_knowledge;
    members[character].technology = choice.id;
    TellSelection(0, character);
    return Error::none;
}

void Tribe::TellSelection(Id to, Id character)
{
    zell::tech::TechNodeSelectionT choice;
    choice.age = age;
    choice.id = members[character].technology;
    choice.player_id = character;
    Tell(to, choice);
}

// A node is learnt as a whole; what it costs in each kind of merit grows evenly.
static int CostOf(const zell::tech::TechNodeDefT& node)
{
    return std::max({node.cost_survival, node.cost_prosperity, node.cost_culture, 1});
}

bool Tribe::IsLearnt(const zell::tech::TechNodeDefT& node) const
{
    auto found = learnt.find(node.id);
    return found != learnt.end() && found->second >= CostOf(node);
}

// What can be worked on now: all that it builds on is learnt.
std::vector<const zell::tech::TechNodeDefT*> Tribe::OpenTechnology() const
{
    std::vector<const zell::tech::TechNodeDefT*> open;
    auto isMissing = [&](const std::string& parent)
    {
        return std::ranges::any_of(catalogue.technology.definitions,
            [&](auto& node) { return node->age == age && node->id == parent && !IsLearnt(*node); });
    };
    for (auto& node : catalogue.technology.definitions)
        if (node->age == age && !IsLearnt(*node) && std::ranges::none_of(node->parents, isMissing))
            open.push_back(node.get());
    return open;
}

void Tribe::TellTechnology(Id to)
{
    for (const auto* node : OpenTechnology())
    {
        const int cost = CostOf(*node), progress = learnt[node->id];
        zell::tech::TechNodeUpdateT update;
        update.id = node->id;
        update.progress_survival = node->cost_survival * progress / cost;
        update.progress_prosperity = node->cost_prosperity * progress / cost;
        update.progress_culture = node->cost_culture * progress / cost;
        Tell(to, update);
    }
}

// Work helps what the worker has chosen.
void Tribe::Learn(Id maker, int amount)
{
    auto open = OpenTechnology();
    auto chosen = std::ranges::find(open, members[maker].technology, &zell::tech::TechNodeDefT::id);
    if (chosen == open.end())
        return;
    learnt[(*chosen)->id] += std::min(amount, CostOf(**chosen));
    if (IsLearnt(**chosen))
    {
        zell::tech::TechNodesCompleteT complete;
        complete.ids = {(*chosen)->id};
        Tell(0, complete);
    }
    if (OpenTechnology().empty() && age != zell::objdef::ETechAge::MAX)
    {
        age = zell::objdef::ETechAge(int(age) + 1);
        learnt.clear();
        for (auto& [id, member] : members)
            member.technology.clear();
        Tell(0, zell::tech::TechAgeUpdate(age));
    }
    TellTechnology(0);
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
    auto running = std::ranges::find(active, id, &BlessingObj::def_id);
    uint64_t from = Milliseconds();
    if (running != active.end()) // goes on for longer
    {
        from = running->dur_millis();
        active.erase(running);
    }
    const uint64_t milliseconds = 1000 * uint64_t((*found)->duration_secs);
    active.emplace_back(id, false, (*found)->last_for_one_life ? endOfLife : from + milliseconds);
    if (forAll)
        end += 1000 * uint64_t((*found)->tribe_life_extension_secs);
    TellBlessings(forAll ? 0 : character, (*found)->type);
    return Error::none;
}

// Whose list the change touches is told.
template <typename Change>
void Tribe::ChangeBlessings(const Change& change)
{
    if (change(blessings))
        TellBlessings(0, EBlessingType::tribe);
    for (auto& [id, member] : members)
        if (change(member.blessings))
            TellBlessings(id, EBlessingType::player);
}

void Tribe::EndBlessings()
{
    ChangeBlessings([now = Milliseconds()](auto& active)
        { return std::erase_if(active, [&](auto& each) { return each.dur_millis() <= now; }) > 0; });
}

void Tribe::HastenBlessings(int seconds)
{
    ChangeBlessings(
        [&](auto& active)
        {
            for (BlessingObj& each : active)
                if (each.dur_millis() != endOfLife)
                    each = BlessingObj(each.def_id(), each.paused(), each.dur_millis() - 1000 * uint64_t(seconds));
            return !active.empty();
        });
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
    Pay(claimer.id, -5 * ++member.rewards);
    TellRewards(claimer.id);
    return Error::none;
}

} // namespace practice
