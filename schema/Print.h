#pragma once

#include "schema/Message.h"

namespace schema
{

// An opened message as text: a line for each field that is there, with names for enum values.
//     msg_type: GenericFluid
//     msg:
//       instance: {name 5, id 77, parent 12}
//       curr_volume: 150
std::string Print(const zell::ServerMsg& message);
std::string Print(const zell::ClientMsg& message);

} // namespace schema
