/*
 * Computes MD5 and HMAC-MD5 sums with OpenSSL and writes them as hexadecimal digits; FromHex goes
 * the other way, from digits to bytes.
 */
#include "client/core/cipher/Signatures.h"

#include <charconv>
#include <openssl/evp.h>
#include <openssl/hmac.h>

// Two digits a byte, with a leading zero where needed: 10 becomes "0a".
static std::string ToHex(std::span<const unsigned char> bytes)
{
    std::string digits;
    for (unsigned char byte : bytes)
        digits += fmt::format("{:02x}", byte);
    return digits;
}

std::string Md5(std::string_view bytes)
{
    // The buffer has room for the longest digest OpenSSL knows; size then tells how much was
    // filled, 16 bytes for MD5.
    unsigned char sum[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    EVP_Digest(bytes.data(), bytes.size(), sum, &size, EVP_md5(), nullptr);
    return ToHex({sum, size});
}

std::string UpperCaseMd5(std::string_view bytes)
{
    std::string digits = Md5(bytes);
    for (char& digit : digits)
        digit = char(std::toupper(digit));
    return digits;
}

std::string HmacMd5(std::string_view key, std::string_view text)
{
    unsigned char sum[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    HMAC(EVP_md5(), key.data(), int(key.size()), reinterpret_cast<const unsigned char*>(text.data()), text.size(), sum,
        &size);
    return ToHex({sum, size});
}

std::string FromHex(std::string_view digits)
{
    std::string bytes;
    for (size_t i = 0; i + 1 < digits.size(); i += 2)
    {
        unsigned byte = 0;
        auto [end, error] = std::from_chars(digits.data() + i, digits.data() + i + 2, byte, 16);
        // The parser stops at the first character that is no digit, so "1g" yields 1 but ends
        // early and is refused.
        if (error != std::errc() || end != digits.data() + i + 2)
            return {};
        bytes += char(byte);
    }
    // An odd last digit makes the whole text invalid. Empty input gives the same empty result as a
    // bad one.
    return digits.size() % 2 ? std::string() : bytes;
}
