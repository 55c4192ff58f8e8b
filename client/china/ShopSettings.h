#pragma once

#include "engine/content/Templates.h"

// What the deployment sets for the shop: content/Shop.xml. The secrets are never logged.
struct ShopSettings
{
    std::string store; // where players pay with money, by its id
    std::string queuePassPhrase;
    std::string restoreCode; // brings back what was paid and never arrived; empty: the head server is asked without one
    void Describe(engine::Fields& fields) { fields(NAMED(store, queuePassPhrase, restoreCode)); }

    static ShopSettings Read()
    {
        ShopSettings settings;
        engine::Templates::Current().ReadRecord("Shop", settings);
        return settings;
    }
};
