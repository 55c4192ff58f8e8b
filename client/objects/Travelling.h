/*
 * Joins a view to a TravellingPath that moves it, and answers for both where it is, where it is
 * going and which way it faces. SetPathToDest starts a way, OnFrame advances it by the time of the
 * frame, and the position questions fall back to the view's own tile when nothing moves. OnCreate
 * has to run before the view can be mirrored, since it finds the visual root and remembers its
 * scale.
 */
#pragma once

#include "client/contracts/ITraveller.h"
#include "client/map/TravellingPath.h"
#include "client/objects/InstancedObject.h"

// Makes a view one that walks, swims or flies. Its path moves it; its "Parts" are mirrored while it faces left.
template <typename View>
class Travelling : public View, public virtual ITraveller
{
public:
    void OnCreate() override
    {
        visualRoot = this->object().child("Parts");
        if (visualRoot)
            visualScale = visualRoot->scale();
    }
    void OnFrame() override { path->FollowPath(this->clock().delta()); }

    // --- Where it is
    engine::Vector2 position2d() const override { return {this->position().x, this->position().z}; }
    void position2d(engine::Vector2 value) override
    {
        this->SetPosition({value.x, 0, value.y}, InstancedObject::Height::Keep);
    }
    TilePosition gridPosition() const override { return View::gridPosition(); }
    using View::gridPosition;
    TilePosition positionOnPath() const override
    {
        return path->isMoving() ? path->findClosestWayPoint(this->gridPosition()) : this->gridPosition();
    }
    TilePosition pathDestPos() const override
    {
        // What is carried by another traveller ends up where the carrier goes, so the carrier's
        // destination comes before its own.
        if (auto* carrier = dynamic_cast<ITraveller*>(this->parent()))
            return carrier->pathDestPos();
        auto destination = path->isMoving() ? path->GetPathDestPosition() : std::nullopt;
        return destination.value_or(this->gridPosition());
    }
    engine::SceneObject* transform() const override { return &this->object(); }

    // --- Its way
    uint16_t SetPathToDest(std::vector<TilePosition> points, bool interrupted) override
    {
        // Each new way gets the next number, by which the caller can tell it from earlier ones.
        // The cast makes 65535 go on to 0.
        path->currentPathId(uint16_t(path->currentPathId() + 1));
        path->SetPathToDest(std::move(points), interrupted);
        return path->currentPathId();
    }
    uint16_t currentPathId() const override { return path->currentPathId(); }
    bool isMoving() const override { return path->isMoving(); }
    bool arrivedDestOnServer() const override { return path->currPathDoneOnServer(); }
    float speed() const override { return ownSpeed; }

    // --- Where it looks
    bool visualFlipped() const { return visualRoot && (visualRoot->scale().x < 0) != (visualScale.x < 0); }
    void visualFlipped(bool facesLeft) override
    {
        // Starts from the remembered scale, not the present one, so facing left twice does not
        // turn it back. With an x scale of 2, left gives -2 and right gives 2.
        if (visualRoot)
            visualRoot->scale(visualScale * engine::Vector3(facesLeft ? -1 : 1, 1, 1));
    }
    int8_t faceDirOverride() const override { return ownFaceDirOverride; }
    void faceDirOverride(int8_t value) override
    {
        ownFaceDirOverride = value;
        // A value of 0 lifts the override but leaves the view facing as it did.
        if (value != 0)
            visualFlipped(value < 0);
    }

protected:
    void OnResetInstance() override
    {
        View::OnResetInstance();
        // Built anew so that nothing of the former way survives in a reused view. The optional is
        // filled from construction on, which is why the other methods use it unchecked.
        path.emplace(*this);
        ownSpeed = 0;
        ownFaceDirOverride = 0;
        this->animation = EAnimType::ground;
    }

    std::optional<TravellingPath> path{std::in_place, *this};
    float ownSpeed = 0; // tiles per second
    engine::Ref<engine::SceneObject> visualRoot;

private:
    engine::Vector3 visualScale{1};
    int8_t ownFaceDirOverride = 0;
};
