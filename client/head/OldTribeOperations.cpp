/*
 * Carries out the operations for tribes, clans and their members. Commands send a JSON body and
 * questions put their parameters into headers; both go through HeadRequests and report to `done`.
 * The lambdas read a body only when ok is true and test `exchange` for null before they look at
 * the status of a failure. Several methods are thin: the clan variants rest on
 * GetRandomClanToPlay, and the name and invitation settings on SetTribeSettings.
 */
#include "client/head/HeadRequests.h"
#include "client/head/TribeSlotManager.h"

using namespace engine;
using Settings = TribeChangeSettingsParamsDTO;

// Settings carries each value as text, whatever the action, so a switch travels as one of these
// words.
static std::string ToText(bool value) { return value ? "true" : "false"; }

Routine HeadService::GetServerList(bool includePubOptions, TribesAnswered done)
{
    HttpUtils::Headers headers;
    if (includePubOptions)
        headers.emplace_back("pub_options", "true");
    // The header is sent only while a code is cached. The code is copied into the headers, so the
    // request doesn't depend on the cache afterwards.
    if (const std::string& code = TribeSlotManager::Current().cachedGuestInvitationCode(); !code.empty())
        headers.emplace_back("guest_code", code);
    return HeadRequests::Get(&UrlUtils::getServerListUrl, std::move(headers),
        [done](EHeadError error, const HttpAnswer& exchange)
        {
            // ReadTribes also updates TribeSlotManager, so by the time `done` runs the manager has
            // been given the same list.
            auto list = error == EHeadError::none ? HeadRequests::ReadTribes(exchange) : std::nullopt;
            // A success with an unreadable list is reported as network_error; `done` never gets
            // `none` without a list.
            done(list || error != EHeadError::none ? error : EHeadError::network_error, std::move(list));
        });
}

Routine HeadService::WakeupTribe(int tribeId, TribesDone done)
{
    return HeadRequests::PostForTribes(&UrlUtils::getServerWakeupUrl, ToJson(TribeWakeupParamsDTO{tribeId}), done);
}

Routine HeadService::SaveMemberTribeInSlot(std::string code, int slotIndex, TribesDone done)
{
    return HeadRequests::PostForTribes(
        &UrlUtils::getServerSaveUrl, ToJson(TribeSaveParamsDTO{std::move(code), slotIndex}), done);
}

// --- Who may come in

Routine HeadService::RecreateGuestInvitationCode(int tribeId, TribesDone done)
{
    // This and the next two operations share one address and differ in the action. A new code
    // needs no value, hence the empty text.
    return HeadRequests::PostForTribes(
        &UrlUtils::getServerGuestControlUrl, ToJson(Settings{tribeId, Settings::kGenGuestCode, ""}), done);
}

Routine HeadService::EnablePublicAccessForTribe(int tribeId, bool enable, TribesDone done)
{
    // Switching on and off are the same action; only the value tells them apart.
    return HeadRequests::PostForTribes(&UrlUtils::getServerGuestControlUrl,
        ToJson(Settings{tribeId, Settings::kEnablePublicAccess, ToText(enable)}), done);
}

Routine HeadService::EnableGuestAccessForTribe(int tribeId, bool enable, TribesDone done)
{
    return HeadRequests::PostForTribes(&UrlUtils::getServerGuestControlUrl,
        ToJson(Settings{tribeId, Settings::kEnableGuestAccess, ToText(enable)}), done);
}

Routine HeadService::CreateFriendInvitationCode(int tribeId, Exchanged done)
{
    // The caller gets the answer itself and has to read the code from it, unlike with the guest
    // code above, which goes through PostForTribes.
    return HeadRequests::Post(
        &UrlUtils::getServerFriendControlUrl, ToJson(Settings{tribeId, Settings::kGenMemberCode, ""}), done);
}

Routine HeadService::RedeemInvitationCode(std::string code, Exchanged done)
{
    return HeadRequests::Post(&UrlUtils::getServerRedeemUrl, ToJson(RedeemParamsDTO{std::move(code)}), done);
}

Routine HeadService::PullServerNotice(int excludeId, Done<NoticeResultDTO> done)
{
    return HeadRequests::Post(&UrlUtils::getServerNoticesUrl, ToJson(GetNoticeParamsDTO{excludeId}),
        [done](bool ok, const HttpAnswer* exchange)
        {
            // FromJson is called directly because Read would log an error for a body without a
            // notice, which is an ordinary case here.
            auto notice = ok ? FromJson<NoticeResultDTO>(exchange->body) : std::nullopt; // there may be none
            // Another successful status, such as 204, is reported as false. With 200 the flag is
            // true even if no notice could be read, so the caller must check both.
            done(ok && exchange->status == 200, std::move(notice));
        });
}

// --- Clans for everybody

