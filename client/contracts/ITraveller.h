#pragma once

#include "client/contracts/IWeightedGraph.h"

namespace engine
{
class SceneObject;
}

// A view that walks, swims or flies over the map: a character or an animal. Its TravellingPath moves it.
struct ITraveller
{
    virtual ~ITraveller() = default;

    virtual engine::Vector2 position2d() const = 0; // on the ground plane
    virtual void position2d(engine::Vector2 value) = 0;
    virtual TilePosition gridPosition() const = 0;   // the tile that it stands on
    virtual TilePosition positionOnPath() const = 0; // the tile to plan from
    virtual TilePosition pathDestPos() const = 0;
    virtual float speed() const = 0; // tiles per second, for the walking animation
    virtual void speed(float value) = 0;
    virtual void visualFlipped(bool facesLeft) = 0;
    virtual bool moveInWater() const = 0;
    virtual bool moveInLowAir() const = 0;
    virtual const Map::IWeightedGraph* navigationGrid() const = 0; // none without a world map

    // Starts a path that was made here, not by the server, and returns the id under which it is reported.
    virtual uint16_t SetPathToDest(std::vector<TilePosition> path, bool interrupted) = 0;
    virtual uint16_t currentPathId() const = 0;
    virtual bool isMoving() const = 0;
    virtual bool isDashing() const = 0;
    virtual engine::SceneObject* transform() const = 0;
    virtual int8_t faceDirOverride() const = 0; // the server's word: negative left, positive right, 0 none
    virtual void faceDirOverride(int8_t value) = 0;
    virtual bool arrivedDestOnServer() const = 0;
};
