#pragma once

#include "engine/base/Standard.h"

namespace practice
{

// The server's key and certificate for "localhost", with the authority that signed it. They are made when the folder
// has none, and made anew before they expire.
struct Certificate
{
    explicit Certificate(const std::filesystem::path& folder);

    std::filesystem::path authority; // the file that a client has to trust
    std::filesystem::path server;    // key and certificate; only this user can read it
};

} // namespace practice
