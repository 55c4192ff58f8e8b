#pragma once

#include "engine/ui/Dropdown.h"

// The regions that a player can choose among, as the options of a dropdown.
struct RegionDropdown
{
    static void Setup(engine::Dropdown& dropdown); // the one in force is chosen; tells nobody
    static std::string RegionAt(int option);       // its name as the settings have it
    static std::string Current();                  // as the player reads it
};
