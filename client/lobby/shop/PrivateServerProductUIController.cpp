/*
 * Fills in the shop card for renting an island: the base class sets up price and click, then this
 * class writes its own title and description over it.
 */
#include "client/lobby/shop/PrivateServerProductUIController.h"

#include "client/core/text/CultureManager.h"

using Tr = CultureManager::Tr;

void PrivateServerProductUIController::Describe(engine::Fields& fields)
{
    AProductUIController::Describe(fields);
    fields(NAMED(titleText, descriptionText));
}

void PrivateServerProductUIController::Initialize(
    const ProductDef& def, const std::string& localPrice, Clicked clickCallback)
{
    AProductUIController::Initialize(def, localPrice, std::move(clickCallback));
    titleText->text(Tr::ui("Island & Tribe"));
    // {0} is the line break and {1} the quantity, so a quantity of 30 reads "for 30 days" and the
    // second sentence starts a new line.
    descriptionText->text(CultureManager::Format(
        Tr::ui("Rent an island for {1} days, to start a tribe.{0}You will be the tribe leader."), "\n", def.quantity));
}
