/*
 * Brings the own character's state to the bars, debuff icons, heat gauge, danger signs and sounds.
 * A full HumanoidStatus refreshes all of them, while the simple stats touch just the bars and the
 * health known to DangerSigns. Debuffs pass through a table that tells which number an icon shows
 * and whether health is threatened. Failed actions of the own character end in a sound, and some
 * also in a notice or an animation.
 */
#include "client/hud/status/PlayerStatusController.h"

#include "client/core/settings/GlobalSettingsManager.h"
#include "client/core/text/CultureManager.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/protocol/changes/HumanoidUpdate.h"
#include "client/services/GameSession.h"
#include "client/services/IPlayerService.h"
#include "client/services/ServiceLocator.h"

using Game::PlayerManager;
using Tr = CultureManager::Tr;

namespace
{

enum class Shown
{
    Nothing,
    Damage, // a minute
    Percent
};

// What the icons of the debuffs tell, and which of them threaten the health.
struct DebuffRule
{
    Shown value;
    bool threatens;
};
// Indexed by the number of the DebuffType, so the rows must keep the order of that enum, and a new
// type needs a row of its own.
constexpr std::array<DebuffRule, 10> debuffRules{{
    {Shown::Nothing, true},  // Hunger
    {Shown::Nothing, false}, // OldAge
    {Shown::Damage, true},   // Wound
    {Shown::Nothing, true},  // NoTribeTime
    {Shown::Damage, true},   // BodyExposure
    {Shown::Damage, true},   // FeetExposure
    {Shown::Damage, false},  // Freeze
    {Shown::Nothing, true},  // Frostbite
    {Shown::Percent, false}, // Overheat
    {Shown::Nothing, true},  // HeatStroke
}};

} // namespace

void PlayerStatusController::Describe(engine::Fields& fields)
{
    fields(NAMED(healthBar, foodBar, staminaBar, heatBar, danger));
    fields("debuff", debuffIcons);
    fields(NAMED(sounds, oldAgeMusic, deathWarning, staminaAlert, actionFailed, toolBroke, staminaAnimator));
}

void PlayerStatusController::OnCreate()
{
    for (StatusBarController* bar : {healthBar.get(), foodBar.get(), staminaBar.get()})
        bar->Init(100, 50, 10);
    // Hides the icons and calms the danger signs before a first status arrives. With the OldAge
    // icon off, a first status with old age then counts as new and plays its music.
    ShowDebuffs({});

    PlayerManager& players = PlayerManager::Current();
    // A status that is already there is shown at once; the listener below serves the later ones.
    if (players.selfStatus())
        SetStatus(*players.selfStatus());
    Listen(players.onSelfStatusChanged, [this](const HumanoidStatus& status) { SetStatus(status); });
    Listen(
        players.onSelfStatsChanged, [this](const Protocol::Changes::HumanoidSimpleStats& stats) { SetStatus(stats); });
    Listen(players.onActionFailed, &PlayerStatusController::HandleActionFailure);
    if (auto* player = Game::ServiceLocator::Get<Game::Services::IPlayerService>())
        Listen(player->onCurrEnvStatusChanged, [this](const Game::Services::PlayerEnvironment&) { ShowHeat(); });
}

// --- Bars

// Who has more than the maximum, by a blessing that has just ended, gets a longer bar.
void PlayerStatusController::SetBar(StatusBarController& bar, float value, float max)
{
    // With a value of 120 and a maximum of 100 the bar reaches to 120, and 100 is passed along as
    // the maximum to display.
    bar.SetMaxValue(std::max(value, max), StatusBarController::Change::AtOnce, max);
    bar.SetValue(value, StatusBarController::Change::Animated);
}

void PlayerStatusController::SetStatus(const HumanoidStatus& status)
{
    SetBar(*healthBar, status.health, status.maxHealth);
    SetBar(*foodBar, status.food, status.maxFood);
    SetBar(*staminaBar, status.stamina, status.maxStamina);
    staminaBar->SetRegenRate(status.staminaRegenRate);
    // SetBar has already stretched the bar, so 120 of 100 gives a share of 120 / 120 = 1. The
    // lower bound of 1 avoids a division by zero. This comes before ShowDebuffs, as that may start
    // the heartbeat, whose pace depends on the health.
    danger->SetHealth(status.health, status.health / std::max(healthBar->maxValue(), 1.f));

    ShowDebuffs(status.debuffs);
    ShowHeat();
    // The flag is exchanged only once there is a death reason; from then on it keeps later
    // statuses from repeating the warning.
    if (status.deathReason != HumanoidStatus::DeathReason::None && !std::exchange(warnedOfDeath, true))
        sounds->PlayOnce(deathWarning);
}

