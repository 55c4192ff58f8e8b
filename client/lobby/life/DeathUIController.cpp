/*
 * Works as a small state machine driven by the OK button: the start builds the statistics page,
 * the next press the quest page, and a further one loads the lobby. The data come from
 * PlayerDeathInfoManager and become copies of template objects under the root of each page. A
 * claim runs as a routine that may offer a doubled reward, sends the sparks to the depot and may
 * then ask the head server for another quest. Two counters, for quests still to be claimed and for
 * requests under way, decide in UpdateOKButton whether the button can be pressed.
 */
#include "client/lobby/life/DeathUIController.h"

#include "client/core/definitions/DataObjectManager.h"
#include "client/core/text/CultureManager.h"
#include "client/core/text/StringManager.h"
#include "client/head/HeadService.h"
#include "client/head/UserAccountManager.h"
#include "client/kit/ads/AdManager.h"
#include "client/kit/dialogs/NativeDialogs.h"
#include "client/lobby/ILobby.h"
#include "client/session/SkillNames.h"
#include "client/session/outcome/PlayerDeathInfoManager.h"
#include "engine/scene/Runtime.h"

using engine::Ease;
using Tr = CultureManager::Tr;
using DeathReason = PlayerDeathInfoManager::DeathReason;

void DeathUIController::Describe(engine::Fields& fields)
{
    fields(NAMED(titleText, okText, okButton, panel, landscapeCorner, portraitCorner, statsHorizLayout, statsVertLayout,
        sounds, farewell, tick, statsPanel, questsPanel, statsElementRoot, creationElementRoot, dailyQuestsRoot));
    fields("line", lineTemplate);
    fields("creation", creationTemplate);
    fields("quest", questTemplate);
    fields(NAMED(depot, adPopup));
}

void DeathUIController::OnCreate()
{
    Listen(okButton->clicked, &DeathUIController::MoveToNextStage);
    Listen(engine::Screen::changed, &DeathUIController::OnOrientationChanged);
}

void DeathUIController::OnStart()
{
    sounds->PlayOnce(farewell);
    MoveToNextStage();
    // The event only tells of later changes, so the first arrangement is made by hand.
    OnOrientationChanged();
}

// --- However the screen is held

void DeathUIController::OnOrientationChanged()
{
    const bool isLandscape = !engine::Screen::upright();
    const engine::Vector2 corner = isLandscape ? landscapeCorner : portraitCorner;
    // The smaller distance also serves for the two sides that the corner doesn't give. A corner of
    // {200, 80} leaves 200 on the left and 80 at the top, right and bottom.
    const float edge = std::min(corner.x, corner.y);
    panel->offsets({corner.x, edge}, {-edge, -corner.y});

    auto& from = isLandscape ? *statsVertLayout : *statsHorizLayout;
    auto& to = isLandscape ? *statsHorizLayout : *statsVertLayout;
    // Each move takes the front child out of the old layout, so the loop asks for the front again
    // instead of iterating over a list that shrinks. The order is kept, and if the lines are in
    // the right layout already nothing moves.
    while (!from.children().empty())
        from.children().front()->SetParent(&to, engine::Placement::KeepLocal);
    from.active(false);
    to.active(true);
}

// --- From one page to the next

void DeathUIController::FadeIn(engine::CanvasGroup& panel)
{
    panel.object().active(true);
    tweens().Move<float>(panel, 0, 1, 0.5, Ease::Linear, [&panel](float alpha) { panel.alpha = alpha; });
}

