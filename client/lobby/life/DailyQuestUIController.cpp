/*
 * Fills one row for a quest: icon, description and reward first, then the gauge, whose answer
 * about a possible claim goes back to the caller. The gauge reports its phases by events, and the
 * sounds for them are played here. Filter and order are static, so a list can be chosen and sorted
 * before a row exists.
 */
#include "client/lobby/life/DailyQuestUIController.h"

#include "client/core/text/CultureManager.h"
#include "client/session/SkillNames.h"

using Tr = CultureManager::Tr;

void DailyQuestUIController::Describe(engine::Fields& fields)
{
    fields(NAMED(gauge, questIcon, description, rewardText, sounds, growingSound, readySound, emittingSound, yearsIcon,
        tutorialIcon));
    fields("skill", skills);
}

void DailyQuestUIController::OnCreate()
{
    Listen(gauge->growing, [this] { sounds->PlayOnce(growingSound); });
    Listen(gauge->becomingReady, [this] { sounds->PlayOnce(readySound); });
    Listen(gauge->emitting, [this] { sounds->PlayOnce(emittingSound); });
}

bool DailyQuestUIController::IsListed(const std::string& name)
{
    return !name.starts_with("tutorial_") && !name.starts_with("subscription_");
}

int64_t DailyQuestUIController::OrderOf(const Quest& quest)
{
    // Widened before the addition, so that the sum and the differences below cannot overflow an
    // int.
    const int64_t now = int64_t(quest.currValue) + quest.deltaValue;
    // A quest that was full before this life would mostly pass the next test too, so it is caught
    // first.
    if (quest.currValue >= quest.goalValue)
        return std::numeric_limits<int32_t>::max();
    if (now >= quest.goalValue)
        return std::numeric_limits<int32_t>::min();
    // Progress in this life is worth a lead of 1000. With goal 100, value 40 and 30 added, 100 -
    // 70 - 1000 gives -970, which sorts before an untouched quest with only 5 to go.
    return quest.goalValue - now - (quest.deltaValue > 0 ? 1000 : 0);
}

bool DailyQuestUIController::Show(const Quest& quest)
{
    rewardText->text(std::to_string(quest.spRewards));
    ShowPurpose(quest);
    return gauge->Show(quest.goalValue, quest.currValue, quest.deltaValue);
}

void DailyQuestUIController::ShowPurpose(const Quest& quest)
{
    if (quest.name == "years_lived")
    {
        questIcon->sprite(yearsIcon);
        description->text(CultureManager::Format(Tr::ui("Stay alive for {0:year count} years"), quest.goalValue));
        return;
    }
    if (quest.name.starts_with("tutorial_"))
    {
        questIcon->sprite(tutorialIcon);
        description->text(CultureManager::Format(
            Tr::ui("Complete{0:line break}{1: tutorial name}"), "\n", "\"" + Tr::ui(quest.name) + "\""));
        return;
    }
    // A name without an entry gets an empty sprite, and the description is not touched.
    auto found = std::ranges::find(skills, quest.name, &SkillIcon::quest);
    questIcon->sprite(found == skills.end() ? engine::Sprite() : found->sprite);
    if (found != skills.end())
        description->text(CultureManager::Format(
            Tr::ui("Gain {0: XP amount} {1: skill name} XP"), quest.goalValue, GetLocalizedSkillType(found->skill)));
}
