#pragma once

#include "client/core/OrderedMap.h"
#include "client/core/definitions/Category.h"

namespace Data
{

using CategoriesByName = OrderedMap<std::string, std::shared_ptr<Category>>;

} // namespace Data
