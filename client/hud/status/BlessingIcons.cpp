/*
 * Follows the blessings of the tribe and the player and shows those in force as counted icons in
 * up to four rows. Show compares a blessing with the set of ids already shown and passes on only
 * changes. AddActiveBlessing and RmvActiveBlessing then look up the picture's index in the config
 * and count its stack up or down in each row of the effect. The stacks of a row stay sorted by
 * that index.
 */
#include "client/hud/status/BlessingIcons.h"

#include "client/hud/PCUIController.h"
#include "engine/base/Log.h"

using Game::Blessing::BlessingDef;
using Game::Blessing::BlessingEffect;

void BlessingIcons::Describe(engine::Fields& fields)
{
    fields(NAMED(config, stackTemplate));
    fields("health", roots[size_t(Row::Health)]);
    fields("food", roots[size_t(Row::Food)]);
    fields("stamina", roots[size_t(Row::Stamina)]);
    fields("temperature", roots[size_t(Row::Temperature)]);
}

void BlessingIcons::OnCreate()
{
    // Without a view model nothing is followed and no event fills the rows.
    BlessingViewModel* blessings = PCUIController::Current().blessings();
    if (!blessings)
        return;
    for (auto* side : {&blessings->tribe, &blessings->player})
    {
        // Serves added and updated blessings alike: an update that pauses a blessing takes its
        // icon away, one that resumes it brings it back.
        auto show = [this](auto& option, auto& blessing) { Show(*option->def, !blessing.paused); };
        Listen(side->blessingAdded, show);
        Listen(side->blessingUpdated, show);
        Listen(side->blessingRemoved, [this](auto& option) { Show(*option->def, false); });
    }
}

void BlessingIcons::Show(const BlessingDef& def, bool inForce)
{
    // An update that changes nothing here ends at once, as does the removal of a blessing that was
    // paused. Otherwise two updates would count a stack up twice, and one removal would lower it
    // once.
    if (shown.contains(def.id) == inForce)
        return;
    if (inForce)
    {
        shown.insert(def.id);
        AddActiveBlessing(def);
    }
    else
    {
        shown.erase(def.id);
        RmvActiveBlessing(def);
    }
}

// The spans point to static arrays and so remain valid after the return. An empty span means that
// the effect has no icon at all, and an effect not listed goes to the food row.
std::span<const BlessingIcons::Row> BlessingIcons::RowsOf(BlessingEffect effect)
{
    static constexpr std::array all{Row::Health, Row::Stamina, Row::Food, Row::Temperature};
    static constexpr std::array health{Row::Health}, food{Row::Food}, stamina{Row::Stamina};
    switch (effect)
    {
        case BlessingEffect::BoostMaxStamina:
        case BlessingEffect::BoostStaminaRegen:
        case BlessingEffect::ReduceRunningStamina: return stamina;
        case BlessingEffect::BoostMaxHealth: return health;
        case BlessingEffect::SurvivalAggregation: return all;
        case BlessingEffect::BoostMaxAge:
        case BlessingEffect::ActionNeverFail:
        case BlessingEffect::TurnIntoElderly: return {};
        default: return food;
    }
}

// Each call raises the count, so it must be paired with one RmvActiveBlessing. The lookup is
// inside the loop, so an effect without rows logs no error for a missing picture.
void BlessingIcons::AddActiveBlessing(const BlessingDef& def)
{
    for (Row row : RowsOf(def.effect))
        if (auto mapping = config->FindMatching(def))
            Add(row, *mapping);
        else
            engine::Log::Error("no icon setup for the blessing effect '{}'", def.name);
}

// Has to find the same rows and mapping as when the blessing was added, or Remove looks for the
// wrong stack.
void BlessingIcons::RmvActiveBlessing(const BlessingDef& def)
{
    for (Row row : RowsOf(def.effect))
        if (auto mapping = config->FindMatching(def))
            Remove(row, *mapping);
        else
            engine::Log::Error("no icon setup for the blessing effect '{}'", def.name);
}

void BlessingIcons::Add(Row row, size_t mapping)
{
    std::vector<Stack>& shown = stacks[size_t(row)];
    // Finds the stack or the place for a new one: with mappings 1 and 4 present, 3 gets index 1,
    // before the 4. The local `shown` is a row's stacks, not the set of ids.
    auto place = std::ranges::lower_bound(shown, mapping, {}, &Stack::mapping);
    if (place == shown.end() || place->mapping != mapping)
    {
        engine::SceneObject& root = *roots[size_t(row)];
        auto* icons = engine::Copy(stackTemplate->object(), &root).Get<StatusIconStack>();
        icons->spriteOverride = config->mappings[mapping].icon;
        // The icon gets the same index among its siblings as its stack in the vector, so it must
        // be set before the insertion makes `place` invalid.
        icons->object().siblingIndex(int(place - shown.begin()));
        // The insertion may move the vector's storage, so the count below needs the iterator it
        // returns.
        place = shown.insert(place, {mapping, icons});
    }
    place->icons->Count(place->icons->Count() + 1);
}

void BlessingIcons::Remove(Row row, size_t mapping)
{
    std::vector<Stack>& shown = stacks[size_t(row)];
    auto place = std::ranges::find(shown, mapping, &Stack::mapping);
    if (place == shown.end())
        return engine::Log::Error("fail to find index");
    place->icons->Count(place->icons->Count() - 1);
    if (place->icons->Count() > 0)
        return;
    // The last blessing of a stack takes object and entry away together, so a later Add starts
    // with a new copy.
    engine::Destroy(&place->icons->object());
    shown.erase(place);
}
