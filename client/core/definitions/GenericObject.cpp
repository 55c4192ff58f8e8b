#include "client/core/definitions/GenericObject.h"

#include "schema/Messages.h"

namespace Data
{

using zell::objdef::EHoldMode;

std::unique_ptr<DataObject> GenericObject::Clone() const
{
    auto copy = std::make_unique<GenericObject>(*this);
    copy->TakeDefaults();
    return copy;
}

void GenericObject::SetCurrCount(int resourceCount, int stackCount)
{
    m_instance_parameters.curr_count_as_source = resourceCount;
    m_instance_parameters.curr_count_in_stack = stackCount;
}

bool GenericObject::isHoldable() const
{
    int count = GetCurrStackCount();
    return count == 1 ? shared().holdable : count > 1 && shared().stack_holdable;
}

HoldMode GenericObject::getHoldMode() const
{
    int count = GetCurrStackCount();
    EHoldMode mode = count == 1 ? shared().hold_mode : count > 1 ? shared().stack_hold_mode : EHoldMode::single_handed;
    return mode == EHoldMode::double_handed ? HoldMode::DOUBLE : HoldMode::SINGLE;
}

} // namespace Data
