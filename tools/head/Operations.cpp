/*
 * Lists the requests that the head tool can make, each with sample arguments and under a name.
 * Building the list sends nothing: each entry holds a lambda, and the request is created only when
 * main calls run() and passes the result to WaitFor. Main goes through the list from top to bottom
 * within one signed-in session, so an entry meets whatever the earlier ones have left on the
 * server. The names are used both to label the printed answers and to choose a single operation
 * with "only".
 */
#include "tools/head/Operations.h"

using Head = HeadService;
using Manage = ManageMembershipParamsDTO::EAction;

// DeleteAccount has to stay last, since the entries after it would have no account to work with.
// Main also compares with that exact name to hold it back on other servers, so renaming it here
// alone would let it run there. The flag cannot be derived from the name: GetServerList has true,
// GetBeginnerRandomClanToPlay has false. The arguments matter as well: 5'000'000'011 is above
// 4'294'967'295 and so does not fit into 32 bits, and two of the names are not ASCII, which takes
// such text through the request too.
const std::vector<Operation> operations = {
    // --- The account
    {"GetPlayerStats", true, [] { return Printed(Head::GetPlayerStats(true)); }},
    {"UpgradePlayerSkill", false, [] { return Printed(Head::UpgradePlayerSkill(1)); }},
    {"UpgradePlayerMortalLevel", false, [] { return Printed(Head::UpgradePlayerMortalLevel()); }},
    {"SetAccountName", false, [] { return Printed(Head::SetAccountName("新名字")); }},
    {"GetDailyQuests", true, [] { return Printed(Head::GetDailyQuests()); }},
    {"ReplaceCompletedDailyQuest", false,
        [] { return Printed(Head::ReplaceCompletedDailyQuest("years_lived", 40, false)); }},
    {"GetSigninEventProgress", true, [] { return Printed(Head::GetSigninEventProgress()); }},
    {"GetCurrentAdAllowance", true, [] { return Printed(Head::GetCurrentAdAllowance()); }},
    {"AcquireSoulPoints", false, [] { return Printed(Head::AcquireSoulPoints(EAcquireSPSource::SigninReward)); }},

    // --- The shop
    {"FetchProducts", true, [] { return Printed(Head::FetchProducts(true)); }},
    {"PurchaseProduct", false, [] { return Printed(Head::PurchaseProduct("amulet_set", "zqstore", "", "", 30)); }},
    {"RestoreUndeliveredProduct", false, [] { return Printed(Head::RestoreUndeliveredProduct(30)); }},
    {"RedeemProductViaCode", false, [] { return Printed(Head::RedeemProductViaCode("GIFT20300105", 60)); }},

    // --- Tribes
    {"GetServerList", true, [] { return Printed(Head::GetServerList(true)); }},
    {"WakeupTribe", false, [] { return Printed(Head::WakeupTribe(2)); }},
    {"PullServerNotice", false, [] { return Printed(Head::PullServerNotice(-1)); }},
    {"GetProgressingRandomClanToPlay", false, [] { return Printed(Head::GetProgressingRandomClanToPlay()); }},
    {"GetStoneAgeRandomClanToPlay", false, [] { return Printed(Head::GetStoneAgeRandomClanToPlay()); }},
    {"GetBronzeAgeRandomClanToPlay", false, [] { return Printed(Head::GetBronzeAgeRandomClanToPlay()); }},
    {"GetIronAgeRandomClanToPlay", false, [] { return Printed(Head::GetIronAgeRandomClanToPlay()); }},
    {"GetBeginnerRandomClanToPlay", false, [] { return Printed(Head::GetBeginnerRandomClanToPlay()); }},
    {"RedeemInvitationCode", false, [] { return Printed(Head::RedeemInvitationCode("GUES33")); }},
    {"SaveMemberTribeInSlot", false, [] { return Printed(Head::SaveMemberTribeInSlot("MEMB33", 1)); }},
    {"CreateFriendInvitationCode", false, [] { return Printed(Head::CreateFriendInvitationCode(1)); }},
    {"RecreateGuestInvitationCode", false, [] { return Printed(Head::RecreateGuestInvitationCode(1)); }},
    {"EnableGuestAccessForTribe", false, [] { return Printed(Head::EnableGuestAccessForTribe(1, false)); }},
    {"EnablePublicAccessForTribe", false, [] { return Printed(Head::EnablePublicAccessForTribe(1, true)); }},
    {"SetTribeRequiresInvitation", false, [] { return Printed(Head::SetTribeRequiresInvitation(1, true)); }},
    {"SetTribeUniqueName", false, [] { return Printed(Head::SetTribeUniqueName(1, "青山")); }},
    {"GetMemberTribeCandidates", true, [] { return Printed(Head::GetMemberTribeCandidates()); }},
    {"GetTribeExpandedDetails", true, [] { return Printed(Head::GetTribeExpandedDetails(1)); }},
    {"GetClanChunkData", true, [] { return Printed(Head::GetClanChunkData(5'000'000'011)); }},
    {"ManageOthersTribeMembership", false,
        [] { return Printed(Head::ManageOthersTribeMembership(Manage::accept, 3, 1)); }},
    {"QuitTribeMembership", false, [] { return Printed(Head::QuitTribeMembership(2)); }},
    {"ApplyForTribeMembership", false, [] { return Printed(Head::ApplyForTribeMembership(2)); }},

    {"DeleteAccount", false, [] { return Printed(Head::DeleteAccount(60)); }},
};
