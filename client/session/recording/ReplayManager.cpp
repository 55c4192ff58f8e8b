/*
 * Loads a packaged recording into a queue of raw messages and hands them all to the session's
 * callback in a single frame. PlaybackMsg fills the queue and replaces the function that opens
 * connections, so that a new session is accepted at once with this object as its connection.
 * HasOwnCharacter only looks through the queue, and must be asked before OnFrame has emptied it.
 * Inactivate drops what is left and puts the old function back.
 */
#include "client/session/recording/ReplayManager.h"

#include "engine/content/Resources.h"
#include "schema/InstanceRecord.h"
#include "schema/Messages.h"

static auto Open(const std::string& bytes)
{
    return WSIOController::Open({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
}

void ReplayManager::PlaybackMsg(std::string_view path)
{
    // The old function is saved only when playback begins. A second recording would otherwise save
    // the replacement itself, and Inactivate could not bring the real one back.
    if (ownMode != Mode::playback)
        connect = std::exchange(GameController::connect,
            [](auto&, auto&, WSIOController::AcceptCB accepted) { accepted(true, {}, ReplayManager::Current()); });
    ownMode = Mode::playback;
    recorded.clear();

    const std::string content = engine::Resources::Current().Read(path).value_or("");
    for (size_t place = 0; place < content.size();)
    {
        int32_t length = 0;
        if (content.size() - place < sizeof(length))
            throw std::runtime_error("the recording '" + std::string(path) + "' ends in the middle of a length");
        std::memcpy(&length, content.data() + place, sizeof(length));
        place += sizeof(length);
        if (length <= 0)
            continue;
        // At the end of the content substr gives just what is left, and the place moves by that
        // amount, so a last message that is cut short ends the loop.
        recorded.push_back(content.substr(place, size_t(length)));
        place += recorded.back().size();
    }
}

bool ReplayManager::HasOwnCharacter() const
{
    std::set<uint64_t> people;
    uint64_t self = 0;
    for (const std::string& bytes : recorded)
    {
        auto message = Open(bytes);
        if (!message)
            continue;
        // People may be listed before or after the message that tells the own id; what counts is
        // that both are known when a commit comes.
        if (auto* person = message->msg_as_Humanoid(); person && person->instance())
            people.insert(schema::InstanceRecord::FromWire(*person->instance()).id);
        else if (auto* connected = message->msg_as_Connected())
            self = connected->player_instance_id();
        else if (message->msg_as_Commit() && people.contains(self)) // what comes after the last one is never shown
            return true;
    }
    return false;
}

void ReplayManager::Inactivate()
{
    recvServerMsgCB = {};
    recorded.clear();
    if (std::exchange(ownMode, Mode::inactive) == Mode::playback)
        GameController::connect = std::move(connect);
}

void ReplayManager::OnFrame()
{
    if (ownMode != Mode::playback || !recvServerMsgCB)
        return;
    // The queue is emptied before the first call, so a callback that loads or clears recordings
    // does not disturb this loop.
    for (const std::string& bytes : std::exchange(recorded, {}))
        if (auto message = Open(bytes))
            if (auto hear = recvServerMsgCB) // a message can end the session
                hear(*this, message);
}

void ReplayManager::OnDestroy()
{
    Inactivate();
    Singleton::OnDestroy();
}
