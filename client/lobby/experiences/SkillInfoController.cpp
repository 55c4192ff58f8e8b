/*
 * Shows one skill as a row and, once opened, the things it makes. Init sets the texts and the
 * panel, then passes the skill to UpdateInfo, which later updates can call alone. The stored info
 * feeds the progress, the upgrade click and the list of things.
 */
#include "client/lobby/experiences/SkillInfoController.h"

#include "client/core/definitions/DataObjectManager.h"
#include "client/core/text/CultureManager.h"
#include "client/core/text/StringManager.h"
#include "client/kit/thumbnails/HintBookPreviewButton.h"
#include "client/lobby/experiences/LifeExperiencesController.h"
#include "engine/ui/CanvasGroup.h"

void SkillInfoController::Describe(engine::Fields& fields)
{
    LevelRow::Describe(fields);
    fields(NAMED(itemsRoot, itemTemplate));
}

void SkillInfoController::Init(SkillInfo skill, LifeExperiencesController& owner)
{
    panel = &owner;
    titleField->text(skill.skillName);
    description->text(CultureManager::Format(
        CultureManager::Tr::ui("Higher skill level makes it faster and less costly to perform {0:skill name} tasks. If "
                               "your {0} level is too low, then some tasks will become very difficult and slow for you "
                               "to complete."),
        skill.skillName));
    // The skill is moved away here, so the texts above must be set first.
    UpdateInfo(std::move(skill));
}

void SkillInfoController::UpdateInfo(SkillInfo skill)
{
    // The known things stay unless the new list is longer. An update that brings no creations
    // therefore doesn't empty the row.
    if (skill.creations.size() <= info.creations.size())
        skill.creations = std::move(info.creations);
    info = std::move(skill);
    ShowProgress(info.level, info.experience, info.currLevelExpRange, info.upgrade.has_value());
}

void SkillInfoController::OnUpgradeClicked() { panel->ShowUpgradeSkillMenu(info); }

void SkillInfoController::OnExpanded()
{
    // The things are built at the first opening and kept for later ones.
    if (!itemsRoot->children().empty())
        return;
    for (const CreatedObject& thing : info.creations)
    {
        const bool made = thing.count > 0;
        auto* item = HintBookPreviewButton::Create(Data::StringManager::StringId(thing.name), *itemTemplate, *itemsRoot,
            {}, made ? DataObjectManager::Current().FormatAmount(thing.name, thing.count, false) : "");
        if (item && !made)
            item->Get<engine::CanvasGroup>()->alpha = 0.4f;
    }
}
