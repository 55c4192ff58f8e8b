/*
 * Runs web requests through curl's multi interface on a worker thread and calls back on the thread
 * that calls Deliver(). Send() keeps the callback under a new id and hands the request to the
 * carrier, whose worker prepares an exchange, drives it, follows redirections itself and queues
 * the answer. Deliver() then matches answers to callbacks by id. Requests, cancellations and
 * answers cross between the threads in three lists under one lock. The callbacks have no lock, so
 * Send(), Cancel() and Deliver() belong on one thread.
 */
#include "engine/net/HttpClient.h"

#include "engine/base/Log.h"
#include "engine/net/WebAddress.h"

#include <thread>

#include <curl/curl.h>

namespace engine
{

// One exchange on the worker's thread.
struct Exchange
{
    HttpClient::RequestId id = 0;
    HttpRequest request;
    HttpAnswer answer;
    bool tooLarge = false;
    std::unique_ptr<CURL, void (*)(CURL*)> handle{curl_easy_init(), curl_easy_cleanup};
    std::unique_ptr<curl_slist, void (*)(curl_slist*)> headers{nullptr, curl_slist_free_all};

    void Prepare();
    void Finish(CURLcode code);
    bool Redirect(); // prepares it anew when the server has sent it on to another address

private:
    using Clock = std::chrono::steady_clock;

    const Clock::time_point begin = Clock::now();
    char details[CURL_ERROR_SIZE] = ""; // of a failure
    int redirections = 0;

    // Appending returns the head of the list, which is new for the first line, so the pointer is
    // released for the call and the result owned again.
    void AddHeader(const std::string& line) { headers.reset(curl_slist_append(headers.release(), line.c_str())); }
    static size_t Receive(char* data, size_t, size_t size, void* exchange);
};

// A line break in a header would let its text add headers or whole requests.
static bool HasControlCharacter(std::string_view text)
{
    // The unsigned char matters: where char is signed, a byte of UTF-8 text above 0x7F would be
    // negative and count as below 0x20.
    return std::any_of(text.begin(), text.end(), [](unsigned char c) { return (c < 0x20 && c != '\t') || c == 0x7F; });
}

static bool IsSendable(const HttpRequest& request)
{
    return std::none_of(request.headers.begin(), request.headers.end(),
        [](auto& header) { return HasControlCharacter(header.first) || HasControlCharacter(header.second); });
}

// The thread that carries the exchanges. New and cancelled ones reach it, and finished ones leave it, under a lock.
class Network : public HttpCarrier
{
public:
    Network() : thread([this] { Run(); }) {}
    ~Network() override
    {
        // The flag is set before the wake-up, or the worker could find it unset and sleep again.
        // Only after the join does nothing poll transfers any more, so that it can be freed.
        stopping = true;
        curl_multi_wakeup(transfers);
        thread.join();
        curl_multi_cleanup(transfers);
    }

    void Add(RequestId id, HttpRequest request) override
    {
        if (!IsSendable(request))
        {
            // The refusal takes the usual way through Deliver(), so Send() doesn't call back from
            // within itself. The worker has nothing to do for it and isn't woken.
            std::lock_guard guard(lock);
            finished.emplace_back(id, HttpAnswer{HttpAnswer::Result::DataFailure, 0, "control character in a header"});
            return;
        }
        auto exchange = std::make_unique<Exchange>();
        exchange->id = id;
        exchange->request = std::move(request);
        std::lock_guard guard(lock);
        added.push_back(std::move(exchange));
        curl_multi_wakeup(transfers);
    }
    void Cancel(RequestId id) override
    {
        std::lock_guard guard(lock);
        cancelled.push_back(id);
        curl_multi_wakeup(transfers);
    }
    Finished TakeFinished() override
    {
        std::lock_guard guard(lock);
        return std::exchange(finished, {});
    }

private:
    void Run();
    void StartAndCancel();
    void CollectFinished();

    CURLM* const transfers = curl_multi_init();
    std::map<CURL*, std::unique_ptr<Exchange>> running; // the thread's own
    std::atomic<bool> stopping = false;

