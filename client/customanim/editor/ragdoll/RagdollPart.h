#pragma once

#include "client/customanim/JointConstraints.h"
#include "client/customanim/editor/ragdoll/DragFollower.h"

// A part of the puppet that turns about its joints when its handle is dragged.
class RagdollPart : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnFrame() override;
    void OnAfterFrame() override;

    engine::Event<bool> pressChangeEvent;
    bool pressed() const { return wasPressed; }
    void EnableInteraction(bool enable) { handle->interactable(enable); }
    void Highlight(bool highlighted);

    virtual std::vector<JointConstraints*> joints() const = 0; // from the body outwards

protected:
    // Turns the joints so that the tip comes to this place, or as near as it can.
    virtual void PoseTo(engine::Vector2 pixels) = 0;

    engine::Ref<engine::Element> tip; // where the handle rides

private:
    engine::Ref<DragFollower> handle;
    std::vector<std::pair<engine::Ref<engine::Image>, engine::Color>> visuals; // with their own colours
    bool wasPressed = false;
};
