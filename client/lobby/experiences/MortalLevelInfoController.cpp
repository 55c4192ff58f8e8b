/*
 * Turns the account's statistics into the row for the mortal level: its progress, and a text of
 * what the level gives now and would give after an upgrade. The MortalLevelInfo constructor picks
 * the values out of Statistics. UpdateInfo keeps a copy and fills the row from it, and a click on
 * upgrade hands that copy to the panel, so Init has to come before a click. DescribeEffects is
 * static and needs no row to print its text.
 */
#include "client/lobby/experiences/MortalLevelInfoController.h"

#include "client/core/text/CultureManager.h"
#include "client/kit/widgets/TextIcons.h"
#include "client/lobby/experiences/LifeExperiencesController.h"

using Data::CurrencyCategory;
using enum Data::EMortalLevelEffect;
using Effect = Data::EMortalLevelEffect;
using Tr = CultureManager::Tr;

MortalLevelInfo::MortalLevelInfo(const Statistics& stats)
    : level(stats.mortalLevel.currLevel),
      upgrade(stats.mortalLevel.upgradeOption),
      currEffects(stats.mortalLevel.currEffects),
      upgradeDeltas(stats.mortalLevel.upgradeDeltas)
{
    // Adding as uint32_t lets a very large sum wrap around; the same overflow in int would be
    // undefined behaviour.
    for (const Skill& skill : stats.skills)
        totalExp = int(uint32_t(totalExp) + uint32_t(skill.experience));
    const int end = stats.mortalLevel.levelExpEnd;
    // A negative end means that no level follows. It becomes noNextLevel, the mark that
    // SkillHelper uses for the same case.
    expRange = {stats.mortalLevel.levelExpBegin, end < 0 ? noNextLevel : end};
}

void MortalLevelInfoController::UpdateInfo(const MortalLevelInfo& mortalLevel)
{
    info = mortalLevel;
    titleField->text(Tr::ui("Ririzi Zovuzed"));
    description->text(DescribeEffects(mortalLevel));
    ShowProgress(mortalLevel.level, mortalLevel.totalExp, mortalLevel.expRange, mortalLevel.upgrade.has_value());
}

void MortalLevelInfoController::OnUpgradeClicked()
{
    // There is nothing to offer until UpdateInfo has run once.
    if (info)
        panel->ShowUpgradeMortalLevelMenu(*info);
}

// --- The effects

static std::string PrintEffectName(Effect effect)
{
    constexpr int sizeBump = 10;
    switch (effect)
    {
        case max_health: return Tr::ui("Health");
        case max_food: return Tr::ui("Food");
        case max_stamina: return Tr::ui("Stamina");
        case max_age: return Tr::ui("Lifespan");
        case exposure_protection: return Tr::ui("Protection against Feet & Body Exposure");
        case heat_resistance: return Tr::ui("Temperature Resistance");
        case stamina_regen: return Tr::ui("Recovery Power-Up");
        case survival_medal_gain: return TextIcons::PrintCurrencySprite(int(CurrencyCategory::Survival), sizeBump);
        case prosperity_medal_gain: return TextIcons::PrintCurrencySprite(int(CurrencyCategory::Prosperity), sizeBump);
        case culture_medal_gain: return TextIcons::PrintCurrencySprite(int(CurrencyCategory::Culture), sizeBump);
        case max_amulets: return Tr::ui("Max Amulets");
    }
    return "";
}

static std::string PrintEffectValue(int64_t value, Effect effect)
{
    switch (effect)
    {
        case max_age: return CultureManager::Format(Tr::ui("{0:number} years{:player's age}"), value);
        case exposure_protection:
        case heat_resistance:
        case max_amulets: return std::to_string(value);
        default: return fmt::format("{}%", value);
    }
}

static int In(const MortalLevelInfoDTO::Effects& effects, Effect effect)
{
    // An effect that the map lacks counts as 0, so DescribeEffects can ask for effects that the
    // level doesn't touch.
    auto found = effects.find(effect);
    return found == effects.end() ? 0 : found->second;
}

std::string MortalLevelInfoController::DescribeEffects(const MortalLevelInfo& mortalLevel)
{
    auto field = [&](Effect effect, int offset = 0)
    {
        // The offset is the base that the current effect adds to. With offset 20, a current effect
        // of 5 and a delta of 3, now is 25 and next is 28, printed as +25% → +28%. int64_t keeps
        // the sums from overflowing.
        const int64_t now = int64_t(offset) + In(mortalLevel.currEffects, effect),
                      next = now + In(mortalLevel.upgradeDeltas, effect);
        const char* sign = effect == max_amulets ? "" : "+"; // that one is a count, not a gain
        std::string text = fmt::format("{}: {}{}", PrintEffectName(effect), sign, PrintEffectValue(now, effect));
        // Without a gain from the upgrade, as when there is no delta, the plain value stands
        // without arrow or colour.
        if (now >= next)
            return text;
        return fmt::format("<color=#006de3><b>{} → {}{}</b></color>", text, sign, PrintEffectValue(next, effect));
    };
    constexpr int tokens = 20, recovery = 50; // what power-ups give at the first level
    return fmt::format("{}\n{}  {}  {}\n{}  {}  {}  {}\n{}\n{}\n{}\n{}\n{}\n",
        Tr::ui("A higher mortal mastery level will increase your body parameters and the effects of personal "
               "power-ups."),
        field(max_health), field(max_food), field(max_stamina), Tr::ui("Tokens Power-Up:"),
        field(survival_medal_gain, tokens), field(prosperity_medal_gain, tokens), field(culture_medal_gain, tokens),
        field(stamina_regen, recovery), field(exposure_protection), field(heat_resistance), field(max_age),
        field(max_amulets));
}
