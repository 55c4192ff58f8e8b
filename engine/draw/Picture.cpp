/*
 * Turns PNG and JPEG files into pixels and back, with libpng's simplified interface and libjpeg.
 * Load reads a file and hands the bytes to Decode, which replaces a failure by the checker;
 * TryDecode below it picks the decoder by the first bytes and only reports. Both decoders look at
 * the size in the header before they make room for the pixels. The JPEG functions share
 * JpegFailure, which turns the library's fatal errors into a jump back to the caller.
 */
#include "engine/draw/Picture.h"

#include "engine/base/Log.h"

#include <csetjmp>
#include <cstdio>
#include <fstream>

#include <jpeglib.h>
#include <png.h>

namespace engine
{

namespace
{

std::optional<Picture> DecodePng(std::span<const std::byte> file, std::string& error)
{
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    std::optional<Picture> picture;
    if (png_image_begin_read_from_memory(&image, file.data(), file.size()))
    {
        // At the limit of 4096 x 4096 the pixels take 64 MiB; a few bytes of header could ask for
        // far more.
        if (image.width > Picture::largestSide || image.height > Picture::largestSide)
            error = fmt::format("{} x {} pixels are too many", image.width, image.height);
        else
        {
            // The library converts grey, palette and 16-bit files to this format, so the buffer of
            // four bytes per pixel fits them all.
            image.format = PNG_FORMAT_RGBA;
            picture.emplace(int(image.width), int(image.height));
            if (!png_image_finish_read(&image, nullptr, picture->pixels.data(), 0, nullptr))
                picture.reset();
        }
    }
    // A refusal for size has already set its own text. This relies on an empty `error` at the
    // start, which TryDecode sees to.
    if (!picture && error.empty())
        error = image.message;
    // Needed after a refusal for size, where the reading was begun but not finished; after a
    // finished read it does nothing.
    png_image_free(&image);
    return picture;
}

// The library reports a failure by a call that must not return.
struct JpegFailure
{
    // Must stay the first member: error_exit gets only a pointer to the manager and casts it to
    // the whole JpegFailure.
    jpeg_error_mgr manager;
    std::jmp_buf back;
    char message[JMSG_LENGTH_MAX];

    JpegFailure()
    {
        jpeg_std_error(&manager);
        manager.error_exit = [](j_common_ptr common)
        {
            auto* failure = reinterpret_cast<JpegFailure*>(common->err);
            common->err->format_message(common, failure->message);
            std::longjmp(failure->back, 1);
        };
        // Warnings would otherwise go to stderr. They don't stop the decoding.
        manager.output_message = [](j_common_ptr) {};
    }
};

std::optional<Picture> DecodeJpeg(std::span<const std::byte> file, std::string& error)
{
    // Everything with a destructor is made before the jump target.
    Picture picture;
    JpegFailure failure;
    jpeg_decompress_struct decoder{};
    decoder.err = &failure.manager;
    // setjmp gives 0 on the first pass. After an error in any library call below, control comes
    // back here with 1, and the decoder's memory is still to be released.
    if (setjmp(failure.back))
    {
        error = failure.message;
        jpeg_destroy_decompress(&decoder);
        return std::nullopt;
    }

    jpeg_create_decompress(&decoder);
    jpeg_mem_src(&decoder, reinterpret_cast<const unsigned char*>(file.data()), file.size());
    jpeg_read_header(&decoder, TRUE);
    if (decoder.image_width > Picture::largestSide || decoder.image_height > Picture::largestSide)
    {
        error = fmt::format("{} x {} pixels are too many", decoder.image_width, decoder.image_height);
        jpeg_destroy_decompress(&decoder);
        return std::nullopt;
    }
    // Four bytes in the order of Pixel, with alpha filled in as opaque, so that rows can be
    // decoded straight into the picture.
    decoder.out_color_space = JCS_EXT_RGBA;
    jpeg_start_decompress(&decoder);
    picture = Picture(int(decoder.output_width), int(decoder.output_height));
    while (decoder.output_scanline < decoder.output_height)
    {
        // output_scanline counts the rows that are done and is moved on by the library, so it is
        // also the index of the next row.
        auto* row = reinterpret_cast<JSAMPROW>(&picture.at(0, int(decoder.output_scanline)));
        jpeg_read_scanlines(&decoder, &row, 1);
    }
    jpeg_finish_decompress(&decoder);
    jpeg_destroy_decompress(&decoder);
    return picture;
}

} // namespace

Picture Picture::Load(const std::filesystem::path& file)
{
    std::ifstream stream(file, std::ios::binary);
    if (!stream)
    {
        Log::Error("Picture '{}' cannot be opened", file.string());
        return Checker();
    }
    std::string bytes((std::istreambuf_iterator<char>(stream)), {});
    return Decode(std::as_bytes(std::span(bytes)), file.string());
}

Picture Picture::Decode(std::span<const std::byte> file, std::string_view name)
{
    std::string error;
    if (auto picture = TryDecode(file, error))
        return std::move(*picture);
    Log::Error("Picture '{}' is damaged: {}", name, error);
    return Checker();
}

std::optional<Picture> Picture::TryDecode(std::span<const std::byte> file, std::string& error)
{
    error.clear();
    // A JPEG file starts with the bytes ff d8. Everything else goes to the PNG decoder, whose
    // message then tells what is wrong.
    if (file.size() > 3 && file[0] == std::byte{0xff} && file[1] == std::byte{0xd8})
        return DecodeJpeg(file, error);
    return DecodePng(file, error);
}

glm::ivec2 Picture::SizeOf(const std::filesystem::path& file)
{
    // Starts as zeros, so a file that can't be opened gives 0 x 0.
    std::array<unsigned char, 24> head{};
    std::ifstream stream(file, std::ios::binary);
    stream.read(reinterpret_cast<char*>(head.data()), head.size());
    // PNG numbers have the highest byte first: 0, 0, 1, 44 is 300. Width and height stand at 16
    // and 20, after the 8 bytes of signature and the length and type of the first chunk.
    auto number = [&](int at) { return head[at] << 24 | head[at + 1] << 16 | head[at + 2] << 8 | head[at + 3]; };
    return {number(16), number(20)};
}

Picture Picture::Checker()
{
    Picture picture(64, 64);
    // Squares of 16 pixels: (0, 0) gives 0 and is black, (16, 0) gives 1 and is magenta, (16, 16)
    // gives 2 and is black again.
    for (int y = 0; y < 64; y++)
        for (int x = 0; x < 64; x++)
            picture.at(x, y) = (x / 16 + y / 16) % 2 ? Pixel{255, 0, 255, 255} : Pixel{0, 0, 0, 255};
    return picture;
}

bool Picture::SavePng(const std::filesystem::path& file) const
{
    std::vector<std::byte> bytes = EncodePng();
    std::ofstream stream(file, std::ios::binary);
    stream.write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size()));
    // Closing writes out what is still buffered, so that a late failure, such as a full disk,
    // shows in the state tested below.
    stream.close();
    if (!stream)
        Log::Error("Picture '{}' cannot be written", file.string());
    return bool(stream);
}

