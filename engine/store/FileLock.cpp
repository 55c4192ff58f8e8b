/*
 * Locks between programs with flock on a file that is created when missing. Each successful take
 * keeps the handle open; unlock() closes it, which frees the lock, and the next take opens the
 * file anew.
 */
#include "engine/store/FileLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

namespace engine
{

void FileLock::lock() { Take(LOCK_EX); }
bool FileLock::try_lock() { return Take(LOCK_EX | LOCK_NB); }

bool FileLock::Take(int how)
{
    if (handle < 0)
        handle = open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (handle < 0)
        return true;
    int result;
    do
        result = flock(handle, how);
    while (result != 0 && errno == EINTR);
    const bool taken = result != 0 && errno == EWOULDBLOCK;
    // Holds no lock here; this just closes the handle.
    if (taken)
        unlock();
    return !taken;
}

void FileLock::unlock()
{
    if (int held = std::exchange(handle, -1); held >= 0)
        close(held);
}

} // namespace engine
