#pragma once

#include "client/contracts/EAnimType.h"
#include "client/contracts/IHoldable.h"
#include "client/contracts/IInstanced.h"
#include "client/contracts/TechLevel.h"
#include "client/contracts/TilePosition.h"
#include "client/contracts/VisualisationMode.h"

namespace engine
{
class SceneObject;
}

// The view of a world object: what the rest of the client may ask of it, whatever its kind. Views are used again
// for other objects, so who keeps one listens to onPreRecycled or holds a lease.
struct IObject : virtual Game::IInstanced, virtual IHoldable
{
    virtual const std::string& name() const = 0;
    virtual const std::string& layer() const = 0;         // "object", "floor", "wall_h" or "wall_v"; "creature" moves
    virtual const std::string& fullName() const = 0;      // with the state
    virtual const std::string& showStateName() const = 0; // of the state whose name and look stand for this one
    virtual std::string displayName() const = 0;          // translated
    virtual TechLevel techLevel() const = 0;
    virtual bool HasNameOrCategory(std::string_view name) const = 0;

    virtual std::string state() const = 0;
    virtual void SetState(const std::string& state) = 0;

    virtual engine::Vector3 position() const = 0;
    virtual TilePosition gridPosition() const = 0;
    virtual void gridPosition(TilePosition value) = 0;
    virtual engine::SceneObject* gameObject() const = 0;

    virtual VisualisationMode visualisationMode() const = 0;
    virtual void visualisationMode(VisualisationMode value) = 0;
    virtual void RefreshSortingControllers() = 0; // the view has moved: find the drawing order again

    // Seconds on the game's clock: when the present fade in or out ends, and how long one takes.
    virtual float materializeETA() const = 0;
    virtual float materializeDuration() const = 0;

    engine::Event<IObject&> onPreRecycled;
    engine::Event<IObject&, engine::Vector3> onPositionChanged;
    engine::Event<IObject&, const std::string&> onStateChanged;
    engine::Event<IObject&, bool> activeChanged;
    engine::Event<IObject&, int> selectionIdChanged; // 0 when the selection pass has ended
    engine::Event<IObject&, int> objectLayerChanged;
    engine::Event<IObject&, EAnimType> onAnimationChanged;
    engine::Event<IObject&, bool> highlightModeChanged;
    engine::Event<IObject&, bool, bool> materializeChanged; // whether it appears, whether that is animated
    engine::Event<IObject&, engine::Color, engine::Color> colorCoatingChanged; // base coat, top coat
};
