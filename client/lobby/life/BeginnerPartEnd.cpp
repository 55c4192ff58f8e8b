/*
 * Waits for the end of a tutorial part, hands out its reward if one is due, and then asks how to
 * go on. The event starts Reward, which copies its two panels from templates: the first has to be
 * claimed before the second appears. After picks the part that the second one offers.
 */
#include "client/lobby/life/BeginnerPartEnd.h"

#include "client/core/text/CultureManager.h"
#include "client/head/TribeSlotManager.h"
#include "client/hud/covers/BlockScreen.h"
#include "client/interaction/GameUi.h"
#include "client/services/GameSession.h"
#include "client/session/outcome/PlayerDeathInfoManager.h"
#include "engine/base/Log.h"

void BeginnerPartEnd::Describe(engine::Fields& fields) { fields(NAMED(reward, question)); }

void BeginnerPartEnd::OnCreate()
{
    Listen(GameSession::Current().beginnerRewardOffered,
        [this](const std::string& part, const StartPart& startNext, const std::function<void()>& toLobby)
        { Start(Reward(part, startNext, toLobby)); });
}

engine::Routine BeginnerPartEnd::Reward(std::string part, StartPart startNext, std::function<void()> toLobby)
{
    const PlayerDeathInfoManager& life = PlayerDeathInfoManager::Current();
    const auto& quests = life.statistics.dailyQuests;
    auto quest = std::ranges::find(quests, part, &InGameSimpleDeathController::Quest::name);
    // No reward panel appears if the part has no quest or its goal was already reached.
    if (quest != quests.end() && quest->currValue < quest->goalValue)
    {
        GameUi<BlockScreen>()->ShowFinal(CultureManager::Tr::ui("You have a reward to claim"));
        // Shared, because both the panel's callback and the waiting routine need the flag.
        auto claimed = std::make_shared<bool>(false);
        auto& panel = engine::Copy(reward->object(), &object());
        panel.Get<InGameSimpleDeathController>()->Show(*quest, life.soulPoints, [claimed] { *claimed = true; });
        co_await engine::Until([claimed] { return *claimed; });
        co_await engine::Seconds(1);
        engine::Destroy(&panel);
        GameUi<BlockScreen>()->ShowBeginnerPartComplete(part);
    }
    engine::Copy(question->object(), &object())
        .Get<ContinueToNextPartPopupController>()
        ->Show(After(part), startNext, toLobby);
}

std::optional<BeginnerPart> BeginnerPartEnd::After(const std::string& part)
{
    const std::vector<BeginnerPart>& parts = TribeSlotManager::Current().beginnerProgress();
    auto found = std::ranges::find(parts, part, &BeginnerPart::part);
    if (found == parts.end())
        engine::Log::Error("cannot find the index for the current part {}", part);
    // The increment is reached only when the part was found. With parts A, B and C, B gives C,
    // while C gives nullopt.
    if (found == parts.end() || ++found == parts.end())
        return std::nullopt;
    return *found;
}
