#pragma once

#include "client/contracts/EPlayerRole.h"
#include "client/contracts/Relationship.h"
#include "client/contracts/RoomInstance.h"
#include "client/core/actions/SkillType.h"
#include "client/protocol/changes/BlessingUpdates.h"
#include "client/protocol/changes/HumanoidStatus.h"

namespace zell
{
enum class ERoomType : uint16_t;
namespace servermsg
{
enum class EPlayerRole : uint16_t;
}
namespace objdef
{
enum class EBuff : uint16_t;
enum class EDebuff : uint16_t;
enum class EDeathReason : int8_t;
enum class ERelationship : int8_t;
enum class ESkillType : int8_t;
} // namespace objdef
namespace blessing
{
enum class EBlessingType : uint16_t;
enum class EBlessingEffect : uint16_t;
} // namespace blessing
} // namespace zell

namespace Protocol::Serialization
{

// From the wire's enumerations to the client's, which number some members differently. A value without a
// counterpart throws std::out_of_range, which costs the message that holds it.
struct TypeConversion
{
    static EPlayerRole Convert(zell::servermsg::EPlayerRole type);
    static Data::BuffType Convert(zell::objdef::EBuff dtoType);
    static Data::Actions::SkillType Convert(zell::objdef::ESkillType dtoType);
    static Map::RoomType Convert(zell::ERoomType type);
    static Game::Relationship Convert(zell::objdef::ERelationship dtoType);
    static Game::Blessing::BlessingType Convert(zell::blessing::EBlessingType dtoType);
    static Game::Blessing::BlessingEffect Convert(zell::blessing::EBlessingEffect dtoType);
    static Changes::HumanoidStatus::DebuffType Convert(zell::objdef::EDebuff type);

    // The one that never fails: a reason that this program doesn't know reads as alive.
    static Changes::HumanoidStatus::DeathReason Convert(zell::objdef::EDeathReason reason);
};

} // namespace Protocol::Serialization
