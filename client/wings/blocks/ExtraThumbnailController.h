#pragma once

#include "client/contracts/IThumbnails.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

// Up to four small pictures of things in the quarters of one area, each with an amount.
class ExtraThumbnailController : public engine::Component
{
public:
    struct Shown
    {
        std::string type; // the full name of a thing
        int amount = 1;
        void Describe(engine::Fields& fields) { fields(NAMED(type, amount)); }
    };

    void Describe(engine::Fields& fields) override;
    void OnStart() override;
    void SetPreviewThumbnail(size_t quarter, const Shown& thing); // 0 to 3: down the left side, then down the right one

private:
    struct PreviewThumbnail
    {
        engine::Ref<engine::Image> rawImage;
        engine::Ref<engine::Text> amount;
        engine::Ref<engine::SceneObject> amountBackground;
        void Describe(engine::Fields& fields) { fields(NAMED(rawImage, amount, amountBackground)); }
    };
    std::vector<PreviewThumbnail> thumbnails;
    std::vector<Shown> things; // of the template
    std::array<engine::Connection, 4> pictures;
};
