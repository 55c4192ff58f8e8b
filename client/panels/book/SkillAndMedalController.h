#pragma once

#include "client/panels/CurrencyVisualConfigurator.h"
#include "engine/content/Templates.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace Game
{
struct IActionProvider;
}

namespace HintBook
{

// Which merit one earns by making the thing that is shown.
class SkillAndMedalController : public engine::Component
{
public:
    void Show(uint32_t nameId, const Game::IActionProvider& actions);
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Text> header;
    engine::Ref<engine::Image> medalIcon;
    engine::Asset<CurrencyVisualConfigurator> config;
};

} // namespace HintBook
