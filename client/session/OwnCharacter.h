#pragma once

#include "client/services/IOwnCharacter.h"

// The player's character; none before it has come into the world.
IOwnCharacter* OwnCharacter();

// What moves when it wants to go somewhere: itself, or the mount that it drives.
ITraveller& TravellerOf(IOwnCharacter& character);
