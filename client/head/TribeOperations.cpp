/*
 * Turns the tribe operations of HeadService into requests to the head server. Each method packs
 * its arguments into a parameter record or a list of named values, picks an address function from
 * UrlUtils and hands both to Requests. The address goes along as a function, so it can be worked
 * out when the request leaves. Operations that answer with the tribe lists share one reader, while
 * the others name the record they expect. Methods that must tell one failure from another await
 * the answer and look at it themselves.
 */
#include "client/head/HeadRequests.h"
#include "client/head/TribeSlotManager.h"

using namespace engine;
using Settings = TribeChangeSettingsParamsDTO;
using Requests = HeadRequests;

// The settings record carries its value as text whatever the setting is, so a flag has to travel
// as a word.
static std::string ToText(bool value) { return value ? "true" : "false"; }

// Common path for commands whose answer is read as the player's tribe lists. The timeout is
// spelled out only because the reader comes after it.
static Asking<PlayerAwareTribesDTO> ChangeTribes(Requests::Address url, std::string body)
{
    return Requests::Command(url, std::move(body), Requests::usualTimeout, &Requests::ReadTribes);
}

Asking<PlayerAwareTribesDTO> HeadService::GetServerList(bool includePubOptions)
{
    HttpUtils::Headers headers;
    if (includePubOptions)
        headers.emplace_back("pub_options", "true");
    // A saved guest code goes with the question, so that the answer can name its tribe.
    // TribeSlotManager later compares the code in the answer with the one it still holds.
    if (const std::string& code = TribeSlotManager::Current().cachedGuestInvitationCode(); !code.empty())
        headers.emplace_back("guest_code", code);
    return Requests::Question(&UrlUtils::getServerListUrl, std::move(headers), &Requests::ReadTribes);
}

Asking<PlayerAwareTribesDTO> HeadService::WakeupTribe(int tribeId)
{
    return ChangeTribes(&UrlUtils::getServerWakeupUrl, ToJson(TribeWakeupParamsDTO{tribeId}));
}

Asking<PlayerAwareTribesDTO> HeadService::SaveMemberTribeInSlot(std::string code, int slotIndex)
{
    return ChangeTribes(&UrlUtils::getServerSaveUrl, ToJson(TribeSaveParamsDTO{std::move(code), slotIndex}));
}

// --- Who may come in

Asking<PlayerAwareTribesDTO> HeadService::RecreateGuestInvitationCode(int tribeId)
{
    // Shares its address with the two access switches below; only the action in the record tells
    // the three apart.
    return ChangeTribes(&UrlUtils::getServerGuestControlUrl, ToJson(Settings{tribeId, Settings::kGenGuestCode, ""}));
}

Asking<PlayerAwareTribesDTO> HeadService::EnablePublicAccessForTribe(int tribeId, bool enable)
{
    return ChangeTribes(
        &UrlUtils::getServerGuestControlUrl, ToJson(Settings{tribeId, Settings::kEnablePublicAccess, ToText(enable)}));
}

Asking<PlayerAwareTribesDTO> HeadService::EnableGuestAccessForTribe(int tribeId, bool enable)
{
    return ChangeTribes(
        &UrlUtils::getServerGuestControlUrl, ToJson(Settings{tribeId, Settings::kEnableGuestAccess, ToText(enable)}));
}

Asking<TribeMemberDetailsDTO> HeadService::CreateFriendInvitationCode(int tribeId)
{
    // Unlike the guest code, this one has its own address and answers with member details, so the
    // result can't be passed to TribeSlotManager::Update.
    return Requests::Command<TribeMemberDetailsDTO>(
        &UrlUtils::getServerFriendControlUrl, ToJson(Settings{tribeId, Settings::kGenMemberCode, ""}));
}

Asking<TribeRedeemed> HeadService::RedeemInvitationCode(std::string code)
{
    return Requests::Command<TribeRedeemed>(&UrlUtils::getServerRedeemUrl, ToJson(RedeemParamsDTO{std::move(code)}));
}

Asking<NoticeResultDTO> HeadService::PullServerNotice(int excludeId)
{
    return Requests::Command<NoticeResultDTO>(&UrlUtils::getServerNoticesUrl, ToJson(GetNoticeParamsDTO{excludeId}),
        Requests::usualTimeout,
        [](const HttpAnswer& answer) { return FromJson<NoticeResultDTO>(answer.body); }); // there may be none
}

