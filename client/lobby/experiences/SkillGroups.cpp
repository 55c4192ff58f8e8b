/*
 * Works out how far skills have come and gathers the things they make under them. LoadSkills reads
 * the products and the experience table from the package. CreateSkillGroups joins them with the
 * account's statistics: the skills found there make the first groups, then the catalogue adds its
 * products and any skills still lacking, and at the end the things and the groups are sorted.
 */
#include "client/lobby/experiences/SkillGroups.h"

#include "client/core/definitions/DataObjectManager.h"
#include "client/protocol/serialization/FlatBuffersSerializer.h"
#include "client/protocol/serialization/SkillsAndProductsSerializer.h"
#include "client/session/SkillNames.h"
#include "engine/base/Log.h"
#include "engine/content/Resources.h"
#include "schema/Message.h"
#include "schema/Messages.h"

using Data::Actions::SkillType;
using namespace Protocol::Serialization;

std::pair<int, int> SkillHelper::GetExperienceRangeForLevel(int level) const
{
    // With levelBegins {0, 100, 250}, level 1 gives {100, 250} and level 2 gives {250,
    // noNextLevel}. A negative level, or one past the table, is treated like the last one.
    if (levelBegins.empty())
        return {0, noNextLevel};
    if (level < 0 || size_t(level) + 1 >= levelBegins.size())
        return {levelBegins.back(), noNextLevel};
    return {levelBegins[size_t(level)], levelBegins[size_t(level) + 1]};
}

int SkillHelper::CalculateProgressAsPercent(int level, int totalXp) const
{
    const auto [begin, end] = GetExperienceRangeForLevel(level);
    if (end == noNextLevel)
        return 100;
    if (end <= begin)
    {
        engine::Log::Error("exp needed for the next level is not bigger than the current level");
        return 100;
    }
    // With a range of 100 to 250 and 175 experience this is 75 * 100 / 150 = 50. Rounding down
    // shows 99.6 as 99, and the clamp turns experience below the range into 0.
    const float gained = float(totalXp) - float(begin), span = float(end) - float(begin);
    return int(std::clamp(std::floor(gained * 100 / span), 0.f, 100.f));
}

SkillCatalogue SkillCatalogue::LoadSkills()
{
    std::string bytes = engine::Resources::Current().Read("Flatbuffer/skillProducts").value_or("");
    auto message = schema::OpenServerMessage({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
    using Payload = zell::servermsg::SkillsAndProducts;
    const Payload* payload = message ? FlatBuffersSerializer::GetMessagePayload<Payload>(*message) : nullptr;
    // Without a readable payload the catalogue stays empty. The bytes have to live until
    // Deserialize is done, as the payload may point into them.
    if (!payload)
        return {};
    auto read = SkillsAndProductsSerializer::Deserialize(*payload);
    return {std::move(read.products), SkillHelper(std::move(read.experienceLevels))};
}

// --- Groups

// Skills that can't be told by a name share a group, under None.
static SkillType GroupOf(SkillType skill)
{
    // An empty text, or one that starts with a digit, counts as no name. The cast keeps negative
    // char values away from isdigit.
    std::string name = ToText(skill);
    return name.empty() || std::isdigit(uint8_t(name[0])) ? SkillType::None : skill;
}

static void Sort(std::vector<CreatedObject>& creations)
{
    struct Entry
    {
        bool nameless, neverMade;
        int techLevel; // what the catalogue doesn't know comes last
        CreatedObject object;
        auto Order() const { return std::tuple(nameless, neverMade, techLevel); }
    };
    std::vector<Entry> entries;
    for (CreatedObject& object : creations)
    {
        auto data = DataObjectManager::Current().GetObjectDataByName(object.name);
        int techLevel = data ? int(data->techLevel()) : std::numeric_limits<int>::max();
        // Braces evaluate from left to right, so name and count are read before the object is
        // moved away.
        entries.push_back({object.name.empty(), object.count == 0, techLevel, std::move(object)});
    }
    // false sorts before true: named before nameless, made before never made, then the lower tech
    // level. Equal ones keep their order.
    std::stable_sort(entries.begin(), entries.end(), [](auto& x, auto& y) { return x.Order() < y.Order(); });
    std::transform(entries.begin(), entries.end(), creations.begin(), [](Entry& entry) { return entry.object; });
}

static bool ComesBefore(const SkillInfo& x, const SkillInfo& y)
{
    auto order = [](const SkillInfo& skill)
    { return std::tuple(skill.type == SkillType::None, skill.experience == 0, engine::ToLower(skill.skillName)); };
    return order(x) < order(y);
}

std::vector<SkillInfo> SkillCatalogue::CreateSkillGroups(const Statistics& stats) const
{
    std::map<SkillType, SkillInfo> groups;
    for (const Skill& skill : stats.skills)
    {
        const SkillType type{skill.type};
        groups[type] = {GetLocalizedSkillType(type), type, {}, skill.experience, skill.level,
            levels.GetExperienceRangeForLevel(skill.level), skill.upgradeOption};
    }
    // Comes after the loop, so it replaces a None entry that the statistics may have brought.
    groups[SkillType::None] = {CultureManager::Tr::ui("non_skill_creations")};

    std::unordered_map<std::string, int> made;
    for (const CreatedObject& object : stats.createdObjects)
        made[object.name] = object.count;
    for (const auto& [skill, names] : products)
    {
        // A skill from the statistics keeps its own group even when it has no name; other nameless
        // ones go to None.
        const SkillType type = groups.count(skill) ? skill : GroupOf(skill);
        auto [group, isNew] = groups.try_emplace(type);
        if (isNew)
            group->second = {GetLocalizedSkillType(type), type, {}, 0, 0, levels.GetExperienceRangeForLevel(0), {}};
        // Only what a product list names is shown. The check with count comes first because
        // made[name] would add an entry.
        for (const std::string& name : names)
            group->second.creations.push_back({name, made.count(name) ? made[name] : 0});
    }

    if (groups[SkillType::None].creations.empty())
        groups.erase(SkillType::None);
    std::vector<SkillInfo> sorted;
    for (auto& [type, group] : groups)
    {
        Sort(group.creations);
        sorted.push_back(std::move(group));
    }
    std::sort(sorted.begin(), sorted.end(), ComesBefore);
    return sorted;
}
