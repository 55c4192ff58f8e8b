/*
 * Each text gets two verdicts, the marks of banned words and a pass for the whole, and a shared
 * Question holds them until both are in. Ask starts both halves, and whichever comes last calls
 * the caller back through Finish. Words come from the word service or else from the packaged list;
 * the audit counts as passed when it is off or gives no usable answer. OnFrame drives it all: it
 * delivers the replies of http and then works off the questions that wait in due. OnCreate has to
 * run first, because it reads the list and the addresses.
 */
#include "client/kit/filter/BadWordManager.h"

#include "client/core/cipher/Signatures.h"
#include "engine/content/Resources.h"
#include "engine/content/Templates.h"
#include "engine/text/Utf16.h"

#include <nlohmann/json.hpp>

using engine::HttpAnswer;
using engine::HttpRequest;
using engine::Log;
using nlohmann::json;

static constexpr double patience = 10; // seconds for each service

// Waits for both verdicts; each counts once.
struct BadWordManager::Question
{
    std::string text;
    Answered answered;
    std::optional<std::vector<CensorMark>> marks;
    std::optional<bool> passed;

    void Marks(std::vector<CensorMark> found)
    {
        marks = std::move(found);
        Finish();
    }
    void Passed(bool value)
    {
        passed = value;
        Finish();
    }
    void Finish()
    {
        // The callback is emptied before it runs, so another verdict that comes during or after
        // the call finds nothing to call.
        if (marks && passed && answered)
            std::exchange(answered, {})(*marks, *passed);
    }
};

void BadWordManager::Services::Describe(engine::Fields& fields)
{
    fields(NAMED(wordMatchAddress, wordMatchSecret, auditAddress, auditApplication, auditKey));
}

void BadWordManager::OnCreate()
{
    // A missing list counts as an empty one: Find then gives no marks, but localWords has a value,
    // which OnFrame and AskForWords rely on.
    localWords.emplace(engine::Resources::Current().Read("bad_words").value_or(""));
    engine::Templates::Current().ReadRecord("TextFilter", services);
    if (services.wordMatchAddress.empty() || services.wordMatchSecret.empty())
        Log::Information("There is no word service: the packaged list looks through texts");
    if (services.auditAddress.empty() || services.auditKey.empty())
        Log::Information("There is no service that judges texts");
}

void BadWordManager::ContainsAsync(const std::string& word, std::function<void(bool)> callback)
{
    Ask(word, [callback](const auto& marks, bool passed) { callback(!marks.empty() || !passed); });
}

void BadWordManager::ReplaceAllAsync(const std::string& word, std::function<void(std::string)> callback)
{
    // A text that fails as a whole becomes stars only, one for each UTF-16 unit, whatever the
    // marks say. This is the measure that ReplaceCensoredText uses too, so a character of two
    // units gives two stars either way.
    Ask(word, [word, callback](const auto& marks, bool passed)
        { callback(passed ? ReplaceCensoredText(word, marks) : std::string(engine::Utf16Length(word), '*')); });
}

void BadWordManager::Ask(const std::string& text, Answered answered)
{
    auto question = std::make_shared<Question>(Question{text, std::move(answered)});
    // The local search could be done here, but it is left to OnFrame: with the audit off,
    // Passed(true) below would complete the question and the caller's callback would run before
    // Ask has returned.
    if (services.wordMatchAddress.empty() || services.wordMatchSecret.empty())
        due.push_back(question);
    else
        AskForWords(question, 1, clock().realTime() + patience);
    if (auditIsOn())
        AskForAudit(question);
    else
        question->Passed(true);
}

void BadWordManager::OnFrame()
{
    http.Deliver();
    // The list is taken out before the loop because a callback may ask again and push into due.
    // Such a question waits for the next frame, and the vector being walked doesn't change.
    for (const Asked& question : std::exchange(due, {}))
        question->Marks(localWords->Find(question->text));
}

// --- The words

static std::string Escaped(std::string_view text)
{
    std::string escaped;
    // The letter is unsigned since std::isalnum is undefined for negative values, which bytes of
    // UTF-8 can be as char. A space, for example, becomes %20.
    for (unsigned char letter : text)
        escaped += std::isalnum(letter) || std::strchr("-_.~", letter) ? std::string(1, char(letter))
                                                                       : fmt::format("%{:02X}", letter);
    return escaped;
}

