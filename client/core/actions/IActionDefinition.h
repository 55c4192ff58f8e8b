#pragma once

#include "client/core/actions/IAction.h"
#include "client/core/actions/Utils.h"

namespace Data::Actions
{

// An action as the server describes it, with the names of things as texts. The index turns it into an IAction.
struct IActionDefinition
{
    int id = 0; // its position in the server's catalogue
    ActionCategory category = ActionCategory::Create;
    UserAction userAction = UserAction::None;
    SkillType skill = SkillType::None;
    int skillLevel = 0;
    std::string sound;
    float cost = 0;
    bool hintResult = true;

    virtual ~IActionDefinition() = default;
    virtual std::shared_ptr<const IAction> CreateAction() const = 0;

    // Whether a held thing is named by a category with a rank, so that better and worse ones will do.
    bool HasItemRanks() const;
    // Whether an action made from this definition uses what the player should use of such categories.
    bool ActionHasHighestKnownRanks(
        const IAction& action, const CategoriesByName& categories, const IKnowledge& player) const;

protected:
    // The names of what is held, each with what an action has in its place (0 without an action).
    using HeldItems = std::vector<std::pair<std::string_view, uint32_t>>;
    virtual HeldItems heldItems(const IAction* action) const = 0;
};

} // namespace Data::Actions
