/*
 * Translates the messages that open, close or refuse a session step into the client's records.
 * Server numbers are mapped through tables: an unknown action error becomes a general failure, an
 * unknown action type becomes NONE, and an unknown rejection reason throws. A commit gives two
 * records, the opening one decoded from the message and the final one derived from that. The table
 * of names at the end is a plain copy of two lists.
 */
#include "client/protocol/serialization/CommitSerializer.h"

#include "client/protocol/serialization/Wire.h"

namespace Protocol::Serialization
{

using namespace Changes;

// Indexed by the server's numbers, which the client orders differently. What lies beyond is a failure all the same.
static constexpr ActionFailureReason failures[] = {
    ActionFailureReason::NONE,
    ActionFailureReason::LOW_STAMINA,
    ActionFailureReason::SUCCESS_RATE_NOOP,
    ActionFailureReason::SUCCESS_RATE_WASTED,
    ActionFailureReason::SUCCESS_RATE_UNWANTED,
    ActionFailureReason::OUT_OF_RANGE,
    ActionFailureReason::NO_SPACE,
    ActionFailureReason::ALREADY_A_BUILDER,
    ActionFailureReason::NOT_A_BUILDER,
    ActionFailureReason::NONE, // no_knowledge: the player sees nothing of it
    ActionFailureReason::ACCESS_BLOCKED,
    ActionFailureReason::GENERAL,
    ActionFailureReason::TOOL_BROKEN,
    ActionFailureReason::SUSPENDED,
    ActionFailureReason::NOT_ENOUGH_TIME,
    ActionFailureReason::INSUFFICIENT_SP,
    ActionFailureReason::INVALID_PORTAL,
    ActionFailureReason::REQUIRE_MEMBER_ROLE,
    ActionFailureReason::REQUIRE_ADMIN_ROLE,
    ActionFailureReason::REQUIRE_OWNER_ROLE,
    ActionFailureReason::COLOR_SATURATED,
};

// Error 5 gives OUT_OF_RANGE and 9 gives NONE, while 21, the first number past the table, gives
// GENERAL. A negative number turns into a huge size_t and ends up as GENERAL too.
static ActionFailureReason ToFailure(zell::servermsg::EActionError error)
{
    return size_t(error) < std::size(failures) ? failures[size_t(error)] : ActionFailureReason::GENERAL;
}

static ActionType ToActionType(int32_t type)
{
    // Must come before the cast to Message: 257 would be cut to 1 there and pass for a different,
    // valid kind.
    if (type < 0 || type > int(zell::clientmsg::Message::MAX)) // the enumeration has one byte only
        return ActionType::NONE;
    using Message = zell::clientmsg::Message;
    // Built at the first call and kept. PlayerAction and PlayerMark both count as ACTION, so the
    // mapping can't be reversed; kinds that are not listed give NONE.
    static const std::unordered_map<Message, ActionType> types = {
        {Message::Join, ActionType::JOIN},
        {Message::Move, ActionType::MOVE},
        {Message::FollowPath, ActionType::FOLLOWPATH},
        {Message::PlayerPickUp, ActionType::PICKUP},
        {Message::PlayerDrop, ActionType::DROP},
        {Message::PlayerAction, ActionType::ACTION},
        {Message::PlayerDeposit, ActionType::DEPOSIT},
        {Message::PlayerWithdraw, ActionType::WITHDRAW},
        {Message::SwitchHeld, ActionType::SWITCH},
        {Message::DevCommand, ActionType::CONSOLE_COMMAND},
        {Message::PlayerEat, ActionType::EAT},
        {Message::PlayerDash, ActionType::DASH},
        {Message::PlayerWear, ActionType::WEAR},
        {Message::PlayerRemoveClothing, ActionType::REMOVE_CLOTHING},
        {Message::RequestBlessing, ActionType::REQUEST_BLESSING},
        {Message::PlayerReport, ActionType::PLAYER_REPORT},
        {Message::PlayerMark, ActionType::ACTION},
    };
    auto found = types.find(Message(type));
    return found == types.end() ? ActionType::NONE : found->second;
}

InitializeCommit CommitSerializer::DeserializeInitialization(const zell::servermsg::Commit& dto)
{
    InitializeCommit commit;
    if (auto* meta = dto.meta())
        *commit.reactionContext = {
            .error = ToFailure(meta->error()),
            .actorId = meta->actor_id(),
            .actorFirstName = ToText(meta->actor_first_name()),
            .actorLastName = ToText(meta->actor_last_name()),
            .type = ToActionType(meta->type()),
            .index = meta->index(),
            .targetId = meta->target_id(),
            .itemId = meta->item_id(),
            .blessingId = meta->blessing_id(),
        };
    return commit;
}

// Reuses the context of the opening record instead of decoding the message again, so both ends of
// a commit tell of the same action. It has to be called while the opening still holds that
// context, before it is moved on.
FinalizeCommit CommitSerializer::DeserializeFinalization(const InitializeCommit& opening)
{
    return {opening.reactionContext};
}

Connected CommitSerializer::Deserialize(const zell::servermsg::Connected& dto) { return {dto.player_instance_id()}; }

JoinRejected CommitSerializer::Deserialize(const zell::servermsg::JoinRejected& dto)
{
    // The position is the server's number, so entries must not be reordered and new ones go at the
    // end. Number 3 gives ServerFull.
    static constexpr ERejectionReason reasons[] = {
        ERejectionReason::ConflictSession,
        ERejectionReason::Timeout,
        ERejectionReason::SystemError,
        ERejectionReason::ServerFull,
        ERejectionReason::NoLifePoint,
        ERejectionReason::InSufficientSoulPoints,
        ERejectionReason::InvalidTimestamp,
        ERejectionReason::Banned,
        ERejectionReason::Kicked,
        ERejectionReason::ClanDiedOut,
    };
    auto reason = size_t(dto.reason());
    // No reason stands in for an unknown one: 10 and above throw, and so do negative numbers,
    // which become huge as size_t. The caller then neither queues a rejection nor commits.
    if (reason >= std::size(reasons))
        throw std::invalid_argument("unhandeled rejection reason enum");
    return {reasons[reason]};
}

Data::UniqueNameIds UniqueNameIdsSerializer::Deserialize(const zell::UniqueNameIds& dto)
{
    return {ToTexts(dto.names()), ToList(dto.ids())};
}

} // namespace Protocol::Serialization
