/*
 * Gathers the pictures that hang directly on the joints so that they can be tinted, and ties the
 * handle to the pose. In OnFrame a dragged handle drives PoseTo; in OnAfterFrame a handle that is
 * not dragged goes back to the tip, wherever the joints have brought it.
 */
#include "client/customanim/editor/ragdoll/RagdollPart.h"

using engine::Color;

void RagdollPart::Describe(engine::Fields& fields) { fields(NAMED(tip, handle)); }

// The pictures on its joints, without those of the parts that hang on it.
void RagdollPart::OnCreate()
{
    for (JointConstraints* joint : joints())
        for (auto& child : joint->object().children())
            if (auto* picture = child->Get<engine::Image>())
                visuals.emplace_back(picture, picture->color());
}

void RagdollPart::Highlight(bool highlighted)
{
    for (auto& [picture, color] : visuals)
        picture->color(highlighted ? Color{1, 0, 0, 1} : color);
}

void RagdollPart::OnFrame()
{
    if (handle->dragged())
        PoseTo(handle->position());
    // The new state is stored before the event goes out, so a listener that asks pressed() gets
    // the same answer as the event carries.
    if (std::exchange(wasPressed, handle->pressed()) != handle->pressed())
        pressChangeEvent(wasPressed);
}

void RagdollPart::OnAfterFrame()
{
    if (!handle->dragged())
        handle->position(engine::Vector2(tip->object().worldPosition()));
}
