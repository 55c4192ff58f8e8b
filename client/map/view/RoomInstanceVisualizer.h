#pragma once

#include "client/contracts/RoomInstance.h"
#include "engine/draw/MeshRenderer.h"

// Shows the room in which the own character is as a light on its floor.
class RoomInstanceVisualizer final : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields("visible", ownVisible); }
    void OnCreate() override;

    void SetRoom(const Map::RoomInstance* room); // none: nothing is drawn
    void SetVisible(bool visible);               // the room stays known

    static std::shared_ptr<engine::Mesh> MakeMesh(const Map::RoomInstance& room);

private:
    engine::MeshRenderer* renderer = nullptr;
    bool ownVisible = false;
};