// --- Clans that anybody can join

Asking<RandomClanResultDTO> HeadService::GetRandomClanToPlay(std::string option)
{
    constexpr int timeoutSeconds = 20;
    // The option is a by-value parameter and so lives in the coroutine's frame until the answer is
    // there.
    const HttpAnswer answer = co_await Requests::Post(
        &UrlUtils::getServerRandomClanUrl, ToJson(RandomClanParamsDTO{std::move(option)}), timeoutSeconds);
    // Must come before Understand, so that a caller can tell a search that ran out of its 20
    // seconds from other failures.
    if (answer.timedOut())
        co_return EHeadError::too_late;
    co_return Requests::Understand<RandomClanResultDTO>(answer);
}

// --- Members

Asking<MemberTribeCandidates> HeadService::GetMemberTribeCandidates()
{
    return Requests::Question<MemberTribeCandidates>(&UrlUtils::getTribeCandidatesUrl);
}

Asking<TribeExpandedDetails> HeadService::GetTribeExpandedDetails(int tribeId)
{
    // The id travels as text: tribe 42 is asked for with the pair "tribe_id" and "42".
    return Requests::Question<TribeExpandedDetails>(
        &UrlUtils::getTribeDetailsUrl, {{"tribe_id", std::to_string(tribeId)}});
}

Asking<ClanChunk> HeadService::GetClanChunkData(int64_t idForNextChunk)
{
    return Requests::Question<ClanChunk>(&UrlUtils::getClanChunkUrl, {{"chunk_id", std::to_string(idForNextChunk)}});
}

Asking<ChangeMembershipResultDTO> HeadService::ApplyForTribeMembership(int tribeId)
{
    return Requests::Command<ChangeMembershipResultDTO>(
        &UrlUtils::getApplyMembershipUrl, ToJson(ChangeMembershipParamsDTO{tribeId}));
}

Asking<> HeadService::QuitTribeMembership(int tribeId)
{
    const HttpAnswer answer =
        co_await Requests::Post(&UrlUtils::getQuitMembershipUrl, ToJson(ChangeMembershipParamsDTO{tribeId}));
    // A 403 is taken to mean that the player didn't belong to the tribe. What the caller wanted
    // already holds then, so it counts as success; other failures go through ErrorOf.
    const bool wasNoMember = answer.status == 403;
    if (answer.succeeded() || wasNoMember)
        co_return Success();
    co_return Requests::ErrorOf(answer);
}

Asking<ManageMembershipResultDTO> HeadService::ManageOthersTribeMembership(
    ManageMembershipParamsDTO::EAction action, int playerId, int tribeId)
{
    // The record takes the tribe before the player, the reverse of this method's parameters. Both
    // are ints, so the compiler wouldn't notice a swap.
    return Requests::Command<ManageMembershipResultDTO>(
        &UrlUtils::getManageMembershipUrl, ToJson(ManageMembershipParamsDTO{action, tribeId, playerId}));
}

// --- The tribe itself

Asking<TribeChangeSettingsResultDTO> HeadService::SetTribeSettings(TribeChangeSettingsParamsDTO paramDto)
{
    auto answer = co_await Requests::Command<TribeChangeSettingsResultDTO>(
        &UrlUtils::getServerChangeSettingsUrl, ToJson(paramDto));
    // A refusal becomes an ordinary result whose error is forbidden, so callers handle it beside
    // the other reasons in the record. Other failures are passed on as they are.
    if (answer.status() == 403)
        co_return TribeChangeSettingsResultDTO{.error = TribeChangeSettingsResultDTO::Error::forbidden};
    co_return answer;
}

Asking<TribeChangeSettingsResultDTO> HeadService::SetTribeUniqueName(int tribeId, std::string name)
{
    // The record built here is a temporary. SetTribeSettings is a coroutine and takes it by value,
    // so it has its own copy while it waits.
    return SetTribeSettings({tribeId, Settings::kNameTribe, std::move(name)});
}

Asking<TribeChangeSettingsResultDTO> HeadService::SetTribeRequiresInvitation(int tribeId, bool requiresInvitation)
{
    // The setting says the opposite of the parameter: requiring an invitation sends "false" for
    // public access.
    return SetTribeSettings({tribeId, Settings::kEnablePublicAccess, ToText(!requiresInvitation)});
}
