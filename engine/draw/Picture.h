#pragma once

#include "engine/base/Math.h"

namespace engine
{

// A picture in memory: 8 bits each of red, green, blue and straight alpha, the top row first.
struct Picture
{
    struct Pixel
    {
        uint8_t r = 0, g = 0, b = 0, a = 0;
        bool operator==(const Pixel&) const = default;
    };
    static constexpr int largestSide = 4096; // a file that says more is refused before it is decoded

    int width = 0, height = 0;
    std::vector<Pixel> pixels;

    Picture() = default;
    Picture(int width, int height) : width(width), height(height), pixels(size_t(width) * height) {}
    Picture(int width, int height, Pixel fill) : width(width), height(height), pixels(size_t(width) * height, fill) {}

    Pixel& at(int x, int y) { return pixels[size_t(y) * width + x]; }
    const Pixel& at(int x, int y) const { return pixels[size_t(y) * width + x]; }

    // PNG or JPEG. What cannot be read is logged once and shows as a checker, which nobody overlooks.
    static Picture Load(const std::filesystem::path& file);
    static Picture Decode(std::span<const std::byte> file, std::string_view name);
    // The same for files from outside, where the caller decides what a damaged one means.
    static std::optional<Picture> TryDecode(std::span<const std::byte> file, std::string& error);
    static Picture Checker();
    // What the head of a PNG file says, without decoding it; 0 if there is no such file.
    static glm::ivec2 SizeOf(const std::filesystem::path& file);

    bool SavePng(const std::filesystem::path& file) const; // a failure is logged
    std::vector<std::byte> EncodePng() const;
    std::vector<std::byte> EncodeJpeg(int quality) const; // 1 to 100; alpha is dropped
};

} // namespace engine
