/*
 * Packs and unpacks a whole string at once as a zlib stream, throwing when packing fails and
 * answering none when unpacking does.
 */
#include "client/customanim/store/Zip.h"

#include <zlib.h>

std::string Zip(std::string_view bytes)
{
    uLongf size = compressBound(uLong(bytes.size()));
    std::string stream(size, '\0');
    if (compress(reinterpret_cast<Bytef*>(stream.data()), &size, reinterpret_cast<const Bytef*>(bytes.data()),
            uLong(bytes.size())) != Z_OK)
        throw std::runtime_error("zlib failed");
    stream.resize(size);
    return stream;
}

std::optional<std::string> Unzip(std::string_view stream)
{
    constexpr size_t largest = 64 << 20; // no animation comes near it
    // The stream doesn't tell its unpacked size, so the room is guessed and grows fourfold while
    // zlib finds it too small: a 100-byte stream gets 1024, then 4096, up to 64 MiB.
    std::string bytes(std::max<size_t>(stream.size() * 4, 1024), '\0');
    while (bytes.size() <= largest)
    {
        auto size = uLongf(bytes.size());
        int result = uncompress(reinterpret_cast<Bytef*>(bytes.data()), &size,
            reinterpret_cast<const Bytef*>(stream.data()), uLong(stream.size()));
        if (result == Z_OK)
            return bytes.substr(0, size);
        if (result != Z_BUF_ERROR)
            break;
        bytes.resize(bytes.size() * 4);
    }
    return std::nullopt;
}