// Each case does the work of entering the next stage. The ways that lead to the lobby return at
// once, the others go on to refresh the button for the stage just reached.
void DeathUIController::MoveToNextStage()
{
    switch (stage)
    {
        case EStage::initializing:
            SetupStatsPanel();
            FadeIn(*statsPanel);
            // Must come after SetupStatsPanel, because it gathers the lines and creations that
            // were copied there.
            Start(ShowOneByOne());
            titleText->text(Tr::ui("Your Achievements"));
            stage = EStage::showing_stats;
            break;
        case EStage::showing_stats:
            // Without statistics there are no quests to show, so the quest page is left out.
            if (!PlayerDeathInfoManager::Current().hasStatistics)
                return QuitToLobby();
            SetupQuestsPanel();
            statsPanel->object().active(false);
            FadeIn(*questsPanel);
            titleText->text(Tr::ui("Today's Quests"));
            stage = EStage::showing_quests;
            break;
        case EStage::showing_quests:
            // This function is public, so a call can come while the button is blocked. With
            // rewards still to be claimed the page then stays.
            if (claimableQuests <= 0)
                return QuitToLobby();
            break;
    }
    UpdateOKButton();
}

void DeathUIController::QuitToLobby() { engine::Runtime::Current().LoadScene("tempLobby"); }

void DeathUIController::UpdateOKButton()
{
    // Claiming goes before waiting in the text. With two rewards, one of them claimed and its
    // request still open, the player is asked to claim; after the second claim he is told to wait,
    // and when no request is left he can continue.
    const bool claiming = stage == EStage::showing_quests && claimableQuests > 0;
    const bool waiting = stage == EStage::showing_quests && ongoingRequests > 0;
    okText->text(claiming                         ? Tr::ui("Please claim your rewards")
                 : waiting                        ? Tr::ui("Waiting for server to confirm")
                 : stage == EStage::showing_stats ? Tr::ui("OK")
                                                  : Tr::ui("Continue"));
    okButton->interactable(!claiming && !waiting);
}

// --- The life

void DeathUIController::AddStatsLine(const std::string& text, std::string_view icon)
{
    auto& line = *engine::Copy(lineTemplate->object(), statsElementRoot.get()).Get<engine::Text>();
    // The icon is a sprite tag within the text, drawn larger than the words, so one text object
    // holds the whole line.
    line.text(fmt::format(R"(<size=+10><sprite="ui/icons/{}" index=0></size> {})", icon, text));
}

// What the life came to appears as if it were counted out; nobody has to wait for its end.
engine::Routine DeathUIController::ShowOneByOne()
{
    constexpr double longest = 2.5, usual = 0.16; // seconds: for all of it, and between two
    std::vector<engine::Ref<engine::SceneObject>> lines, things;
    // All is hidden before the first wait, lines by their alpha and things by their scale, so that
    // nothing is seen in full before its turn.
    for (auto& line : statsElementRoot->children())
        lines.emplace_back(line.get()), line->Get<engine::CanvasGroup>()->alpha = 0;
    for (auto& thing : creationElementRoot->children())
        things.emplace_back(thing.get()), thing->scale({0, 0, 1});
    // Up to 14 entries keep the usual 0.16 seconds; 19 entries get 2.5 / 20 = 0.125. The added 1
    // also keeps the division from meeting zero when there is nothing to show.
    const double pause = std::min(usual, longest / double(lines.size() + things.size() + 1));
    co_await engine::Seconds(0.5);
    for (auto& line : lines)
    {
        FadeIn(*line->Get<engine::CanvasGroup>());
        sounds->PlayOnce(tick, 0.5f);
        co_await engine::Seconds(pause);
    }
    for (auto& thing : things)
        if (thing) // it goes when it has no picture
        {
            // Growing takes 0.3 seconds and the pause is at most 0.16, so several things grow at
            // once. The tween refers to the object itself, since the list of refs ends with this
            // routine and the last tween runs longer.
            tweens().Move<float>(*thing, 0, 1, 0.3, Ease::BackOut,
                [&thing = *thing](float size) {
                    thing.scale({size, size, 1});
                });
            sounds->PlayOnce(tick, 0.5f);
            co_await engine::Seconds(pause);
        }
}

