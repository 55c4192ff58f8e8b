/*
 * Runs a chain of network checks as a routine and gathers the findings in one text. It looks at
 * the connection, then the name lookup, then asks for a test file; pings follow only if that
 * request fails. Without a connection or with a wrong address the chain ends early. Each way out
 * of StartTestFlow goes through SetDone, which lets the start button work again.
 */
#include "client/wings/network/NetworkTestUIController.h"

#include "client/head/UrlUtils.h"
#include "engine/base/Log.h"
#include "engine/net/Reachability.h"
#include "engine/net/WebRequest.h"
#include "engine/store/Json.h"

using engine::NameLookup;
using engine::Ping;

void NetworkTestUIController::Describe(engine::Fields& fields)
{
    fields(NAMED(startButton, cancelButton, statusText, hostName, expectedAddress, testFile, publicHost));
}

void NetworkTestUIController::OnCreate()
{
    Listen(startButton->onClick, &NetworkTestUIController::OnStartClicked);
    Listen(cancelButton->onClick, &NetworkTestUIController::OnCancelClicked);
    statusText->text("");
}

void NetworkTestUIController::OnStartClicked()
{
    // done doubles as a lock: the first click takes the true, and further clicks during the run
    // find false and do nothing.
    if (!std::exchange(done, false))
        return;
    log.clear();
    Start(StartTestFlow());
}

engine::Routine NetworkTestUIController::StartTestFlow()
{
    if (!CheckConnection())
        co_return SetDone();

    ShowDoing("Checking DNS...");
    if (!CheckAddress(co_await NameLookup::Start(hostName)))
        co_return SetDone();

    ShowDoing("Testing internet connectivity...");
    const auto* server = UrlUtils::getCurrentHeadServer();
    // A testFile such as "/test.json" is appended to the head server's base URL; anything else is
    // used as a whole address.
    engine::HttpAnswer answer = co_await engine::WebRequest::Send(
        {.address = testFile.starts_with("/") ? server->baseUrl() + testFile : testFile});
    engine::Log::Information("response from server: {}", answer.body);
    auto response = engine::FromJson<TestResponse>(answer.body);
    // It takes all three: the request succeeded, the body could be parsed, and the file itself
    // says success. A page put in between by some network would fail the latter two.
    if (answer.succeeded() && response && response->success)
        AddInfo("Internet connection looks good");
    else
    {
        AddError("Something is wrong.");
        co_await PingServers();
    }
    SetDone();
}

bool NetworkTestUIController::CheckConnection()
{
    using engine::Reachability;
    Reachability network = engine::NetworkReachability();
    if (network == Reachability::None)
        AddError("No internet available at all.");
    else
        AddInfo(network == Reachability::LocalNetwork ? "Connected on wifi network" : "Connected on cellular network");
    return network != Reachability::None;
}

bool NetworkTestUIController::CheckAddress(const NameLookup::Addresses& found)
{
    if (found.empty())
    {
        AddError("Fail to resolve DNS name.");
        return false;
    }
    // Written IPv6 addresses contain colons and IPv4 ones don't. Only the first address found is
    // judged.
    bool newKind = found.front().find(':') != std::string::npos;
    AddInfo(newKind ? "You are using ipv6" : "You are using ipv4");
    if (newKind)
        return true; // what it should be is known for the old kind alone
    // Compared as text, so expectedAddress must be a plain IPv4 address, not a host name.
    bool expected = found.front() == expectedAddress;
    if (expected)
        AddInfo("DNS resolution looks good.");
    else
        AddError("DNS resolves to a wrong result: " + found.front());
    return expected;
}

engine::Routine NetworkTestUIController::PingServers()
{
    ShowDoing("Ping our server...");
    // expectedAddress is pinged directly, so this step doesn't depend on a name lookup. Only
    // silence leads on to the public host, which shows whether anything outside can be reached.
    if (TellPing(co_await Ping::Start(expectedAddress)))
        co_return;
    AddError("Cannot connect to our server. Try another one...");
    NameLookup::Addresses found = co_await NameLookup::Start(publicHost);
    if (found.empty())
        co_return AddError("Fail to resolve DNS name.");
    if (!TellPing(co_await Ping::Start(found.front())))
        AddError("Timeout. Looks like you don't have access to internet.");
}

// Whether it is settled with that.
bool NetworkTestUIController::TellPing(Ping::Answer answer)
{
    if (answer.outcome == Ping::Outcome::Refused)
        AddError("This device doesn't let the game ping.");
    else if (answer.outcome == Ping::Outcome::Answered)
        AddWarning(fmt::format("Ping time: {}", answer.milliseconds));
    // A refusal settles it too, since the device would refuse the next host as well.
    return answer.outcome != Ping::Outcome::Silent;
}

void NetworkTestUIController::AddInfo(const std::string& text)
{
    log += text + "\n";
    // Writing the whole log anew also wipes the passing line that ShowDoing put below it.
    statusText->text(log);
}

// The step under way is shown but not added to log, so it vanishes with the next finding.
void NetworkTestUIController::ShowDoing(const std::string& text) { statusText->text(log + "\n" + text); }

void NetworkTestUIController::SetDone()
{
    done = true;
    AddInfo("Test is done.");
}
