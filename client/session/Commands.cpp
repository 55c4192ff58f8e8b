/*
 * Turns the arguments of commands into messages and passes them on in one of three ways. Commands
 * that need the character at rest are built now and handed to ExecuteAfterMove, a second group is
 * dropped while suspended is set, and the rest go straight to Send. Messages with fields that may
 * be left out are put together with a FlatBufferBuilder, others from a filled struct through
 * ClientMessage.
 */
#include "client/core/definitions/TechNodeDef.h"
#include "client/core/wire/WireUtils.h"
#include "client/services/PlayerReport.h"
#include "client/session/CommandHandler.h"
#include "engine/draw/Picture.h"
#include "schema/Build.h"

// Every command as the message that it sends; moves have a file of their own.
namespace Protocol::Command
{

using namespace zell::clientmsg;
using flatbuffers::FlatBufferBuilder;
using schema::ClientMessage;

static auto Utf8(FlatBufferBuilder& builder, const std::string& text)
{
    return builder.CreateVector(reinterpret_cast<const uint8_t*>(text.data()), text.size());
}

// Left out when it is empty.
static flatbuffers::Offset<flatbuffers::Vector<uint8_t>> Utf8IfAny(FlatBufferBuilder& builder, const std::string& text)
{
    // A null offset makes the generated Create function skip the field, so the receiver sees it as
    // absent rather than as an empty vector.
    if (text.empty())
        return {};
    return Utf8(builder, text);
}

template <typename Table>
static Table WithId(uint64_t id)
{
    Table table;
    table.id = id;
    return table;
}

// The cast carries over the bare number, so the two enums have to be changed together; the
// compiler would not notice a difference. Both names are written out because the using directive
// above makes the plain one ambiguous.
static zell::clientmsg::ERequestCostType ToWire(::ERequestCostType type)
{
    return zell::clientmsg::ERequestCostType(type); // numbered alike
}

// --- The session

void CommandHandler::PlayerJoin(const std::string& uidToken, const std::string& joinToken)
{
    FlatBufferBuilder builder;
    // FlatBuffers cannot write a string while a table is open, so both tokens go in before
    // CreateJoin begins its table.
    auto token = builder.CreateString(uidToken);
    auto extra = joinToken.empty() ? flatbuffers::Offset<flatbuffers::String>() : builder.CreateString(joinToken);
    schema::FinishClientMessage(builder, CreateJoin(builder, token, extra, clock().utcMilliseconds() / 1000));
    Send(schema::Finished(builder));
}

void CommandHandler::PlayerQuit() { Send(ClientMessage(QuitT{})); }

// --- Waiting until the character stands still

void CommandHandler::PlayerAction(int actionId, uint64_t targetId, float delay)
{
    // The target goes into the message and into workedOn, by which the character turns to it and
    // repeated presses are recognised. While action 7 on target 40 waits, action 8 on 40 is
    // ignored, but one on 41 takes its place.
    ExecuteAfterMove({.message = ClientMessage(zell::clientmsg::PlayerAction(actionId, targetId)),
        .workedOn = targetId,
        .isAction = true,
        .delay = delay});
}

void CommandHandler::PlayerMark(uint64_t targetId, const std::string& mark)
{
    PlayerMarkT message;
    message.id = targetId;
    message.mark = mark;
    // Not being an action, a second mark on the same target replaces the waiting one, so the
    // latest text is sent.
    ExecuteAfterMove({.message = ClientMessage(message), .workedOn = targetId});
}

// Only the message is set here and in the waiting commands below: the delay stays 0 and the
// character does not turn, so it is sent on the first try that finds the character at rest.
void CommandHandler::PlayerDrop(TilePosition tile, uint64_t id)
{
    PlayerDropT message;
    message.dropped_id = id;
    message.tile = {tile.x, tile.y};
    ExecuteAfterMove({ClientMessage(message)});
}

void CommandHandler::PlayerPickUp(uint64_t id) { ExecuteAfterMove({ClientMessage(WithId<PlayerPickUpT>(id))}); }

void CommandHandler::PlayerDeposit(uint64_t targetId, uint64_t itemId)
{
    ExecuteAfterMove({ClientMessage(zell::clientmsg::PlayerDeposit(targetId, itemId))});
}

void CommandHandler::PlayerWithdraw(uint64_t instanceId)
{
    ExecuteAfterMove({ClientMessage(zell::clientmsg::PlayerWithdraw(instanceId))});
}

void CommandHandler::PlayerEat(uint64_t foodId, uint64_t targetId)
{
    // The message takes the ids in the opposite order to the parameters; both have the same type,
    // so a mix-up would still compile.
    ExecuteAfterMove({ClientMessage(zell::clientmsg::PlayerEat(targetId, foodId))});
}

void CommandHandler::PlayerMount(uint64_t id) { ExecuteAfterMove({ClientMessage(zell::clientmsg::PlayerMount(id))}); }

void CommandHandler::PlayerSwapClothings(uint64_t id)
{
    ExecuteAfterMove({ClientMessage(WithId<PlayerSwapClothingsT>(id))});
}

void CommandHandler::PlayerTeleport(uint64_t srcPortalId, uint64_t dstPortalId)
{
    ExecuteAfterMove({ClientMessage(Teleport(srcPortalId, dstPortalId))});
}

// --- At once, unless suspended

void CommandHandler::PlayerDash(bool dash)
{
    // Dropped for good while suspended, not kept for later. The test is made here and not in Send
    // because commands such as PlayerSay must get through.
    if (!suspended)
        Send(ClientMessage(zell::clientmsg::PlayerDash(dash)));
}

void CommandHandler::PlayerSwapHands()
{
    if (!suspended)
        Send(ClientMessage(SwitchHeldT{}));
}

void CommandHandler::PlayerWear(uint64_t id)
{
    if (!suspended)
        Send(ClientMessage(WithId<PlayerWearT>(id)));
}

void CommandHandler::PlayerRemoveClothing(uint64_t id)
{
    if (!suspended)
        Send(ClientMessage(WithId<PlayerRemoveClothingT>(id)));
}

void CommandHandler::PlayerTakeOnMission(const std::string& missionName)
{
    PlayerTakeOnMissionT message;
    message.name = missionName;
    if (!suspended)
        Send(ClientMessage(message));
}

void CommandHandler::PlayerAbandonMission(int missionId)
{
    if (!suspended)
        Send(ClientMessage(zell::clientmsg::PlayerAbandonMission(missionId)));
}

// --- At once, always

void CommandHandler::PlayerSay(const std::string& text)
{
    PlayerSayT message;
    message.text.assign(text.begin(), text.end());
    Send(ClientMessage(message));
}

// An id of 0 stands for the player's own character. The other callers pass no family name, which
// leaves that field out.
void CommandHandler::Name(uint64_t id, const std::string& givenName, const std::string& familyName)
{
    FlatBufferBuilder builder;
    auto first = Utf8IfAny(builder, givenName), last = Utf8IfAny(builder, familyName);
    schema::FinishClientMessage(builder, CreatePlayerName(builder, id, first, last));
    Send(schema::Finished(builder));
}

void CommandHandler::PlayerNameSelf(
    const std::string& givenName, const std::string& familyName, const std::string& speech)
{
    Name(0, givenName, familyName);
    if (!speech.empty())
        PlayerSay(speech);
}

void CommandHandler::PlayerNameChild(uint64_t childId, const std::string& givenName, const std::string& speech)
{
    Name(childId, givenName, "");
    PlayerSay(speech);
}

void CommandHandler::PlayerNameObject(uint64_t targetId, const std::string& givenName, const std::string& speech)
{
    Name(targetId, givenName, "");
    PlayerSay(speech);
}

void CommandHandler::PlayerSuspend(bool enable) { Send(ClientMessage(Suspend(enable))); }

void CommandHandler::PlayerRevive(::ERequestCostType type) { Send(ClientMessage(Revive(ToWire(type)))); }

void CommandHandler::RequestBlessing(int blessingId, ::ERequestCostType type)
{
    RequestBlessingT message;
    message.def_id = blessingId;
    message.cost_type = ToWire(type);
    Send(ClientMessage(message));
}

void CommandHandler::ClaimNextReward(bool boostReward, ::ERequestCostType boostSource)
{
    ClaimRewardT message;
    message.use_booster = boostReward;
    message.booster_source = ToWire(boostSource);
    Send(ClientMessage(message));
}

void CommandHandler::PlayerSelectTechNode(const Data::TechNodeDef& def)
{
    zell::tech::TechNodeSelectionT message;
    message.age = Serialization::Utils::ToTechAge(def.level());
    message.id = def.id();
    Send(ClientMessage(message));
}

void CommandHandler::PlayerReport(const Game::Report::PlayerReport& data)
{
    FlatBufferBuilder builder;
    auto type = builder.CreateString(data.type);
    auto subject = Utf8IfAny(builder, data.subjectStr), reason = Utf8IfAny(builder, data.reason);
    constexpr int quality = 50;
    // Without a screenshot the vector is empty but still written, unlike the subject and the
    // reason, which are left out when empty.
    auto jpeg = data.screenshot ? data.screenshot->EncodeJpeg(quality) : std::vector<std::byte>();
    auto screenshot = builder.CreateVector(reinterpret_cast<const uint8_t*>(jpeg.data()), jpeg.size());
    zell::math::Vec2i position(data.posX, data.posY);
    schema::FinishClientMessage(
        builder, CreatePlayerReport(builder, type, data.subjectId, subject, &position, reason, screenshot));
    Send(schema::Finished(builder));
}

void CommandHandler::BanPlayer(uint64_t playerId, bool kickOnly)
{
    BanPlayerT message;
    message.player_id = playerId;
    message.kick_only = kickOnly;
    Send(ClientMessage(message));
}

void CommandHandler::ConsoleCommand(const std::string& text)
{
    DevCommandT message;
    message.cmd = text;
    Send(ClientMessage(message));
}

} // namespace Protocol::Command
