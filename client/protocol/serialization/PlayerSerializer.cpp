/*
 * Decodes the messages about the player: profile, life statistics, relationships, surroundings,
 * foods, age rewards and the cost of reviving. Each overload reads its message alone and builds a
 * fresh update, with no state kept between calls. Lists of records pass through ToRecords, and
 * ToSkill serves both the profile and the life statistics. An enum value that TypeConversion
 * rejects, or a room without its anchor, throws and the whole update is lost.
 */
#include "client/protocol/serialization/PlayerSerializer.h"

#include "client/protocol/serialization/TypeConversion.h"
#include "client/protocol/serialization/Wire.h"

namespace Protocol::Serialization
{

using namespace Changes;

static PlayerProfileUpdate::Skill ToSkill(const zell::servermsg::SkillMeasure& dto)
{
    return {TypeConversion::Convert(dto.type()), dto.level(), dto.exp()};
}

PlayerProfileUpdate PlayerSerializer::Deserialize(const zell::servermsg::PlayerProfile& dto)
{
    PlayerProfileUpdate update;
    update.role = TypeConversion::Convert(dto.role());
    update.lives = dto.life_played();
    update.skills = ToRecords(dto.skills(), ToSkill);
    update.soulPoints = dto.soul_points();
    update.karma = dto.karma();
    update.medals = {dto.survival_medals(), dto.prosperity_medals(), dto.culture_medals()};
    update.isMuted = dto.muted();
    // A negative time leaves unmuteTime at its default. Otherwise the time is multiplied by 1000
    // for ToTime, so 5 becomes 5000. The cap comes before the multiplication: INT64_MAX / 1000 is
    // 9223372036854775, and a thousand times that still fits in 64 bits, where a much larger value
    // would wrap around to a wrong time.
    if (dto.unmute_time() >= 0)
        update.unmuteTime = ToTime(uint64_t(std::min(dto.unmute_time(), INT64_MAX / 1000)) * 1000);
    return update;
}

LifeStatisticsUpdate PlayerSerializer::Deserialize(const zell::servermsg::LifeStatistics& dto)
{
    auto toObjectAndCount = [](const zell::servermsg::ObjectAndCount& item) {
        return LifeStatisticsUpdate::ObjectAndCount{ToText(item.name()), item.count()};
    };
    auto toDailyQuest = [](const zell::servermsg::DailyQuest& quest)
    {
        // The values go in by position, with the goal before the current value and the change
        // after both.
        return LifeStatisticsUpdate::DailyQuest{ToText(quest.name()), quest.goal_value(), quest.curr_value(),
            quest.delta_value(), quest.sp_rewards(), quest.basic()};
    };

    LifeStatisticsUpdate update;
    update.walkSteps = dto.walk_steps();
    update.dashSteps = dto.dash_steps();
    update.stamina = dto.stamina();
    update.karma = dto.karma();
    update.medals = {dto.survival_medals(), dto.prosperity_medals(), dto.culture_medals()};
    update.foods = ToRecords(dto.foods(), toObjectAndCount);
    update.creations = ToRecords(dto.creations(), toObjectAndCount);
    update.skills = ToRecords(dto.skills(), ToSkill);
    update.activeWounds = ToTexts(dto.wounds());
    update.dailyQuests = ToRecords(dto.daily_quests(), toDailyQuest);
    return update;
}

PlayerRelationshipsUpdate PlayerSerializer::Deserialize(const zell::servermsg::PlayerRelationships& dto)
{
    return {ToRecords(dto.players(),
        [](const zell::servermsg::PlayerWithRelationship& player)
        {
            return PlayerRelationshipsUpdate::PlayerWithRelationship{
                player.id(), TypeConversion::Convert(player.relationship())};
        })};
}

static Map::RoomInstance ToRoom(const zell::RoomInstance& dto)
{
    // Only the anchor is checked; without it the room can't be placed, and the environment update
    // that holds the room fails too.
    return {TypeConversion::Convert(dto.type()), ToTile(Required(dto.anchor(), "the place of a room")),
        ToList(dto.shape_bits()), dto.circumference(), dto.avg_biome_heat(), dto.total_wall_insulation(),
        dto.total_indoors_heating(), dto.total_floor_insulation()};
}

PlayerEnvironmentUpdate PlayerSerializer::Deserialize(const zell::servermsg::PlayerEnvironment& dto)
{
    PlayerEnvironmentUpdate update;
    // A missing room isn't an error: update.room keeps its default, and the heat and exposure
    // values are still read.
    if (dto.curr_room())
        update.room = ToRoom(*dto.curr_room());
    update.envHeat = dto.curr_env_heat();
    update.bodyExposureDpm = dto.curr_body_exposure_dpm();
    update.feetExposureDpm = dto.curr_feet_exposure_dpm();
    update.mortalExposureProtection = dto.mortal_exposure_protection();
    update.mortalHeatResistance = dto.mortal_heat_resistance();
    update.teleportSPCost = dto.teleport_sp_cost();
    return update;
}

FoodCollectionsUpdate PlayerSerializer::Deserialize(const zell::servermsg::FoodCollections& dto)
{
    // The incremental flag goes along with the list, because nothing here merges the foods with
    // earlier ones.
    return {dto.incremental(), ToTexts(dto.foods())};
}

AgeRewardsUpdate PlayerSerializer::Deserialize(const zell::servermsg::AgeRewards& dto)
{
    auto rewards = ToRecords(dto.base_rewards(),
        [](const zell::servermsg::BaseAgeReward& reward) {
            return Game::BaseAgeReward{reward.age(), reward.base_sp_reward(), reward.claimed()};
        });
    auto boosters = ToRecords(dto.boosters(), [](const zell::servermsg::AgeRewardBooster& booster)
        { return Game::AgeRewardBooster{booster.extra_sp_reward()}; });
    // Both lists are moved, as building the update from the named variables would copy them.
    return {std::move(rewards), std::move(boosters), dto.booster_index()};
}

ReviveOptionUpdate PlayerSerializer::Deserialize(const zell::servermsg::ReviveOption& dto) { return {dto.sp_cost()}; }

BeginnerPartCompleteUpdate PlayerSerializer::Deserialize(const zell::servermsg::BeginnerPartComplete& dto)
{
    return {ToText(dto.part())};
}

} // namespace Protocol::Serialization
