#pragma once

#include "client/contracts/TilePosition.h"
#include "client/objects/IInitializable.h"
#include "engine/pool/Pool.h"
#include "engine/scene/SceneObject.h"

// Shows the looks that suit where the thing stands. It decides once for each place, as soon as the ground there is
// known. The looks are marked with the extensions below.
class ObjectSwitchPlaceController : public engine::Component,
                                    public virtual IInitializable,
                                    public virtual engine::IResetable
{
public:
    bool initialized() const override { return view != nullptr; }
    void Initialize(InstancedObject& root) override;
    void OnAfterFrame() override;
    void ResetInstance() override { enabled(true); }

protected:
    virtual bool Choose(const InstancedObject& view) = 0; // false: ask again

private:
    InstancedObject* view = nullptr;
};

class ObjectSwitchBiomeExtension : public engine::Component
{
public:
    int biomeId = 1; // 0: where no other look fits
    void Describe(engine::Fields& fields) override { fields("biome", biomeId); }
};
class ObjectSwitchBiomeController : public ObjectSwitchPlaceController
{
    bool Choose(const InstancedObject& view) override;
};

class ObjectSwitchPosExtension : public engine::Component
{
public:
    int alternativeId = 0; // 0 to 2, so that neighbours differ
    void Describe(engine::Fields& fields) override { fields("alternative", alternativeId); }
};
class ObjectSwitchPosController : public ObjectSwitchPlaceController
{
public:
    static int AlternativeAt(TilePosition tile);

private:
    bool Choose(const InstancedObject& view) override;
};