static std::string CauseOfDeath(DeathReason reason)
{
    switch (reason)
    {
        case DeathReason::Age: return Tr::ui("Died of: Old age");
        case DeathReason::Starvation: return Tr::ui("Died of: Starvation");
        case DeathReason::Maintainance: return Tr::ui("Died of: Maintainance");
        case DeathReason::PlayerQuit: return Tr::ui("You left the game");
        case DeathReason::Wound: return Tr::ui("Died of: Wounds");
        case DeathReason::NoTribeTime: return Tr::ui("The tribe died out");
        case DeathReason::Banned:
            return CultureManager::Format(
                Tr::ui("You were banned from the tribe {0}and will not be able to join again"), "\n");
        case DeathReason::Kicked:
            return CultureManager::Format(
                Tr::ui("You were kicked from the tribe {0}but you may be able to join again later"), "\n");
        case DeathReason::Frostbite: return Tr::ui("Died of: Frostbite");
        case DeathReason::HeatStroke: return Tr::ui("Died of: Heat Stroke");
        case DeathReason::Exposure: return Tr::ui("Died of: Environment Damage");
        default: return Tr::ui("Died of: Unknown");
    }
}

void DeathUIController::AddCauseOfDeath()
{
    const PlayerDeathInfoManager& life = PlayerDeathInfoManager::Current();
    const std::vector<std::string>& wounds = life.statistics.activeWounds;
    // The list of wounds is used only when wounds were the cause and their names are known;
    // otherwise one general line is enough. Two named wounds make three lines, the heading and one
    // for each.
    if (life.deathReason != DeathReason::Wound || wounds.empty())
        return AddStatsLine(CauseOfDeath(life.deathReason), "death");
    AddStatsLine(Tr::ui("Died of wounds from:"), "death");
    for (const std::string& wound : wounds)
        AddStatsLine(CultureManager::GetLocalizedObjectName(wound), "wound");
}

void DeathUIController::SetupStatsPanel()
{
    const PlayerDeathInfoManager& info = PlayerDeathInfoManager::Current();
    const Game::LifeStatistics& life = info.statistics;
    auto add = [this](std::string_view icon, const std::string& pattern, auto value)
    { AddStatsLine(CultureManager::Format(pattern, value), icon); };
    // Unlike add, which also shows a zero, this leaves out what was not gained.
    auto addGain = [&](std::string_view icon, const std::string& pattern, int value)
    {
        if (value > 0)
            add(icon, pattern, value);
    };
    AddCauseOfDeath();
    // The conversion cuts the fraction off: 34.9 years are shown as 34.
    AddStatsLine(fmt::format("{} {}", Tr::ui("Age:"), int(info.deathAge)), "hourglass");
    AddCreations();
    // Cause, age and creations appear in any case. What follows needs the statistics, and their
    // absence also makes the next press of OK lead to the lobby.
    if (!info.hasStatistics)
        return;
    add("compass", Tr::ui("Walked: {0: walked steps}"), life.walkSteps);
    add("play", Tr::ui("Ran: {0: dash steps}"), life.dashSteps);
    add("stamina", Tr::ui("Stamina used: {0: stamina used}"), int64_t(life.stamina));
    addGain("blessing", Tr::ui("Karma gained: {0: karma gained}"), life.karma);
    addGain("survival_medal", Tr::ui("Survival Tokens: {0}"), life.medals.survival);
    addGain("prosperity_medal", Tr::ui("Prosperity Tokens: {0}"), life.medals.prosperity);
    addGain("culture_medal", Tr::ui("Culture Tokens: {0}"), life.medals.culture);
    // The pattern uses arguments 0 and 2. The level is still passed as argument 1, so that the
    // experience keeps its number.
    for (const auto& skill : life.skills)
        AddStatsLine(CultureManager::Format(Tr::ui("{0: skillname}: +{2: experience} XP"),
                         GetLocalizedSkillType(skill.type), skill.level, skill.experience),
            "skill");
}

