#pragma once

#include "engine/base/Standard.h"

// Checksums, and what other services want to see of their keys, as lower-case hexadecimal digits.
std::string Md5(std::string_view bytes);
std::string UpperCaseMd5(std::string_view bytes);
std::string HmacMd5(std::string_view key, std::string_view text);
std::string FromHex(std::string_view digits); // empty when they are none
