#pragma once

#include "client/contracts/IObject.h"

// A place that players may give a name, and perhaps travel to.
struct IGeoMarker : virtual IObject
{
    virtual bool isPortal() const = 0;
    virtual bool isNameable() const = 0; // it has no name yet
    virtual const std::string& GetGeoName() const = 0;
};