void DeathUIController::AddCreations()
{
    const auto& creations = PlayerDeathInfoManager::Current().statistics.creations;
    creationElementRoot->active(!creations.empty());
    for (const auto& [name, count] : creations)
    {
        auto& thing = *engine::Copy(creationTemplate->object(), creationElementRoot.get()).Get<HintBookPreviewButton>();
        thing.Init(Data::StringManager::StringId(name), CultureManager::GetLocalizedObjectName(name), {},
            DataObjectManager::Current().FormatAmount(name, count, /*hide_1*/ false));
    }
}

// --- The quests

void DeathUIController::SetupQuestsPanel()
{
    const PlayerDeathInfoManager& info = PlayerDeathInfoManager::Current();
    // Sets all three numbers of the depot to the same amount, so it has to come before a reward is
    // expected or added.
    depot->Show(info.soulPoints);
    // A copy, so that filtering and sorting leave the list of the manager as it is.
    std::vector<Quest> quests = info.statistics.dailyQuests;
    std::erase_if(quests, [](const Quest& quest) { return !DailyQuestUIController::IsListed(quest.name); });
    // Stable, so quests with the same rank, such as those finished in this life, stay in the order
    // in which they came.
    std::ranges::stable_sort(quests, {}, &DailyQuestUIController::OrderOf);
    for (const Quest& quest : quests)
        AddQuest(quest);
}

void DeathUIController::AddQuest(const Quest& quest)
{
    auto& row = *engine::Copy(questTemplate->object(), dailyQuestsRoot.get()).Get<DailyQuestUIController>();
    // The gauge doesn't know the counter. Here its sparks get their target, and each arrival is
    // passed on to the depot, which raises its number with every third one.
    row.claimGauge().sparks->target = &depot->object();
    Listen(row.claimGauge().sparks->arrived,
        [this] { depot->OnParticleArrived(DailyQuestGaugeController::particlesPerSP); });
    // A row with nothing to claim is still shown, but it doesn't count for the button and needs no
    // claim listeners.
    if (!row.Show(quest))
        return;
    claimableQuests++;
    // The quest is captured by value, because the click comes long after the sorted list of
    // SetupQuestsPanel is gone.
    Listen(row.claimGauge().claimAsked, [this, quest, &row] { Start(ClaimReward(quest, &row)); });
    Listen(row.claimGauge().claimed,
        [this](int soulPoints)
        {
            depot->Add(soulPoints);
            // Counted down when the gauge reports the end of the claim, not at the click, so the
            // button stays blocked while the sparks fly.
            claimableQuests--;
            UpdateOKButton();
        });
}

// Quest and row are taken by value, since the routine goes on over several waits after its caller
// has returned.
engine::Routine DeathUIController::ClaimReward(Quest quest, engine::Ref<DailyQuestUIController> row)
{
    // Without an offer newQuest keeps its default of true, so the quest is replaced. A player who
    // declines the doubling gets the plain reward and keeps the claimed quest.
    QuestReward reward{quest.spRewards};
    if (quest.basic && AdUtils::showAdOption())
        reward = co_await QuestReward::AskToDouble(adPopup, quest.spRewards);
    // Must come before the sparks fly, because arrivals raise the number only up to what was
    // promised. With 20 on the counter and a reward of 5, the promise is 25 and 15 sparks lift it
    // step by step; Add then sets 25 even if some were lost.
    depot->Expect(reward.soulPoints);
    row->claimGauge().Claim(reward.soulPoints);
    if (reward.newQuest)
        co_await ReplaceQuest(quest, row, reward.adWatched);
}

// What takes the place of a claimed quest, once the head server has said so.
struct Replacement
{
    // Starts as an error, so that a wait which ends before any answer reads as a failure.
    HeadAnswer<DailyQuestInfo> answer = EHeadError::network_error;
    bool done = false;
    bool finished() const { return done; }
};

