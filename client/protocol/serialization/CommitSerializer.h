#pragma once

#include "client/core/text/StringManager.h"
#include "client/protocol/changes/CommitUpdates.h"

namespace zell
{
struct UniqueNameIds;
namespace servermsg
{
struct Commit;
struct Connected;
struct JoinRejected;
} // namespace servermsg
} // namespace zell

namespace Protocol::Serialization
{

// Decodes what frames a session and its commits.
struct CommitSerializer
{
    static Changes::InitializeCommit DeserializeInitialization(const zell::servermsg::Commit& dto);
    static Changes::FinalizeCommit DeserializeFinalization(const Changes::InitializeCommit& opening);
    static Changes::Connected Deserialize(const zell::servermsg::Connected& dto);
    static Changes::JoinRejected Deserialize(const zell::servermsg::JoinRejected& dto); // throws for an unknown reason
};

struct UniqueNameIdsSerializer
{
    static Data::UniqueNameIds Deserialize(const zell::UniqueNameIds& dto);
};

} // namespace Protocol::Serialization
