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

private:
    std::string bearerToken;
    std::optional<GlobalBanRecord> ban;
    int version = -1;
};
