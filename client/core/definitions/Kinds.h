/*
 * Gathers the headers of all object kinds and names the kinds in one type list, from which
 * templates can unpack them.
 */
#pragma once

#include "client/core/definitions/Animal.h"
#include "client/core/definitions/GenericContainer.h"
#include "client/core/definitions/GenericFluid.h"
#include "client/core/definitions/GenericHeatStation.h"
#include "client/core/definitions/GenericHolder.h"
#include "client/core/definitions/GenericObject.h"
#include "client/core/definitions/Humanoid.h"
#include "client/core/definitions/ObjectTeleporter.h"
#include "client/core/definitions/ProgressiveCreationContext.h"
#include "client/core/definitions/TribeAccessor.h"

namespace Data
{

// Holds no data: the kinds exist only as template arguments, so a function can deduce them from an
// empty KindList value.
template <typename... Kinds>
struct KindList
{
};

// Every kind of object that there is.
using Kinds = KindList<GenericObject, GenericContainer, GenericHeatStation, GenericFluid, GenericHolder, Humanoid,
    Animal, TribeAccessor, ObjectTeleporter, ProgressiveCreationContext>;

} // namespace Data
