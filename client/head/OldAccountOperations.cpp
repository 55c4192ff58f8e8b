/*
 * Carries out the operations for the account, quests, rewards and the shop. Each one puts its
 * parameters into a JSON body or into headers, sends them through HeadRequests and reports to
 * `done`. Where the answer needs more than plain reading, a lambda stands between: it reads the
 * body only after a success and settles what the caller hears when the record is missing.
 */
#include "client/head/HeadRequests.h"

using namespace engine;

// --- The account

// Several may come, a line each; the last one holds.
static std::optional<Statistics> ReadStatistics(const HttpAnswer& exchange)
{
    // Only the body is filled in, as Read looks at nothing else. Blank lines are skipped, so for
    // the lines "A", "B" and an empty one, "B" is read.
    HttpAnswer last;
    for (std::string_view line : Split(exchange.body, '\n'))
        if (!Trim(line).empty())
            last.body = line;
    auto statistics = HeadRequests::Read<Statistics>(last);
    // A record with a negative id counts as none, even though it could be parsed.
    return statistics && statistics->id >= 0 ? statistics : std::nullopt;
}

Routine HeadService::GetPlayerStats(bool lite, Answered<Statistics> done)
{
    HttpUtils::Headers headers;
    // The header is left out for the full statistics rather than sent as "false".
    if (lite)
        headers.emplace_back("lite", "true");
    return HeadRequests::Get(&UrlUtils::getUserStatsUrl, std::move(headers),
        [done](EHeadError error, const HttpAnswer& exchange)
        {
            auto statistics = error == EHeadError::none ? ReadStatistics(exchange) : std::nullopt;
            // An error is passed on as it is. A success whose body gave no statistics becomes
            // network_error, so `none` always comes with a record here.
            done(statistics || error != EHeadError::none ? error : EHeadError::network_error, std::move(statistics));
        });
}

Routine HeadService::UpgradePlayerSkill(int skillType, SkillUpgraded done)
{
    return HeadRequests::Post(&UrlUtils::getUpgradeSkillUrl, ToJson(UpgradeSkillParamsDTO{skillType}),
        [done, skillType](bool ok, const HttpAnswer* exchange)
        { done(ok, skillType, ok ? ReadStatistics(*exchange) : std::nullopt); });
}

Routine HeadService::UpgradePlayerMortalLevel(Done<Statistics> done)
{
    // `ok` speaks of the request alone: it can be true without a record, when the body can't be
    // read or has a negative id.
    return HeadRequests::Post(&UrlUtils::getUpgradeMortalLevelUrl, "",
        [done](bool ok, const HttpAnswer* exchange) { done(ok, ok ? ReadStatistics(*exchange) : std::nullopt); });
}

Routine HeadService::SetAccountName(std::string name, Done<SetAccountNameResultDTO> done)
{
    return HeadRequests::PostForRecord(
        &UrlUtils::getSetAccountNameUrl, ToJson(SetAccountNameParamsDTO{std::move(name)}), done);
}

// --- Quests and rewards

Routine HeadService::GetDailyQuests(Answered<std::vector<DailyQuestInfo>> done)
{
    return HeadRequests::GetRecord<PlayerDailyQuests>(&UrlUtils::getUserDailyQuestsUrl, {},
        [done](EHeadError error, std::optional<PlayerDailyQuests> answer)
        {
            // Only the list inside the record is passed on. Without a record an error must be
            // given, so `none` is turned into network_error.
            if (answer)
                done(error, std::move(answer->quests));
            else
                done(error == EHeadError::none ? EHeadError::network_error : error, std::nullopt);
        });
}

Routine HeadService::ReplaceCompletedDailyQuest(std::string name, int goalValue, bool adWatched, Exchanged done)
{
    // Within this method the plain name means the method itself; `struct ::` reaches the record of
    // the same name.
    struct ::ReplaceCompletedDailyQuest quest
    {
        std::move(name), goalValue, adWatched
    };
    return HeadRequests::Post(&UrlUtils::getReplaceCompletedDailyQuestUrl, ToJson(quest), done);
}

Routine HeadService::GetSigninEventProgress(Answered<RewardedSigninEvent> done)
{
    return HeadRequests::GetRecord(&UrlUtils::getRewardedSigninEventUrl, {}, done);
}

Routine HeadService::GetCurrentAdAllowance(Answered<AdAllowance> done)
{
    return HeadRequests::GetRecord(&UrlUtils::getAdAllowanceUrl, {}, done);
}

Routine HeadService::AcquireSoulPoints(EAcquireSPSource source, Exchanged done)
{
    // The order must match the values of EAcquireSPSource, which serve as index: 1 sends
    // "signin_reward". A new value needs its text in the same place.
    static constexpr std::array sources{
        "watch_ad", "signin_reward", "subscription_daily_reward", "steam_paid_user_privilege"};
    size_t index = size_t(source);
    // A value outside the array sends an empty source; a negative one becomes a huge size_t and
    // ends up here too.
    AcquireSoulPointsParamsDTO params{index < sources.size() ? sources[index] : "", ""};
    return HeadRequests::Post(&UrlUtils::getAcquireSoulPointsUrl, ToJson(params), done);
}

// --- The shop

Routine HeadService::FetchProducts(bool listProducts, Answered<FetchProductsResultDTO> done)
{
    // Unlike `lite` above, this header is sent in both cases, with "true" or "false".
    return HeadRequests::GetRecord(
        &UrlUtils::getFetchProductsUrl, {{"list_products", listProducts ? "true" : "false"}}, done);
}

Routine HeadService::PurchaseProduct(std::string productId, std::string storeId, std::string payload,
    std::string extraData, Exchanged done, int timeoutSeconds)
{
    // Four strings in a row: the compiler wouldn't notice if two were swapped, so keep them in the
    // order of the record's fields.
    PurchaseProductParamsDTO params{std::move(productId), std::move(storeId), std::move(payload), std::move(extraData)};
    return HeadRequests::Post(&UrlUtils::getPurchaseProductUrl, ToJson(params), done, timeoutSeconds);
}

Routine HeadService::RestoreUndeliveredProduct(Done<PurchaseProductResultDTO> done, int timeoutSeconds)
{
    return HeadRequests::PostForRecord(
        &UrlUtils::getRestorePurchaseUrl, ToJson(RestorePurchaseParamsDTO{}), done, timeoutSeconds);
}

Routine HeadService::RedeemProductViaCode(std::string redeemCode, Done<RedeemProductResultDTO> done, int timeoutSeconds)
{
    return HeadRequests::Post(
        &UrlUtils::getRedeemProductUrl, ToJson(RedeemParamsDTO{std::move(redeemCode)}),
        [done](bool ok, const HttpAnswer* exchange)
        {
            auto result = ok ? HeadRequests::Read<RedeemProductResultDTO>(*exchange) : std::nullopt;
            // A conflict is an answer the caller has to see. emplace drops whatever was read and
            // starts a fresh record with just this error. `exchange` can be null when the request
            // failed, hence the test.
            if (exchange && exchange->status == 409)
                result.emplace().error = "not_allowed";
            // Success means that there is a result, not that the request went well: a 409 gives
            // true with "not_allowed", an unreadable body gives false.
            done(result.has_value(), std::move(result));
        },
        timeoutSeconds);
}
