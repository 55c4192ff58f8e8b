#pragma once

#include "engine/store/DateTime.h"
#include "engine/store/Json.h"

// What is exchanged with the head server to be let in.

enum class EAccountIntent
{
    find,
    create,
    bind,
};

struct DevAuthDTO
{
    std::string identifier; // the login of the player
    int apiVersion = 0;
    EAccountIntent intent{};
    void Describe(engine::Fields& fields) { fields(NAMED(identifier, apiVersion, intent)); }
};

// A ban from the whole game.
struct GlobalBanRecord
{
    int playerId = 0;
    std::optional<engine::DateTime> liftTime; // none: for good
    void Describe(engine::Fields& fields) { fields(NAMED(playerId, liftTime)); }
};

struct TokenDTO
{
    std::string token;
    std::optional<GlobalBanRecord> ban;
    void Describe(engine::Fields& fields) { fields(NAMED(token, ban)); }
};

// The answer to a login of the publisher's.
struct ZQAuthResultDTO
{
    bool success = false;
    std::string errorMsg, token;
    std::string rawResponse; // of the publisher's server, which the head server has asked
    std::optional<GlobalBanRecord> ban;
    void Describe(engine::Fields& fields) { fields(NAMED(success, errorMsg, token, rawResponse, ban)); }
};

// Comes with the status 464.
struct VersionDTO
{
    std::string reason;
    int version = 0; // that the server speaks
    void Describe(engine::Fields& fields) { fields(NAMED(reason, version)); }
};

struct GetNoticeParamsDTO
{
    int excludeId = 0;
    void Describe(engine::Fields& fields) { fields(NAMED(excludeId)); }
};

struct NoticeResultDTO
{
    int id = 0;
    std::string type; // "shutdown"
    int arg_in_x_seconds = 0;
    void Describe(engine::Fields& fields) { fields(NAMED(id, type, arg_in_x_seconds)); }
};
