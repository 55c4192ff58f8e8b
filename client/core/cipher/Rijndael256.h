#pragma once

#include "engine/base/Standard.h"

namespace Utils
{

// The Rijndael cipher with blocks of 256 bits and a key of 256 bits, in CBC mode. AES is the same cipher with
// blocks of 128 bits, so an AES library does not serve here.
struct Rijndael256
{
    static constexpr size_t blockSize = 32;

    // Key and initialisation vector have the size of a block; the text is a whole number of blocks.
    static std::string Encrypt(std::string text, std::string key, std::string vector);
    static std::string Decrypt(std::string text, std::string key, std::string vector);
};

} // namespace Utils
