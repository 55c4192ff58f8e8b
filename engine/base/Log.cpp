/*
 * Sends each finished line to one place under a single lock: the innermost living capture if there
 * is one, else standard error.
 */
#include "engine/base/Log.h"

#include <cstdio>

namespace engine
{

static std::mutex logLock;
static LogCapture* innermost = nullptr;

void Log::Write(LogLevel level, std::string text)
{
    std::lock_guard lock(logLock);
    if (innermost)
    {
        innermost->captured.push_back({level, std::move(text)});
        return;
    }
    static constexpr const char* marks[] = {"", "Warning: ", "Error: "};
    fmt::print(stderr, "{}{}\n", marks[int(level)], text);
}

LogCapture::LogCapture()
{
    std::lock_guard lock(logLock);
    // Captures form a stack through outer, so they must be destroyed in the reverse order of their
    // construction; the destructor puts back whatever this one displaced.
    outer = std::exchange(innermost, this);
}

LogCapture::~LogCapture()
{
    std::lock_guard lock(logLock);
    innermost = outer;
}

std::vector<LogCapture::Line> LogCapture::lines() const
{
    std::lock_guard lock(logLock);
    return captured;
}

int LogCapture::Count(std::string_view part) const
{
    std::lock_guard lock(logLock);
    return int(std::count_if(
        captured.begin(), captured.end(), [&](const Line& line) { return line.text.find(part) != std::string::npos; }));
}

} // namespace engine
