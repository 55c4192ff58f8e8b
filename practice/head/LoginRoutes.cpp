#include "practice/head/Routes.h"

#include <openssl/evp.h>

namespace practice
{

static void CheckClient(Call& call)
{
    const Json& settings = call.state.document["settings"];
    if (settings["apiKey"] != call.question.Header("api_key"))
        throw Refusal{403};
    int version = settings["apiVersion"];
    if (call.Number("apiVersion") != version)
        throw Refusal{464, {{"reason", "another version"}, {"version", version}}};
}

static Json& Admit(Call& call, const std::string& login)
{
    if (login.empty())
        throw Refusal{401};
    if (Json* known = call.state.AccountWithLogin(login))
        return *known;
    if (call.Number("intent") != 1) // to create one
        throw Refusal{404};
    return call.state.NewAccount(login);
}

static Json TokenFor(Call& call, const Json& account)
{
    return {{"token", call.state.NewToken(account)}, {"ban", HeadState::BanOf(account)}, {"linkedPortal", nullptr}};
}

// A second way into the account of a developer.
static Json& Bind(Call& call, const std::string& login)
{
    if (call.state.AccountWithLogin(login))
        throw Refusal{409};
    Json* account = call.state.AccountWithLogin(call.body.at("binding").at("devLoginString"));
    if (!account)
        throw Refusal{404};
    (*account)["secondLogin"] = login;
    return *account;
}

static Json SignInDeveloper(Call& call)
{
    CheckClient(call);
    std::string login = call.Text("identifier");
    return TokenFor(call, Admit(call, login));
}

// The login is a text of the publisher's SDK, which the publisher's server would be asked about.
static Json SignInThroughPublisher(Call& call)
{
    CheckClient(call);
    Json login = Json::parse(call.Text("identifier"), nullptr, false);
    if (!login.is_object() || login.value("uid", "").empty())
        return {{"success", false}, {"errorMsg", "nobody of the publisher's"}, {"token", ""},
            {"rawResponse", R"({"code":0,"msg":"","content":null})"}, {"ban", nullptr}};
    std::string name = login.value("name", ""), uid = login["uid"];
    Json answer = TokenFor(call, Admit(call, uid));
    Json raw = {{"code", 1}, {"msg", ""}, {"content", {{"uid", uid}, {"name", name}}}};
    return {{"success", true}, {"errorMsg", ""}, {"token", answer["token"]}, {"rawResponse", raw.dump()},
        {"ban", answer["ban"]}};
}

static Json Enter(Call& call, const std::string& login)
{
    Json answer = TokenFor(call, call.Number("intent") == 2 && !login.empty() ? Bind(call, login) : Admit(call, login));
    answer["linkedPortal"] = login;
    return answer;
}

// The token of a provider, who would be asked whether it is his; its middle part says whose it is.
static Json SignInWithIdToken(Call& call)
{
    CheckClient(call);
    const std::string token = call.Text("idToken");
    const size_t begin = token.find('.') + 1, end = std::min(token.find('.', begin), token.size());
    std::string code = begin ? token.substr(begin, end - begin) : "";
    std::ranges::replace(code, '-', '+');
    std::ranges::replace(code, '_', '/');
    code.resize((code.size() + 3) / 4 * 4, '=');
    std::string text(code.size() / 4 * 3 + 1, '\0');
    EVP_DecodeBlock(reinterpret_cast<unsigned char*>(text.data()), reinterpret_cast<const unsigned char*>(code.data()),
        int(code.size()));
    const Json content = Json::parse(text.c_str(), nullptr, false);
    const auto now =
        std::chrono::duration_cast<std::chrono::seconds>(std::chrono::system_clock::now().time_since_epoch());
    if (!content.is_object() || content.value("exp", int64_t(0)) < now.count())
        throw Refusal{401};
    return Enter(call, content.value("sub", ""));
}

// So would the shop whose customer shows a ticket.
static Json SignInWithTicket(Call& call)
{
    CheckClient(call);
    if (call.Text("ticket").empty())
        throw Refusal{401};
    return Enter(call, "steam" + std::to_string(call.body.at("id").get<uint64_t>()));
}

const Routes loginRoutes = {
    {"POST /authenticate/developer", &SignInDeveloper},
    {"POST /authenticate/cnzq", &SignInThroughPublisher},
    {"POST /authenticate/google", &SignInWithIdToken},
    {"POST /authenticate/apple", &SignInWithIdToken},
    {"POST /authenticate/steam", &SignInWithTicket},
};

} // namespace practice
