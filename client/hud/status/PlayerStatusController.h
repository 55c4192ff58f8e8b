/*
 * Declares the component that holds the bars, icons, sounds and animator used to show the own
 * character's state. That state comes in through two overloads of SetStatus, one for a full
 * HumanoidStatus and one for HumanoidSimpleStats, while failed actions come in through
 * HandleActionFailure. The simple stats are only forward declared here, so code that reads or
 * builds them has to include their definition itself.
 */
#pragma once

#include "client/contracts/ReactionContext.h"
#include "client/hud/status/BlessingIcons.h"
#include "client/hud/status/DangerSigns.h"
#include "client/hud/status/PlayerHeatViewController.h"
#include "client/hud/status/StatusBarController.h"
#include "client/protocol/changes/HumanoidStatus.h"

class HumanoidController;
namespace Game::Services
{
struct PlayerEnvironment;
}
namespace Protocol::Changes
{
struct HumanoidSimpleStats;
}

// Shows how the own character is doing: health, food and stamina, what ails it, how warm it is, and what went wrong
// with its last action.
class PlayerStatusController : public engine::Component
{
public:
    using HumanoidStatus = Protocol::Changes::HumanoidStatus;
    using DebuffType = HumanoidStatus::DebuffType;

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

    void SetStatus(const HumanoidStatus& status);
    void SetStatus(const Protocol::Changes::HumanoidSimpleStats& stats);
    void HandleActionFailure(HumanoidController& character, ActionFailureReason reason);

private:
    // Ties one debuff to the icon that stands for it. It brings its own Describe because it is a
    // plain struct and not a Component.
    struct DebuffIcon
    {
        DebuffType debuff{};
        engine::Ref<StatusIcon> icon;
        void Describe(engine::Fields& fields) { fields(NAMED(debuff, icon)); }
    };

    // Static, as it works on nothing but the bar and the numbers it is given.
    static void SetBar(StatusBarController& bar, float value, float max);
    bool IsShown(DebuffType type) const;
    void ShowDebuffs(const std::vector<HumanoidStatus::DebuffInfo>& debuffs);
    void ShowHeat();
    void Notify(const std::string& text) const;

    engine::Ref<StatusBarController> healthBar, foodBar, staminaBar;
    engine::Ref<PlayerHeatViewController> heatBar;
    engine::Ref<DangerSigns> danger;
    std::vector<DebuffIcon> debuffIcons;
    engine::Ref<engine::AudioSource> sounds;
    engine::SoundClip oldAgeMusic, deathWarning, staminaAlert, actionFailed, toolBroke;
    engine::Ref<engine::Animator> staminaAnimator;
    bool warnedOfDeath = false;
};
