/*
 * Puts small text consoles in front of the network classes: a TCP conversation, a ping, a playback
 * and web documents. The operations named in each Describe are the ways in, and results end up in
 * the console's log. Slow answers come back through a routine or a callback, so an operation
 * returns before its result shows. RemoteConsole alone remembers something between entries:
 * whether it is connected.
 */
#include "client/wings/network/Consoles.h"

#include "client/wings/network/ConfigManager.h"
#include "client/wings/network/MessagePlaybackDevice.h"
#include "client/wings/network/NetworkUtils.h"
#include "client/wings/network/RemoteIOController.h"
#include "client/wings/network/ServerExtraInfoManager.h"

void RemoteConsole::Describe(engine::Fields& fields)
{
    fields(NAMED(field, log, remote));
    fields.Operation("Submit", &RemoteConsole::Submit);
}

void RemoteConsole::Submit()
{
    std::string text = field->text();
    field->text("");
    // The same field serves for both: a line is an address until a connection stands, and a
    // message from then on.
    if (connected)
        remote->OutputString(text);
    else
        Connect(text);
}

void RemoteConsole::Connect(const std::string& place)
{
    // "host:7000" splits into "host" and 7000. Without a colon, or with letters after it, the port
    // becomes 0 and the hint is shown.
    size_t colon = place.rfind(':');
    int port = colon == place.npos ? 0 : std::atoi(place.c_str() + colon + 1);
    if (port <= 0 || port > 65535)
        return Write("host:port");
    // Both callbacks are set before InitClient, so that nothing that arrives early is missed.
    remote->SetInputCB([this](auto&, const std::string& text, auto&)
        { Write(RemoteIOController::HasEndFlag(text) ? text + " (the end)" : text); });
    remote->SetCloseCB(
        [this](auto&, auto& failure)
        {
            // From here on the next line typed is taken as an address again.
            connected = false;
            Write(failure ? failure->text : "Closed");
        });
    remote->InitClient(
        [this](bool accepted, auto& failure, auto&)
        {
            connected = accepted;
            Write(accepted ? "Connected" : failure->text);
        },
        place.substr(0, colon), port);
}

// Cutting the older text to 500 bytes drops the oldest lines and keeps the log from growing
// without end.
void RemoteConsole::Write(const std::string& line) { log->text(line + "\n" + log->text().substr(0, 500)); }

void PingConsole::Describe(engine::Fields& fields)
{
    fields(NAMED(field, log));
    fields.Operation("Submit", &PingConsole::Submit);
}

engine::Routine PingConsole::Ping()
{
    using engine::Ping;
    log->text("…");
    const NetworkUtils::PingResult result = co_await NetworkUtils::Ping(field->text());
    // The answer counts only when there is no error, so the error is looked at first.
    if (result.error != NetworkUtils::PingError::None)
        log->text(fmt::format("Error {}", int(result.error)));
    else if (result.answer.outcome == Ping::Outcome::Answered)
        log->text(fmt::format("{} ms", result.answer.milliseconds));
    else
        log->text(
            result.answer.outcome == Ping::Outcome::Refused ? "This device doesn't let the game ping." : "No answer");
}

void PlaybackConsole::Describe(engine::Fields& fields)
{
    fields(NAMED(log, device, recording));
    fields.Operation("Play", &PlaybackConsole::Play);
}

void PlaybackConsole::OnCreate()
{
    // Added at the end, unlike in RemoteConsole, so that the text reads in the order it was
    // played.
    device->SetPlaybackCallback([this](const std::string& text, auto&) { log->text(log->text() + text + "\n"); });
    device->SetOnPauseCallback([this] { log->text(log->text() + "…\n"); });
}

void PlaybackConsole::Play()
{
    log->text("");
    // PlaybackStart comes after loading because it sets the moment from which the records' times
    // count.
    if (device->LoadJsonRecording(recording))
        device->PlaybackStart();
}

void DocumentConsole::Describe(engine::Fields& fields)
{
    fields(NAMED(field, log));
    fields.Operation("ShowConfig", &DocumentConsole::ShowConfig);
    fields.Operation("ShowExtraInfo", &DocumentConsole::ShowExtraInfo);
    fields.Operation("OpenStore", &DocumentConsole::OpenStore);
}

void DocumentConsole::ShowConfig()
{
    // The download has to be started before the wait, which ends as soon as nothing is
    // downloading.
    ConfigManager::Current().Download(field->text());
    Start(WaitForConfig());
}

engine::Routine DocumentConsole::WaitForConfig()
{
    log->text("…");
    ConfigManager& manager = ConfigManager::Current();
    co_await engine::Until([&manager] { return !manager.downloading(); });
    // The end of a download isn't success: a document that couldn't be read leaves the manager
    // without one.
    if (!manager.ready())
        co_return log->text("Download config file failed.");
    manager.DisplayNewVersionOnce();
    log->text(fmt::format("{} ({})\n{}", manager.document()->binaryVersion, manager.document()->dataVersion,
        fmt::join(manager.langsToFilterServers(), ", ")));
}

void DocumentConsole::OpenStore()
{
    log->text(ConfigManager::OpenStorePage() ? "It is in your browser." : "No browser opens it.");
}

void DocumentConsole::ShowExtraInfo()
{
    ServerExtraInfoManager::Current().RetrieveExtraInfo(field->text(), "",
        [log = log](const ServerExtraInfoManager::ServerExtraInfo* info, const std::string& error)
        {
            // The callback holds its own Ref to the text instead of this, and tests it, as the
            // answer may come after the console is gone. A null info means failure, and then the
            // error is shown.
            if (log)
                log->text(info ? info->nameOverride.text() + "\n" + info->shortDescription.text() : error);
        });
}
