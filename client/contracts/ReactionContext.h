#pragma once

#include "engine/base/Standard.h"

// Why the server did not do what a character wanted.
enum class ActionFailureReason
{
    NONE,
    GENERAL,
    SUCCESS_RATE_NOOP,
    SUCCESS_RATE_WASTED,
    SUCCESS_RATE_UNWANTED,
    OUT_OF_RANGE,
    NO_SPACE,
    LOW_STAMINA,
    ALREADY_A_BUILDER,
    NOT_A_BUILDER,
    ACCESS_BLOCKED,
    TOOL_BROKEN,
    SUSPENDED,
    NOT_ENOUGH_TIME,
    INSUFFICIENT_SP,
    INVALID_PORTAL,
    REQUIRE_MEMBER_ROLE,
    REQUIRE_ADMIN_ROLE,
    REQUIRE_OWNER_ROLE,
    COLOR_SATURATED,
};

enum class ActionType
{
    NONE,
    JOIN,
    MOVE,
    FOLLOWPATH,
    PICKUP,
    DROP,
    ACTION,
    DEPOSIT,
    WITHDRAW,
    SWITCH,
    CONSOLE_COMMAND,
    EAT,
    DASH,
    WEAR,
    REMOVE_CLOTHING,
    REQUEST_BLESSING,
    PLAYER_REPORT,
};

// The action behind one commit of the server: who did what to what, and whether it failed. All empty when the world
// changed by itself.
struct ReactionContext
{
    ActionFailureReason error = ActionFailureReason::NONE;
    uint64_t actorId = 0;
    std::string actorFirstName;
    std::string actorLastName;
    ActionType type = ActionType::NONE;
    int32_t index = 0;     // for ACTION the id of the action's definition
    uint64_t targetId = 0; // an instance or a tile
    uint64_t itemId = 0;
    int32_t blessingId = -1;
};
