/*
 * Lets gains and losses of the player's values pop up one after the other. The handlers of the
 * player service put what is worth showing into the queue changes, and OnFrame takes out one entry
 * at a time and plays it on a view from TakeView. Views go back to the pool when they report that
 * they are done.
 */
#include "client/hud/overhead/StatsBumpVisualizer.h"

#include "client/contracts/GeneralCurrency.h"
#include "client/services/ServiceLocator.h"
#include "client/session/SkillNames.h"
#include "engine/scene/Runtime.h"

using Data::CurrencyCategory;

void StatsBumpVisualizer::Describe(engine::Fields& fields)
{
    fields("bump", bumpTemplate);
    fields(NAMED(spIcon, karmaIcon, expIcon));
    // OnMedalChanged uses the category's number as the index, so this order has to match that of
    // CurrencyCategory.
    fields("survivalMedalIcon", medalIcons[0]);
    fields("prosperityMedalIcon", medalIcons[1]);
    fields("cultureMedalIcon", medalIcons[2]);
}

void StatsBumpVisualizer::OnCreate()
{
    auto* player = Game::ServiceLocator::Get<Game::Services::IPlayerService>();
    if (!player)
        return;
    Listen(player->onSoulPointChanged, &StatsBumpVisualizer::OnSoulPointChanged);
    Listen(player->onKarmaChanged, &StatsBumpVisualizer::OnKarmaChanged);
    Listen(player->onMedalChanged, &StatsBumpVisualizer::OnMedalChanged);
    Listen(player->onSkillExpBumped, &StatsBumpVisualizer::OnSkillExpBumped);
}

// --- What is worth showing

void StatsBumpVisualizer::OnSoulPointChanged(int, int delta)
{
    // Losses are shown here too, with their sign: 5 gives +5 and -3 gives -3. The other handlers
    // let only gains through.
    if (delta != 0)
        changes.push_back({fmt::format("{:+}", delta), spIcon, delta, 20});
}

void StatsBumpVisualizer::OnKarmaChanged(int, int delta)
{
    if (delta > 0)
        changes.push_back({fmt::format("+{}", delta), karmaIcon, delta, 50});
}

void StatsBumpVisualizer::OnMedalChanged(CurrencyCategory category, int delta)
{
    // The cast turns a negative category into a huge number, so this one comparison keeps out both
    // ends of the range.
    if (delta > 0 && size_t(category) < medalIcons.size())
        changes.push_back({fmt::format("+{}", delta), medalIcons[size_t(category)], delta, 10, 2});
}

void StatsBumpVisualizer::OnSkillExpBumped(Game::Services::SkillExpBumpParams gained)
{
    if (gained.expBump > 0)
        changes.push_back(
            {fmt::format("+{} {}", gained.expBump, GetLocalizedSkillType(gained.skill)), expIcon, gained.expBump, 30});
}

// --- Showing it

void StatsBumpVisualizer::OnFrame()
{
    constexpr double interval = 0.5;
    const double now = clock().unscaledTime();
    // Changes that arrive together are spread out: of three in the same frame, the second follows
    // more than half a second after the first, and the third as long after that. Unscaled time
    // keeps this pace independent of the game's time scale.
    if (changes.empty() || now - popTime <= interval)
        return;
    Bump bump = std::move(changes.front());
    changes.pop_front();
    popTime = now;
    TakeView().ClearAndRestart(bump.text, bump.icon, bump.value, bump.highValue, bump.seconds);
}

ValueBumpVFXController& StatsBumpVisualizer::TakeView()
{
    if (!pool.empty())
    {
        engine::Ref<ValueBumpVFXController> view = std::move(pool.back());
        // A view leaves the pool while it plays, so it can't be restarted for another change
        // before it is done.
        pool.pop_back();
        view->object().siblingIndex(int(object().children().size())); // over the others
        return *view;
    }
    auto& view = *engine::Copy(bumpTemplate->object(), &object()).Get<ValueBumpVFXController>();
    // Set once for each copy and kept through its reuse. The pool therefore grows only to the
    // greatest number of views that were playing at the same time.
    view.completeCb = [this, &view] { pool.emplace_back(&view); };
    return view;
}
