/*
 * Shows one mission as a row. Init stores the mission and builds the goal views and rewards;
 * UpdateGoals can then run any number of times and refills the same views with the current counts.
 * For a mission that expires, UpdateTimeLeft writes the remaining time and plans its own next run.
 */
#include "client/panels/missions/MissionViewController.h"

#include "client/core/definitions/DataObjectManager.h"
#include "client/core/text/CultureManager.h"
#include "client/core/text/StringManager.h"
#include "client/panels/TimeLeft.h"
#include "engine/scene/Runtime.h"

using Data::StringManager;
using Game::MissionSystem::MissionGoal;

void MissionViewController::Describe(engine::Fields& fields)
{
    fields(NAMED(title, description, timeField, timeValue, goalRoot, goalViewPrefab, rewardsRoot, rewardTemplate,
        scoreVisualConfig));
}

void MissionViewController::Init(const Mission& mission, HintBookPreviewButton::Clicked show)
{
    // Stored first, because the steps below read the mission from shown and not from the
    // parameter.
    shown = mission;
    showInHintBook = std::move(show);
    title->text(CultureManager::Tr::mission(mission->Name()));
    description->text(CultureManager::Tr::missionDescription(mission->Name()));
    goalRoot->columns(CalculateColumnConstraint(int(mission->Goals.size())));
    // One view for each goal, in the same order: UpdateGoals pairs them by index, so the mission
    // must not come to have fewer goals than views.
    for (size_t i = 0; i < mission->Goals.size(); i++)
        goals.emplace_back(&engine::Copy(*goalViewPrefab, &goalRoot->object()));
    UpdateGoals();
    CreateRewards();
    timeField->active(mission->ExpireTime.has_value());
    // UpdateTimeLeft dereferences the expiry without a test, so it may start only when there is
    // one.
    if (mission->ExpireTime)
        UpdateTimeLeft();
}

// --- What it asks for

int MissionViewController::CalculateColumnConstraint(int goals)
{
    // Up to five goals share one line. Six to eight are split over two: 7 gives (7 + 1) / 2 = 4
    // columns, so 4 and 3. From nine on there are five columns: 9 stands as 5 and 4.
    if (goals <= 5)
        return goals;
    return goals <= 8 ? (goals + 1) / 2 : 5;
}

std::string MissionViewController::FormatCount(const MissionGoal& goal)
{
    constexpr int manyEnough = 99999; // more is asked for only where there is no end
    const std::string& name = StringManager::GetString(goal.PreviewId());
    auto format = [&](int amount) { return DataObjectManager::Current().FormatAmount(name, amount, false); };
    const std::string now = format(goal.CurrentCount);
    // A target of 99999 still shows both numbers, while 100000 shows the current count alone.
    return goal.TargetCount() > manyEnough ? now : fmt::format("{} / {}", now, format(goal.TargetCount()));
}

void MissionViewController::UpdateGoals()
{
    for (size_t i = 0; i < goals.size(); i++)
    {
        const MissionGoal& goal = shown->Goals[i];
        // Copied into the handler, so that a later click does not reach back into the goal.
        const uint32_t id = goal.PreviewId();
        goals[i]->Init(
            id, CultureManager::GetLocalizedObjectName(goal.Target()), [this, id] { showInHintBook(id); },
            FormatCount(goal));
    }
}

// --- What it brings

void MissionViewController::CreateRewards()
{
    bool any = false;
    // The configuration sets the order of the rewards, and a category that it lacks is not shown.
    for (auto& visual : scoreVisualConfig->visuals)
        if (int amount = shown->Rewards().GetValue(visual.category); amount > 0)
        {
            engine::SceneObject& reward = engine::Copy(*rewardTemplate, rewardsRoot.get());
            reward.GetInChildren<engine::Image>()->sprite(visual.icon);
            reward.GetInChildren<engine::Text>()->text(fmt::format("+{}", amount));
            any = true;
        }
    // With no amount above zero the whole reward area is hidden.
    rewardsRoot->active(any);
}

void MissionViewController::UpdateTimeLeft()
{
    timeValue->text(FormatTimeLeft(*shown->ExpireTime - clock().utc()));
    // Each run plans just the next, one second on. A second call from elsewhere would start
    // another chain beside this one.
    tweens().After(*this, 1, [this] { UpdateTimeLeft(); });
}
