/*
 * Turns bytes into Base64 text and back with OpenSSL's block functions, sizing the buffers
 * beforehand and cutting them to the true length afterwards. Decode checks the text itself first,
 * because the library accepts more than it should return.
 */
#include "client/core/cipher/Base64.h"

#include <openssl/evp.h>

static const unsigned char* Bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }

std::string Base64::Encode(std::string_view bytes)
{
    // Each started group of 3 bytes takes 4 characters: 5 bytes give 8, and 9 with the zero.
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0'); // one more for the zero that OpenSSL appends
    // The returned length leaves out the final zero, so this cuts it off.
    text.resize(
        size_t(EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), Bytes(bytes), int(bytes.size()))));
    return text;
}

std::optional<std::string> Base64::Decode(std::string_view text)
{
    // OpenSSL forgives blanks at the ends and padding in the middle.
    size_t padding = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
    // Only the last one or two characters may be "=", as the check covers all before them.
    bool valid = text.size() % 4 == 0 && std::all_of(text.begin(), text.end() - padding,
                                             [](char c) {
                                                 return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') ||
                                                        (c >= '0' && c <= '9') || c == '+' || c == '/';
                                             });
    std::string bytes(text.size() / 4 * 3, '\0');
    if (!valid || EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()), Bytes(text), int(text.size())) < 0)
        return std::nullopt;
    // OpenSSL counts padding as zero bytes: "TWE=" fills 3 bytes, of which 2 are kept.
    bytes.resize(bytes.size() - padding);
    return bytes;
}
