/*
 * Stores an object's counts and derives from the stack count whether and how it is held.
 */
#include "client/core/definitions/GenericObject.h"

namespace Data
{

void GenericObject::SetCurrCount(int resourceCount, int stackCount)
{
    instanceParameters.curr_count_as_source = resourceCount;
    instanceParameters.curr_count_in_stack = stackCount;
}

bool GenericObject::isHoldable() const
{
    int count = GetCurrStackCount();
    // One piece and a stack have separate settings; a count of zero or less can't be held.
    return count == 1 ? shared().holdable : count > 1 && shared().stack_holdable;
}

HoldMode GenericObject::getHoldMode() const
{
    int count = GetCurrStackCount();
    return count < 1 ? HoldMode::SINGLE
                     : ObjectData::ConvertHoldMode(count == 1 ? shared().hold_mode : shared().stack_hold_mode);
}

} // namespace Data
