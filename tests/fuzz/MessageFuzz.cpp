// Whatever the network delivers is either refused or safe to read to its last field.

#include "schema/Print.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    std::span bytes(data, size);
    if (auto message = schema::OpenServerMessage(bytes))
        schema::Print(*message);
    if (auto message = schema::OpenClientMessage(bytes))
        schema::Print(*message);
    return 0;
}
