/*
 * Checks the form of a redeem code and turns the head server's error word into a sentence for the
 * player. Errors are split at a colon into word and detail, and for the codes' own service the
 * detail is split once more.
 */
#include "client/china/ChinaSpecificRedeemUtils.h"

bool ChinaSpecificRedeemUtils::ValidateRedeemCode(std::string_view code)
{
    // "abcDEF123456" fits; "ABC-DEF-1234" has twelve characters too, but fails for its hyphens.
    auto fits = [](char c) { return (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z'); };
    return code.size() == size_t(maxRedeemCodeLength) && std::ranges::all_of(code, fits);
}

static std::pair<std::string_view, std::string_view> SplitAtColon(std::string_view text)
{
    // Only the first colon counts: "a:b:c" gives "a" and "b:c". Both parts are views into the
    // caller's text.
    size_t colon = text.find(':');
    return colon == text.npos ? std::pair(text, std::string_view())
                              : std::pair(text.substr(0, colon), text.substr(colon + 1));
}

// What the codes' own service says: "E42:Only once a day".
static std::string ServiceError(std::string_view detail)
{
    if (detail.empty())
        return "兑换失败，错误码为空";
    auto [code, text] = SplitAtColon(detail);
    // "E42:Only once a day" shows just the sentence; "E42" alone is shown behind the general
    // words.
    return std::string(text.empty() ? "兑换失败，错误码：" : "").append(text.empty() ? code : text);
}

std::optional<std::string> ChinaSpecificRedeemUtils::ParseRedeemCodeError(std::string_view error)
{
    struct Message
    {
        std::string_view word, number, text;
    };
    static constexpr std::array messages{
        Message{"not_allowed", "0", "您无法兑换此物品"},
        Message{"invalid_code", "1", "兑换码无效"},
        Message{"no_player", "2", "找不到玩家数据"},
        Message{"account_incompatible", "3", "此账号类型不支持使用兑换码"},
        Message{"invalid_response", "4", "服务器返回错误"},
    };
    if (error.empty())
        return std::nullopt;
    auto [word, detail] = SplitAtColon(error);
    if (word == "custom_codes" || word == "5")
        return ServiceError(detail);
    // Word and number mean the same, so "no_player" and "2" give one text. A detail is ignored
    // here.
    for (const Message& message : messages)
        if (word == message.word || word == message.number)
            return std::string(message.text);
    return "未知错误";
}