// An object whose values are the marks; its keys mean nothing.
static std::optional<std::vector<CensorMark>> ReadMarks(const std::string& body)
{
    // With exceptions turned off, a broken body gives a discarded value, which isn't an object and
    // so ends as nullopt. An empty object is a good answer: no marks.
    json answer = json::parse(body, nullptr, false);
    if (!answer.is_object())
        return std::nullopt;
    std::vector<CensorMark> marks;
    for (auto& [key, value] : answer.items())
    {
        // One entry without whole numbers spoils the entire answer, and the caller turns to the
        // packaged list. An entry whose end lies before its start is merely left out.
        if (!value.is_object() || !value.value("startPos", json()).is_number_integer() ||
            !value.value("endPos", json()).is_number_integer())
            return std::nullopt;
        CensorMark mark{value["startPos"], value["endPos"]};
        if (mark.endPos >= mark.startPos)
            marks.push_back(mark);
    }
    return marks;
}

void BadWordManager::AskForWords(const Asked& question, int attempt, double deadline)
{
    HttpRequest request;
    // The signature covers the text as it was written, while the address carries it escaped. The
    // secret is turned from digits into bytes before it is put in front of the text.
    request.address = fmt::format("{}/test/matchService.do?toCheck={}&app=mirtls&byPinyin=true&sig={}",
        services.wordMatchAddress, Escaped(question->text), Md5(FromHex(services.wordMatchSecret) + question->text));
    // All attempts share one deadline. If the first fails after 4 of the 10 seconds, the second
    // may take 6.
    request.timeout = std::chrono::milliseconds(int((deadline - clock().realTime()) * 1000));
    http.Send(request,
        [this, question, attempt, deadline](const HttpAnswer& answer)
        {
            constexpr int attempts = 5;
            auto marks = answer.succeeded() ? ReadMarks(answer.body) : std::nullopt;
            if (marks)
                return question->Marks(*marks);
            // Only a request that failed is repeated, up to five in all and while more than 0.1
            // seconds are left, which keeps the next timeout above zero. A reply that arrived but
            // can't be read goes straight to the packaged list.
            if (!answer.succeeded() && attempt < attempts && clock().realTime() + 0.1 < deadline)
                return AskForWords(question, attempt + 1, deadline);
            Log::Error("fail to receive result from bad word filtering service");
            question->Marks(localWords->Find(question->text));
        });
}

// --- The whole text

bool BadWordManager::auditIsOn() const
{
    return !services.auditAddress.empty() && !services.auditKey.empty() && clock().realTime() >= auditOffUntil;
}

void BadWordManager::AskForAudit(const Asked& question)
{
    const auto& [application, key] = std::tie(services.auditApplication, services.auditKey);
    // The same seconds go into the header and into the signature, so they are read once. The path
    // is signed without the host.
    int64_t seconds = clock().utcMilliseconds() / 1000;
    std::string path = fmt::format("/v1.0/{}/check/text.json", application);
    HttpRequest request;
    request.method = HttpRequest::Method::Post;
    request.address = services.auditAddress + path;
    request.headers = {{"Content-Type", "application/json"}, {"X-Api-Time", std::to_string(seconds)},
        {"X-Api-Sign", HmacMd5(key, fmt::format("{}{}{}", application, path, seconds))}};
    // Invalid UTF-8 in the text is replaced in the output; by default dump would throw on it.
    request.body =
        json{{"content", question->text}, {"forumsId", "zerave"}, {"extra", {{"account", account()}, {"roomId", ""}}}}
            .dump(-1, ' ', false, json::error_handler_t::replace);
    request.timeout = std::chrono::milliseconds(int(patience * 1000));
    http.Send(request,
        [this, question](const HttpAnswer& answer)
        {
            json verdict = answer.succeeded() ? json::parse(answer.body, nullptr, false) : json();
            constexpr int ran = 100;
            bool isKnown = verdict.is_object() && verdict.value("code", json()) == ran;
            // After a failure or an unexpected code the audit rests for ten seconds. Meanwhile Ask
            // passes texts at once and new questions don't wait for a timeout.
            if (!isKnown)
                auditOffUntil = clock().realTime() + 10;
            json result = isKnown ? verdict.value("result", json()) : json();
            // Only a known verdict with a result other than 0 rejects the text; a missing result
            // counts as 0.
            question->Passed(!result.is_object() || result.value("result", json(0)) == 0);
        });
}
