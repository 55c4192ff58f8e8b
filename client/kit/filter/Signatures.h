#pragma once

#include "engine/base/Standard.h"

// What the services that look through texts want to see of their keys, as lower-case hexadecimal digits.
std::string Md5(std::string_view bytes);
std::string HmacMd5(std::string_view key, std::string_view text);
std::string FromHex(std::string_view digits); // empty when they are none
