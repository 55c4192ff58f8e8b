/*
 * Copies a character's message into a HumanoidUpdate, and a shorter message into
 * HumanoidSimpleStats. The full path first lets PathSerializer fill in identity and walk, then
 * sorts out the names, copies what is held and worn, and takes the nested status from
 * DeserializeStatus, which reads the same message and can be called alone. An exception from one
 * of these steps leaves the caller without an update.
 */
#include "client/protocol/serialization/HumanoidSerializer.h"

#include "client/protocol/serialization/PathSerializer.h"
#include "client/protocol/serialization/TypeConversion.h"
#include "client/protocol/serialization/Wire.h"

namespace Protocol::Serialization
{

using namespace Changes;

// Two zero bytes in place of a family name: the character has none yet and may choose one.
static bool IsNamingMarker(const Bytes* lastName)
{
    // A missing name is no marker. The size is compared before Get, so neither index can lie
    // outside the bytes.
    return lastName && lastName->size() == 2 && lastName->Get(0) == 0 && lastName->Get(1) == 0;
}

static CompassInfo ToCompassInfo(const zell::servermsg::CompassInfo& dto)
{
    // Both parts are required, so a single mark without a place or a name makes the whole
    // character's update fail.
    return {ToTile(Required(dto.pos(), "the place of a compass mark")),
        ToText(&Required(dto.name(), "the name of a compass mark"))};
}

HumanoidUpdate HumanoidSerializer::Deserialize(const zell::servermsg::Humanoid& dto)
{
    HumanoidUpdate update;
    // Fills the base part of the update, and throws before the rest is decoded if the Instance is
    // missing or refused.
    PathSerializer::Read(update, dto);
    update.givenName = ToText(dto.first_name());
    update.allowNameFamily = IsNamingMarker(dto.last_name());
    // With the marker, familyName keeps its default, so the two zero bytes don't pass for a name.
    if (!update.allowNameFamily)
        update.familyName = ToText(dto.last_name());
    update.spouseId = dto.spouse_id();
    update.saidText = ToText(dto.said_text());
    update.saidTextFromServer = dto.said_text_from_server();

    update.primaryHeld = dto.primary_held();
    update.secondaryHeld = dto.secondary_held();
    update.clothingBody = dto.clothing_body();
    update.clothingBottom = dto.clothing_bottom();
    update.clothingHead = dto.clothing_head();
    update.clothingBag = dto.clothing_bag();
    update.clothingFeet = dto.clothing_feet();
    update.clothingArm = dto.clothing_arm();
    update.hairCode = dto.hair_code();

    update.status = DeserializeStatus(dto);
    update.compass = ToRecords(dto.compass(), ToCompassInfo);
    return update;
}

HumanoidStatus HumanoidSerializer::DeserializeStatus(const zell::servermsg::Humanoid& dto)
{
    HumanoidStatus status;
    status.age = dto.curr_age();
    status.food = dto.curr_food();
    status.health = dto.curr_health();
    status.stamina = dto.curr_stamina();
    status.staminaRegenRate = dto.stamina_regen_rate();
    status.speed = dto.curr_speed();
    status.dashing = dto.dashing();
    status.suspended = dto.suspended();
    status.bodyHeat = dto.body_heat();
    status.envHeat = dto.env_heat();
    status.maxAge = dto.max_age();
    status.maxFood = dto.max_food();
    status.maxHealth = dto.max_health();
    status.maxStamina = dto.max_stamina();
    status.woundLevel = dto.wound_level();
    status.deathReason = TypeConversion::Convert(dto.death_reason());
    status.deathTime = dto.death_time();

    status.debuffs = ToRecords(dto.debuffs(),
        [](const zell::servermsg::Debuff& debuff)
        {
            return HumanoidStatus::DebuffInfo{TypeConversion::Convert(debuff.type()), ToText(debuff.source()),
                debuff.damage_per_second(), debuff.remaining_time_in_seconds()};
        });
    status.buffs = ToRecords(dto.buffs(),
        [](const zell::servermsg::Buff& buff)
        {
            return HumanoidStatus::BuffInfo{TypeConversion::Convert(buff.type()), ToText(buff.source()),
                buff.remaining_time_in_seconds(), buff.rank()};
        });
    return status;
}

HumanoidSimpleStats HumanoidSerializer::Deserialize(const zell::servermsg::HumanoidSimpleStats& dto)
{
    // The values go in by position, so their order here must match the members of
    // HumanoidSimpleStats; two numbers of one type swapped by mistake would still compile.
    return {
        dto.id(), dto.curr_food(), dto.curr_health(), dto.curr_stamina(), dto.body_heat(), dto.stamina_regen_rate()};
}

} // namespace Protocol::Serialization
