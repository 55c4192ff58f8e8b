#pragma once

#include "engine/net/HttpClient.h"
#include "practice/head/HeadServer.h"
#include "practice/head/WebServer.h"
#include "tests/client/kit/KitFixture.h"
#include "tests/client/lobby/Visitor.h"

// The screens around the game, with a practice head server that is asked within the process: an answer is there in the
// next frame or, when it comes late, after that much of the test's time. So nothing ever waits.
struct LobbyTest : KitTest, Visitor
{
    LobbyTest();
    ~LobbyTest() override;

    using KitTest::Press;
    using Visitor::Press;
    bool Until(const std::function<bool()>& test) override;
    void Frames(double seconds);

    // Signs in, in place of who is there, and ends in the lobby once the account is known.
    void EnterLobby(const std::string& login = "practice");
    int Asked(std::string_view path) const; // so often
    // What the same or another player does meanwhile, on another machine. Answers the status.
    int Elsewhere(const std::string& login, const std::string& path, const std::string& body);

    std::vector<std::string> scenes; // all that were loaded, in order
    engine::LogCapture quiet;        // what goes wrong on purpose is logged
    practice::HeadServer head{{.state = "content/practice/head.json", .port = std::nullopt}};
    std::optional<engine::HttpClient> http;
    engine::Connection delivery;
};
