/*
 * Keeps the last seven things shown before the present one and rebuilds their thumbnails at every
 * change.
 */
#include "client/panels/book/BreadcrumbsController.h"

#include "engine/scene/Runtime.h"

namespace HintBook
{

static constexpr size_t most = 7;

void BreadcrumbsController::Describe(engine::Fields& fields) { fields(NAMED(historyRoot, thumbnailPrefab)); }

void BreadcrumbsController::Show(uint32_t nameId)
{
    if (nameId == lastId)
        return;
    // Zero means that nothing was shown yet.
    if (lastId)
        shownBefore.insert(shownBefore.begin(), lastId);
    lastId = nameId;
    // After A, B, C, going back to A leaves C, B.
    std::erase(shownBefore, nameId);
    shownBefore.resize(std::min(shownBefore.size(), most));

    object().active(!shownBefore.empty());
    engine::DestroyChildren(*historyRoot);
    for (uint32_t id : shownBefore)
        HintBookPreviewButton::Create(id, *thumbnailPrefab, *historyRoot, clicked);
}

} // namespace HintBook
