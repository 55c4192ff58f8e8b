#pragma once

#include "client/interaction/BaseInputEventHandler.h"
#include "client/interaction/selection/SelectionContext.h"

// What a click or a tap does in the world. Walking is with WalkInput, the zoom with ZoomInput.
class GameInputEventHandler : public BaseInputEventHandler
{
public:
    void OnCreate() override;
    void OnDestroy() override;

    SelectionContext& selection() { return selectionContext; }
    bool pointsAtWorld() const { return actionMap().enabled() && !isPointerOverUI(); }

private:
    void pointer_update(const Context& context);
    void default_action(const Context& context);

    SelectionContext selectionContext;
};
