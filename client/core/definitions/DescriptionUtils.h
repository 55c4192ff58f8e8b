#pragma once

#include "client/core/definitions/DataObject.h"

namespace Data
{

// What the hint book says about an object: its own description, then a line for everything that it is good for.
struct DescriptionUtils
{
    static std::string getDescription(const DataObject& data, std::string_view objDesc);
};

} // namespace Data
