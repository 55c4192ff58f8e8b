/*
 * Shows one item's icon until its animation has ended. InitWithItemId picks the icon and switches
 * the image on, StartConsumeAnimation sets off the animator, and OnAnimationFinish switches the
 * image off, after which the next item needs InitWithItemId again.
 */
#pragma once

#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"

// Shows a bite of extra food in a life, and how it is eaten.
class InGameExtraBenefitItemController : public engine::Component
{
public:
    struct ItemIdWithImage
    {
        int id = 0;
        engine::Sprite icon;
        void Describe(engine::Fields& fields) { fields(NAMED(id, icon)); }
    };

    void Describe(engine::Fields& fields) override
    {
        fields(NAMED(iconImage, idMapping));
        fields.Operation("OnAnimationFinish", &InGameExtraBenefitItemController::OnAnimationFinish);
    }

    bool InitWithItemId(int itemId) // false when it has no picture
    {
        auto found = std::ranges::find(idMapping, itemId, &ItemIdWithImage::id);
        // An unknown id leaves the image as it was.
        if (found == idMapping.end())
            return false;
        iconImage->sprite(found->icon);
        // The end of an earlier animation may have switched it off.
        iconImage->object().active(true);
        return true;
    }
    void StartConsumeAnimation() { Get<engine::Animator>()->SetTrigger("consume"); }
    void OnAnimationFinish() { iconImage->object().active(false); }

private:
    engine::Ref<engine::Image> iconImage;
    std::vector<ItemIdWithImage> idMapping;
};
