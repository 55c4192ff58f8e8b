#include "engine/store/File.h"

#include "engine/base/Log.h"

#include <cerrno>
#include <fcntl.h>
#include <fstream>
#include <unistd.h>

namespace engine
{

std::optional<std::string> ReadFile(const std::filesystem::path& path)
{
    std::error_code error;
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

bool WriteFile(const std::filesystem::path& path, std::string_view content)
{
    std::string temporary = path.string() + ".XXXXXX";
    int file = mkostemp(temporary.data(), O_CLOEXEC);
    bool written = file >= 0 && WriteAll(file, content) && fsync(file) == 0;
    int error = errno;
    if (file >= 0)
        close(file);
    if (written && rename(temporary.c_str(), path.c_str()) == 0 && Flush(path.parent_path()))
        return true;

    if (written)
        error = errno;
    if (file >= 0)
        unlink(temporary.c_str());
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
