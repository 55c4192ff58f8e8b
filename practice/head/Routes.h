#pragma once

#include "practice/head/HeadState.h"
#include "practice/head/WebServer.h"

namespace practice
{

// Thrown by an operation: the status takes the place of an answer.
struct Refusal
{
    int status;
    Json body = nullptr;
};

// What an operation of the head server is given.
struct Call
{
    HeadState& state;
    Json* player; // the account that asks; none while signing in
    const WebQuestion& question;
    const Json body;

    Json& account() { return *player; }
    int id() { return account()["id"]; }

    // Every field has to be there, and of its own kind.
    std::string Text(const char* field) const { return body.at(field); }
    bool Flag(const char* field) const { return body.at(field); }
    int Number(const char* field) const
    {
        if (!body.at(field).is_number_integer())
            throw Refusal{400};
        return body.at(field);
    }
};

// By method and path, as in "POST /user/name". The answer goes out as it is.
using Routes = std::map<std::string_view, Json (*)(Call&)>;
extern const Routes loginRoutes; // need no token
extern const Routes accountRoutes, tribeRoutes, shopRoutes;

// The outside services that the client asks besides, each with a signature of its own.
extern const Routes serviceRoutes;

// --- Shared by several
Json ListOfTribes(Call& call);
Json TribeAsSeenBy(HeadState& state, Json& tribe, const Json& account);
Json MembershipIn(Json& tribe, int account); // null when there is none
Json NewMember(int account, const char* role, const char* state);
int MostAmulets(const Json& account);                                              // of each kind
const char* FaultOfName(Json& others, const char* field, const std::string& name); // none when it can be given
size_t CodeUnits(std::string_view text); // of UTF-16, in which the client counts
Json UpdatedTribe(Call& call, Json& tribe, const char* error = "none");

} // namespace practice
