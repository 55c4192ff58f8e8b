#pragma once

#include "client/kit/theme/SkinnableButton.h"
#include "client/wings/session/EventTickets.h"
#include "client/wings/session/GameServerList.h"
#include "client/wings/signin/GameServerGroupUIController.h"

// A list of servers in the gallery, and the player's tickets.
class ServerListShow : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnStart() override;
    void GetTicket();

private:
    void ShowServers();
    void ShowTickets();

    std::string response; // as a head server would send it
    engine::Ref<GameServerGroupUIController> group;
    engine::Ref<SkinnableButton> row; // copied for each server
    engine::Ref<engine::Text> tickets;

    GameServerList list;
};
