/*
 * Sends requests with the token and turns HTTP statuses into errors. Post makes a single attempt,
 * while Get makes up to five and takes the current token before each. Both pass the answer they
 * end up with to NoteRefusal, which raises the events of HeadService.
 */
#include "client/head/HeadRequests.h"

#include "client/head/TribeSlotManager.h"

using namespace engine;

std::pair<std::string, std::string> HeadRequests::Authorization(const std::string& token)
{
    return {"Authorization", "Bearer " + token};
}

void HeadRequests::NoteRefusal(const HttpAnswer& exchange, const std::string& token)
{
    // A 401 for a token that has been replaced meanwhile says nothing about the new one, so it
    // raises no event.
    if (exchange.status == 464)
        HeadService::Current().onApiVersionChanged();
    else if (exchange.status == 401 && token == HeadService::token())
        HeadService::Current().onTokenErrorRaised();
}

RoutineOf<HttpAnswer> HeadRequests::Post(Address url, std::string body, int timeoutSeconds)
{
    if (!HeadService::hasToken())
        co_return HttpAnswer();
    // A copy, because the service may get another token during the await, and NoteRefusal has to
    // compare the one that was sent.
    const std::string token = HeadService::token();
    HttpAnswer answer = co_await HttpUtils::Post(url(), std::move(body), {Authorization(token)}, timeoutSeconds);
    NoteRefusal(answer, token);
    co_return answer;
}

// --- Questions

EHeadError HeadRequests::ErrorOf(const HttpAnswer& answer)
{
    switch (answer.status)
    {
        case 464: return EHeadError::server_version_high;
        case 401: return EHeadError::unauthorized;
        case 404: return EHeadError::not_found;
        default: return answer.succeeded() ? EHeadError::none : EHeadError::network_error;
    }
}

static bool IsFinal(const HttpAnswer& answer)
{
    // Asking again would not help with these; other failures, such as a 500 or no answer, are
    // worth another try.
    static constexpr int finalStatuses[] = {400, 401, 403, 404, 464};
    return answer.succeeded() ||
           std::find(std::begin(finalStatuses), std::end(finalStatuses), answer.status) != std::end(finalStatuses);
}

RoutineOf<HttpAnswer> HeadRequests::Get(Address url, HttpUtils::Headers headers)
{
    constexpr int maxTries = 5;
    double pause = 1; // seconds
    std::string token;
    HttpAnswer answer;
    for (int tries = 0; tries < maxTries; tries++)
    {
        // The pause doubles: 1, 2, 4 and 8 seconds before the second to fifth try, none before the
        // first.
        if (tries)
            co_await Seconds(std::exchange(pause, pause * 2));
        // This wait has no time limit and doesn't count as a try.
        if (!HeadService::hasToken())
            co_await Until([] { return HeadService::hasToken(); });
        token = HeadService::token();
        HttpRequest request{
            .address = url(), .headers = {Authorization(token)}, .timeout = std::chrono::seconds(usualTimeout)};
        request.headers.insert(request.headers.end(), headers.begin(), headers.end());
        answer = co_await WebRequest::Send(std::move(request));
        // The token was replaced while the server refused the old one, so the 401 isn't final and
        // the next try sends the new token.
        const bool renewed = answer.status == 401 && token != HeadService::token();
        if (IsFinal(answer) && !renewed)
            break;
    }
    NoteRefusal(answer, token);
    co_return answer;
}

// --- The list of tribes

std::optional<PlayerAwareTribesDTO> HeadRequests::ReadTribes(const HttpAnswer& exchange)
{
    auto list = Read<PlayerAwareTribesDTO>(exchange);
    if (!list)
        return list;
    // Must precede Update, so that TribeSlotManager gets the endpoints as they are reached through
    // the proxy in use. Entries of the list may be null.
    if (auto* server = UrlUtils::getCurrentHeadServer())
        for (auto& tribe : list->tribes)
            if (tribe)
                tribe->endpoint = server->modifyEndpoint(tribe->endpoint);
    TribeSlotManager::Current().Update(*list);
    return list;
}
