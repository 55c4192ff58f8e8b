#pragma once

#include "client/head/HeadService.h"
#include "engine/ui/Text.h"

// Buys something in the gallery through a store that the head server speaks with.
class StoreShow : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void Buy(const std::string& productId) { Start(Order(productId)); }

private:
    engine::Routine Order(std::string productId);
    void Write(const std::string& text) { log->text(log->text() + text + "\n"); }

    engine::Ref<engine::Text> log;
};
