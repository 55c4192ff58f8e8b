/*
 * Shows the medal and the line of text for the merit that making a thing earns. The skill comes
 * from the thing's create actions and is turned into a currency category; if either is missing,
 * the whole section hides.
 */
#include "client/panels/book/SkillAndMedalController.h"

#include "client/core/actions/IActionProvider.h"
#include "client/core/text/CultureManager.h"

namespace HintBook
{

void SkillAndMedalController::Describe(engine::Fields& fields) { fields(NAMED(header, medalIcon, config)); }

void SkillAndMedalController::Show(uint32_t nameId, const Game::IActionProvider& actions)
{
    auto skill = actions.HasCreateActionsToShow(nameId);
    auto category = skill ? Data::ToCurrencyCategory(*skill) : std::nullopt;
    object().active(category.has_value());
    if (!category)
        return;
    static constexpr std::array terms{
        "Increases survival scores", "Increases prosperity scores", "Increases culture scores"};
    // Indexed by the category's value, so the terms must follow the order of that enum and cover
    // all of its values.
    header->text(CultureManager::Tr::ui(terms[size_t(*category)]));
    medalIcon->sprite(config->GetIcon(*category));
}

} // namespace HintBook
