#pragma once

#include "client/head/HeadAnswer.h"
#include "client/head/HttpUtils.h"
#include "client/head/UrlUtils.h"
#include "client/head/records/AccountRecords.h"
#include "client/head/records/LoginRecords.h"
#include "engine/scene/Singleton.h"

// The head server, which keeps accounts and tribes. Whoever wants an answer awaits it; what must outlive a scene is
// started on this service itself.
//     auto statistics = co_await HeadService::GetPlayerStats(true);
// Without a token, which Authenticate fetches, a question waits for one and a command fails at once. Questions are
// asked again when the network fails, commands never. Neither token nor keys may be logged.
class HeadService : public engine::Singleton<HeadService>
{
public:
    // What failed has no record. A record may be missing without an error too, when the answer was unreadable.
    template <typename Record>
    using Answered = std::function<void(EHeadError, std::optional<Record>)>;
    template <typename Record>
    using Done = std::function<void(bool ok, std::optional<Record>)>;
    // For callers that read the answer themselves, while it is there. None when nothing was sent.
    using Exchanged = std::function<void(bool ok, const engine::HttpAnswer* exchange)>;

    static const std::string& token() { return Current().bearerToken; }
    static bool hasToken() { return !token().empty(); }
    static const std::optional<GlobalBanRecord>& globalBan() { return Current().ban; }
    static int serverVersion() { return Current().version; } // -1 before the first Authenticate

    engine::Event<> onApiVersionChanged; // the server no longer speaks to this client
    engine::Event<> onTokenErrorRaised;  // it refuses the token

    // --- Signing in
    // Turns the login that AuthenticationManager holds into a token.
    static Asking<> Authenticate(EAccountIntent intent);
    static engine::RoutineOf<bool> RenewToken(); // false when another try makes sense
    class AuthResponseHandler;

    // --- Tribes. Whatever answers with the list has updated TribeSlotManager by then.
    static Asking<PlayerAwareTribesDTO> GetServerList(bool includePubOptions);
    static Asking<PlayerAwareTribesDTO> WakeupTribe(int tribeId);
    static Asking<PlayerAwareTribesDTO> SaveMemberTribeInSlot(std::string code, int slotIndex);
    static Asking<PlayerAwareTribesDTO> RecreateGuestInvitationCode(int tribeId);
    static Asking<PlayerAwareTribesDTO> EnablePublicAccessForTribe(int tribeId, bool enable);
    static Asking<PlayerAwareTribesDTO> EnableGuestAccessForTribe(int tribeId, bool enable);
    static Asking<TribeMemberDetailsDTO> CreateFriendInvitationCode(int tribeId);
    static Asking<TribeRedeemed> RedeemInvitationCode(std::string code);
    static Asking<NoticeResultDTO> PullServerNotice(int excludeId); // status 200 without a record: there is none

    static Asking<RandomClanResultDTO> GetRandomClanToPlay(std::string option);
    static Asking<RandomClanResultDTO> GetProgressingRandomClanToPlay() { return GetRandomClanToPlay("progressing"); }
    static Asking<RandomClanResultDTO> GetStoneAgeRandomClanToPlay() { return GetRandomClanToPlay("stone_age"); }
    static Asking<RandomClanResultDTO> GetBronzeAgeRandomClanToPlay() { return GetRandomClanToPlay("bronze_age"); }
    static Asking<RandomClanResultDTO> GetIronAgeRandomClanToPlay() { return GetRandomClanToPlay("iron_age"); }
    static Asking<RandomClanResultDTO> GetBeginnerRandomClanToPlay() { return GetRandomClanToPlay("beginner"); }

    static Asking<MemberTribeCandidates> GetMemberTribeCandidates();
    static Asking<TribeExpandedDetails> GetTribeExpandedDetails(int tribeId);
    static Asking<ClanChunk> GetClanChunkData(int64_t idForNextChunk);
    static Asking<ChangeMembershipResultDTO> ApplyForTribeMembership(int tribeId);
    static Asking<> QuitTribeMembership(int tribeId);
    static Asking<ManageMembershipResultDTO> ManageOthersTribeMembership(
        ManageMembershipParamsDTO::EAction action, int playerId, int tribeId);
    // Without a right to it the record has the error "forbidden".
    static Asking<TribeChangeSettingsResultDTO> SetTribeSettings(TribeChangeSettingsParamsDTO paramDto);
    static Asking<TribeChangeSettingsResultDTO> SetTribeUniqueName(int tribeId, std::string name);
    static Asking<TribeChangeSettingsResultDTO> SetTribeRequiresInvitation(int tribeId, bool requiresInvitation);

    // --- The account
    static Asking<Statistics> GetPlayerStats(bool lite);
    static Asking<Statistics> UpgradePlayerSkill(int skillType);
    static Asking<Statistics> UpgradePlayerMortalLevel();
    static Asking<SetAccountNameResultDTO> SetAccountName(std::string name);
    static Asking<> DeleteAccount(int timeoutSeconds);

    // --- Quests and rewards
    static Asking<std::vector<DailyQuestInfo>> GetDailyQuests();
    static Asking<DailyQuestInfo> ReplaceCompletedDailyQuest(std::string name, int goalValue, bool adWatched);
    static Asking<RewardedSigninEvent> GetSigninEventProgress();
    static Asking<AdAllowance> GetCurrentAdAllowance();
    static Asking<SoulPointsAcquiredDTO> AcquireSoulPoints(EAcquireSPSource source);

