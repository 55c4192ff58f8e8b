#pragma once

#include "engine/base/Log.h"
#include "engine/store/Json.h"

// The spans of a track as JSON has them.
template <typename Span>
struct TrackJson
{
    std::vector<Span> spans;
    void Describe(engine::Fields& fields) { fields("d", spans); }
};

template <typename T>
std::optional<T> ReadTrackJson(std::string_view json)
{
    std::string fault;
    auto read = engine::FromJson<T>(json, &fault);
    if (!read)
        engine::Log::Error("A track can't be read: {}", fault);
    return read;
}
