/*
 * Lets somebody play the server and a life by hand, and logs what listeners hear. The operations
 * call ServerNews or fire events of GameEventManager; OnCreate has subscribed to those events, so
 * a life comes back as lines of the log and a speech as one at its place. News of a shutdown is
 * not logged, as it leaves through the notices of GameSession.
 */
#include "client/wings/session/SessionShow.h"

void SessionShow::Describe(engine::Fields& fields)
{
    fields(NAMED(log, speeches, eye, notices, sounds));
    fields.Operation("Say", &SessionShow::Say);
    fields.Operation("Notify", &SessionShow::Notify);
    fields.Operation("ShutDown", &SessionShow::ShutDown);
    fields.Operation("LosePower", &SessionShow::LosePower);
    fields.Operation("RegainPower", &SessionShow::RegainPower);
    fields.Operation("Begin", &SessionShow::Begin);
    fields.Operation("Die", &SessionShow::Die);
}

void SessionShow::OnCreate()
{
    eye->SetParent(nullptr, engine::Placement::KeepLocal); // looks at a world, not a page
    // The toggle starts as on, and its callback carries the state over to the notices.
    sounds->Show(true, [this](bool on) { notices->soundEnabled = on; });
    // This event is static, so a start told from anywhere is logged, while the two events below
    // belong to the current GameEventManager.
    Listen(GameEventManager::instanceStartEvent,
        [this](EGameType type) { Write(std::string(engine::EnumNames<EGameType>::Of(type)) + " begins"); });
    Listen(GameEventManager::Current().selfDeathEvent,
        [this](float age, GameEventManager::DeathReason reason)
        {
            Write(fmt::format("Died at {} of {}: {}", age, engine::EnumNames<GameEventManager::DeathReason>::Of(reason),
                killerRawDescription));
        });
    Listen(GameEventManager::Current().sessionTerminationEvent,
        [this](float, GameEventManager::DeathReason) { Write("The session is over"); });
    Listen(ServerNews::Current().locationSpeechUpdated,
        [this](int x, int y, const std::string& text) {
            speeches->Display({x, y}, text);
        });
}

// The number comes as text, and text without a number counts as 0: "3600" gives the notice without
// a time, "600" speaks of 10 minutes, and "soon" of 0.
void SessionShow::ShutDown(const std::string& seconds)
{
    ServerNews::Current().ServerSoftShutdownReceived(std::atoi(seconds.c_str()));
}

void SessionShow::LosePower(const std::string& seconds)
{
    ServerNews::Current().ServerPowerlessModeUpdated(true, std::atoi(seconds.c_str()));
}

void SessionShow::Die(const std::string& killer)
{
    // Set before the event is fired, because the listener reads it while it writes the line about
    // the death.
    killerRawDescription = killer;
    GameEventManager::Current().selfDeathEvent(34, GameEventManager::DeathReason::Wound);
    // Comes second, so the log tells of the death before the end of the session.
    GameEventManager::Current().sessionTerminationEvent(34, GameEventManager::DeathReason::Wound);
}

void SessionShow::Write(const std::string& text) { log->text(log->text() + text + "\n"); }
