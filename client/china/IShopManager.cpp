/*
 * Decides which store sells, from the name in ShopUtils::store or else from the shop settings. The
 * table holds functions and not stores, so only the chosen one is asked for its current instance.
 */
#include "client/china/IShopManager.h"

#include "client/china/ChinaSpecificZQShop.h"
#include "client/china/ShopSettings.h"
#include "client/china/stores/BetaTestShopManager.h"
#include "client/china/stores/NoShopManager.h"
#include "client/china/stores/PlatformShopManager.h"
#include "client/china/stores/TestShopManager.h"
#include "engine/scene/EnumNames.h"

// Gives the stores one common function type, which the table needs.
template <typename Own>
static IShopManager& CurrentStore()
{
    return Own::Current();
}

IShopManager& ShopUtils::Open(const std::string& id)
{
    static const std::map<std::string, IShopManager& (*)()> stores{{"zqstore", &CurrentStore<ChinaSpecificZQShop>},
        {"dev", &CurrentStore<TestShopManager>}, {"beta", &CurrentStore<BetaTestShopManager>},
        {"platform", &CurrentStore<PlatformShopManager>}, {"none", &CurrentStore<NoShopManager>}};
    // An unknown name is logged and gets the store that stands for none, so callers have a manager
    // in either case.
    auto found = stores.find(id);
    if (found != stores.end())
        return found->second();
    engine::Log::Error("There is no store \"{}\"", id);
    return NoShopManager::Current();
}

IShopManager& ShopUtils::GetManager()
{
    // Chosen once and kept; a new choice is made only when the store it refers to is gone.
    static engine::Ref<IShopManager> chosen;
    if (!chosen)
        chosen = &Open(store.empty() ? ShopSettings::Read().store : store);
    return *chosen;
}

std::string IShopManager::PlainTitle(const ProductDef& def)
{
    // 60 soul points become "soul_points.60".
    return fmt::format("{}.{}", engine::EnumNames<EProductType>::Of(def.type), def.quantity);
}
