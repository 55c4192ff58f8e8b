#pragma once

#include "client/head/HeadService.h"

// The answer of any operation of the head server as a line of text.
template <typename Record>
engine::RoutineOf<std::string> Printed(Asking<Record> operation)
{
    auto answer = co_await std::move(operation);
    std::string text(engine::EnumNames<EHeadError>::Of(answer.error()));
    if constexpr (std::is_same_v<Record, Success>)
        co_return text + (answer ? " done" : " nothing");
    else
        co_return text + " " + (answer ? engine::ToJson(*answer) : "nothing");
}

// Runs it and hands over its text.
inline engine::Routine Print(engine::RoutineOf<std::string> printed, std::function<void(std::string)> take)
{
    take(co_await std::move(printed));
}

// Each operation of the head server with arguments that make sense for the practice account.
struct Operation
{
    const char* name;
    bool question; // is asked again when it fails
    engine::RoutineOf<std::string> (*run)();
};
extern const std::vector<Operation> operations;
