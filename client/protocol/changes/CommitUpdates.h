#pragma once

#include "client/contracts/ReactionContext.h"

// The records that frame a session and each of the server's commits.
namespace Protocol::Changes
{

// Opens a commit, before any of its changes.
struct InitializeCommit
{
    std::shared_ptr<ReactionContext> reactionContext = std::make_shared<ReactionContext>();
};

// Closes a commit, after all of its changes.
struct FinalizeCommit
{
    std::shared_ptr<ReactionContext> reactionContext; // that of its opening
};

// The server has let the player in.
struct Connected
{
    uint64_t playerInstanceId = 0; // the own character
};

enum class ERejectionReason
{
    None = 0,
    Shutdown = 1,
    ServerFull = 2,
    ServerBusy = 3,
    SocketException = 4,  // the client's own finding: no connection
    UnknownException = 5, // the client's own finding: anything else
    InvalidTicket = 6,
    MissingTicket = 7,
    VersionMismatch = 8,
    LoginCodeMismatch = 9,
    VerificationFailure = 10,
    GuestsFull = 11,
    ConflictSession = 12,
    Unknown = 13,
    Timeout = 14,
    SystemError = 15,
    NoLifePoint = 16,
    InSufficientSoulPoints = 17,
    InvalidTimestamp = 18,
    Banned = 19,
    Kicked = 20,
    ClanDiedOut = 21,
};

struct JoinRejected
{
    ERejectionReason reason = ERejectionReason::None;
};

} // namespace Protocol::Changes
