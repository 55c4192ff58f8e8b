#pragma once

#include "client/china/IShopManager.h"
#include "engine/scene/Component.h"
#include "engine/ui/Text.h"

// Shows in the gallery what each store offers, and buys there.
class StoreCounter : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;

private:
    void Open(const std::string& id);
    engine::Routine ShowOffers();
    void Buy(); // the first thing
    void Confirm();
    void Restore();
    void Write(const std::string& line) { log->text(line + "\n" + log->text().substr(0, 600)); }

    std::vector<ProductDef> catalogue;
    engine::Ref<engine::Text> log;
    IShopManager* store = nullptr; // lives as long as the program
    std::string payload;           // of the last purchase
};
