#pragma once

#include "client/contracts/BiomeId.h"

// The enumerations of the wire that definitions keep as they are. "schema/Messages.h" has their members.
namespace zell::objdef
{
enum class ETechAge : int8_t;
enum class EHoldMode : int8_t;
enum class EWearMode : int8_t;
enum class EContainable : int8_t;
enum class ESkillType : int8_t;
} // namespace zell::objdef
