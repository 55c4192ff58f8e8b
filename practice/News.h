#pragma once

#include "practice/Thing.h"
#include "schema/Build.h"

namespace practice
{

// What is to be told, and to whom; 0: everybody. Emptied by whoever tells it.
struct News
{
    std::vector<std::pair<Id, schema::Bytes>> all;

    template <typename Record>
    void Tell(Id to, const Record& record)
    {
        all.emplace_back(to, schema::ServerMessage(record));
    }
};

} // namespace practice
