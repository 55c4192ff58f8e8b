/*
 * Replaces the carrier of HttpClient with one that leads to the head server in memory, and puts
 * the old one back at the end.
 */
#pragma once

#include "tests/client/lobby/WithinTheProcess.h"
#include "tests/play/Client.h"

// Both practice servers within the process, for the clients that are made from then on.
struct NearServers
{
    explicit NearServers(const std::string& wishes = "") : island(Settings(wishes))
    {
        head.SetGameServer(MemoryServer::address);
        engine::HttpClient::newCarrier = [this] { return std::make_unique<WithinTheProcess>(head); };
    }
    ~NearServers() { engine::HttpClient::newCarrier = before; }

    // Declared before island, whose settings point at its accounts; in this order the accounts
    // also outlive the island.
    practice::HeadServer head{{.state = SOURCE_CONTENT "/practice/head.json", .port = std::nullopt}};
    MemoryServer island;

private:
    practice::Settings Settings(const std::string& wishes)
    {
        practice::Settings settings = PracticeSettings(wishes);
        settings.accounts = &head.accounts();
        return settings;
    }

    decltype(engine::HttpClient::newCarrier) before = engine::HttpClient::newCarrier;
};
