/*
 * Fetches the day's quests when the panel is opened and lists them as copies of a template, sorted
 * by how much is still to do. One of two panels is seen at a time: a text while loading, after a
 * failure or for an empty list, otherwise the quests. Once an answer counts as final, opening the
 * panel again just makes it visible.
 */
#include "client/lobby/quests/DailyQuestsBrowserUIController.h"

#include "client/core/text/CultureManager.h"
#include "engine/scene/Runtime.h"

using Tr = CultureManager::Tr;

void DailyQuestsBrowserUIController::Describe(engine::Fields& fields)
{
    fields(NAMED(headerText, infoPanel, infoText, questPanel, questRoot));
    fields("quest", questTemplate);
}

void DailyQuestsBrowserUIController::Show()
{
    object().active(true);
    if (loaded)
        return;
    headerText->text(CultureManager::Format(Tr::ui("quests_desc"), "\n"));
    ShowInfo(Tr::ui("Loading ..."));
    Start(FetchQuests());
}

engine::Routine DailyQuestsBrowserUIController::FetchQuests()
{
    const auto quests = co_await HeadService::GetDailyQuests();
    if (quests)
        ShowQuests(*quests);
    else
        ShowInfo(Tr::ui(quests.reason("Loading ...")));
    loaded = quests || quests.error() == EHeadError::server_version_high; // else asked again when opened again
}

void DailyQuestsBrowserUIController::ShowInfo(const std::string& text)
{
    infoText->text(text);
    infoPanel->active(true);
    questPanel->active(false);
}

// Those begun come first, nearest to their end; those done come last.
static int64_t OrderOf(const DailyQuestInfo& quest)
{
    if (quest.currValue >= quest.goalValue)
        return std::numeric_limits<int32_t>::max();
    // With 4 of 10 done the key is 10 - 4 - 1000 = -994, which comes before an untouched quest
    // with a goal of 3 and the key 3. The 64 bits keep the subtraction from overflowing.
    return int64_t(quest.goalValue) - quest.currValue - (quest.currValue > 0 ? 1000 : 0);
}

void DailyQuestsBrowserUIController::ShowQuests(std::vector<DailyQuestInfo> quests)
{
    std::erase_if(quests, [](const DailyQuestInfo& quest) { return !DailyQuestUIController::IsListed(quest.name); });
    if (quests.empty())
        return ShowInfo(Tr::ui("There are no quests for you today."));
    infoPanel->active(false);
    questPanel->active(true);
    engine::DestroyChildren(*questRoot);
    // Stable, so that quests with equal keys, such as those that are done, keep the server's
    // order.
    std::ranges::stable_sort(quests, {}, &OrderOf);
    for (const DailyQuestInfo& quest : quests)
        engine::Copy(*questTemplate, questRoot.get())
            .Show({.name = quest.name,
                .goalValue = quest.goalValue,
                .currValue = quest.currValue,
                .spRewards = quest.spRewards});
}
