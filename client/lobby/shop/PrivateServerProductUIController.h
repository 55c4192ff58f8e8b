#pragma once

#include "client/lobby/shop/AProductUIController.h"

// An island of one's own, with a new tribe.
class PrivateServerProductUIController : public AProductUIController
{
public:
    void Initialize(const ProductDef& def, const std::string& localPrice, Clicked clickCallback) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Text> titleText, descriptionText;
};
