#pragma once

// What can be a part of a room.
struct IBarrierData
{
    virtual ~IBarrierData() = default;

    virtual bool isWallForRoom() const = 0;
    virtual bool isFloor() const = 0;
    virtual int insulation() const = 0;
    virtual int protection() const = 0; // for the feet of those who stand on it
    virtual bool isPortal() const = 0;
};
