#pragma once

#include "client/head/HeadService.h"

// Takes the answer of any operation of the head server as a line of text.
class PrintedAnswer
{
public:
    using Take = std::function<void(std::string)>;
    explicit PrintedAnswer(Take take) : take(std::move(take)) {}

    template <typename Record>
    void operator()(EHeadError error, const std::optional<Record>& record) const
    {
        take(fmt::format("{} {}", engine::EnumNames<EHeadError>::Of(error), Text(record)));
    }
    template <typename Record>
    void operator()(bool ok, const std::optional<Record>& record) const
    {
        take(fmt::format("{} {}", ok, Text(record)));
    }
    void operator()(bool ok, int skillType, const std::optional<Statistics>& record) const
    {
        take(fmt::format("{} {} {}", ok, skillType, Text(record)));
    }
    void operator()(bool ok, const engine::HttpAnswer* exchange) const
    {
        take(fmt::format("{} {}", ok, exchange ? fmt::format("{} {}", exchange->status, exchange->body) : "unsent"));
    }
    void operator()(const RandomClanResultDTO& result) const { take(engine::ToJson(result)); }
    void operator()(bool ok) const { take(fmt::format("{}", ok)); }

private:
    template <typename Record>
    static std::string Text(const std::optional<Record>& record)
    {
        return record ? engine::ToJson(*record) : "nothing";
    }
    Take take;
};

// Each operation of the head server with arguments that make sense for the practice account.
struct Operation
{
    const char* name;
    bool question; // is asked again when it fails
    engine::Routine (*run)(PrintedAnswer answer);
};
extern const std::vector<Operation> operations;
