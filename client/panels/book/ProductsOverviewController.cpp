/*
 * Lists what can be made from a thing, in one of two modes set by currentTech: what the player
 * knows already, or what is still to come. The second mode needs products that the index would
 * hold back, so it lifts the knowledge limit for the length of one query.
 */
#include "client/panels/book/ProductsOverviewController.h"

#include "client/core/text/CultureManager.h"

namespace HintBook
{

void ProductsOverviewController::Describe(engine::Fields& fields)
{
    ObjectListBaseController::Describe(fields);
    fields(NAMED(currentTech));
}

// The index leaves out what the player doesn't know, unless everything counts as known.
static Game::IActionProvider::Ids GetAllProducts(
    uint32_t nameId, const Game::IActionProvider& actions, Game::Services::IPlayerService& player)
{
    struct KnowingEverything
    {
        Game::Services::IPlayerService& player;
        explicit KnowingEverything(Game::Services::IPlayerService& player) : player(player)
        {
            player.forceAllKnowledge(true);
        }
        ~KnowingEverything() { player.forceAllKnowledge(false); }
    };
    // The guard lives until the result has been built, and its destructor ends the forced
    // knowledge even if the query throws.
    KnowingEverything knowing(player);
    return actions.GetProductsMadeToShow(nameId);
}

ObjectListBaseController::Ids ProductsOverviewController::CreateObjectList(
    uint32_t nameId, const Game::IActionProvider& actions)
{
    const bool known = player->HasKnowledgeOf(nameId);
    if (currentTech)
        return known ? Known(actions.GetProductsMadeToShow(nameId)) : Ids();
    // The forced knowledge is over once this returns, so HasKnowledgeOf below gives the player's
    // real state. Take products A and B, of which the player knows B: a known thing lists B now
    // and A for later; an unknown one lists nothing now and both for later.
    auto products = GetAllProducts(nameId, actions, *player);
    Ids later(products.begin(), products.end());
    if (known)
        std::erase_if(later, [this](uint32_t id) { return player->HasKnowledgeOf(id); });
    return later;
}

void ProductsOverviewController::OnSetVisibility(bool hasThings)
{
    // The section for present use stays visible when empty and says so in its heading; the one for
    // later use hides.
    object().active(hasThings || currentTech);
    nameLabel->text(CultureManager::Tr::ui(!currentTech ? "hintbook_FutureUse"
                                           : hasThings  ? "hintbook_UsedFor"
                                                        : "hintbook_EmptyUsedFor"));
}

} // namespace HintBook
