/*
 * Reads whole files and replaces them in one step. WriteFile fills a locked temporary file beside
 * the target, flushes it, renames it over the target and flushes the folder. The lock shows other
 * programs that the temporary file is in use: ClearLeftovers, which runs before each write,
 * deletes only those whose lock is free. SetAside moves a damaged file to the first free numbered
 * name.
 */
#include "engine/store/File.h"

#include "engine/base/Log.h"

#include <cerrno>
#include <fcntl.h>
#include <fstream>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

namespace engine
{

std::optional<std::string> ReadFile(const std::filesystem::path& path)
{
    std::error_code error;
    // Opening a pipe could wait for its other end, so anything but a regular file is turned away
    // first.
    if (!std::filesystem::is_regular_file(path, error))
        return std::nullopt;
    std::ifstream stream(path, std::ios::binary);
    std::string content{std::istreambuf_iterator<char>(stream), {}};
    if (!stream.is_open() || stream.bad())
        return std::nullopt;
    return content;
}

static bool WriteAll(int file, std::string_view content)
{
    while (!content.empty())
    {
        ssize_t written = write(file, content.data(), content.size());
        if (written < 0 && errno != EINTR)
            return false;
        // A write may take only part of the content; the rest goes in the next round. After an
        // interruption written is -1, which counts as 0 here, and the same bytes are tried again.
        content.remove_prefix(size_t(std::max<ssize_t>(written, 0)));
    }
    return true;
}

// Content and name reach the disk separately; each needs its own flush.
static bool Flush(const std::filesystem::path& folder)
{
    int file = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (file < 0)
        return false;
    bool flushed = fsync(file) == 0;
    close(file);
    return flushed;
}

// Whoever writes a file holds a lock on its temporary one; that of a killed program is free.
static constexpr std::string_view temporarySuffix = ".writing-XXXXXX";

static int OpenTemporary(std::string& path)
{
    // mkostemp replaces the X's in path, so every new round needs the pattern again.
    const std::string pattern = path;
    while (true)
    {
        path = pattern;
        int file = mkostemp(path.data(), O_CLOEXEC);
        if (file < 0)
            return file;
        while (flock(file, LOCK_EX) != 0 && errno == EINTR)
            ;
        struct stat state
        {
        };
        // A link count of 0 means that the name was deleted between creating and locking, which
        // would leave nothing to rename.
        if (fstat(file, &state) != 0 || state.st_nlink > 0)
            return file;
        close(file); // another program took it for a leftover, as it wasn't locked yet
    }
}

static void ClearLeftovers(const std::filesystem::path& folder)
{
    // The part before the X's, 9 characters long. It is looked for 15 characters from the end, so
    // "preferences.writing-a1B2c3" matches.
    constexpr std::string_view mark = temporarySuffix.substr(0, temporarySuffix.find('X'));
    std::error_code error;
    for (std::filesystem::directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error))
    {
        const std::string path = entry->path();
        if (path.size() < temporarySuffix.size() ||
            path.compare(path.size() - temporarySuffix.size(), mark.size(), mark) != 0)
            continue;
        // A link isn't followed, and opening a pipe doesn't wait.
        int file = open(path.c_str(), O_RDONLY | O_CLOEXEC | O_NOFOLLOW | O_NONBLOCK);
        if (file < 0)
            continue;
        // The lock belongs to the opening of the file and not to the process, so a file that
        // another thread is writing counts as held too.
        if (flock(file, LOCK_EX | LOCK_NB) == 0)
            unlink(path.c_str());
        close(file);
    }
}

bool WriteFile(const std::filesystem::path& path, std::string_view content)
{
    ClearLeftovers(path.parent_path());
    std::string temporary = path.string().append(temporarySuffix);
    int file = OpenTemporary(temporary);
    // The content is flushed before the rename, or after a power cut the name could stand for data
    // that never reached the disk. The first step that fails ends the chain.
    bool written =
        file >= 0 && WriteAll(file, content) && fsync(file) == 0 && rename(temporary.c_str(), path.c_str()) == 0;
    // Saved here because unlink and close may change errno.
    int error = errno;
    if (file >= 0 && !written)
        unlink(temporary.c_str());
    // Closing releases the lock, so it waits until the temporary name is gone by rename or unlink.
    if (file >= 0)
        close(file);
    if (written && Flush(path.parent_path()))
        return true;

    if (written)
        error = errno;
    Log::Error("Cannot write '{}': {}", path.string(), std::strerror(error));
    return false;
}

std::filesystem::path NameAside(const std::filesystem::path& path)
{
    std::filesystem::path aside;
    std::error_code error;
    int number = 1;
    do
        aside = fmt::format("{}.damaged-{}", path.string(), number++);
    while (std::filesystem::exists(aside, error));
    return aside;
}

void SetAside(const std::filesystem::path& path)
{
    std::filesystem::path aside = NameAside(path);
    std::error_code error;
    std::filesystem::rename(path, aside, error);
    if (error)
        Log::Error("'{}' is damaged and cannot be kept aside: {}", path.string(), error.message());
    else
        Log::Warning("'{}' was damaged. It is kept as '{}'", path.string(), aside.string());
}

} // namespace engine
