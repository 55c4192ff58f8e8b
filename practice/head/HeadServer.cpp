#include "practice/head/HeadServer.h"

#include "engine/base/Log.h"
#include "engine/store/File.h"
#include "practice/head/Routes.h"

namespace practice
{

HeadServer::HeadServer(Settings settings)
    : pages(settings.state.parent_path() / "pages"), state(std::make_unique<HeadState>(settings.state, settings.kept))
{
    if (!settings.port)
        return;
    certificate.emplace(settings.folder);
    server = std::make_unique<WebServer>(
        *certificate, *settings.port, [this](const WebQuestion& question) { return Answer(question); });
}

HeadServer::~HeadServer() = default;

std::string HeadServer::address() const { return fmt::format("https://localhost:{}", server ? server->port() : 0); }

Accounts& HeadServer::accounts() { return *state; }

void HeadServer::SetGameServer(const std::string& address)
{
    std::lock_guard guard(state->lock);
    state->document["settings"]["gameServer"] = address;
}

// --- Trouble

void HeadServer::Behave(std::vector<Trouble> wanted)
{
    std::lock_guard guard(lock);
    troubles = std::move(wanted);
}

std::vector<WebQuestion> HeadServer::questions() const
{
    std::lock_guard guard(lock);
    return asked;
}

std::optional<Trouble> HeadServer::TroubleWith(const WebQuestion& question)
{
    std::lock_guard guard(lock);
    asked.push_back(question);
    for (Trouble& trouble : troubles)
        if (trouble.times > 0 && question.path.find(trouble.path) != question.path.npos)
        {
            trouble.times--;
            return trouble;
        }
    return std::nullopt;
}

// --- Answers

// Somebody who is banned from the game can look around, but changes nothing.
static void CheckPlayer(Call& call, std::string_view route)
{
    if (!call.player)
        throw Refusal{401};
    call.state.PassTime(call.account());
    const bool changes =
        !route.starts_with("GET") && route != "POST /user/renewtoken" && route != "POST /gameserver/notices";
    if (changes && !HeadState::BanOf(call.account()).is_null())
        throw Refusal{403};
}

static Json Run(HeadState& state, const WebQuestion& question)
{
    constexpr std::string_view api = "/api/v1";
    bool forHead = question.path.starts_with(api);
    std::string route = question.method + " " + question.path.substr(forHead ? api.size() : 0);
    std::string token = question.Header("authorization");
    token = token.starts_with("Bearer ") ? token.substr(7) : "";
    Call call{state, state.AccountOf(token), question, Json::parse(question.body, nullptr, false)};

    for (const Routes* routes :
        forHead ? std::vector{&loginRoutes, &accountRoutes, &tribeRoutes, &shopRoutes} : std::vector{&serviceRoutes})
        if (auto found = routes->find(route); found != routes->end())
        {
            if (forHead && question.method == "POST" && question.Header("content-type") != "application/json")
                throw Refusal{415};
            if (routes != &loginRoutes && routes != &serviceRoutes)
                CheckPlayer(call, route);
            return found->second(call);
        }
    throw Refusal{404};
}

WebReply HeadServer::ReadPage(const std::string& name) const
{
    const std::filesystem::path file = pages / name;
    auto text = file.parent_path() == pages ? engine::ReadFile(file) : std::nullopt;
    if (!text)
        return {.status = 404};
    return {.body = std::move(*text), .type = file.extension() == ".png" ? "image/png" : "text/html"};
}

WebReply HeadServer::Answer(const WebQuestion& question)
{
    auto trouble = TroubleWith(question);
    if (!trouble)
        return Serve(question);
    if (trouble->heard)
        Serve(question);
    return {trouble->status, trouble->body, trouble->late, trouble->hangUp, trouble->redirection};
}

WebReply HeadServer::Serve(const WebQuestion& question)
{
    if (constexpr std::string_view folder = "/pages/"; question.path.starts_with(folder))
        return ReadPage(question.path.substr(folder.size()));
    std::lock_guard guard(state->lock);
    try
    {
        std::string answer = Run(*state, question).dump();
        if (question.method != "GET")
            state->Keep();
        return {.body = answer};
    }
    catch (const Refusal& refusal)
    {
        return {.status = refusal.status, .body = refusal.body.is_null() ? "" : refusal.body.dump()};
    }
    catch (const std::exception& e) // a question that makes no sense
    {
        engine::Log::Warning("Practice head server, {}: {}", question.path, e.what());
        return {.status = 400};
    }
}

} // namespace practice
