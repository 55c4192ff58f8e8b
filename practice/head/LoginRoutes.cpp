#include "practice/head/Routes.h"

namespace practice
{

static void CheckClient(Call& call)
{
    const Json& settings = call.state.document["settings"];
    if (settings["apiKey"] != call.question.Header("api_key"))
        throw Refusal{403};
    int version = settings["apiVersion"];
    if (call.body["apiVersion"] != version)
        throw Refusal{464, {{"reason", "another version"}, {"version", version}}};
}

static Json& Admit(Call& call, const std::string& login)
{
    if (login.empty())
        throw Refusal{401};
    if (Json* known = call.state.AccountWithLogin(login))
        return *known;
    if (call.body["intent"] != 1) // to create one
        throw Refusal{404};
    return call.state.NewAccount(login);
}

static Json TokenFor(Call& call, const Json& account)
{
    return {{"token", call.state.NewToken(account)}, {"ban", account["ban"]}, {"linkedPortal", nullptr}};
}

static Json SignInDeveloper(Call& call)
{
    CheckClient(call);
    std::string login = call.body["identifier"];
    return TokenFor(call, Admit(call, login));
}

// The login is a text of the publisher's SDK, which the publisher's server would be asked about.
static Json SignInThroughPublisher(Call& call)
{
    CheckClient(call);
    Json login = Json::parse(call.body["identifier"].get<std::string>(), nullptr, false);
    if (!login.is_object())
        throw Refusal{401};
    std::string name = login.value("name", ""), uid = login.value("uid", "");
    Json answer = TokenFor(call, Admit(call, uid));
    Json raw = {{"code", 1}, {"msg", ""}, {"content", {{"uid", uid}, {"name", name}}}};
    return {{"success", true}, {"errorMsg", ""}, {"token", answer["token"]}, {"rawResponse", raw.dump()},
        {"ban", answer["ban"]}};
}

const Routes loginRoutes = {
    {"POST /authenticate/developer", &SignInDeveloper},
    {"POST /authenticate/cnzq", &SignInThroughPublisher},
};

} // namespace practice
