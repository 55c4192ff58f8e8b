#pragma once

// What no screen of the game leads to. The gallery shows it under "In the wings".
void RegisterWings();