Routine HeadService::GetRandomClanToPlay(std::string option, ClanFound done)
{
    // Four times the usual timeout of 5 seconds.
    constexpr int timeoutSeconds = 20;
    return HeadRequests::Post(
        &UrlUtils::getServerRandomClanUrl, ToJson(RandomClanParamsDTO{std::move(option)}),
        [done](bool ok, const HttpAnswer* exchange)
        {
            using Error = RandomClanResultDTO::Error;
            auto result = ok ? HeadRequests::Read<RandomClanResultDTO>(*exchange) : std::nullopt;
            // Asked whether or not a result was read, but used only without one.
            bool late = exchange && exchange->timedOut();
            // The caller gets a record in every case, so failures are put into its error:
            // `timeout` when the time ran out, `unknown` for the rest, such as a body that can't
            // be read. The clan is null in both.
            done(result ? std::move(*result) : RandomClanResultDTO{late ? Error::timeout : Error::unknown, nullptr});
        },
        timeoutSeconds);
}

// The option is the text the server receives, so these words can't be changed on the client's side
// alone.
Routine HeadService::GetProgressingRandomClanToPlay(ClanFound done) { return GetRandomClanToPlay("progressing", done); }
Routine HeadService::GetStoneAgeRandomClanToPlay(ClanFound done) { return GetRandomClanToPlay("stone_age", done); }
Routine HeadService::GetBronzeAgeRandomClanToPlay(ClanFound done) { return GetRandomClanToPlay("bronze_age", done); }
Routine HeadService::GetIronAgeRandomClanToPlay(ClanFound done) { return GetRandomClanToPlay("iron_age", done); }
Routine HeadService::GetBeginnerRandomClanToPlay(ClanFound done) { return GetRandomClanToPlay("beginner", done); }

// --- Members

Routine HeadService::GetMemberTribeCandidates(Answered<MemberTribeCandidates> done)
{
    return HeadRequests::GetRecord(&UrlUtils::getTribeCandidatesUrl, {}, done);
}

Routine HeadService::GetTribeExpandedDetails(int tribeId, Answered<TribeExpandedDetails> done)
{
    // A question has no body, so the id travels as text in a header: tribe 12 sends "12".
    return HeadRequests::GetRecord(&UrlUtils::getTribeDetailsUrl, {{"tribe_id", std::to_string(tribeId)}}, done);
}

Routine HeadService::GetClanChunkData(int64_t idForNextChunk, Answered<ClanChunk> done)
{
    return HeadRequests::GetRecord(&UrlUtils::getClanChunkUrl, {{"chunk_id", std::to_string(idForNextChunk)}}, done);
}

Routine HeadService::ApplyForTribeMembership(int tribeId, Done<ChangeMembershipResultDTO> done)
{
    return HeadRequests::PostForRecord(
        &UrlUtils::getApplyMembershipUrl, ToJson(ChangeMembershipParamsDTO{tribeId}), done);
}

Routine HeadService::QuitTribeMembership(int tribeId, std::function<void(bool)> done)
{
    // `done` hears only whether the player is out of the tribe; there is no record to read.
    return HeadRequests::Post(&UrlUtils::getQuitMembershipUrl, ToJson(ChangeMembershipParamsDTO{tribeId}),
        [done](bool ok, const HttpAnswer* exchange)
        {
            // Whoever is no member has nothing left to quit, so a 403 counts as success. Any other
            // failure, or no answer at all, gives false.
            bool wasNoMember = exchange && exchange->status == 403;
            done(ok || wasNoMember);
        });
}

Routine HeadService::ManageOthersTribeMembership(
    ManageMembershipParamsDTO::EAction action, int playerId, int tribeId, Done<ManageMembershipResultDTO> done)
{
    // The record takes the tribe before the player, the reverse of this method's parameters. Both
    // are int, so a swap would compile and act on the wrong ids.
    return HeadRequests::PostForRecord(
        &UrlUtils::getManageMembershipUrl, ToJson(ManageMembershipParamsDTO{action, tribeId, playerId}), done);
}

// --- The tribe itself

Routine HeadService::SetTribeSettings(TribeChangeSettingsParamsDTO paramDto, SettingsDone done)
{
    return HeadRequests::Post(&UrlUtils::getServerChangeSettingsUrl, ToJson(paramDto),
        [done](bool ok, const HttpAnswer* exchange)
        {
            auto result = ok ? HeadRequests::Read<TribeChangeSettingsResultDTO>(*exchange) : std::nullopt;
            // Noted before the 403 record is put in: being forbidden gives the caller a record
            // with the reason, but doesn't turn the flag into true.
            bool read = result.has_value();
            // emplace discards what may have been read, so the record holds this error and
            // defaults otherwise.
            if (exchange && exchange->status == 403)
                result.emplace().error = TribeChangeSettingsResultDTO::Error::forbidden;
            done(read, std::move(result));
        });
}

Routine HeadService::SetTribeUniqueName(int tribeId, std::string name, SettingsDone done)
{
    return SetTribeSettings({tribeId, Settings::kNameTribe, std::move(name)}, done);
}

Routine HeadService::SetTribeRequiresInvitation(int tribeId, bool requiresInvitation, SettingsDone done)
{
    // The setting is the opposite of the parameter: requiring an invitation sends "false" for
    // public access. It is the same action that EnablePublicAccessForTribe uses, but it goes to
    // the address for settings and answers with their result instead of the list of tribes.
    return SetTribeSettings({tribeId, Settings::kEnablePublicAccess, ToText(!requiresInvitation)}, done);
}
