#pragma once

#include "client/panels/book/ObjectListBaseController.h"

namespace HintBook
{

// What a thing is good for: now, or once the tribe knows more.
class ProductsOverviewController final : public ObjectListBaseController
{
public:
    void Describe(engine::Fields& fields) override;

private:
    Ids CreateObjectList(uint32_t nameId, const Game::IActionProvider& actions) override;
    void OnSetVisibility(bool hasThings) override;

    bool currentTech = false; // now
};

} // namespace HintBook