    std::mutex lock; // for the three lists
    std::vector<std::unique_ptr<Exchange>> added;
    std::vector<RequestId> cancelled;
    Finished finished;
    // Declared last, so that the lock, the lists and transfers exist before the thread starts to
    // use them.
    std::thread thread;
};

// --- one exchange ---------------------------------------------------------------------------------------------

void Exchange::Prepare()
{
    CURL* curl = handle.get();
    // Redirect() comes here again with a used handle. The reset drops its old options, among them
    // the pointer to the header list, which can then be freed.
    curl_easy_reset(curl);
    headers.reset();
    curl_easy_setopt(curl, CURLOPT_URL, request.address.c_str());
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, request.pinnedKey.empty() ? "http,https" : "https");
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(curl, CURLOPT_ERRORBUFFER, details);
    curl_easy_setopt(curl, CURLOPT_QUICK_EXIT, 1L); // cancelling never waits for a name look-up
    // begin is set once for each exchange, so redirections share the time: with a timeout of 5000
    // ms, one followed after 1800 ms has 3200 left. At least 1 is passed because curl takes 0 as
    // no limit.
    auto timeLeft = std::chrono::ceil<std::chrono::milliseconds>(begin + request.timeout - Clock::now());
    curl_easy_setopt(curl, CURLOPT_TIMEOUT_MS, std::max(1L, long(timeLeft.count())));
    curl_easy_setopt(curl, CURLOPT_ACCEPT_ENCODING, "");
    if (!request.extraAuthorities.empty()) // the system's own stay trusted through their folder
        curl_easy_setopt(curl, CURLOPT_CAINFO, request.extraAuthorities.c_str());
    if (!request.pinnedKey.empty())
    {
        // Curl compares the pinned key even with the two checks below off, so a self-signed
        // certificate is accepted if its key matches.
        curl_easy_setopt(curl, CURLOPT_PINNEDPUBLICKEY, request.pinnedKey.c_str());
        curl_easy_setopt(curl, CURLOPT_SSL_VERIFYPEER, 0L);
        curl_easy_setopt(curl, CURLOPT_SSL_VERIFYHOST, 0L);
    }

    // When a connection that was used before closes without an answer, the library sends the request once more. What
    // changes something must arrive once.
    if (request.method != HttpRequest::Method::Get)
        curl_easy_setopt(curl, CURLOPT_FRESH_CONNECT, 1L);
    if (request.method == HttpRequest::Method::Post)
    {
        // With the size given, a zero byte in the body doesn't end it. Curl keeps only a pointer
        // to the body, so request must stay unchanged during the transfer.
        curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body.size()));
        curl_easy_setopt(curl, CURLOPT_POSTFIELDS, request.body.c_str());
        AddHeader("Expect:"); // no asking first whether the body is welcome
    }
    else if (request.method == HttpRequest::Method::Delete)
        curl_easy_setopt(curl, CURLOPT_CUSTOMREQUEST, "DELETE");
    // Curl takes a name with a colon and nothing behind it as an order to leave that header out. A
    // semicolon instead makes it send the header without a value.
    for (auto& [name, value] : request.headers)
        AddHeader(value.empty() ? name + ";" : name + ": " + value);
    curl_easy_setopt(curl, CURLOPT_HTTPHEADER, headers.get());

    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, &Exchange::Receive);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, this);
}

size_t Exchange::Receive(char* data, size_t, size_t size, void* context)
{
    auto& exchange = *static_cast<Exchange*>(context);
    std::string& body = exchange.answer.body;
    // The body never exceeds the limit, so the subtraction can't wrap. With a limit of 100 and 90
    // bytes received, 10 more fit and 11 are refused.
    exchange.tooLarge = size > exchange.request.answerLimit - body.size();
    if (exchange.tooLarge)
        return 0; // ends the transfer
    body.append(data, size);
    return size;
}

