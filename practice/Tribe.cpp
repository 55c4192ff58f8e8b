/*
 * Keeps the people who play on the island and links their accounts with missions, technologies,
 * blessings and chat. Welcome registers a character and tells it all that is going on; later calls
 * change its Member and put messages into the news, to one person or with 0 to everybody. Work
 * flows through Train into skills and technology, and through Make and Gain into missions, whose
 * medals Reward gives out. EndLife passes the sums of a life to the accounts. Somebody who leaves
 * stays a member and is only no longer present.
 */
#include "practice/Tribe.h"

#include "engine/base/Text.h"
#include "schema/Build.h"

namespace practice
{

using namespace zell::servermsg;

static std::vector<uint8_t> ToWire(const std::string& text) { return {text.begin(), text.end()}; }

static void SetMedals(auto& message, const Data::GeneralCurrency& medals)
{
    message.survival_medals = medals.survival;
    message.prosperity_medals = medals.prosperity;
    message.culture_medals = medals.culture;
}

Tribe::Tribe(const Catalogue& catalogue, Accounts& accounts, const Clock& clock)
    : missions(catalogue, news, clock), blessings(catalogue, news, clock), catalogue(catalogue), accounts(accounts)
{
}

// --- Coming and going

// The first part of the tutorial has its guidepost instead.
static const std::map<std::string, std::string> missionOfPart{
    {"tutorial_basics", ""}, {"tutorial_fire", "first_fire"}, {"tutorial_family", "berry_baskets"}};

void Tribe::Welcome(const Thing& newcomer, const Accounts::Player& player, const std::string& joinToken)
{
    Id id = newcomer.id;
    // Asked before members[id] below, which creates the entry. Later it would never be the first
    // time.
    bool first = !members.contains(id);
    members[id].account = player;
    members[id].present = true;
    if (first)
    {
        accounts.BeginLife(player);
        // An earlier character of the same account leaves its blessings to this one.
        for (auto& [other, member] : members)
            if (other != id && member.account.account == player.account)
                blessings.Inherit(id, other);
    }

    TellProfile(id);
    TellRewards(id);
    blessings.TellAll(id);
    Technology& technology = TechnologyOf(id);
    technology.TellAll(id);
    // FinishPart has set part if this character has completed a part since it last came. Clearing
    // it here lets each completed part bring only one new mission.
    const bool nextPart = !std::exchange(members[id].part, "").empty();
    if (auto part = missionOfPart.find(joinToken); part == missionOfPart.end())
    {
        if (first)
            missions.TakeOnFirst(newcomer);
    }
    else if (first || nextPart)
        missions.TakeOn(newcomer, part->second);
    // After TakeOn, so that the list of the newcomer's own missions already has the new one.
    missions.TellAll(id);

    groupchat::OwnerUpdatedT& speaker = members[id].speaker;
    // A number in order of arrival, from 1, which the character keeps when it comes back. It has
    // to be set before Rename below tells it to everybody.
    if (first)
        speaker.owner_id = int(members.size());
    speaker.player_id = id;
    speaker.state = newcomer.type->name;
    speaker.hair_code = newcomer.person->hair;
    // Speakers are told before the chat, whose lines name them only by owner_id. The newcomer
    // itself is left out, as Rename tells everybody about it.
    for (auto& [other, known] : members)
        if (other != id)
            TellSpeaker(id, known);
    Rename(newcomer);
    TellPresent();
    for (const auto& line : chat)
        news.Tell(id, line);
    for (auto& [other, member] : members)
        if (member.present)
            technology.TellChoice(id, other);
    if (first && members.size() > 1)
        Notice(0, "newcomer");
}

void Tribe::TellSpeaker(Id to, const Member& member)
{
    // The stored speaker lacks what belongs to the account; it is filled in on a copy each time,
    // so role and muting are up to date.
    groupchat::OwnerUpdatedT speaker = member.speaker;
    speaker.account_id = member.account.account;
    speaker.account_name = ToWire(member.account.name);
    speaker.role = zell::servermsg::EPlayerRole(member.account.role);
    speaker.muted = member.muted;
    news.Tell(to, speaker);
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
    village.name = ToWire("练习部落");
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
    news.Tell(0, present);
}

void Tribe::Promote(Id character, ::EPlayerRole role)
{
    // Nothing is told if the role stays the same.
    if (std::exchange(members[character].account.role, role) == role)
        return;
    TellProfile(character);
    TellSpeaker(0, members[character]);
}

// The counterpart of BeginLife in Welcome. Takes the steps and the stamina from the body and the
// rest from the member; a dead person who isn't a member has no account to settle.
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
    blessings.Pause(dead.id);
}

