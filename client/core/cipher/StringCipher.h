#pragma once

#include "engine/base/Standard.h"

namespace Utils
{

// Keeps texts on the device, or sends them, so that they cannot be read at a glance. Every caller has a pass
// phrase of its own. The strong form is Base64 of a random salt, a random vector and the enciphered text; the light
// form only hides. Neither notices a change made on purpose. Any thread may use it.
struct StringCipher
{
    static std::string Encrypt(std::string_view plainText, std::string_view passPhrase);
    // None for a damaged text or another pass phrase.
    static std::optional<std::string> Decrypt(std::string_view cipherText, std::string_view passPhrase);

    static std::string EncryptLite(std::string_view plainText, std::string_view passPhrase, uint32_t offset);
    // None for a damaged text. Another pass phrase gives another text.
    static std::optional<std::string> DecryptLite(
        std::string_view cipherText, std::string_view passPhrase, uint32_t offset);

    // Gives the light form an offset for each text. Who enciphers must use the same multiplier.
    static constexpr uint32_t defaultMultiplier = 31;
    static uint32_t SimpleHash(std::string_view text, uint32_t iv, uint32_t multiplier = defaultMultiplier);

    static std::string Generate256BitsOfRandomEntropy();
};

} // namespace Utils
