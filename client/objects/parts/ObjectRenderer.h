#pragma once

#include "client/objects/IInitializable.h"
#include "engine/draw/Renderer.h"

struct IObject;

// Draws a view as its events say: in its dyes, on its render layer, fading in or out from the ground up, and with the
// number by which the pointer finds it. It reaches all renderers at and below its object but those of other views.
class ObjectRenderer : public engine::Component, public virtual IInitializable
{
public:
    bool affectedByColorSequence = true;
    bool givesWay = false; // lets the own character be seen behind it
    float sway = 0;        // how far its top moves in the wind

    void Describe(engine::Fields& fields) override;
    bool initialized() const override { return view != nullptr; }
    void Initialize(InstancedObject& root) override;
    void OnAfterFrame() override; // while it fades

    void Refresh(); // after renderers have been added

private:
    void OnMaterializeChanged(IObject&, bool appears, bool animated);
    void OnSelectionIdChanged(IObject&, int id);
    void OnHighlightModeChanged(IObject&, bool on);
    void OnLayerChanged(IObject&, int layer);
    void OnColorCoatingChanged(IObject&, engine::Color base, engine::Color top);
    void DisableDissolve();
    void Apply();

    template <typename Call>
    void ForEachRenderer(const engine::SceneObject& object, Call&& call) const;

    InstancedObject* view = nullptr; // the one around it
    engine::Color baseCoat = engine::Color::white, topCoat = engine::Color::clear;
    std::optional<float> dissolveHeight;
    int direction = 0; // 1 while it appears, -1 while it goes
    bool highlighted = false;
};
