#pragma once

#include "client/contracts/EPlayerRole.h"
#include "client/contracts/GeneralCurrency.h"
#include "client/contracts/IKnowledge.h"
#include "client/contracts/PlayerEnvironment.h"
#include "client/contracts/ReactionContext.h"
#include "client/contracts/Relationship.h"
#include "engine/event/Event.h"

namespace Data
{
class DataObject;
}
namespace Data::Actions
{
enum class SkillType;
}

namespace Game::Services
{

// What a skill has gained.
struct SkillExpBumpParams
{
    Data::Actions::SkillType skill;
    int levelBump = 0;
    int expBump = 0;
    ActionFailureReason reason = ActionFailureReason::NONE; // how the action went that it was gained by
};

// What the session knows of the player: standing, skills, knowledge, family and surroundings.
struct IPlayerService : virtual IKnowledge
{
    static constexpr int unknown = std::numeric_limits<int>::min(); // points before the server has told them

    virtual EPlayerRole role() const = 0;
    virtual int soulPoints() const = 0;
    virtual int karma() const = 0;
    virtual const PlayerEnvironment& currEnv() const = 0;

    using IKnowledge::HasKnowledgeOf;
    virtual bool HasKnowledgeOf(const Data::DataObject* data) const = 0;
    virtual bool TribeHasKnowledgeOf(uint32_t productId) const = 0; // by the id of an object's full name
    virtual bool forceAllKnowledge() const = 0;                     // everything counts as known
    virtual void forceAllKnowledge(bool value) = 0;

    virtual bool HasEatenFood(uint32_t nameId) const = 0;
    virtual Relationship getRelationshipToSelf(uint64_t otherPlayerId) const = 0;
    virtual int GetActiveSkillLevel(Data::Actions::SkillType skillType) const = 0; // with what blessings add

    engine::Event<int, int> onSoulPointChanged;                // the new value, by how much it changed
    engine::Event<int, int> onKarmaChanged;                    // likewise
    engine::Event<Data::CurrencyCategory, int> onMedalChanged; // by how much
    engine::Event<uint32_t> onNewFoodEaten;                    // the id of its full name
    engine::Event<SkillExpBumpParams> onSkillExpBumped;
    engine::Event<int, int, int> onAgeRewardClaimable; // the age, its soul points, those with the booster's
    engine::Event<int> onAgeRewardClaimed;             // the age
    engine::Event<uint64_t, Relationship> onRelationshipToSelfUpdated;
    engine::Event<const Map::RoomInstance*> onCurrRoomChanged; // none outdoors
    engine::Event<const PlayerEnvironment&> onCurrEnvStatusChanged;
    engine::Event<ActionFailureReason> onReportSubmitted;
    engine::Event<EPlayerRole> onRoleChanged;
};

} // namespace Game::Services
