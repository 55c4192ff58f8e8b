#pragma once

namespace Data
{

// Where on the body a thing is worn.
enum class WearMode
{
    HEAD,
    BODY,
    BOTTOM,
    BAG,
    FEET,
    ARM,
    NONE,
};

} // namespace Data
