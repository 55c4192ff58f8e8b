#pragma once

#include "engine/base/Standard.h"

namespace engine
{

// Something that one program may do at a time, told by a file beside the data. It ends with the program, however that
// ends. Where no such file can be made there is no lock, as nothing can be written there either.
//     std::lock_guard guard(lock);
class FileLock
{
public:
    explicit FileLock(std::filesystem::path file) : file(std::move(file)) {}
    ~FileLock() { unlock(); }
    FileLock(const FileLock&) = delete;

    void lock();     // waits for the others
    bool try_lock(); // false while another program has it
    void unlock();

private:
    bool Take(int how);

    const std::filesystem::path file;
    int handle = -1; // none while it isn't held
};

} // namespace engine
