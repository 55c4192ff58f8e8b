#pragma once

#include "client/contracts/EPlayerRole.h"
#include "engine/store/DateTime.h"

// How the lobby speaks of members.
struct MembershipTexts
{
    static std::string PrintTimeInRelativeDays(const engine::DateTime& time); // "yesterday"
    static std::string RoleName(EPlayerRole role);                            // none for guests
    static std::string Red(const std::string& text) { return "<color=red>" + text + "</color>"; }
};