// Only builds the message and leaves it to the caller to send. curr_value is what the account had
// of a quest, delta_value what this life has added.
schema::Bytes Tribe::LookBack(const Thing& dead)
{
    const Member& member = members[dead.id];
    LifeStatisticsT life;
    life.walk_steps = dead.person->steps[0];
    life.dash_steps = dead.person->steps[1];
    life.stamina = dead.person->staminaUsed;
    SetMedals(life, member.medals);
    life.wounds = dead.person->wounds;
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
        shown.basic = true; // a film doubles the reward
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
    news.Tell(to, profile);
}

// --- Skills

int Tribe::LevelOf(int experience) const
{
    auto& levels = catalogue.skills.experience_levels;
    // Counts the thresholds that have been reached, which have to be sorted, and subtracts one.
    // With thresholds of 0, 10 and 30, an experience of 10 has reached two of them and is level 1.
    return int(std::upper_bound(levels.begin(), levels.end(), experience) - levels.begin()) - 1;
}

std::vector<Accounts::Skill> Tribe::SkillsOf(const Member& member) const
{
    auto experience = member.experience;
    // The points of the account and of this life are added up, but the level isn't taken from the
    // sum. With a threshold of 10 for level 1, 8 old points of level 0 and 6 new ones show 14
    // points at level 0.
    for (auto& skill : member.account.skills)
        experience[zell::objdef::ESkillType(skill.type)] += skill.experience;
    std::vector<Accounts::Skill> skills;
    for (auto& [type, points] : experience)
        skills.push_back({int(type), 0, points});
    for (auto& skill : skills) // the level that the account has, or in this life a higher one
    {
        const auto gained = member.experience.find(zell::objdef::ESkillType(skill.type));
        const auto known = std::ranges::find(member.account.skills, skill.type, &Accounts::Skill::type);
        skill.level = std::max(gained == member.experience.end() ? 0 : LevelOf(gained->second),
            known == member.account.skills.end() ? 0 : known->level);
    }
    return skills;
}

// Whoever works learns from it, and more from hard work. So does the tribe.
void Tribe::Train(const Thing& worker, const Recipe& recipe)
{
    if (recipe.skill == zell::objdef::ESkillType::none)
        return;
    // Fractions are cut off: a cost of 1.3 gives 2 points. The technology below gets 5 whatever
    // the cost.
    members[worker.id].experience[recipe.skill] += int(2 * recipe.cost);
    TechnologyOf(worker.id).Learn(worker.id, 5);
    TellProfile(worker.id);
}

// In this life: years, experience in a skill, or a part of the tutorial.
int Tribe::Progress(const Member& member, const Thing& self, const std::string& quest)
{
    if (quest == member.part)
        return 1;
    // Full years since 14, the age at which a Person begins by default: 17.9 gives 3.
    if (quest == "years_lived")
        return int(self.person->age) - 14;
    for (auto& [skill, experience] : member.experience)
        if (zell::objdef::EnumNameESkillType(skill) == engine::ToLower(quest)) // which begins with a capital
            return experience;
    return 0;
}

Technology& Tribe::TechnologyOf(Id character)
{
    const Accounts::Player& player = members.at(character).account;
    // Members with the same tribe share one Technology, made when the first of them needs it.
    // techAge matters only then; try_emplace ignores it afterwards. The account has to be stored
    // in members before, or at throws.
    return technologies.try_emplace(player.tribe, catalogue, news, player.techAge).first->second;
}

bool Tribe::Pay(Id character, int soulPoints)
{
    Accounts::Player& account = members[character].account;
    // Both the copy here and the accounts have to agree before anything changes. A negative price
    // is a gift, which is how GiveReward uses it.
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
    news.Tell(parent, family);
}

void Tribe::Mute(Id character)
{
    // Works as a switch: a second call lets the character speak again.
    bool& muted = members[character].muted;
    muted = !muted;
    TellProfile(character);
    TellSpeaker(0, members[character]);
}

void Tribe::Notice(Id to, const std::string& notice, const std::string& thing)
{
    auto known = catalogue.nature.notices.find(notice);
    NotificationT message;
    // A notice that the island has no texts for is sent as it stands.
    message.format = ToWire(known == catalogue.nature.notices.end() ? notice : known->second);
    message.args.push_back(std::make_unique<GenericArgumentT>());
    message.args[0]->type = "ObjectLocalizer";
    message.args[0]->value = ToWire(thing);
    message.min_secs = 3;
    message.max_secs = 8;
    message.sound = ToWire("new_missions_clip");
    news.Tell(to, message);
}

