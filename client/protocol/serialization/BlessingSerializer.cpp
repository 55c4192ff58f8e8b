/*
 * Copies blessing messages field by field into the client's change records, converting
 * enumerations through TypeConversion and lists through the shared wire helpers. Both Deserialize
 * overloads only read the message and return a new record, so they keep no state between calls.
 */
#include "client/protocol/serialization/BlessingSerializer.h"

#include "client/protocol/serialization/TypeConversion.h"
#include "client/protocol/serialization/Wire.h"

namespace Protocol::Serialization
{

static Game::Blessing::BlessingDef ToDefinition(const zell::blessing::BlessingDef& dto)
{
    Game::Blessing::BlessingDef def;
    def.id = dto.id();
    def.name = ToText(dto.name());
    def.type = TypeConversion::Convert(dto.type());
    def.effect = TypeConversion::Convert(dto.effect());
    def.skill = TypeConversion::Convert(dto.skill());
    def.value = dto.value();
    // FlatBuffers gives a null pointer for an absent struct, so the presence of this one is
    // checked before it is read.
    def.value3f = ToVector(Required(dto.value3f(), "the further amounts of a blessing"));
    def.lastForOneLife = dto.last_for_one_life();
    def.durationSecs = dto.duration_secs();
    def.soulPointCost = dto.soul_point_cost();
    def.karmaPerPlayer = dto.karma_per_player();
    def.karmaForOthers = dto.karma_for_others();
    def.tribeLifeExtensionSecs = dto.tribe_life_extension_secs();
    return def;
}

Changes::BlessingDefinitions BlessingSerializer::Deserialize(const zell::blessing::BlessingDefinitions& dto)
{
    return ToRecords(dto.definitions(), ToDefinition);
}

Changes::BlessableUpdate BlessingSerializer::Deserialize(const zell::blessing::BlessableUpdate& dto)
{
    auto activated = ToRecords(dto.activated(),
        [](const zell::blessing::BlessingObj& blessing) {
            // Filled by position, so the order must follow the members of ActivatedBlessing. The
            // duration stays in milliseconds, while definitions count in seconds.
            return Changes::BlessableUpdate::ActivatedBlessing{
                blessing.def_id(), blessing.paused(), blessing.dur_millis()};
        });
    return {TypeConversion::Convert(dto.type()), ToList(dto.options()), std::move(activated)};
}

} // namespace Protocol::Serialization
