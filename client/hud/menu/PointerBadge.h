#pragma once

#include "client/interaction/actions/ActionIcons.h"
#include "engine/content/Templates.h"
#include "engine/ui/Image.h"

// Beside the mouse pointer, a picture of what a click would do.
class PointerBadge : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnAfterFrame() override;

    void Show(Game::PlayerAction action);
    void Hide();
    bool forceMove() const { return onlyWalks; }
    void forceMove(bool on); // whatever is under the pointer, a click only walks there

private:
    void Refresh();

    engine::Asset<ActionIcons> icons;
    engine::Ref<engine::Image> image;
    std::optional<Game::PlayerAction> shown;
    bool onlyWalks = false;
};
