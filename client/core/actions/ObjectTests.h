#pragma once

#include "client/contracts/IObject.h"

namespace Data
{
struct IContainer;
}

namespace Data::Actions
{

// What actions ask of the objects in the hands and of the target. An absent object is no match for anything.

bool Matches(const IObject* object, std::string_view name); // a full name or a category
bool Matches(const IObject* object, uint32_t nameId);

const IContainer* AsContainer(const IObject* object);
bool IsFilledContainer(const IObject* object);
bool IsEmptyContainer(const IObject* object);

// A tool works in the hand, not while it lies in a basket or hangs in a holder.
bool CanBeUsedWhereItIs(const IObject* tool);

int GetCount(const IObject& object); // how many there are to use up: of a fluid its volume
bool IsStack(const IObject* object); // of two or more

} // namespace Data::Actions
