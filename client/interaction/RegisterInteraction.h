#pragma once

// Makes the components that act on the player's input known to scenes.
void RegisterInteraction();
