#pragma once

#include "client/head/HeadService.h"
#include "engine/base/Log.h"

// How the operations of HeadService reach the server, with the token.
class HeadRequests
{
public:
    using Address = std::string (*)();     // of UrlUtils
    static constexpr int usualTimeout = 5; // seconds

    // How an answer's body is read; none when it can't be.
    template <typename Record>
    using Reader = std::optional<Record> (*)(const engine::HttpAnswer& answer);

    // Sent once; without a token not at all.
    template <typename Record>
    static Asking<Record> Command(
        Address url, std::string body, int timeoutSeconds = usualTimeout, Reader<Record> read = &Read<Record>)
    {
        co_return Understand(co_await Post(url, std::move(body), timeoutSeconds), read);
    }
    // Waits for a token and is repeated while the network or the server fails.
    template <typename Record>
    static Asking<Record> Question(Address url, HttpUtils::Headers headers = {}, Reader<Record> read = &Read<Record>)
    {
        co_return Understand(co_await Get(url, std::move(headers)), read);
    }

    // --- For what needs a look at the answer itself
    static engine::RoutineOf<engine::HttpAnswer> Post(Address url, std::string body, int timeoutSeconds = usualTimeout);
    static engine::RoutineOf<engine::HttpAnswer> Get(Address url, HttpUtils::Headers headers);
    static EHeadError ErrorOf(const engine::HttpAnswer& answer);
    template <typename Record>
    static HeadAnswer<Record> Understand(const engine::HttpAnswer& answer, Reader<Record> read = &Read<Record>)
    {
        return {ErrorOf(answer), answer.status, answer.succeeded() ? read(answer) : std::nullopt};
    }

    // Of the token that was sent, unless there is another by now, or of this client's version.
    static void NoteRefusal(const engine::HttpAnswer& exchange, const std::string& token);

    template <typename Record>
    static std::optional<Record> Read(const engine::HttpAnswer& exchange)
    {
        std::string fault;
        auto record = engine::FromJson<Record>(exchange.body, &fault);
        if (!record && exchange.body != "null") // which says that there is none
            engine::Log::Error("fail to parse text into {}: it {}", engine::ClassName<Record>(), fault);
        if constexpr (requires { record->Process(); })
            if (record)
                record->Process();
        return record;
    }
    static std::optional<PlayerAwareTribesDTO> ReadTribes(const engine::HttpAnswer& exchange);

private:
    static std::pair<std::string, std::string> Authorization(const std::string& token);
    friend class HeadService;
};
