#pragma once

#include "client/kit/thumbnails/HintBookPreviewButton.h"

namespace HintBook
{

// The things that were shown before, the last one first, to go back to.
class BreadcrumbsController : public engine::Component
{
public:
    void Init(HintBookPreviewButton::Clicked onThumbnailClicked) { clicked = std::move(onThumbnailClicked); }
    void Show(uint32_t nameId);
    const std::vector<uint32_t>& history() const { return shownBefore; }

    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::SceneObject> historyRoot, thumbnailPrefab;
    HintBookPreviewButton::Clicked clicked;
    std::vector<uint32_t> shownBefore;
    uint32_t lastId = 0;
};

} // namespace HintBook
