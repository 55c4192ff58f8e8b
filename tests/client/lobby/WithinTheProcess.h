/*
 * Carries requests to a practice head server in the same process, with no socket between. Add asks
 * the server at once and files the answer under the time it is due; TakeFinished hands over what
 * the timeline's clock has reached. A Cancel or a timeout therefore hides the answer but leaves
 * standing what the server has done.
 */
#pragma once

#include "engine/net/HttpClient.h"
#include "engine/net/WebAddress.h"
#include "engine/time/Timeline.h"
#include "practice/head/HeadServer.h"
#include "practice/head/WebServer.h"

inline practice::WebQuestion ToQuestion(const engine::HttpRequest& request)
{
    static constexpr std::array methods{"GET", "POST", "DELETE"};
    const std::string target = engine::WebAddress::Parse(request.address).value().path;
    // With /user/stats?id=2 the mark is at 11, which gives /user/stats and id=2. Without one, both
    // cuts are held at the length, so the query is empty and substr doesn't throw.
    const size_t end = std::min(target.find('?'), target.size());
    practice::WebQuestion question{methods.at(size_t(request.method)), target.substr(0, end),
        target.substr(std::min(end + 1, target.size())), {}, request.body};
    for (auto [name, value] : request.headers)
    {
        std::ranges::transform(name, name.begin(), [](unsigned char c) { return std::tolower(c); });
        question.headers[name] = value;
    }
    return question;
}

inline engine::HttpAnswer ToAnswer(const engine::HttpRequest& request, practice::WebReply reply)
{
    // A delay equal to the timeout counts as too long, and the answer's status and body are
    // dropped.
    if (reply.hangUp || reply.late >= request.timeout)
        return {.error = engine::HttpAnswer::timeoutText, .address = request.address};
    using enum engine::HttpAnswer::Result;
    return {reply.status < 400 ? Success : ErrorStatus, reply.status, "", std::move(reply.body), request.address};
}

// Asks the server inside the call, and hands its answer over when the clock says so.
class WithinTheProcess : public engine::HttpCarrier
{
public:
    explicit WithinTheProcess(practice::HeadServer& head) : head(head) {}

    void Add(RequestId id, engine::HttpRequest request) override
    {
        practice::WebReply reply = Ask(ToQuestion(request));
        auto wait = reply.hangUp ? request.timeout : std::min(reply.late, request.timeout);
        double due = now() + std::chrono::duration<double>(wait).count();
        coming.emplace(due, std::pair(id, ToAnswer(request, std::move(reply))));
    }
    void Cancel(RequestId id) override
    {
        std::erase_if(coming, [&](auto& entry) { return entry.second.first == id; });
    }
    Finished TakeFinished() override
    {
        Finished finished;
        // Answers due at the same moment leave in the order they were added, as a multimap keeps
        // equal keys so.
        while (!coming.empty() && coming.begin()->first <= now())
            finished.push_back(std::move(coming.extract(coming.begin()).mapped()));
        return finished;
    }

protected:
    virtual practice::WebReply Ask(const practice::WebQuestion& question) { return head.Answer(question); }

private:
    practice::HeadServer& head;
    static double now() { return engine::Timeline::Current().clock.realTime(); }
    std::multimap<double, Finished::value_type> coming; // by the time when they are due
};
