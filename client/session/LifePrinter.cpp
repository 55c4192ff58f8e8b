/*
 * Tells each game session as timed lines, without taking part in it. OnFrame watches for a new
 * GameSession; Begin then restarts the clock, drops the former listeners and subscribes to the
 * session, the people and the services, whose callbacks do the printing. The end is noticed by the
 * scene name: once it differs from the one that Begin remembered, HowItEnded chooses the last line
 * from the death and rejection records.
 */
#include "client/session/LifePrinter.h"

#include "client/core/text/CultureManager.h"
#include "client/core/text/StringManager.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/services/ServiceLocator.h"
#include "client/session/SkillNames.h"
#include "client/session/outcome/PlayerDeathInfoManager.h"
#include "client/session/outcome/PlayerRejectionInfoManager.h"
#include "client/session/services/GameServices.h"
#include "engine/scene/Runtime.h"

using Game::PlayerManager;
using Game::ServiceLocator;
using namespace Game::Services;

static std::string NameOf(const HumanoidController& person)
{
    return person.isSelfPlayer() ? "You" : person.displayName();
}

void LifePrinter::Install()
{
    // The carrier must outlive scene changes, because the end is told only when the next scene is
    // there, and the same printer meets the next life. Each call makes another carrier, so a
    // second call would double the lines.
    engine::SceneObject& carrier = engine::NewObject("life printer");
    engine::Runtime::Current().KeepAcrossScenes(carrier);
    carrier.Add<LifePrinter>();
}

void LifePrinter::OnFrame()
{
    // The session is stored before Begin, which reads it, and the comparison keeps a running
    // session from beginning again in the next frame.
    if (GameSession* current = GameSession::CurrentOrNone(); current && current != session.get())
    {
        session = current;
        Begin();
    }
    const std::string& now = engine::Runtime::Current().sceneName();
    // An empty name means that no life is being told. Clearing it below makes the ending appear
    // once and not in every later frame.
    if (scene.empty() || scene == now)
        return;
    Print("{}", HowItEnded(now));
    scene.clear();
}

void LifePrinter::Begin()
{
    // Set before the first Print, which subtracts it: an event 12.34 seconds later is shown at
    // 12.3.
    began = clock().unscaledTime();
    Print("A life begins{}", session->serverName.empty() ? "" : " in the tribe " + session->serverName);
    scene = engine::Runtime::Current().sceneName();
    // The list holds the connections of one session. Death, for one, is an event of the class and
    // not of a session, so old listeners have to go before new ones are added.
    heard.clear();
    Hear(session->joined, [this] { Print("The world is there"); });
    Hear(session->notified, [this](const NotificationEventData& notice) { Print("Notice: {}", notice.Message); });
    ListenToPeople();
    ListenToServices();
}

void LifePrinter::ListenToPeople()
{
    PlayerManager& people = PlayerManager::Current();
    Hear(people.playerBornEvent,
        [this](HumanoidController& born, bool isSelf)
        {
            if (!isSelf && session->hasJoined) // before that, one of them is oneself
                Print("Somebody is there, {}", born.isMale() ? "a man" : "a woman");
        });
    // The character can be null here. Its age can be followed only from now on, since that event
    // belongs to the character itself.
    Hear(people.onPlayerSpawned,
        [this](HumanoidController* me)
        {
            if (!me)
                return;
            Print("You are born, a {}", me->isMale() ? "boy" : "girl");
            Hear(me->onAgeChanged, [this](HumanoidController&, int age) { Print("You are {} years old", age); });
        });
    Hear(HumanoidController::selfDeathEvent,
        [this](float age, auto reason)
        {
            // A death without a reason is not told.
            if (reason != PlayerDeathInfoManager::DeathReason::None)
                Print("You die at the age of {:.0f}", age);
        });
    Hear(people.onSaid,
        [this](HumanoidController& player, const std::string& text) { Print("{}: {}", NameOf(player), text); });
    Hear(people.onSuspended, [this](HumanoidController& player, bool suspended)
        { Print("{} {}", NameOf(player), suspended ? "fell asleep" : "woke up"); });
    // SessionNews raises this for whichever actor it finds, so the failures of others are dropped
    // here. It also comes with LOW_STAMINA after an own action that succeeded.
    Hear(people.onActionFailed,
        [this](HumanoidController& player, ActionFailureReason reason)
        {
            if (player.isSelfPlayer())
                Print("That doesn't work (reason {})", int(reason));
        });
}

void LifePrinter::ListenToServices()
{
    // The services are used without a check, so they have to be registered before a session is
    // found by OnFrame.
    auto& player = *ServiceLocator::Get<IPlayerService>();
    Hear(player.onSkillExpBumped, [this](const SkillExpBumpParams& bump)
        { Print("You learn: {} +{}", GetLocalizedSkillType(bump.skill), bump.expBump); });
    Hear(player.onNewFoodEaten, [this](uint32_t food)
        { Print("You taste {}", CultureManager::GetLocalizedObjectName(Data::StringManager::GetString(food))); });
    Hear(ServiceLocator::Get<ITechnologyService>()->onTechNodeCompleted,
        [this](const ITechnologyService::Node& node) { Print("The tribe learns {}", node->id()); });
    Hear(ServiceLocator::Get<IMissionService>()->onMissionCompleted,
        [this](const IMissionService::Mission& mission, const std::string& name, const std::string&)
        { Print("{} completes the mission {}", name, CultureManager::Tr::mission(mission->Name())); });
    Hear(ServiceLocator::Get<IGroupChatService>()->onRecordAdded,
        [this](const auto& line) { Print("{} writes: {}", line->owner->fullName(), line->text); });
}

std::string LifePrinter::HowItEnded(const std::string& nextScene)
{
    // Both records are filled before the next scene is loaded, so they can be read now. With 30
    // walked and 5 dashed steps the line says 35 steps. Any scene but "rejected" and "death" gets
    // the lobby line.
    const PlayerDeathInfoManager& death = PlayerDeathInfoManager::Current();
    const PlayerRejectionInfoManager& rejection = PlayerRejectionInfoManager::Current();
    if (nextScene == "rejected")
        return fmt::format(
            "You were not let in: reason {}, code {}", int(rejection.rejectionReason), rejection.exceptionCode);
    if (nextScene == "death")
        return fmt::format("The life is over (reason {}) after {:.0f} seconds and {} steps", int(death.deathReason),
            death.sessionTime, death.statistics.walkSteps + death.statistics.dashSteps);
    return "You are back in the lobby";
}
