// Damaged JSON of a head server is refused, or read and written without harm.

#include "client/head/records/AccountRecords.h"

template <typename Record>
static void Try(std::string_view text)
{
    auto record = engine::FromJson<Record>(text);
    if (!record)
        return;
    if constexpr (requires { record->Process(); })
        record->Process();
    if (!engine::FromJson<Record>(engine::ToJson(*record)))
        __builtin_trap(); // what we write, we can read
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    std::string_view text(reinterpret_cast<const char*>(data), size);
    Try<PlayerAwareTribesDTO>(text);
    Try<Statistics>(text);
    Try<PurchaseProductResultDTO>(text);
    return 0;
}
