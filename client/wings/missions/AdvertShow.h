/*
 * Stands in as the command handler of a BlessingByAdvert and writes each command as a line of
 * text.
 */
#pragma once

#include "client/customanim/gateroom/LocalCommandHandler.h"
#include "client/wings/missions/BlessingByAdvert.h"

// Writes down what a server would be asked for.
class AdvertShow : public GateRoom::LocalCommandHandler
{
public:
    void Describe(engine::Fields& fields) override { fields("blessing", blessing)("log", log); }
    // BlessingByAdvert calls through this pointer untested, so it is set on creation, before a
    // click can need it.
    void OnCreate() override { blessing->commands = this; }

    void PlayerSuspend(bool enable) override { Write(fmt::format("PlayerSuspend {}", enable)); }
    void RequestBlessing(int id, ERequestCostType type) override
    {
        Write(fmt::format("RequestBlessing {} {}", id, type == ERequestCostType::AdWatched ? "AdWatched" : "TimeWaited"));
        // BlessingByAdvert leaves the player suspended after its request, so the release that a
        // server would send is played here.
        PlayerSuspend(false);
    }

private:
    void Write(const std::string& line) { log->text(line + "\n" + log->text()); }

    engine::Ref<BlessingByAdvert> blessing;
    engine::Ref<engine::Text> log;
};
