#pragma once

#include "client/core/actions/SkillType.h"
#include "client/core/player/LifeStatistics.h"
#include "client/head/records/AccountRecords.h"
#include "client/lobby/life/DailyQuestGaugeController.h"
#include "engine/sound/AudioSource.h"

// One quest: what to do, what it pays and how far it is.
class DailyQuestUIController : public engine::Component
{
public:
    using Quest = Protocol::Changes::LifeStatisticsUpdate::DailyQuest;

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

    bool Show(const Quest& quest); // whether there will be something to claim
    DailyQuestGaugeController& claimGauge() { return *gauge; }

    // Quests about the tutorial and the subscription are shown elsewhere.
    static bool IsListed(const std::string& name);
    // Those in progress come first, nearest to their end; those done long ago last.
    static int64_t OrderOf(const Quest& quest);

private:
    struct SkillIcon // of the quest with this name
    {
        std::string quest;
        Data::Actions::SkillType skill{};
        engine::Sprite sprite;
        void Describe(engine::Fields& fields) { fields(NAMED(quest, skill, sprite)); }
    };
    void ShowPurpose(const Quest& quest);

    engine::Ref<DailyQuestGaugeController> gauge;
    engine::Ref<engine::Image> questIcon;
    engine::Ref<engine::Text> description, rewardText;
    engine::Ref<engine::AudioSource> sounds;
    engine::SoundClip growingSound, readySound, emittingSound;
    engine::Sprite yearsIcon, tutorialIcon;
    std::vector<SkillIcon> skills;
};
