#pragma once

#include "engine/base/Standard.h"

namespace engine
{

enum class LogLevel
{
    Information,
    Warning,
    Error
};

// The log of the program: one line a call, to standard error and to whoever captures. Safe from any thread.
//     Log::Warning("No clip '{}'", name);
class Log
{
public:
    template <typename... Args>
    static void Information(fmt::format_string<Args...> format, Args&&... args)
    {
        Write(LogLevel::Information, fmt::format(format, std::forward<Args>(args)...));
    }
    template <typename... Args>
    static void Warning(fmt::format_string<Args...> format, Args&&... args)
    {
        Write(LogLevel::Warning, fmt::format(format, std::forward<Args>(args)...));
    }
    template <typename... Args>
    static void Error(fmt::format_string<Args...> format, Args&&... args)
    {
        Write(LogLevel::Error, fmt::format(format, std::forward<Args>(args)...));
    }

    static void Write(LogLevel level, std::string text);
};

// Collects the lines written while it lives, in place of standard error. Tests use it.
class LogCapture
{
public:
    LogCapture();
    ~LogCapture();
    LogCapture(const LogCapture&) = delete;

    struct Line
    {
        LogLevel level;
        std::string text;
    };
    std::vector<Line> lines() const;
    int Count(std::string_view part) const; // lines that contain the text
    bool Has(std::string_view part) const { return Count(part) > 0; }

private:
    friend class Log;
    std::vector<Line> captured;
    LogCapture* outer;
};

} // namespace engine
