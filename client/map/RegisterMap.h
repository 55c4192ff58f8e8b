#pragma once

// Makes the components of the world map known to templates.
void RegisterMap();
