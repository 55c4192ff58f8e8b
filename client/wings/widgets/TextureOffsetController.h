#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"

// Lets the repeated picture behind a list move along with what is scrolled. The picture lies in a mask and reaches over
// its edges by one repetition.
class TextureOffsetController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(scrollView, image)); }
    void OnStart() override
    {
        const engine::Vector2 tile = image->sprite().size();
        image->element().Stretch({-tile.x, -tile.y, -tile.x, -tile.y});
        Listen(scrollView->changed, [this](engine::Vector2) { Move(); });
    }

private:
    void Move() const
    {
        const engine::Vector2 tile = image->sprite().size(), way = scrollView->content()->offset();
        image->element().shift(way - tile * glm::floor(way / tile));
    }

    engine::Ref<engine::ScrollView> scrollView;
    engine::Ref<engine::Image> image;
};
