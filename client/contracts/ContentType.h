#pragma once

namespace Data
{

// What a container holds at the moment, or what kind of content a thing is.
enum class ContentType
{
    Empty,
    Item,
    Liquid,
    Grain,
};

} // namespace Data
