/*
 * Translates wire enumerations by one of three means. Where the numbering differs, the wire number
 * is an index into a table; where it agrees, a range check precedes a cast; skill types are
 * checked against the schema's own list of members. Death reasons fall back to a default, while
 * the other conversions throw with the parameter's name and the number received.
 */
#include "client/protocol/serialization/TypeConversion.h"

#include "schema/Messages.h"

namespace Protocol::Serialization
{

using Changes::HumanoidStatus;
using Game::Relationship;

// Looks a wire value up in a table of its counterparts.
template <typename Client, size_t count, typename Wire>
static Client Find(const Client (&table)[count], Wire value, std::string_view parameter)
{
    // The bound is the table's own length, so adding an entry widens what is accepted. With the
    // ten debuffs, 0 to 9 pass and 10 throws.
    if (int(value) < 0 || size_t(value) >= count)
        throw std::out_of_range(fmt::format("{}: {}", parameter, int(value)));
    return table[size_t(value)];
}

// For enumerations whose first members are numbered alike on both sides.
template <typename Client, typename Wire>
static Client Same(Wire value, Client last, std::string_view parameter)
{
    // The last member is included. Only the range is checked, so the members from 0 up to it must
    // mean the same on both sides; one inserted in the middle on one side would shift the rest
    // without an error.
    if (int(value) < 0 || int(value) > int(last))
        throw std::out_of_range(fmt::format("{}: {}", parameter, int(value)));
    return Client(value);
}

EPlayerRole TypeConversion::Convert(zell::servermsg::EPlayerRole type)
{
    return Same(type, EPlayerRole::guest, "type");
}

Data::BuffType TypeConversion::Convert(zell::objdef::EBuff dtoType)
{
    static constexpr Data::BuffType table[] = {Data::BuffType::RecentlyBandaged, Data::BuffType::FamilyExpShare};
    return Find(table, dtoType, "dtoType");
}

Data::Actions::SkillType TypeConversion::Convert(zell::objdef::ESkillType dtoType)
{
    // The list of members also refuses a number that falls in a gap between them, which a range
    // check would let through. The cast then keeps the number, so both enumerations must agree on
    // it.
    for (zell::objdef::ESkillType known : zell::objdef::EnumValuesESkillType())
        if (known == dtoType)
            return Data::Actions::SkillType(dtoType);
    throw std::out_of_range(fmt::format("dtoType: {}", int(dtoType)));
}

Map::RoomType TypeConversion::Convert(zell::ERoomType type) { return Same(type, Map::RoomType::Huge, "type"); }

// A row's position is the wire number: 6 gives Sister_Younger and 7 Sister_Older. The thirty rows
// cover 0 to 29, and moving one changes the meaning of those after it.
Relationship TypeConversion::Convert(zell::objdef::ERelationship dtoType)
{
    // The wire names the younger relative before the older one and has no spouse.
    static constexpr Relationship table[] = {Relationship::Unknown, Relationship::Self, Relationship::Mother,
        Relationship::Father, Relationship::Son, Relationship::Daughter, Relationship::Sister_Younger,
        Relationship::Sister_Older, Relationship::Brother_Younger, Relationship::Brother_Older,
        Relationship::Mothers_Mother, Relationship::Fathers_Mother, Relationship::Mothers_Father,
        Relationship::Fathers_Father, Relationship::Daughters_Son, Relationship::Sons_Son,
        Relationship::Daughters_Daughter, Relationship::Sons_Daughter, Relationship::Mothers_Brother,
        Relationship::Fathers_Brother, Relationship::Mothers_Sister, Relationship::Fathers_Sister,
        Relationship::Sisters_Daughter, Relationship::Brothers_Daughter, Relationship::Sisters_Son,
        Relationship::Brothers_Son, Relationship::Cousin_Female_Younger, Relationship::Cousin_Female_Older,
        Relationship::Cousin_Male_Younger, Relationship::Cousin_Male_Older};
    return Find(table, dtoType, "dtoType");
}

Game::Blessing::BlessingType TypeConversion::Convert(zell::blessing::EBlessingType dtoType)
{
    return Same(dtoType, Game::Blessing::BlessingType::Player, "dtoType");
}

Game::Blessing::BlessingEffect TypeConversion::Convert(zell::blessing::EBlessingEffect dtoType)
{
    return Same(dtoType, Game::Blessing::BlessingEffect::TurnIntoElderly, "dtoType");
}

HumanoidStatus::DebuffType TypeConversion::Convert(zell::objdef::EDebuff type)
{
    using enum HumanoidStatus::DebuffType;
    // The order here is the wire's, whatever numbers the client's members have.
    static constexpr HumanoidStatus::DebuffType table[] = {
        OldAge, Hunger, Wound, NoTribeTime, BodyExposure, FeetExposure, Freeze, Frostbite, Overheat, HeatStroke};
    return Find(table, type, "unhandled type");
}

HumanoidStatus::DeathReason TypeConversion::Convert(zell::objdef::EDeathReason reason)
{
    // Zero, negative numbers and those above Exposure become None; Exposure itself is still kept.
    auto last = int(HumanoidStatus::DeathReason::Exposure);
    return int(reason) > 0 && int(reason) <= last ? HumanoidStatus::DeathReason(reason)
                                                  : HumanoidStatus::DeathReason::None;
}

} // namespace Protocol::Serialization
