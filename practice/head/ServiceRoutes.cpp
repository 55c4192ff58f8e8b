#include "practice/head/Routes.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>

namespace practice
{

static std::string Hex(const unsigned char* bytes, unsigned size)
{
    std::string text;
    for (unsigned i = 0; i < size; i++)
        text += fmt::format("{:02x}", bytes[i]);
    return text;
}

static std::string Md5(const std::string& text)
{
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    EVP_Digest(text.data(), text.size(), digest, &size, EVP_md5(), nullptr);
    return Hex(digest, size);
}

static std::string HmacMd5(const std::string& key, const std::string& text)
{
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    HMAC(EVP_md5(), key.data(), int(key.size()), reinterpret_cast<const unsigned char*>(text.data()), text.size(),
        digest, &size);
    return Hex(digest, size);
}

static void CheckSignature(const Json& given, const std::string& expected)
{
    if (given != expected)
        throw Refusal{403};
}

static std::string Text(const Json& value) { return value.is_string() ? value.get<std::string>() : value.dump(); }

// --- Announcements and maintenance

static std::string NoticeKey(Call& call) { return call.state.document["settings"]["noticeKey"]; }

static Json GetAnnouncements(Call& call)
{
    CheckSignature(
        call.body.at("sign"), Md5(Text(call.body.at("region")) + Text(call.body.at("now")) + NoticeKey(call)));
    Json announcements = call.state.document["announcements"];
    for (Json& each : announcements)
        for (const char* picture : {"hor_url", "ver_url"})
            if (std::string address = each[picture]; address.starts_with("/")) // one of our own pages
                each[picture] = "https://" + call.question.Header("host") + address;
    return {{"code", 0}, {"message", ""}, {"result", announcements}};
}

static Json GetMaintenance(Call& call)
{
    CheckSignature(
        call.body.at("sign"), Md5(Text(call.body.at("region")) + Text(call.body.at("now")) + NoticeKey(call)));
    return {{"code", 0}, {"message", ""}, {"result", call.state.document["maintenance"]}};
}

static Json TakeLoginReport(Call& call)
{
    std::string signedText;
    for (const char* part : {"zqpid_uid", "login_time", "session_count", "now", "region"})
        signedText += Text(call.body.at(part));
    CheckSignature(call.body.at("sign"), Md5(signedText + NoticeKey(call) + Text(call.body.at("name"))));
    return {{"code", 0}, {"message", ""}};
}

// --- Bad words

static std::string FromHex(const std::string& text)
{
    std::string bytes;
    for (size_t i = 0; i + 1 < text.size(); i += 2)
        bytes += char(std::strtol(text.substr(i, 2).c_str(), nullptr, 16));
    return bytes;
}

static std::string Decode(const std::string& text) // of an address
{
    std::string plain;
    for (size_t i = 0; i < text.size(); i++)
        if (text[i] == '%' && i + 2 < text.size())
        {
            plain += FromHex(text.substr(i + 1, 2));
            i += 2;
        }
        else
            plain += text[i] == '+' ? ' ' : text[i];
    return plain;
}

static std::string QueryPart(const std::string& query, const std::string& name)
{
    size_t begin = ("&" + query).find("&" + name + "=");
    if (begin == std::string::npos)
        return "";
    begin += name.size() + 1;
    return Decode(query.substr(begin, query.find('&', begin) - begin));
}

size_t CodeUnits(std::string_view text)
{
    size_t count = 0;
    for (unsigned char c : text)
        count += (c & 0xC0) != 0x80 ? 1 + (c >= 0xF0) : 0;
    return count;
}

static Json MatchWords(Call& call)
{
    std::string text = QueryPart(call.question.query, "toCheck");
    std::string secret = FromHex(call.state.document["settings"]["wordMatchSecret"]);
    CheckSignature(QueryPart(call.question.query, "sig"), Md5(secret + text));
    Json marks = Json::object();
    for (const Json& entry : call.state.document["badWords"])
    {
        std::string word = entry;
        for (size_t at = text.find(word); at != text.npos; at = text.find(word, at + word.size()))
        {
            size_t begin = CodeUnits(text.substr(0, at));
            marks[std::to_string(marks.size())] = {
                {"startPos", begin}, {"endPos", begin + CodeUnits(word) - 1}, {"maskWord", word}};
        }
    }
    return marks;
}

static Json AuditText(Call& call)
{
    const Json& settings = call.state.document["settings"];
    std::string time = call.question.Header("x-api-time");
    CheckSignature(
        call.question.Header("x-api-sign"), HmacMd5(settings["auditKey"], "practice" + call.question.path + time));
    std::string text = call.body.at("content");
    auto& refused = call.state.document["refusedTexts"];
    bool flagged = std::any_of(refused.begin(), refused.end(),
        [&](const Json& part) { return text.find(part.get<std::string>()) != text.npos; });
    return {{"code", 100}, {"message", ""}, {"result", {{"result", flagged ? 2 : 0}, {"riskType", 0}, {"reason", ""}}}};
}

const Routes serviceRoutes = {
    {"POST /announcement", &GetAnnouncements},
    {"POST /maint_notice", &GetMaintenance},
    {"POST /login", &TakeLoginReport},
    {"GET /test/matchService.do", &MatchWords},
    {"POST /v1.0/practice/check/text.json", &AuditText},
};

} // namespace practice
