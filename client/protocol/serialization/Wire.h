#pragma once

#include "client/contracts/GeneralCurrency.h"
#include "client/contracts/TilePosition.h"
#include "client/core/wire/WireText.h"
#include "schema/Messages.h"

// How decoders read the parts that messages share. For the source files of decoders only.
namespace Protocol::Serialization
{

using Bytes = flatbuffers::Vector<uint8_t>;

// A part without which the message means nothing.
template <typename Part>
const Part& Required(const Part* part, std::string_view name)
{
    if (!part)
        throw std::invalid_argument(fmt::format("the message lacks {}", name));
    return *part;
}

// Texts that people typed travel as bytes.
inline std::string ToText(const Bytes* utf8)
{
    return utf8 ? engine::ValidUtf8({reinterpret_cast<const char*>(utf8->data()), utf8->size()}) : std::string();
}
inline std::string ToText(const flatbuffers::String* text) { return ::ToText(text); }

template <typename Item>
std::vector<Item> ToList(const flatbuffers::Vector<Item>* list)
{
    std::vector<Item> items;
    if (list)
        items.assign(list->begin(), list->end());
    return items;
}

// A list of records, each made by the function from one element. An absent list has none.
template <typename List, typename Make>
auto ToRecords(const List* list, Make make)
{
    std::vector<decltype(make(*list->Get(0)))> records;
    if (!list)
        return records;
    records.reserve(list->size());
    for (flatbuffers::uoffset_t i = 0; i < list->size(); i++)
        records.push_back(make(*list->Get(i)));
    return records;
}

// Throws for a place outside of the world.
inline TilePosition ToTile(const zell::math::Vec2i& vector)
{
    TilePosition tile(vector.x(), vector.y());
    if (!IsInWorld(tile))
        throw std::out_of_range(fmt::format("({}, {}) is not in the world", tile.x, tile.y));
    return tile;
}
inline engine::Vector3 ToVector(const zell::math::Vec3f& vector) { return {vector.x(), vector.y(), vector.z()}; }
inline engine::Vector4 ToVector(const zell::math::Vec4f& vector)
{
    return {vector.x(), vector.y(), vector.z(), vector.w()};
}

// Milliseconds of Unix time. What lies beyond the clock's range is its last moment.
inline std::chrono::system_clock::time_point ToTime(uint64_t milliseconds)
{
    using Time = std::chrono::system_clock::time_point;
    auto last = std::chrono::duration_cast<std::chrono::milliseconds>(Time::max().time_since_epoch()).count();
    return Time(std::chrono::milliseconds(int64_t(std::min(milliseconds, uint64_t(last)))));
}

} // namespace Protocol::Serialization
