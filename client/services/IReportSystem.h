#pragma once

#include "engine/event/Event.h"

struct IObject;

namespace Game::Report
{

struct PlayerReport;

// The form in which the player says what is wrong. It is in the template "Report/ReportMenuCanvas".
struct IReportMenu
{
    virtual ~IReportMenu() = default;

    virtual void ShowAgainstPlayer(uint64_t playerId, const std::string& name, const std::string& chatLine) = 0;
    virtual void ShowAgainstObject(IObject* object) = 0; // or nothing in particular
    virtual void Close() = 0;

    engine::Event<bool> onMenuVisibleChanged;
    engine::Event<const PlayerReport&> onSubmitReport;
};

// Lets players report others, what they write and what they build. Found through the ServiceLocator while a session
// runs on a screen.
struct IReportSystem
{
    virtual ~IReportSystem() = default;

    virtual void Report(IObject* target) = 0; // a character, another object, or nothing in particular
    virtual void Report(
        uint64_t playerId, const std::string& firstName, const std::string& lastName, const std::string& chatLine) = 0;
};

} // namespace Game::Report
