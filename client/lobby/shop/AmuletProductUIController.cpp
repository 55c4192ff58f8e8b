/*
 * Adds the name, text and icon of an amulet to the common card and takes the button away once the
 * account holds as many as it may. The product's meta picks a row of a table, which also tells
 * which count is compared with the maximum. Refresh makes that comparison; Initialize itself just
 * subscribes it to changes of the maximum.
 */
#include "client/lobby/shop/AmuletProductUIController.h"

#include "engine/base/Log.h"

#include "client/core/text/CultureManager.h"
#include "client/head/UserAccountManager.h"

using Data::GeneralCurrency;
using Tr = CultureManager::Tr;

void AmuletProductUIController::Describe(engine::Fields& fields)
{
    AProductUIController::Describe(fields);
    fields(NAMED(centerIcon, amuletNameText, descriptionText, availabilityText, config));
}

struct AmuletKind
{
    const char *meta, *name, *description;
    int GeneralCurrency::*owned; // none: all kinds
};
// A product whose meta has no row here is logged and its card hidden; config is searched for the
// icon by the same meta.
static constexpr std::array kinds{
    AmuletKind{"survival", "Survival Amulet", "survival_amulet_desc", &GeneralCurrency::survival},
    AmuletKind{"prosperity", "Prosperity Amulet", "prosperity_amulet_desc", &GeneralCurrency::prosperity},
    AmuletKind{"culture", "Culture Amulet", "culture_amulet_desc", &GeneralCurrency::culture},
    AmuletKind{"set", "Amulets Set", "amulets_set_desc", nullptr},
};

static const AmuletKind* KindOf(const std::string& meta)
{
    auto found = std::ranges::find(kinds, meta, &AmuletKind::meta);
    return found == kinds.end() ? nullptr : &*found;
}

static int MostOwned(const AmuletKind& kind, const GeneralCurrency& amulets)
{
    // For a set the fullest kind decides: with 2, 5 and 1 amulets and a maximum of 5 the set can't
    // be bought, though the first kind alone still can.
    return kind.owned ? amulets.*kind.owned : std::max({amulets.survival, amulets.prosperity, amulets.culture});
}

void AmuletProductUIController::Initialize(const ProductDef& def, const std::string& localPrice, Clicked clickCallback)
{
    AProductUIController::Initialize(def, localPrice, std::move(clickCallback));
    const AmuletKind* kind = KindOf(def.meta);
    if (!kind)
    {
        engine::Log::Error("unrecognized meta: {}", def.meta);
        return object().active(false);
    }
    amuletNameText->text(Tr::ui(kind->name));
    descriptionText->text(Tr::ui(kind->description));
    // A missing icon is logged but leaves the card in use.
    if (const engine::Sprite* icon = config->FindByMetaId(def.meta))
        centerIcon->sprite(*icon);
    else
        engine::Log::Error("fail to find icon for {}", def.id);

    auto& account = UserAccountManager::Current();
    Listen(account.onMaxAmuletChanged, [this, &account](int) { Refresh(account.amulets()); });
}

void AmuletProductUIController::Refresh(const GeneralCurrency& amulets)
{
    const AmuletKind* kind = KindOf(def().meta);
    const bool available = kind && MostOwned(*kind, amulets) < UserAccountManager::Current().maxAmulet();
    confirmButton->object().active(available);
    availabilityText->object().active(!available);
}
