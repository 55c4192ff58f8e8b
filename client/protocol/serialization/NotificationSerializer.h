#pragma once

#include "client/protocol/changes/ServerGenericMessage.h"

namespace zell::servermsg
{
struct Notification;
}

namespace Protocol::Serialization
{

struct NotificationSerializer
{
    // None, with a logged error, when a part is missing.
    static std::optional<Changes::ServerGenericMessage> Deserialize(const zell::servermsg::Notification& dto);
};

} // namespace Protocol::Serialization
