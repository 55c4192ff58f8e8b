#pragma once

#include "practice/head/HeadState.h"
#include "practice/head/WebServer.h"

namespace practice
{

// What an operation of the head server is given.
struct Call
{
    HeadState& state;
    Json* player; // the account that asks; none while signing in
    const WebQuestion& question;
    Json body; // null without one

    Json& account() { return *player; }
    int id() { return account()["id"]; }
};

// Thrown by an operation: the status takes the place of an answer.
struct Refusal
{
    int status;
    Json body = nullptr;
};

// By method and path, as in "POST /user/name". The answer goes out as it is.
using Routes = std::map<std::string_view, Json (*)(Call&)>;
extern const Routes loginRoutes; // need no token
extern const Routes accountRoutes, tribeRoutes, shopRoutes;

// The outside services that the client asks besides, each with a signature of its own.
extern const Routes serviceRoutes;

// --- Shared by several
Json StatisticsOf(const Json& account);
Json ListOfTribes(Call& call);
Json TribeAsSeenBy(HeadState& state, Json& tribe, const Json& account);
Json MembershipIn(Json& tribe, int account); // null when there is none
Json NewMember(int account, const char* role, const char* state);
Json UpdatedTribe(Call& call, Json& tribe, const char* error = "none");

} // namespace practice