// A doubled reward comes with it, so this goes on when the player has left for the lobby, which then shows the reward.
static engine::Routine Replace(
    std::string name, int goalValue, bool adWatched, std::shared_ptr<Replacement> replacement)
{
    constexpr int attempts = 6;
    const auto& account = UserAccountManager::Current();
    // The request belongs to this account. It is kept to notice when somebody else has signed in
    // during a wait.
    const int owner = account.accountId();
    for (int attempt = 0; attempt < attempts; attempt++)
    {
        // Remembered before the call, so that after a refusal it can be seen whether a new token
        // has come.
        const std::string token = HeadService::token();
        replacement->answer = co_await HeadService::ReplaceCompletedDailyQuest(name, goalValue, adWatched);
        const bool refused = replacement->answer.error() == EHeadError::unauthorized;
        // Any answer with a status ends the attempts, even an error, except a refusal for lack of
        // authorization. A status of 0 or such a refusal leads to another try, six in all.
        if (replacement->answer.status() != 0 && !refused)
            break;
        co_await engine::Seconds(0.5);
        // Waits without a limit until an account is signed in and, after a refusal, until the
        // token differs from the refused one. Otherwise the next attempts would be used up on the
        // same token.
        if (owner >= 0) // he may have to sign in again
            co_await engine::Until(
                [&] { return account.accountId() >= 0 && !(refused && HeadService::token() == token); });
        // With owner 7 and account 9 signed in after the wait, asking again would claim the quest
        // for the wrong player.
        if (account.accountId() != owner)
            break;
    }
    // Set on each way out of the loop, with or without success, and after the answer, because
    // ReplaceQuest reads the answer once this is true.
    replacement->done = true;
    if (auto* lobby = engine::Runtime::Current().sceneRoot().GetInChildren<ILobby>())
        lobby->FetchLiteUserStats();
}

// Without another quest the claimed one stays. The player waits for it a while, not for as long as a silent server is
// asked again.
engine::Routine DeathUIController::ReplaceQuest(Quest quest, engine::Ref<DailyQuestUIController> row, bool adWatched)
{
    constexpr double patience = 10; // seconds
    // Shared by both routines, so it lives until the later one is through, whichever that is.
    auto replacement = std::make_shared<Replacement>();
    // Started on the head service instead of this component, so that loading the lobby doesn't end
    // it.
    HeadService::Current().Start(Replace(quest.name, quest.goalValue, adWatched, replacement));
    // Together with the limit below this blocks the button for about ten seconds at most.
    ongoingRequests++;
    const double end = clock().realTime() + patience;
    co_await engine::Until([&] { return replacement->done || clock().realTime() > end; });
    ongoingRequests--;
    UpdateOKButton();
    // True after a failed answer as well as after a timeout, when the answer is still the initial
    // error or that of an earlier attempt.
    if (replacement->answer.error() != EHeadError::none)
        NativeDialogs::Toast(Tr::ui("The server has not confirmed your reward."));

    // This wait has no limit. The button is free by now, and a late answer can still renew the row
    // while the page is open.
    co_await replacement;
    // Showing the next quest earlier would overwrite the gauge in the middle of its claim. A row
    // that is gone ends the wait too.
    co_await engine::Until([&] { return !row || row->claimGauge().isClaimed(); }); // the sparks may still fly
    const auto& next = replacement->answer;
    // An empty name means that there is no further quest. The row is tested again because it may
    // have vanished during the waits.
    if (!next || next->name.empty() || !row)
        co_return;
    // The 0 is what this life added: the new quest has gained nothing yet.
    row->Show({next->name, next->goalValue, next->currValue, 0, next->spRewards});
    tweens().Move<float>(*row, 0, 1, 0.4f, Ease::BackOut,
        [&line = row->object()](float size) {
            line.scale({1, size, 1});
        });
}
