#pragma once

#include "client/protocol/changes/BlessingUpdates.h"

// What a blessing does, and by how much one more activation prolongs it.
std::string DescribeBlessing(const Game::Blessing::BlessingDef& def);