void Exchange::Finish(CURLcode code)
{
    long status = 0;
    char* address = nullptr;
    curl_easy_getinfo(handle.get(), CURLINFO_RESPONSE_CODE, &status);
    curl_easy_getinfo(handle.get(), CURLINFO_EFFECTIVE_URL, &address);
    answer.status = int(status);
    answer.address = address ? address : "";

    // Curl reports success for a complete answer whatever its status, so a 404 comes here too, and
    // its body is kept.
    if (code == CURLE_OK)
    {
        answer.result = status >= 400 ? HttpAnswer::Result::ErrorStatus : HttpAnswer::Result::Success;
        if (status >= 400)
            answer.error = fmt::format("HTTP status {}", status);
        return;
    }
    if (code == CURLE_PEER_FAILED_VERIFICATION)
        if (auto server = WebAddress::Parse(request.address))
            Log::Warning("{} isn't trusted: {}", server->host, details);
    // These codes blame the request or the data of the answer; the others, time-outs among them,
    // count as a failed connection. A body refused by Receive() shows up as CURLE_WRITE_ERROR.
    static constexpr CURLcode dataFailures[] = {CURLE_WRITE_ERROR, CURLE_PARTIAL_FILE, CURLE_BAD_CONTENT_ENCODING,
        CURLE_URL_MALFORMAT, CURLE_UNSUPPORTED_PROTOCOL, CURLE_WEIRD_SERVER_REPLY};
    bool badData = std::find(std::begin(dataFailures), std::end(dataFailures), code) != std::end(dataFailures);
    answer.result = badData ? HttpAnswer::Result::DataFailure : HttpAnswer::Result::ConnectionFailure;
    // timedOut() compares the error with timeoutText, so a time-out must set exactly that.
    answer.error = code == CURLE_OPERATION_TIMEDOUT ? HttpAnswer::timeoutText
                   : tooLarge                       ? "the answer is too large"
                                                    : curl_easy_strerror(code);
}

static bool SameServer(const std::string& a, const std::string& b)
{
    // The scheme counts too: going from http to https on one host is a change of server. An
    // address that can't be parsed matches none.
    auto one = WebAddress::Parse(a), other = WebAddress::Parse(b);
    return one && other &&
           std::tie(one->scheme, one->host, one->port) == std::tie(other->scheme, other->host, other->port);
}

// The library follows by itself, but it would take the headers and the body along, and keys and tokens in them. So
// another server is only ever asked for a page.
bool Exchange::Redirect()
{
    using Method = HttpRequest::Method;
    char* found = nullptr;
    curl_easy_getinfo(handle.get(), CURLINFO_REDIRECT_URL, &found);
    if (answer.result != HttpAnswer::Result::Success || !found)
        return false;

    std::string target = found;
    // A 303 turns every method into Get, a 301 or 302 only Post, while 307 and 308 keep it. So a
    // Post answered with 302 may go on to another server, without its headers and body, but one
    // answered with 307 fails there.
    bool becomesGet = answer.status == 303 || (request.method == Method::Post && answer.status < 303);
    if (becomesGet)
        request.method = Method::Get;
    bool sameServer = SameServer(request.address, target);
    if (!sameServer)
        request.headers.clear();
    // With a limit of 10, the tenth redirection is followed and the eleventh fails.
    bool tooMany = ++redirections > request.redirectLimit;
    if (tooMany || (!sameServer && request.method != Method::Get))
    {
        answer.result = HttpAnswer::Result::DataFailure;
        answer.error = tooMany ? "too many redirections" : "the server passes the request on to another one";
        return false;
    }
    request.address = target;
    // The body of the redirecting answer must go, or Receive() would append the next one to it.
    answer = {};
    Prepare();
    return true;
}

// --- the worker's thread --------------------------------------------------------------------------------------

