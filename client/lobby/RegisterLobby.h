#pragma once

// Makes the components of the scenes around the game known.
void RegisterLobby();
