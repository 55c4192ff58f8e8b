#pragma once

#include "client/core/definitions/Category.h"
#include "client/core/tools/OrderedMap.h"

namespace Data
{

using CategoriesByName = OrderedMap<std::string, std::shared_ptr<Category>>;

} // namespace Data
