/*
 * Runs both directions of the cipher through one function, which opens an mcrypt stream, sets key
 * and vector, transforms the text in place and closes the stream again. Padding is left to the
 * caller.
 */
#include "client/core/cipher/Rijndael256.h"

#include <mcrypt.h>

namespace Utils
{

// The step is mcrypt_generic or mdecrypt_generic, the only difference between the directions. Key
// and vector are writable references because the library takes no constant ones.
static std::string Run(int (*step)(MCRYPT, void*, int), std::string text, std::string& key, std::string& vector)
{
    if (key.size() != Rijndael256::blockSize || vector.size() != key.size() || text.size() % key.size() != 0)
        throw std::invalid_argument("the cipher needs whole blocks");

    std::string algorithm = "rijndael-256", mode = "cbc"; // the library asks for writable texts
    // The deleter closes the module on every way out, also when the initialisation below fails and
    // throws.
    std::unique_ptr<CRYPT_STREAM, void (*)(MCRYPT)> stream(
        mcrypt_module_open(algorithm.data(), nullptr, mode.data(), nullptr), [](MCRYPT s) { mcrypt_module_close(s); });
    if (!stream || mcrypt_generic_init(stream.get(), key.data(), int(key.size()), vector.data()) < 0)
        throw std::runtime_error("the cipher is not available");
    step(stream.get(), text.data(), int(text.size()));
    mcrypt_generic_deinit(stream.get());
    return text;
}

std::string Rijndael256::Encrypt(std::string text, std::string key, std::string vector)
{
    return Run(mcrypt_generic, std::move(text), key, vector);
}

std::string Rijndael256::Decrypt(std::string text, std::string key, std::string vector)
{
    return Run(mdecrypt_generic, std::move(text), key, vector);
}

} // namespace Utils
