/*
 * Fills a level row with its progress and opens or closes its further text; derived rows supply
 * the numbers and the reaction to an upgrade.
 */
#include "client/lobby/experiences/LevelRow.h"

#include "client/core/text/CultureManager.h"

void LevelRow::Describe(engine::Fields& fields)
{
    fields(
        NAMED(titleField, description, expansionRoot, progressText, levelText, progressBar, charging, upgradeButton));
    fields.Operation("ToggleExpansion", &LevelRow::ToggleExpansion);
}

void LevelRow::ToggleExpansion()
{
    expansionRoot->active(!expansionRoot->active());
    // Derived rows hear of opening, not of closing.
    if (expansionRoot->active())
        OnExpanded();
}

void LevelRow::ShowProgress(int level, int experience, std::pair<int, int> range, bool upgradable)
{
    levelText->text(CultureManager::Format(CultureManager::Tr::ui("Level {0:level number}"), level));
    // With 150 experience in a range from 100 to 300, gained is 50 and span 200: "50/200", a
    // quarter full. 64 bits keep the subtraction from overflowing.
    const int64_t gained = int64_t(experience) - range.first, span = int64_t(range.second) - range.first;
    const bool last = range.second == noNextLevel;
    progressText->text(last ? fmt::format("{}/∞", gained) : fmt::format("{}/{}", gained, span));
    // An empty range counts as full, which also avoids dividing by zero.
    progressBar->fill(last || span <= 0 ? 1 : float(gained) / float(span));
    charging->fill(progressBar->fill());
    charging->object().active(upgradable && !last);
    upgradeButton->interactable(upgradable);
}
