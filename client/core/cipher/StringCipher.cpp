/*
 * Enciphers texts in two forms, both carried as Base64. The strong form derives a key from the
 * pass phrase and a random salt, pads the text and puts salt and vector in front of the cipher
 * blocks, where Decrypt finds them again. The light form combines the text with the repeated pass
 * phrase by exclusive or, starting at an offset that both sides must share. SimpleHash can supply
 * that offset.
 */
#include "client/core/cipher/StringCipher.h"

#include "client/core/cipher/Base64.h"
#include "client/core/cipher/Rijndael256.h"
#include "engine/base/Text.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

namespace Utils
{

static constexpr size_t blockSize = Rijndael256::blockSize; // also of the key, the salt and the vector
// The number is not stored with the text, so changing it makes texts enciphered earlier
// unreadable.
static constexpr int derivationIterations = 1000;

static unsigned char* Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

static std::string DeriveKey(std::string_view passPhrase, std::string salt)
{
    std::string key(blockSize, '\0');
    if (!PKCS5_PBKDF2_HMAC_SHA1(passPhrase.data(), int(passPhrase.size()), Bytes(salt), int(salt.size()),
            derivationIterations, int(key.size()), Bytes(key)))
        throw std::runtime_error("no key can be derived from the pass phrase");
    return key;
}

std::string StringCipher::Generate256BitsOfRandomEntropy()
{
    std::string bytes(blockSize, '\0');
    if (RAND_bytes(Bytes(bytes), int(bytes.size())) != 1)
        throw std::runtime_error("the random generator of the system failed");
    return bytes;
}

std::string StringCipher::Encrypt(std::string_view plainText, std::string_view passPhrase)
{
    // Both are new for each call, so the same text enciphered twice gives different results.
    std::string salt = Generate256BitsOfRandomEntropy(), vector = Generate256BitsOfRandomEntropy();
    // The last block is always padded: with as many bytes as are missing, each of that value.
    size_t padding = blockSize - plainText.size() % blockSize;
    // 40 bytes get 24 more, each of value 24; 64 bytes get a whole block of 32, so that Decrypt
    // always finds padding to remove.
    std::string text = std::string(plainText) + std::string(padding, char(padding));
    return Base64::Encode(salt + vector + Rijndael256::Encrypt(text, DeriveKey(passPhrase, salt), vector));
}

std::optional<std::string> StringCipher::Decrypt(std::string_view cipherText, std::string_view passPhrase)
{
    std::optional<std::string> bytes = Base64::Decode(cipherText);
    // The least is 96 bytes: salt, vector and one block. This also keeps Rijndael256 from throwing
    // over a damaged text.
    if (!bytes || bytes->size() < 3 * blockSize || bytes->size() % blockSize != 0)
        return std::nullopt;
    std::string salt = bytes->substr(0, blockSize), vector = bytes->substr(blockSize, blockSize);
    std::string text = Rijndael256::Decrypt(bytes->substr(2 * blockSize), DeriveKey(passPhrase, salt), vector);

    size_t padding = uint8_t(text.back());
    // Another pass phrase yields noise, which rarely ends in proper padding. The range is tested
    // first, so that the text is never cut by more than a block.
    if (padding == 0 || padding > blockSize || !text.ends_with(std::string(padding, char(padding))))
        return std::nullopt;
    text.resize(text.size() - padding);
    return engine::ValidUtf8(text);
}

// Applying it twice with the same phrase and offset restores the text, so it serves both
// directions. With "abc" and offset 4 the first byte meets "b", the next "c", then "a". An empty
// phrase would divide by zero as soon as there is a byte to change, so both callers rule that out.
static std::string Xor(std::string text, std::string_view passPhrase, uint32_t offset)
{
    for (char& c : text)
        c ^= passPhrase[offset++ % passPhrase.size()];
    return text;
}

std::string StringCipher::EncryptLite(std::string_view plainText, std::string_view passPhrase, uint32_t offset)
{
    if (passPhrase.empty() && !plainText.empty())
        throw std::invalid_argument("an empty pass phrase hides nothing");
    return Base64::Encode(Xor(std::string(plainText), passPhrase, offset));
}

std::optional<std::string> StringCipher::DecryptLite(
    std::string_view cipherText, std::string_view passPhrase, uint32_t offset)
{
    std::optional<std::string> bytes = Base64::Decode(cipherText);
    // Where EncryptLite throws over an empty pass phrase, this answers none.
    if (!bytes || (passPhrase.empty() && !bytes->empty()))
        return std::nullopt;
    return engine::ValidUtf8(Xor(*bytes, passPhrase, offset));
}

uint32_t StringCipher::SimpleHash(std::string_view text, uint32_t iv, uint32_t multiplier)
{
    // Unsigned arithmetic wraps at 32 bits, which is well defined. From 0 with multiplier 31, "ab"
    // gives 97 * 31 + 98 = 3105.
    uint32_t hash = iv;
    auto add = [&](uint32_t unit) { hash = hash * multiplier + unit; };
    for (char32_t c : engine::ToCodePoints(text)) // counts UTF-16 units
        if (c < 0x10000)
            add(c);
        else
        {
            // A code point beyond 0xFFFF counts as its two surrogates: 0x1F600 adds 0xD83D, then
            // 0xDE00.
            add(0xD800 + ((c - 0x10000) >> 10));
            add(0xDC00 + ((c - 0x10000) & 0x3FF));
        }
    return hash;
}

} // namespace Utils
