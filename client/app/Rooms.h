#pragma once

// Makes every component of the game known to scenes and templates, and declares whose frame calls come first.
void RegisterRooms();
