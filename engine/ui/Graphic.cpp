/*
 * Describes the fields that graphics share; Image adds its own after them.
 */
#include "engine/ui/Graphic.h"

namespace engine
{

void Graphic::Describe(Fields& fields)
{
    fields("color", ownColor);
    fields(NAMED(pointerTarget));
}

} // namespace engine
