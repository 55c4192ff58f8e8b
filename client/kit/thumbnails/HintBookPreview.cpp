/*
 * Asks for the picture of a thing by its name id and shows it, fitted to its size in the world,
 * once it is delivered.
 */
#include "client/kit/thumbnails/HintBookPreview.h"

#include "client/kit/thumbnails/PictureFit.h"

void HintBookPreview::Describe(engine::Fields& fields)
{
    SkinnablePanelBase::Describe(fields);
    fields(NAMED(rawImage, useCustomBackgroundColor, customBackgroundColor));
}

engine::Color HintBookPreview::OnBackgroundColor(const ThemeData& theme) const
{
    return useCustomBackgroundColor ? customBackgroundColor : SkinnablePanelBase::OnBackgroundColor(theme);
}

void HintBookPreview::Init(uint32_t nameId)
{
    // Hides the previous thing's picture until the new one comes; without thumbnails it stays
    // hidden.
    rawImage->enabled(false);
    if (IThumbnails* thumbnails = IThumbnails::CurrentOrNone())
        picture = thumbnails->Get(nameId, *this,
            [this](const Thumbnail& taken)
            {
                rawImage->sprite(taken.picture);
                // An empty picture leaves the image hidden.
                rawImage->enabled(bool(taken.picture));
                PictureFit::SetupAnchors(rawImage->element(), taken.worldSize);
            });
}