void Network::Run()
{
    while (!stopping)
    {
        StartAndCancel();
        int active = 0;
        curl_multi_perform(transfers, &active);
        CollectFinished();
        // A wake-up that comes before the poll isn't lost: it makes the next poll return at once.
        // So a request added just after StartAndCancel() doesn't wait for the time-out.
        curl_multi_poll(transfers, nullptr, 0, 60'000, nullptr); // or until woken
    }
    // What is still running ends without an answer. The handles must leave transfers before
    // clear() frees them.
    for (auto& [handle, exchange] : running)
        curl_multi_remove_handle(transfers, handle);
    running.clear();
}

void Network::StartAndCancel()
{
    std::vector<std::unique_ptr<Exchange>> starting;
    std::vector<RequestId> ending;
    {
        // The lists are swapped out, so that the lock isn't held while exchanges are prepared.
        std::lock_guard guard(lock);
        starting.swap(added);
        ending.swap(cancelled);
    }
    for (auto& exchange : starting)
    {
        exchange->Prepare();
        // Read here because the move below empties exchange.
        CURL* handle = exchange->handle.get();
        running.emplace(handle, std::move(exchange));
        curl_multi_add_handle(transfers, handle);
    }
    // Cancelling comes after starting, so a request added and cancelled within one round is found
    // here. Ids of exchanges that have finished match nothing and are forgotten.
    std::erase_if(running,
        [&](auto& entry)
        {
            bool unwanted = std::find(ending.begin(), ending.end(), entry.second->id) != ending.end();
            if (unwanted)
                curl_multi_remove_handle(transfers, entry.first);
            return unwanted;
        });
}

void Network::CollectFinished()
{
    int left = 0;
    while (CURLMsg* message = curl_multi_info_read(transfers, &left))
    {
        if (message->msg != CURLMSG_DONE)
            continue;
        auto entry = running.extract(message->easy_handle);
        Exchange& exchange = *entry.mapped();
        // The message is valid only until its handle is removed, so its result is used first.
        exchange.Finish(message->data.result);
        curl_multi_remove_handle(transfers, entry.key());
        if (exchange.Redirect())
        {
            // Adding the handle again starts the transfer to the new address. The map's node goes
            // back with the same exchange inside, so the pointers curl holds into it stay good.
            curl_multi_add_handle(transfers, entry.key());
            running.insert(std::move(entry));
            continue;
        }
        std::lock_guard guard(lock);
        finished.emplace_back(exchange.id, std::move(exchange.answer));
    }
}

// --- the main thread ------------------------------------------------------------------------------------------

static HttpClient* current = nullptr;
// Needs a living client: current is null before the first one is made and after that one is gone.
HttpClient& HttpClient::Current() { return *current; }

std::function<std::unique_ptr<HttpCarrier>()> HttpClient::newCarrier = [] { return std::make_unique<Network>(); };

HttpClient::HttpClient()
{
    if (!current)
        current = this;
    static const CURLcode prepared = curl_global_init(CURL_GLOBAL_DEFAULT); // before any thread uses the library
    if (prepared != CURLE_OK)
        Log::Error("No web requests: {}", curl_easy_strerror(prepared));
    carrier = newCarrier();
}

HttpClient::~HttpClient()
{
    if (current == this)
        current = nullptr;
}

HttpClient::RequestId HttpClient::Send(HttpRequest request, Callback callback)
{
    RequestId id = ++lastId;
    callbacks.emplace(id, std::move(callback));
    carrier->Add(id, std::move(request));
    return id;
}

void HttpClient::Cancel(RequestId id)
{
    // Without an entry the request is unknown or was delivered. If its answer is already queued,
    // erasing the entry makes Deliver() skip it.
    if (callbacks.erase(id))
        carrier->Cancel(id);
}

void HttpClient::Deliver()
{
    for (auto& [id, answer] : carrier->TakeFinished())
    {
        // Taken out of the map before the call, so that the callback may send or cancel requests
        // without touching the function that is running.
        auto entry = callbacks.extract(id); // gone when cancelled, even by a callback before this one
        if (!entry || !entry.mapped())
            continue;
        // An exception from one callback is logged here, so that the remaining answers still reach
        // theirs.
        try
        {
            entry.mapped()(answer);
        }
        catch (const std::exception& e)
        {
            Log::Error("The answer of {} was not dealt with: {}", answer.address, e.what());
        }
    }
}

} // namespace engine
