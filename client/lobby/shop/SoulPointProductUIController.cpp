/*
 * Fills a shop tile with the quantity of the product and the icon that the config holds for its
 * meta id.
 */
#include "client/lobby/shop/SoulPointProductUIController.h"

#include "engine/base/Log.h"

void SoulPointProductUIController::Describe(engine::Fields& fields)
{
    AProductUIController::Describe(fields);
    fields(NAMED(centerIcon, quantityText, config));
}

void SoulPointProductUIController::Initialize(
    const ProductDef& def, const std::string& localPrice, Clicked clickCallback)
{
    AProductUIController::Initialize(def, localPrice, std::move(clickCallback));
    quantityText->text(std::to_string(def.quantity));
    // Without a match the tile keeps the sprite it had, and the product id is logged.
    if (const engine::Sprite* icon = config->FindByMetaId(def.meta))
        centerIcon->sprite(*icon);
    else
        engine::Log::Error("fail to find icon for {}", def.id);
}
