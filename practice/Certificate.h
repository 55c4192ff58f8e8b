#pragma once

#include "engine/base/Standard.h"

namespace practice
{

// The server's key and certificate for "localhost", with the authority that signed it. They are made when the folder
// has none, and made anew before they expire. Without a folder they last as long as this object.
struct Certificate
{
    explicit Certificate(std::filesystem::path folder);
    ~Certificate();
    Certificate(const Certificate&) = delete;

    std::filesystem::path authority; // the file that a client has to trust
    std::filesystem::path server;    // key and certificate; only this user can read it

private:
    void Make() const;

    std::filesystem::path temporary;
};

} // namespace practice
