#pragma once

namespace Data
{

// How many hands it takes to hold a thing.
enum class HoldMode
{
    SINGLE,
    DOUBLE,
};

} // namespace Data
