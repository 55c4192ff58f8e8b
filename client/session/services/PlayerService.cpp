/*
 * Mirrors what the server tells about the own player and raises events where something differs
 * from the stored state. Broker messages arrive between the start and the end of a commit; the
 * failure noted at the start goes along with skill gains and with the answer to a report. Profile
 * handling swaps the new value in first and compares it with the old one afterwards. Knowledge
 * questions are not stored but worked out on demand from the object catalogue and the technology
 * service.
 */
#include "client/session/services/PlayerService.h"

#include "client/contracts/ToInt.h"
#include "client/core/actions/ActionManager.h"
#include "client/core/definitions/DataObjectManager.h"
#include "client/core/text/StringManager.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/session/services/IBlessingService.h"
#include "client/session/services/ITechnologyService.h"
#include "engine/base/Log.h"

namespace Game::Services
{

using namespace Protocol::Changes;
using Data::Actions::SkillType;

PlayerService::PlayerService(
    MessageBroker& broker, const ITechnologyService& technology, const IBlessingService& blessing)
    : ownTechnology(technology), ownBlessing(blessing)
{
    subscriptions = broker.Subscribe(this, &PlayerService::OnInitializeCommit, &PlayerService::OnFinalizeCommit,
        &PlayerService::OnPlayerProfileUpdated, &PlayerService::OnFoodCollectionsUpdated,
        &PlayerService::OnAgeRewardsUpdated, &PlayerService::OnPlayerRelationshipsUpdated,
        &PlayerService::OnPlayerEnvironmentUpdate);
    // Without a PlayerManager at this moment there is no spawn subscription, and so no own age or
    // spouse later on. The service must be built after it.
    if (auto* players = PlayerManager::CurrentOrNone())
        spawns = players->onPlayerSpawned.Add(this, &PlayerService::OnSelfSpawned);
}

// --- Reports are answered by the commit that they cause

void PlayerService::OnInitializeCommit(const MessagePayload<InitializeCommit>& message)
{
    // Stays in place until the next commit starts, so the handlers that run in between can pass it
    // on.
    currentActionFailure = message.What.reactionContext->error;
}

void PlayerService::OnFinalizeCommit(const MessagePayload<FinalizeCommit>& message)
{
    const ReactionContext* context = message.What.reactionContext.get();
    const auto* players = PlayerManager::CurrentOrNone();
    // Reports by other players also end in commits, hence the check of the actor.
    if (context && context->type == ActionType::PLAYER_REPORT && players && context->actorId == players->selfPlayerId())
        onReportSubmitted(currentActionFailure);
}

// --- The profile

void PlayerService::OnPlayerProfileUpdated(const MessagePayload<PlayerProfileUpdate>& message)
{
    const PlayerProfileUpdate& profile = message.What;
    // Role listeners run before the points, skills and medals below are stored, so they still read
    // the former ones.
    if (std::exchange(ownRole, profile.role) != profile.role)
        onRoleChanged(ownRole);
    UpdatePoints(ownSoulPoints, profile.soulPoints, onSoulPointChanged);
    UpdatePoints(ownKarma, profile.karma, onKarmaChanged);
    UpdateSkills(profile.skills);
    UpdateMedals(profile.medals);
}

// Subtracts in 64 bits, as two ints can lie further apart than an int holds: 2000000000 less
// -2000000000 is 4000000000.
static int Difference(int value, int before) { return ToInt(int64_t(value) - before); }

void PlayerService::UpdatePoints(int& points, int value, const engine::Event<int, int>& changed)
{
    // The first known value is announced with a change of 0, as there is nothing to compare it
    // with. Unknown to 50 gives (50, 0), then 50 to 30 gives (30, -20).
    int before = std::exchange(points, value);
    if (before != value)
        changed(value, before == unknown ? 0 : Difference(value, before));
}

// The result points into the vector passed in and is good for as long as that vector is left
// alone. Null means that the skill is not listed.
static const PlayerProfileUpdate::Skill* Find(const std::vector<PlayerProfileUpdate::Skill>& skills, SkillType type)
{
    auto found = std::find_if(skills.begin(), skills.end(), [&](auto& skill) { return skill.type == type; });
    return found == skills.end() ? nullptr : &*found;
}

void PlayerService::UpdateSkills(const std::vector<Profile::Skill>& skills)
{
    // The old list lives on in before, which the pointers from Find need. Skills missing from it
    // are skipped, so the first profile announces nothing. Experience 90 to 120 with level 3 to 4
    // gives a bump of 1 level and 30 experience; a level change without more experience stays
    // silent.
    auto before = std::exchange(ownSkills, skills);
    for (const Profile::Skill& skill : skills)
        if (auto* old = Find(before, skill.type); old && old->experience < skill.experience)
            onSkillExpBumped({skill.type, Difference(skill.level, old->level),
                Difference(skill.experience, old->experience), currentActionFailure});
}

void PlayerService::UpdateMedals(const Data::GeneralCurrency& medals)
{
    // The first medals are a baseline and raise no event. After that each of the three categories
    // is announced by itself if it changed, losses included: Survival from 5 to 3 gives -2.
    auto before = std::exchange(ownMedals, medals);
    if (!before)
        return;
    Data::GeneralCurrency change = medals - *before;
    for (auto category :
        {Data::CurrencyCategory::Survival, Data::CurrencyCategory::Prosperity, Data::CurrencyCategory::Culture})
        if (int amount = change.GetValue(category))
            onMedalChanged(category, amount);
}

int PlayerService::GetActiveSkillLevel(SkillType skillType) const
{
    auto* skill = Find(ownSkills, skillType);
    // A skill that the profile does not list counts as level 0, and the blessing boost still
    // applies to it.
    return (skill ? skill->level : 0) + ownBlessing.GetSkillLevelBoost(skillType);
}

// --- Food and surroundings

void PlayerService::OnFoodCollectionsUpdated(const MessagePayload<FoodCollectionsUpdate>& message)
{
    // A full list starts afresh, so foods known before are announced again. An incremental one
    // announces just the additions, and a food named twice counts once.
    if (!message.What.incremental)
        foodsEaten.clear();
    for (const std::string& food : message.What.foods)
        if (uint32_t id = Data::StringManager::StringId(food); foodsEaten.insert(id).second)
            onNewFoodEaten(id);
}

void PlayerService::OnPlayerEnvironmentUpdate(const MessagePayload<PlayerEnvironmentUpdate>& message)
{
    ownCurrEnv = message.What;
    // The pointer leads into ownCurrEnv, whose content the next update replaces, so a listener
    // should copy what it wants to keep. Null means no room.
    onCurrRoomChanged(ownCurrEnv.room ? &*ownCurrEnv.room : nullptr);
    onCurrEnvStatusChanged(ownCurrEnv);
}

// --- Knowledge

bool PlayerService::HasKnowledgeOf(const Data::DataObject* data) const
{
    if (!data)
        return false;
    TechLevel needed = data->techLevel(), reached = ownTechnology.currTechLevel();
    // Lower levels are known as a whole and higher ones not at all, unless knowledge is forced. On
    // the level reached, an object needs its tech node completed, or no tech node.
    if (needed < reached || knowsEverything)
        return true;
    return needed == reached && (!data->techNodeDef() || ownTechnology.isTechNodeCompleted(*data->techNodeDef()));
}

bool PlayerService::TribeHasKnowledgeOf(uint32_t productId) const
{
    auto* catalogue = DataObjectManager::CurrentOrNone();
    // The object returned by getObjectData lives until the end of this expression, long enough for
    // the raw pointer handed on. An id without data is unknown even when all knowledge is forced.
    return catalogue && HasKnowledgeOf(catalogue->getObjectData(productId).get());
}

// A category is known with any of its members.
bool PlayerService::HasKnowledgeOf(uint32_t productId) const
{
    auto* catalogue = DataObjectManager::CurrentOrNone();
    if (!catalogue)
        return false;
    std::vector<uint32_t> names;
    ActionManager::GetClassNames(productId, catalogue->CategoriesByName(), names);
    // With no names the answer is false, since any_of finds nothing in an empty list.
    return std::any_of(names.begin(), names.end(), [&](uint32_t id) { return TribeHasKnowledgeOf(id); });
}

} // namespace Game::Services
