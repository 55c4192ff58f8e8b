#pragma once

#include "client/objects/IInitializable.h"
#include "client/objects/parts/ISeeThroughPart.h"
#include "engine/draw/SpriteRenderer.h"

struct IObject;

// Shows a wall cut low when it hides what the player looks at. Its own object has the picture of the whole wall, which
// fades while the low one stands below it.
class SeeThroughController : public engine::Component, public virtual IInitializable, public virtual ISeeThroughPart
{
public:
    engine::Ref<engine::SpriteRenderer> cutAway; // without a sprite: the one that has the wall's name and "_low"

    void Describe(engine::Fields& fields) override { fields(NAMED(cutAway)); }
    void OnFrame() override; // while it fades

    bool initialized() const override { return view != nullptr; }
    void Initialize(InstancedObject& root) override;
    void SetMode(ESeeThroughMode value) override;
    void SetViewingCenterPos(TilePosition tile) override;

private:
    bool HidesSomething() const;
    void Decide();
    void Show();

    InstancedObject* view = nullptr; // the one around it
    engine::Ref<engine::SpriteRenderer> whole;
    ESeeThroughMode mode = ESeeThroughMode::none;
    TilePosition viewingCenter{0, 0};
    bool isCut = false;
    float share = 1; // of the whole wall that is seen
};