void PlayerStatusController::SetStatus(const Protocol::Changes::HumanoidSimpleStats& stats)
{
    // No maximum is read from these stats, so the bar's display maximum is used again. The
    // stretched maxValue would keep a bar long after the value has dropped.
    SetBar(*healthBar, stats.health, healthBar->maxForDisplay());
    SetBar(*foodBar, stats.food, foodBar->maxForDisplay());
    SetBar(*staminaBar, stats.stamina, staminaBar->maxForDisplay());
    staminaBar->SetRegenRate(stats.staminaRegenRate);
    danger->SetHealth(stats.health, stats.health / std::max(healthBar->maxValue(), 1.f));
}

// The gauge combines the environment with the character, so it is refreshed when either changes.
// If one of them is missing, it stays as it was.
void PlayerStatusController::ShowHeat()
{
    HumanoidController* self = PlayerManager::Current().selfPlayer();
    auto* player = Game::ServiceLocator::Get<Game::Services::IPlayerService>();
    if (self && player)
        heatBar->Refresh(player->currEnv(), *self);
}

// --- What ails the player

bool PlayerStatusController::IsShown(DebuffType type) const
{
    // The icon itself is the memory of what was last shown. A type that has no icon counts as not
    // shown.
    auto found = std::ranges::find(debuffIcons, type, &DebuffIcon::debuff);
    return found != debuffIcons.end() && found->icon->object().active();
}

void PlayerStatusController::ShowDebuffs(const std::vector<HumanoidStatus::DebuffInfo>& debuffs)
{
    // Has to be read before the loop switches the icons, or the start of old age couldn't be told
    // from its continuation.
    const bool wasOld = IsShown(DebuffType::OldAge);
    bool inDanger = false;
    for (const DebuffIcon& icon : debuffIcons)
    {
        auto debuff = std::ranges::find(debuffs, icon.debuff, &HumanoidStatus::DebuffInfo::Type);
        icon.icon->object().active(debuff != debuffs.end());
        if (debuff == debuffs.end())
            continue;
        const DebuffRule& rule = debuffRules[size_t(icon.debuff)];
        // One threatening debuff is enough. As the loop goes over the icons, a debuff without an
        // icon doesn't add to the danger.
        inDanger |= rule.threatens;
        // 0.25 a second is shown as 15. A percentage comes from the same field, also times 60, and
        // differs only in its sign.
        if (rule.value != Shown::Nothing)
            icon.icon->SetValue(
                int(std::nearbyint(debuff->DamagePerSecond * 60)), rule.value == Shown::Percent ? "%" : "");
    }
    // Plays when old age begins, not with every status that still contains it.
    if (!wasOld && IsShown(DebuffType::OldAge))
        sounds->PlayOnce(oldAgeMusic);
    danger->Show(inDanger);
}

// --- Notices

void PlayerStatusController::Notify(const std::string& text) const
{
    // An empty text sends no notice at all.
    if (!text.empty())
        GameSession::Current().notified({.Message = "<color=red>" + text + "</color>",
            .Language = GlobalSettingsManager::Current().firstLanguage(),
            .MinShowTime = 1,
            .MaxShowTime = 10});
}

void PlayerStatusController::HandleActionFailure(HumanoidController& character, ActionFailureReason reason)
{
    // The failures of others make no sound here; PlayerSpeechesController shows their moods.
    if (!character.isSelfPlayer())
        return;
    switch (reason)
    {
        case ActionFailureReason::SUCCESS_RATE_NOOP:
        case ActionFailureReason::SUCCESS_RATE_WASTED:
        case ActionFailureReason::SUCCESS_RATE_UNWANTED:
        // Cases with a sound of their own return here. Those that break go on to the alert below
        // the switch, so a lack of stamina and a missing role sound the same.
        case ActionFailureReason::COLOR_SATURATED: return sounds->PlayOnce(actionFailed);
        case ActionFailureReason::TOOL_BROKEN: return sounds->PlayOnce(toolBroke);
        case ActionFailureReason::LOW_STAMINA: staminaAnimator->SetTrigger("Activate"); break;
        case ActionFailureReason::REQUIRE_MEMBER_ROLE: Notify(Tr::ui("Only tribe members can do that!")); break;
        case ActionFailureReason::REQUIRE_ADMIN_ROLE:
            Notify(Tr::ui("Only the tribe leader and co-leaders can do that!"));
            break;
        case ActionFailureReason::REQUIRE_OWNER_ROLE: Notify(Tr::ui("Only the tribe leader can do that!")); break;
        // Any other reason stays silent; without this return it would reach the alert too.
        default: return;
    }
    sounds->PlayOnce(staminaAlert);
}
