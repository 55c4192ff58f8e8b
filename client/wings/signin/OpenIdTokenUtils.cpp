#include "client/wings/signin/OpenIdTokenUtils.h"

#include "client/core/cipher/Base64.h"
#include "engine/base/Text.h"
#include "engine/store/Json.h"

// Its middle part is JSON in the alphabet for addresses, without padding.
std::optional<OpenIdTokenUtils::ParseResult> OpenIdTokenUtils::parse(const std::string& token)
{
    const auto parts = engine::Split(token, '.');
    if (parts.size() < 2)
        return {};
    std::string code(parts[1]);
    std::ranges::replace(code, '-', '+');
    std::ranges::replace(code, '_', '/');
    code.resize((code.size() + 3) / 4 * 4, '=');
    const auto text = Base64::Decode(code);
    const auto payload = text ? engine::FromJson<Payload>(*text) : std::nullopt;
    if (!payload || payload->exp < 0)
        return {};
    return ParseResult{payload->sub, {std::chrono::system_clock::time_point(std::chrono::seconds(payload->exp))}};
}