void Tribe::Say(const Thing& speaker, const std::string& text)
{
    groupchat::RecordAddedT line;
    line.owner_id = members[speaker.id].speaker.owner_id;
    line.said_text = ToWire(text);
    news.Tell(0, line);
    // Can be moved from, because news.Tell has already turned the line into bytes. It is kept for
    // those who come later, to whom Welcome repeats the chat.
    chat.push_back(std::move(line));

    constexpr size_t longest = 50;
    if (chat.size() <= longest)
        return;
    // The 51st line pushes out the first, and the players are told to drop theirs too, so that
    // they show the same lines as a newcomer gets.
    chat.pop_front();
    groupchat::RecordRemovedT oldest;
    oldest.remove_oldest_chat = true;
    oldest.removed_owner_id = -1; // whoever has spoken is still known
    news.Tell(0, oldest);
}

void Tribe::Eat(Id eater, const Type& food)
{
    // Counts each meal for LookBack, but tells the eater only about the first of each food.
    if (members[eater].foods[food.name]++ > 0)
        return;
    FoodCollectionsT collection;
    collection.incremental = true;
    collection.foods = {food.name};
    news.Tell(eater, collection);
}

// --- Missions and blessings

void Tribe::Make(const Thing& maker, const Type& type, int count)
{
    members[maker.id].creations[type.name] += count;
    // insert succeeds only once for each type, so its first maker sets off the notice and nobody
    // after.
    if (known.insert(type.name).second)
        Notice(0, "first", type.name);
    Gain(maker, type, count);
}

// Counts for the missions without being noted among the creations, which only Make does.
void Tribe::Gain(const Thing& worker, const Type& type, int count)
{
    for (const auto& mission : missions.Count(worker, type, count))
        Reward(mission);
}

void Tribe::Accomplish(const Thing& carrier)
{
    // Holds even if the carrier has no mission, so that FinishPart can go through in that case
    // too.
    members[carrier.id].accomplished = true;
    for (const auto& mission : missions.Accomplish(carrier))
        Reward(mission);
}

void Tribe::Reward(const Missions::Mission& mission)
{
    // Every carrier gets the whole reward, whoever did the work.
    for (Id carrier : mission.carriers)
    {
        members[carrier].accomplished = true;
        // Once for this life, which EndLife and LookBack report, and once for the copy of the
        // account that TellProfile shows.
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
    // Each accomplishment serves for one part: the flag is reset as it is read. For a name that
    // isn't of the tutorial it isn't read and stays.
    if (!part.starts_with("tutorial_") || !std::exchange(member.accomplished, false))
        return false;
    member.part = part;
    // No reward, no quest. With one, the quest joins this life's list, where Progress gives it 1
    // as long as member.part still names it.
    if (int reward = accounts.FinishPart(member.account, part))
        member.account.quests.push_back({part, 1, 0, reward});
    BeginnerPartCompleteT complete;
    complete.part = part;
    news.Tell(learner.id, complete);
    return true;
}

void Tribe::Bless(Id character, const zell::blessing::BlessingDefT& blessing)
{
    blessings.Give(character, blessing);
    // A blessing of the whole tribe also puts off its end, which is in milliseconds, while the
    // extension is in seconds.
    if (blessing.type == zell::blessing::EBlessingType::tribe)
        end += 1000 * uint64_t(blessing.tribe_life_extension_secs);
}

// --- Rewards of age

static constexpr std::array rewardAges = {20, 30, 40, 50};
static constexpr int rewardBoost = 5; // for a film

void Tribe::TellRewards(Id to)
{
    AgeRewardsT rewards;
    // The rewards are 5, 10, 15 and 20 points. They are claimed in order, so the number claimed
    // tells which ones are.
    for (int i = 0; i < int(rewardAges.size()); i++)
        rewards.base_rewards.emplace_back(rewardAges[size_t(i)], 5 * (i + 1), i < members[to].rewards);
    rewards.boosters.emplace_back(rewardBoost);
    news.Tell(to, rewards);
}

bool Tribe::HasReward(const Thing& person) const
{
    auto claimed = size_t(members.at(person.id).rewards);
    // The number of claimed rewards is also the index of the next. With one claimed, the next
    // needs an age of 30; after four there is none, and the size has to be checked before the
    // array is read.
    return claimed < rewardAges.size() && int(person.person->age) >= rewardAges[claimed];
}

void Tribe::GiveReward(Id character, bool boosted)
{
    // Doesn't ask whether the reward is due; HasReward tells that. The price is negative and so
    // adds points: the third reward with a boost is -15 - 5, a gift of 20.
    Pay(character, -5 * ++members[character].rewards - (boosted ? rewardBoost : 0));
    TellRewards(character);
}

} // namespace practice
