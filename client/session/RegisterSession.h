#pragma once

// Makes the components of the game session known to scenes.
void RegisterSession();
