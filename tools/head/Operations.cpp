#include "tools/head/Operations.h"

using Answer = PrintedAnswer;
using Head = HeadService;
using Manage = ManageMembershipParamsDTO::EAction;

const std::vector<Operation> operations = {
    // --- The account
    {"GetPlayerStats", true, [](Answer a) { return Head::GetPlayerStats(true, a); }},
    {"UpgradePlayerSkill", false, [](Answer a) { return Head::UpgradePlayerSkill(1, a); }},
    {"UpgradePlayerMortalLevel", false, [](Answer a) { return Head::UpgradePlayerMortalLevel(a); }},
    {"SetAccountName", false, [](Answer a) { return Head::SetAccountName("新名字", a); }},
    {"GetDailyQuests", true, [](Answer a) { return Head::GetDailyQuests(a); }},
    {"ReplaceCompletedDailyQuest", false,
        [](Answer a) { return Head::ReplaceCompletedDailyQuest("years_lived", 40, false, a); }},
    {"GetSigninEventProgress", true, [](Answer a) { return Head::GetSigninEventProgress(a); }},
    {"GetCurrentAdAllowance", true, [](Answer a) { return Head::GetCurrentAdAllowance(a); }},
    {"AcquireSoulPoints", false, [](Answer a) { return Head::AcquireSoulPoints(EAcquireSPSource::SigninReward, a); }},

    // --- The shop
    {"FetchProducts", true, [](Answer a) { return Head::FetchProducts(true, a); }},
    {"PurchaseProduct", false, [](Answer a) { return Head::PurchaseProduct("amulet_set", "zqstore", "", "", a, 30); }},
    {"RestoreUndeliveredProduct", false, [](Answer a) { return Head::RestoreUndeliveredProduct(a, 30); }},
    {"RedeemProductViaCode", false, [](Answer a) { return Head::RedeemProductViaCode("GIFT20300105", a, 60); }},

    // --- Tribes
    {"GetServerList", true, [](Answer a) { return Head::GetServerList(true, a); }},
    {"WakeupTribe", false, [](Answer a) { return Head::WakeupTribe(2, a); }},
    {"PullServerNotice", false, [](Answer a) { return Head::PullServerNotice(-1, a); }},
    {"GetProgressingRandomClanToPlay", false, [](Answer a) { return Head::GetProgressingRandomClanToPlay(a); }},
    {"GetStoneAgeRandomClanToPlay", false, [](Answer a) { return Head::GetStoneAgeRandomClanToPlay(a); }},
    {"GetBronzeAgeRandomClanToPlay", false, [](Answer a) { return Head::GetBronzeAgeRandomClanToPlay(a); }},
    {"GetIronAgeRandomClanToPlay", false, [](Answer a) { return Head::GetIronAgeRandomClanToPlay(a); }},
    {"GetBeginnerRandomClanToPlay", false, [](Answer a) { return Head::GetBeginnerRandomClanToPlay(a); }},
    {"RedeemInvitationCode", false, [](Answer a) { return Head::RedeemInvitationCode("GUES33", a); }},
    {"SaveMemberTribeInSlot", false, [](Answer a) { return Head::SaveMemberTribeInSlot("MEMB33", 1, a); }},
    {"CreateFriendInvitationCode", false, [](Answer a) { return Head::CreateFriendInvitationCode(1, a); }},
    {"RecreateGuestInvitationCode", false, [](Answer a) { return Head::RecreateGuestInvitationCode(1, a); }},
    {"EnableGuestAccessForTribe", false, [](Answer a) { return Head::EnableGuestAccessForTribe(1, false, a); }},
    {"EnablePublicAccessForTribe", false, [](Answer a) { return Head::EnablePublicAccessForTribe(1, true, a); }},
    {"SetTribeRequiresInvitation", false, [](Answer a) { return Head::SetTribeRequiresInvitation(1, true, a); }},
    {"SetTribeUniqueName", false, [](Answer a) { return Head::SetTribeUniqueName(1, "青山", a); }},
    {"GetMemberTribeCandidates", true, [](Answer a) { return Head::GetMemberTribeCandidates(a); }},
    {"GetTribeExpandedDetails", true, [](Answer a) { return Head::GetTribeExpandedDetails(1, a); }},
    {"GetClanChunkData", true, [](Answer a) { return Head::GetClanChunkData(5'000'000'011, a); }},
    {"ManageOthersTribeMembership", false,
        [](Answer a) { return Head::ManageOthersTribeMembership(Manage::accept, 3, 1, a); }},
    {"QuitTribeMembership", false, [](Answer a) { return Head::QuitTribeMembership(2, a); }},
    {"ApplyForTribeMembership", false, [](Answer a) { return Head::ApplyForTribeMembership(2, a); }},

    {"DeleteAccount", false, [](Answer a) { return Head::DeleteAccount(a, 60); }},
};
