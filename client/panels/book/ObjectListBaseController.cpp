/*
 * Shared working of the book's sections: a subclass supplies the ids, and Show replaces the
 * thumbnails with new ones and then settles visibility. Init has to come before Show, because
 * Known reads the player and the thumbnails take the click callback.
 */
#include "client/panels/book/ObjectListBaseController.h"

#include "engine/scene/Runtime.h"

namespace HintBook
{

void ObjectListBaseController::Describe(engine::Fields& fields)
{
    fields(NAMED(nameLabel, contentsRoot, thumbnailPrefab));
}

void ObjectListBaseController::Init(
    Game::Services::IPlayerService& knowingPlayer, HintBookPreviewButton::Clicked onClick)
{
    player = &knowingPlayer;
    onObjectClick = std::move(onClick);
}

void ObjectListBaseController::Show(uint32_t nameId, const Game::IActionProvider& actions)
{
    engine::DestroyChildren(*contentsRoot);
    bool any = false;
    // Create may give null, which doesn't count as a thing. The |= still calls Create for every
    // id, where a short-circuiting || would stop after the first.
    for (uint32_t id : CreateObjectList(nameId, actions))
        any |= HintBookPreviewButton::Create(id, *thumbnailPrefab, *contentsRoot, onObjectClick) != nullptr;
    OnSetVisibility(any);
}

ObjectListBaseController::Ids ObjectListBaseController::Known(const Game::IActionProvider::Ids& ids) const
{
    Ids known;
    std::ranges::copy_if(ids, std::back_inserter(known), [this](uint32_t id) { return player->HasKnowledgeOf(id); });
    return known;
}

} // namespace HintBook
