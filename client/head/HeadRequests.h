#pragma once

#include "client/head/HeadService.h"
#include "engine/base/Log.h"

// How the operations of HeadService reach the server, with the token.
class HeadRequests
{
public:
    using Address = std::string (*)(); // of UrlUtils
    using Exchanged = HeadService::Exchanged;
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

    // ====== Old forms, until nobody uses them
    static engine::Routine Post(Address url, std::string body, Exchanged done, int timeoutSeconds = usualTimeout);

    // Reads the answer. For one that can't be read the caller gets false and no record.
    template <typename Record>
    static engine::Routine PostForRecord(
        Address url, std::string body, HeadService::Done<Record> done, int timeoutSeconds = usualTimeout)
    {
        return Post(
            url, std::move(body),
            [done](bool ok, const engine::HttpAnswer* exchange)
            {
                auto record = ok ? Read<Record>(*exchange) : std::nullopt;
                done(record.has_value(), std::move(record));
            },
            timeoutSeconds);
    }
    static engine::Routine PostForTribes(Address url, std::string body, HeadService::TribesDone done);

    // --- Questions. They wait for a token and are repeated while the network or the server fails.
    using Asked = std::function<void(EHeadError, const engine::HttpAnswer&)>;
    static engine::Routine Get(Address url, HttpUtils::Headers headers, Asked done);
    template <typename Record>
    static engine::Routine GetRecord(Address url, HttpUtils::Headers headers, HeadService::Answered<Record> done)
    {
        return Get(url, std::move(headers),
            [done](EHeadError error, const engine::HttpAnswer& exchange)
            { done(error, error == EHeadError::none ? Read<Record>(exchange) : std::nullopt); });
    }

    static void NoteRefusal(const engine::HttpAnswer& exchange); // of the token or of this client's version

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
    static std::pair<std::string, std::string> Authorization();
    friend class HeadService;
};
