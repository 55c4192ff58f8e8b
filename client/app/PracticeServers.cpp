/*
 * Runs a head server and an island server within the program and points the client at them. The
 * head comes first, because the island is given its accounts; then the head learns the island's
 * address, and the client learns the head's authority and address.
 */
#include "client/app/PracticeServers.h"

#include "client/china/ChinaSpecificAnnouncementManager.h"
#include "client/head/HeadServerManager.h"
#include "client/session/GameController.h"
#include "engine/base/Log.h"
#include "engine/net/Authorities.h"
#include "engine/store/DataFolder.h"

static constexpr const char* certificates = BUILT_CONTENT "/practice"; // of both

PracticeServers::PracticeServers(const std::string& wishes)
    : head({.state = SOURCE_CONTENT "/practice/head.json",
          .kept = engine::DataFolder() / "practice.json",
          .folder = certificates}),
      island(
          {.content = BUILT_CONTENT "/content", .folder = certificates, .wishes = wishes, .accounts = &head.accounts()})
{
    head.SetGameServer(island.address());
    engine::extraAuthorities = head.authority();
    UseHead(head.address());
}

void PracticeServers::UseHead(const std::string& address)
{
    ChinaSpecificAnnouncementManager::otherAddress = address;
    auto& regions = HeadServerManager::Current();
    for (auto* region : regions.GetVisibleHeadServers())
        for (const std::string& name : {region->name, region->name + " - preview"})
            regions.GetHeadServerByName(name)->domain = address;
}

bool PracticeServers::EnterLife(const std::string& login)
{
    // The first role that the login has decides, in this order, even if entering then fails.
    for (const char* role : {"owner", "admin", "member", "guest"})
        if (head.accounts().Find(login, role))
            return GameController::Enter(island.address(), login, role);
    engine::Log::Error("Nobody signs in as {}; see content/practice/head.json", login);
    return false;
}