std::vector<std::byte> Picture::EncodePng() const
{
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.format = PNG_FORMAT_RGBA;
    image.width = png_uint_32(width);
    image.height = png_uint_32(height);
    // An upper bound for the compressed size. The write call replaces it by the real length, to
    // which the buffer is then cut; after a failure the result is empty.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::vector<std::byte> bytes(size);
    bool written = png_image_write_to_memory(&image, bytes.data(), &size, 0, pixels.data(), 0, nullptr);
    bytes.resize(written ? size : 0);
    return bytes;
}

std::vector<std::byte> Picture::EncodeJpeg(int quality) const
{
    JpegFailure failure;
    jpeg_compress_struct encoder{};
    encoder.err = &failure.manager;
    unsigned char* buffer = nullptr;
    unsigned long size = 0;
    if (setjmp(failure.back))
    {
        Log::Error("A picture cannot be written as JPEG: {}", failure.message);
        jpeg_destroy_compress(&encoder);
        std::free(buffer);
        return {};
    }

    jpeg_create_compress(&encoder);
    // With a null buffer the library allocates one itself and lets it grow. It belongs to the
    // caller, and destroying the encoder doesn't free it.
    jpeg_mem_dest(&encoder, &buffer, &size);
    encoder.image_width = JDIMENSION(width);
    encoder.image_height = JDIMENSION(height);
    encoder.input_components = 4;
    // The fourth byte is skipped. The colour space must be set before jpeg_set_defaults, which
    // derives the file's own from it.
    encoder.in_color_space = JCS_EXT_RGBX;
    jpeg_set_defaults(&encoder);
    jpeg_set_quality(&encoder, quality, TRUE);
    jpeg_start_compress(&encoder, TRUE);
    while (encoder.next_scanline < encoder.image_height)
    {
        // The library wants pointers to mutable rows but only reads them here.
        auto* row = reinterpret_cast<JSAMPROW>(const_cast<Pixel*>(&at(0, int(encoder.next_scanline))));
        jpeg_write_scanlines(&encoder, &row, 1);
    }
    jpeg_finish_compress(&encoder);
    jpeg_destroy_compress(&encoder);
    auto* bytes = reinterpret_cast<const std::byte*>(buffer);
    std::vector<std::byte> result(bytes, bytes + size);
    std::free(buffer);
    return result;
}

} // namespace engine