    // --- The shop
    static Asking<FetchProductsResultDTO> FetchProducts(bool listProducts);
    static Asking<PurchaseProductResultDTO> PurchaseProduct(
        std::string productId, std::string storeId, std::string payload, std::string extraData, int timeoutSeconds);
    static Asking<PurchaseProductResultDTO> RestoreUndeliveredProduct(int timeoutSeconds);
    static Asking<RedeemProductResultDTO> RedeemProductViaCode(std::string redeemCode, int timeoutSeconds);

    // ====== Old forms, until nobody uses them.
    // --- Tribes. Whatever answers with the list has updated TribeSlotManager before it calls back.
    using TribesAnswered = Answered<PlayerAwareTribesDTO>;
    using TribesDone = Done<PlayerAwareTribesDTO>;
    static engine::Routine GetServerList(bool includePubOptions, TribesAnswered done);
    static engine::Routine WakeupTribe(int tribeId, TribesDone done);
    static engine::Routine SaveMemberTribeInSlot(std::string code, int slotIndex, TribesDone done);
    static engine::Routine RecreateGuestInvitationCode(int tribeId, TribesDone done);
    static engine::Routine EnablePublicAccessForTribe(int tribeId, bool enable, TribesDone done);
    static engine::Routine EnableGuestAccessForTribe(int tribeId, bool enable, TribesDone done);
    static engine::Routine CreateFriendInvitationCode(int tribeId, Exchanged done); // TribeMemberDetailsDTO
    static engine::Routine RedeemInvitationCode(std::string code, Exchanged done);  // TribeRedeemed
    static engine::Routine PullServerNotice(int excludeId, Done<NoticeResultDTO> done);

    using ClanFound = std::function<void(RandomClanResultDTO)>;
    static engine::Routine GetRandomClanToPlay(std::string option, ClanFound done);
    static engine::Routine GetProgressingRandomClanToPlay(ClanFound done);
    static engine::Routine GetStoneAgeRandomClanToPlay(ClanFound done);
    static engine::Routine GetBronzeAgeRandomClanToPlay(ClanFound done);
    static engine::Routine GetIronAgeRandomClanToPlay(ClanFound done);
    static engine::Routine GetBeginnerRandomClanToPlay(ClanFound done);

    static engine::Routine GetMemberTribeCandidates(Answered<MemberTribeCandidates> done);
    static engine::Routine GetTribeExpandedDetails(int tribeId, Answered<TribeExpandedDetails> done);
    static engine::Routine GetClanChunkData(int64_t idForNextChunk, Answered<ClanChunk> done);
    static engine::Routine ApplyForTribeMembership(int tribeId, Done<ChangeMembershipResultDTO> done);
    static engine::Routine QuitTribeMembership(int tribeId, std::function<void(bool)> done);
    static engine::Routine ManageOthersTribeMembership(
        ManageMembershipParamsDTO::EAction action, int playerId, int tribeId, Done<ManageMembershipResultDTO> done);
    using SettingsDone = Done<TribeChangeSettingsResultDTO>; // without a right to it: false and the error "forbidden"
    static engine::Routine SetTribeSettings(TribeChangeSettingsParamsDTO paramDto, SettingsDone done);
    static engine::Routine SetTribeUniqueName(int tribeId, std::string name, SettingsDone done);
    static engine::Routine SetTribeRequiresInvitation(int tribeId, bool requiresInvitation, SettingsDone done);

    // --- The account
    static engine::Routine GetPlayerStats(bool lite, Answered<Statistics> done);
    using SkillUpgraded = std::function<void(bool ok, int skillType, std::optional<Statistics>)>;
    static engine::Routine UpgradePlayerSkill(int skillType, SkillUpgraded done);
    static engine::Routine UpgradePlayerMortalLevel(Done<Statistics> done);
    static engine::Routine SetAccountName(std::string name, Done<SetAccountNameResultDTO> done);

    // --- Quests and rewards
    static engine::Routine GetDailyQuests(Answered<std::vector<DailyQuestInfo>> done);
    static engine::Routine ReplaceCompletedDailyQuest(
        std::string name, int goalValue, bool adWatched, Exchanged done); // DailyQuestInfo
    static engine::Routine GetSigninEventProgress(Answered<RewardedSigninEvent> done);
    static engine::Routine GetCurrentAdAllowance(Answered<AdAllowance> done);
    static engine::Routine AcquireSoulPoints(EAcquireSPSource source, Exchanged done); // SoulPointsAcquiredDTO

    // --- The shop
    static engine::Routine FetchProducts(bool listProducts, Answered<FetchProductsResultDTO> done);
    static engine::Routine PurchaseProduct(std::string productId, std::string storeId, std::string payload,
        std::string extraData, Exchanged done, int timeoutSeconds); // PurchaseProductResultDTO
    static engine::Routine RestoreUndeliveredProduct(Done<PurchaseProductResultDTO> done, int timeoutSeconds);
    static engine::Routine RedeemProductViaCode(
        std::string redeemCode, Done<RedeemProductResultDTO> done, int timeoutSeconds);

private:
    std::string bearerToken;
    std::optional<GlobalBanRecord> ban;
    int version = -1;
};
