#pragma once

#include "client/contracts/IObject.h"
#include "client/core/definitions/IContainer.h"
#include "client/kit/thumbnails/HintBookPreviewButton.h"

// What one hand holds: its picture and name. A tap names a child, or opens the hint book; another puts it into the bag.
class PlayerHeldItemViewController : public engine::Component
{
public:
    void UpdateItem(IObject* held, IObject* bag); // either may be none

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

private:
    void EditOrCheck();
    void StoreHeld();
    void ShowName();

    engine::Ref<HintBookPreviewButton> mainButton;
    engine::Ref<engine::Text> description;
    engine::Ref<engine::Button> bagButton;
    engine::Ref<engine::SceneObject> editIcon, bookIcon;

    engine::Lease<IObject> held, bag;
    engine::Connection counts;
};
