/*
 * Takes in what the server tells besides the state of the world and passes it on to the
 * registries, the services and the events of GameSession. A commit is framed by two messages:
 * OnInitializeCommit lets the actor react before the records of the commit are applied,
 * OnFinalizeCommit afterwards. Connected names the player's own character, and the first finalized
 * commit that finds it completes the joining. Notices to the player all leave through
 * session.notified.
 */
#include "client/session/SessionNews.h"

#include "client/core/text/CultureManager.h"
#include "client/objects/ObjectUtils.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/session/SkillNames.h"
#include "client/session/services/GameServices.h"
#include "engine/base/Log.h"

using namespace Protocol::Changes;
using Game::PlayerManager;
using Tr = CultureManager::Tr;

SessionNews::SessionNews(
    MessageBroker& broker, WorldMap& map, GameSession& session, Game::Services::GameServices& services)
    : map(map), session(session), services(services)
{
    subscriptions = broker.Subscribe(this, &SessionNews::OnActionDefinitions, &SessionNews::OnObjectDefinitions,
        &SessionNews::OnUniqueNameIds, &SessionNews::OnInitializeCommit, &SessionNews::OnFinalizeCommit,
        &SessionNews::OnConnected, &SessionNews::OnPlayerProfile, &SessionNews::OnReceivedNotification,
        &SessionNews::OnReceiveReviveOption);
}

// --- Catalogues

void SessionNews::OnActionDefinitions(const Message<Game::ActionsContainer>& message)
{
    // The session shares this provider, so new definitions replace it in both places. Until the
    // first ones arrive it is null, and OnInitializeCommit skips the early reaction.
    actionProvider = std::make_shared<Game::ActionManager>(message.What, services.player);
    session.actions = actionProvider;
}

void SessionNews::OnObjectDefinitions(const Message<DataObjectManager::Definitions>& message)
{
    DataObjectManager::Current().Initialize(message.What);
}

void SessionNews::OnUniqueNameIds(const Message<Data::UniqueNameIds>& message)
{
    Data::StringManager::Initialize(message.What);
}

// --- The commit and the action behind it

void SessionNews::OnInitializeCommit(const Message<InitializeCommit>& message)
{
    const ReactionContext& context = *message.What.reactionContext;
    // The actor need not be known here. Then only its own reaction and failure are left out; the
    // session still hears of the action.
    if (auto* actor = PlayerManager::Current().FindPlayer(context.actorId))
    {
        if (actionProvider)
            actor->PreActionReaction(context, *actionProvider);
        if (context.error != ActionFailureReason::NONE)
            PlayerManager::Current().onActionFailed(*actor, context.error);
    }
    session.reacted(context);

    // These two cases exclude each other: a blessing is announced only if its request succeeded.
    if (context.error == ActionFailureReason::NOT_ENOUGH_TIME)
        ResumeSelf();
    else if (context.error == ActionFailureReason::NONE && context.type == ActionType::REQUEST_BLESSING)
        AnnounceBlessing(context);
}

// The character was kept safe while its player waited.
void SessionNews::ResumeSelf()
{
    // There may be no own character yet, and one that is awake needs no command.
    auto* self = PlayerManager::Current().selfPlayer();
    if (self && self->suspended())
        session.commands->PlayerSuspend(false);
}

// The records of this commit are still to come, so a blessing that is active now was so before.
void SessionNews::AnnounceBlessing(const ReactionContext& context)
{
    constexpr int nameOnly = -1;
    auto blessing = services.blessing.GetDefinition(context.blessingId);
    // Unknown blessings and those that aren't for the tribe are not announced.
    if (!blessing || blessing->type != Game::Blessing::BlessingType::Tribe)
        return;
    std::string actor = ObjectUtils::GetDisplayForPlayer(context.actorFirstName, context.actorLastName, nameOnly);
    std::string_view text = services.blessing.IsBlessingActive(*blessing)
                                ? "{0} extended the {1}! The tribe and the players' power-up will live longer, and all "
                                  "gain Karma"
                                : "{0} activated the {1}! The tribe's life is extended and all players gain a power-up "
                                  "and Karma.";
    // The text is translated with its placeholders still in it and filled in afterwards: {0} is
    // the actor, {1} the translated name of the blessing.
    session.notified({.Message = CultureManager::Format(Tr::ui(text), actor, Tr::blessing(blessing->name)),
        .MinShowTime = 0.5f,
        .MaxShowTime = 8,
        .Sound = "blessing_clip"});
}

void SessionNews::OnFinalizeCommit(const Message<FinalizeCommit>& message)
{
    const ReactionContext& context = *message.What.reactionContext;
    PlayerManager& players = PlayerManager::Current();
    if (auto* actor = players.FindPlayer(context.actorId))
    {
        actor->PostActionReaction(context);
        // An own action can succeed and use up the last stamina: at 0 it is reported as
        // LOW_STAMINA although nothing failed. Real failures were already reported at the start of
        // the commit, so the check for NONE avoids a second report.
        bool exhausted = actor == players.selfPlayer() && context.error == ActionFailureReason::NONE &&
                         context.type == ActionType::ACTION && actor->stamina() <= 0;
        if (exhausted)
            players.onActionFailed(*actor, ActionFailureReason::LOW_STAMINA);
    }
    map.CleanUnawaredChunks();
    // If the own character isn't there yet, the flag stays and the next commit tries again. It is
    // cleared first so that joined is raised once for each Connected, and hasJoined is set before
    // the event so that listeners already see it.
    if (containsJoining && players.selfPlayer())
    {
        containsJoining = false;
        session.hasJoined = true;
        session.joined();
    }
}

void SessionNews::OnConnected(const Message<Connected>& message)
{
    // The id comes first, for selfPlayer depends on it; the joining itself waits for the end of a
    // commit.
    PlayerManager::Current().SetSelfInstanceId(message.What.playerInstanceId);
    containsJoining = true;
}

// --- The player

void SessionNews::OnPlayerProfile(const Message<PlayerProfileUpdate>& message)
{
    const auto& skills = message.What.skills;
    // The old profile has to be compared before HandleProfileUpdate takes in the new one. A skill
    // going from 3 to 4 gives a notice, one that stays at 3 gives none, and neither does one that
    // was not in the old profile.
    for (const auto& known : PlayerManager::Current().profile().skills)
    {
        auto now = std::find_if(skills.begin(), skills.end(), [&](auto& skill) { return skill.type == known.type; });
        if (now != skills.end() && now->level > known.level)
            session.notified(
                {.Message = CultureManager::Format(Tr::ui("Your {0:skillname} skill increased to level {1}"),
                     GetLocalizedSkillType(now->type), now->level),
                    .MinShowTime = 5,
                    .MaxShowTime = 8,
                    .Sound = "skill_increased_clip"});
    }
    PlayerManager::Current().HandleProfileUpdate(message.What);
}

void SessionNews::OnReceivedNotification(const Message<ServerGenericMessage>& message)
{
    const ServerGenericMessage& notice = message.What;
    // Print gives no text if the notice can't be composed; that is logged and the player sees
    // nothing.
    if (auto text = notice.Print())
        session.notified({.Message = *text,
            .Language = std::string(notice.language()),
            .MinShowTime = notice.minShowSeconds,
            .MaxShowTime = notice.maxShowSeconds,
            .Sound = notice.sound});
    else
        engine::Log::Error("A notice of the server can't be put together");
}

void SessionNews::OnReceiveReviveOption(const Message<ReviveOptionUpdate>& message)
{
    session.reviveOffered(message.What.spCost);
}
