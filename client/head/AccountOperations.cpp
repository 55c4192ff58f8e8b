/*
 * Sends the requests about the account, quests, rewards and purchases to the head server. Most
 * methods hand an address and a JSON body or headers to HeadRequests and return what it makes of
 * the answer. Where a status or a body has a special meaning, the method looks at the answer
 * itself before the caller gets it.
 */
#include "client/head/HeadRequests.h"
#include "client/head/UserAccountManager.h"

using namespace engine;
using Requests = HeadRequests;

// --- The account

// Several may come, a line each; the last one holds.
static std::optional<Statistics> ReadStatistics(const HttpAnswer& answer)
{
    HttpAnswer last;
    // Blank lines are skipped, so a line break at the end doesn't hide the statistics before it:
    // of A, B and an empty line, B is read.
    for (std::string_view line : Split(answer.body, '\n'))
        if (!Trim(line).empty())
            last.body = line;
    auto statistics = Requests::Read<Statistics>(last);
    // A negative id makes the answer unreadable even if its JSON is in order; 0 is accepted.
    return statistics && statistics->id >= 0 ? statistics : std::nullopt;
}

// The tuple holds copies, so one taken before a request can be compared with one taken after it.
static auto Balance()
{
    const auto& account = UserAccountManager::Current();
    return std::tuple(account.soulPoints(), account.medals(), account.amulets());
}

// What the player has got or paid since he was asked for may be missing in a late answer, so it is asked for again.
Asking<Statistics> HeadService::GetPlayerStats(bool lite)
{
    HttpUtils::Headers headers;
    if (lite)
        headers.emplace_back("lite", "true");
    while (true)
    {
        const auto before = Balance();
        auto answer = co_await Requests::Question(&UrlUtils::getUserStatsUrl, headers, &ReadStatistics);
        // If the player had 100 soul points at the request and has 120 when the answer comes, the
        // answer may still say 100 and is dropped. A failed request returns at once, whatever the
        // balance, so the loop doesn't repeat failures.
        if (!answer || Balance() == before)
            co_return answer;
    }
}

Asking<Statistics> HeadService::UpgradePlayerSkill(int skillType)
{
    return Requests::Command(&UrlUtils::getUpgradeSkillUrl, ToJson(UpgradeSkillParamsDTO{skillType}),
        Requests::usualTimeout, &ReadStatistics);
}

Asking<Statistics> HeadService::UpgradePlayerMortalLevel()
{
    return Requests::Command(&UrlUtils::getUpgradeMortalLevelUrl, "", Requests::usualTimeout, &ReadStatistics);
}

Asking<SetAccountNameResultDTO> HeadService::SetAccountName(std::string name)
{
    return Requests::Command<SetAccountNameResultDTO>(
        &UrlUtils::getSetAccountNameUrl, ToJson(SetAccountNameParamsDTO{std::move(name)}));
}

Asking<> HeadService::DeleteAccount(int timeoutSeconds)
{
    // Kept because the token may be replaced during the wait; NoteRefusal has to learn which token
    // the answer belongs to.
    const std::string sent = token();
    const HttpAnswer answer =
        co_await HttpUtils::Delete(UrlUtils::getDeleteAccountUrl(), {Requests::Authorization(sent)}, timeoutSeconds);
    Requests::NoteRefusal(answer, sent);
    // Only 200 counts as deleted; every other status goes to ErrorOf.
    if (answer.status == 200)
        co_return Success();
    co_return Requests::ErrorOf(answer);
}

// --- Quests and rewards

Asking<std::vector<DailyQuestInfo>> HeadService::GetDailyQuests()
{
    return Requests::Question<std::vector<DailyQuestInfo>>(&UrlUtils::getUserDailyQuestsUrl, {},
        [](const HttpAnswer& answer)
        {
            // The list arrives wrapped in an object, of which callers get only the quests. An
            // answer that can't be read stays empty and doesn't turn into a list of no quests.
            auto read = Requests::Read<PlayerDailyQuests>(answer);
            return read ? std::optional(std::move(read->quests)) : std::nullopt;
        });
}

Asking<DailyQuestInfo> HeadService::ReplaceCompletedDailyQuest(std::string name, int goalValue, bool adWatched)
{
    // The leading colons name the type, since inside this method the plain name means the method
    // itself.
    struct ::ReplaceCompletedDailyQuest quest
    {
        std::move(name), goalValue, adWatched
    };
    return Requests::Command<DailyQuestInfo>(&UrlUtils::getReplaceCompletedDailyQuestUrl, ToJson(quest));
}

Asking<RewardedSigninEvent> HeadService::GetSigninEventProgress()
{
    return Requests::Question<RewardedSigninEvent>(&UrlUtils::getRewardedSigninEventUrl);
}

Asking<AdAllowance> HeadService::GetCurrentAdAllowance()
{
    return Requests::Question<AdAllowance>(&UrlUtils::getAdAllowanceUrl);
}

Asking<SoulPointsAcquiredDTO> HeadService::AcquireSoulPoints(EAcquireSPSource source)
{
    static constexpr std::array sources{
        "watch_ad", "signin_reward", "subscription_daily_reward", "steam_paid_user_privilege"};
    // The value of the enum is the index, so the names must keep its order: 1 sends
    // "signin_reward". A value beyond the list sends an empty source.
    size_t index = size_t(source);
    AcquireSoulPointsParamsDTO params{index < sources.size() ? sources[index] : "", ""};
    return Requests::Command<SoulPointsAcquiredDTO>(&UrlUtils::getAcquireSoulPointsUrl, ToJson(params));
}

// --- The shop

Asking<FetchProductsResultDTO> HeadService::FetchProducts(bool listProducts)
{
    return Requests::Question<FetchProductsResultDTO>(
        &UrlUtils::getFetchProductsUrl, {{"list_products", listProducts ? "true" : "false"}});
}

Asking<PurchaseProductResultDTO> HeadService::PurchaseProduct(
    std::string productId, std::string storeId, std::string payload, std::string extraData, int timeoutSeconds)
{
    PurchaseProductParamsDTO params{std::move(productId), std::move(storeId), std::move(payload), std::move(extraData)};
    // Posted directly and not through Command, because the raw body has to be checked before it is
    // understood.
    const HttpAnswer answer = co_await Requests::Post(&UrlUtils::getPurchaseProductUrl, ToJson(params), timeoutSeconds);
    // A page without JSON, such as a notice of maintenance, is nobody's answer to this.
    if (answer.succeeded() && !FromJson<JsonText>(answer.body) && answer.body != "null")
        co_return {EHeadError::network_error, answer.status};
    co_return Requests::Understand<PurchaseProductResultDTO>(answer);
}

Asking<PurchaseProductResultDTO> HeadService::RestoreUndeliveredProduct(int timeoutSeconds)
{
    return Requests::Command<PurchaseProductResultDTO>(
        &UrlUtils::getRestorePurchaseUrl, ToJson(RestorePurchaseParamsDTO{}), timeoutSeconds);
}

Asking<RedeemProductResultDTO> HeadService::RedeemProductViaCode(std::string redeemCode, int timeoutSeconds)
{
    auto answer = co_await Requests::Command<RedeemProductResultDTO>(
        &UrlUtils::getRedeemProductUrl, ToJson(RedeemParamsDTO{std::move(redeemCode)}), timeoutSeconds);
    // A 409 becomes a result whose error field says "not_allowed", so callers find it in the
    // result and not as a failed request. Other errors pass unchanged.
    if (answer.status() == 409)
        co_return RedeemProductResultDTO{.error = "not_allowed"};
    co_return answer;
}
