#pragma once

// The key that leads back, outside of lives: it closes the topmost thing that is open. Where nothing is, it asks
// whether to leave the game.
void GoBack();
