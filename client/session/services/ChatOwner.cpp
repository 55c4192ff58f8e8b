/*
 * Puts together the display name from the current first and last name at each call.
 */
#include "client/session/services/ChatOwner.h"

#include "client/objects/ObjectUtils.h"

namespace Game::GroupChat
{

std::string ChatOwner::fullName() const
{
    constexpr int nameOnly = -1;
    return ObjectUtils::GetDisplayForPlayer(firstName, lastName, nameOnly);
}

} // namespace Game::GroupChat
