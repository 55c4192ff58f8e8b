/*
 * Asks the thumbnail service for a picture of each thing and fits it into its quarter once it is
 * handed over. OnStart hides all the pictures and then requests those of the template;
 * SetPreviewThumbnail can replace one later.
 */
#include "client/wings/blocks/ExtraThumbnailController.h"

#include "client/core/definitions/DataObjectManager.h"
#include "client/core/text/StringManager.h"
#include "client/kit/thumbnails/PictureFit.h"

void ExtraThumbnailController::Describe(engine::Fields& fields)
{
    fields("quarter", thumbnails);
    fields("thing", things);
}

void ExtraThumbnailController::OnStart()
{
    for (PreviewThumbnail& quarter : thumbnails)
        quarter.rawImage->object().active(false);
    for (size_t i = 0; i < things.size(); i++)
        SetPreviewThumbnail(i, things[i]);
}

void ExtraThumbnailController::SetPreviewThumbnail(size_t quarter, const Shown& thing)
{
    IThumbnails* taker = IThumbnails::CurrentOrNone();
    // A quarter needs both a place in the template and one of the four connections.
    if (quarter >= std::min(thumbnails.size(), pictures.size()) || !taker)
        return;
    PreviewThumbnail& place = thumbnails[quarter];
    // A single thing shows neither number nor background.
    place.amountBackground->active(thing.amount > 1);
    place.amount->text(
        thing.amount > 1 ? DataObjectManager::Current().FormatAmount(thing.type, thing.amount, true) : "");
    pictures[quarter] = taker->Get(Data::StringManager::StringId(thing.type), *this,
        [image = place.rawImage, quarter](const Thumbnail& taken)
        {
            image->object().active(bool(taken.picture));
            image->sprite(taken.picture);
            PictureFit::SetupAnchors(image->element(), taken.worldSize);
            // Whole-number division picks the column: quarter 1 gets (0, 0) and quarter 2 gets
            // (0.5, 0.5).
            const engine::Vector2 corner(quarter / 2 * 0.5f, quarter % 2 ? 0 : 0.5f);
            engine::Anchors whole = image->element().anchors();
            // SetupAnchors fits the picture to the whole area, so its result is read back, halved
            // and moved: 0 to 1 in quarter 3 becomes (0.5, 0) to (1, 0.5).
            image->element().anchors({corner + whole.min * 0.5f, corner + whole.max * 0.5f});
        });
}
