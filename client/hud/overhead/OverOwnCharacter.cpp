/*
 * Projects the point at the rig's position plus offset onto the screen after each frame and moves
 * the element there; without a character, a rig or a viewer it stays where it was.
 */
#include "client/hud/overhead/OverOwnCharacter.h"

#include "client/map/view/WorldViewer.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "engine/ui/Canvas.h"

void OverOwnCharacter::OnAfterFrame()
{
    HumanoidController* self = Game::PlayerManager::Self();
    WorldViewer* viewer = WorldViewer::CurrentOrNone();
    if (self && self->currentRig() && viewer)
        engine::Canvas::MoveTo(engine::Element::Of(*this),
            engine::Vector2(viewer->camera()->WorldToScreen(self->currentRig()->object().worldPosition() + offset)));
}
