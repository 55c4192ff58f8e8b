/*
 * Mirrors the server's lists of blessings into one list per side and tells panels what has
 * changed. ConnectModel subscribes once, in the constructor; afterwards option lists go to
 * UpdateOptions, lists of blessings in force to UpdateActivated, and a new soul point amount to
 * Recheck. Both updates build the front of the list in the server's order with Bring, then deal
 * with the leftovers behind it. An entry disappears only when it is neither on offer nor in force.
 */
#include "client/hud/models/BlessingViewModel.h"

#include "engine/base/Log.h"

using Aggregate = BlessingViewModel::BlessingAggregate;
using Entries = std::vector<Aggregate>;

BlessingViewModel::BlessingViewModel(Game::Services::IBlessingService& blessingService,
    Game::Services::IPlayerService& playerService, Game::Services::ITribeService& tribeService)
    : blessingService(blessingService), playerService(playerService), tribeService(tribeService)
{
    ConnectModel();
}

void BlessingViewModel::ConnectModel()
{
    auto listen = [this](auto& event, auto call) { connections.push_back(event.Add(call)); };
    listen(blessingService.onTribeOptionsChanged, [this](const Options& all) { UpdateOptions(tribe, all); });
    listen(blessingService.onTribeBlessingsChanged, [this](const Blessings& all) { UpdateActivated(tribe, all); });
    listen(blessingService.onPlayerOptionsChanged, [this](const Options& all) { UpdateOptions(player, all); });
    listen(blessingService.onPlayerBlessingsChanged, [this](const Blessings& all) { UpdateActivated(player, all); });
    listen(playerService.onSoulPointChanged,
        [this](int amount, int delta)
        {
            soulPointUpdated(amount, delta);
            Recheck(tribe);
            Recheck(player);
        });
    listen(playerService.onKarmaChanged, [this](int amount, int delta) { karmaUpdated(amount, delta); });
    listen(playerService.onNewFoodEaten, [this](uint32_t food) { playerEatsNewFood(food); });
    listen(tribeService.onTimeUntilChanged, [this](auto time) { tribeTimeUpdated(time); });
    listen(tribeService.onNameChanged, [this](const std::string& name) { tribeNameUpdated(name); });
}

// --- What can be activated

bool BlessingViewModel::isActivateable(const BlessingDef& def, const BlessingObj* existing, bool optionless) const
{
    if (existing && existing->paused && !existing->def->isSystemAssigned())
        return true; // it only goes on
    // Having exactly the cost is enough: with a soulPointCost of 5, 4 points give false and 5 go
    // on to the next test.
    if (optionless || def.isFromFood() || def.isSystemAssigned() || playerService.soulPoints() < def.soulPointCost)
        return false;
    return !existing || !def.lastForOneLife;
}

bool BlessingViewModel::IsBlessingOptionless(const BlessingObj& blessing) const
{
    const Entries& list = (blessing.def->type == Game::Blessing::BlessingType::Player ? player : tribe).list;
    for (const Aggregate& entry : list)
        if (entry.option->def->id == blessing.def->id)
            return entry.optionless;
    engine::Log::Error("fail to find the blessing object.");
    return false;
}

static const BlessingViewModel::BlessingObj* InForce(const Aggregate& entry)
{
    return entry.activated ? &*entry.activated : nullptr;
}

void BlessingViewModel::Recheck(Side& side, BlessingAggregate& entry, bool optionless)
{
    bool canActivate = isActivateable(*entry.option->def, InForce(entry), optionless);
    if (std::exchange(entry.option->canActivate, canActivate) != canActivate)
        side.optionUpdated(entry.option);
}

void BlessingViewModel::Recheck(Side& side)
{
    // Entries no longer on offer are skipped, since soul points can't change their answer: it
    // depends only on whether they are paused and system-assigned.
    for (size_t i = 0; i < side.list.size(); i++)
        if (!side.list[i].optionless)
            Recheck(side, side.list[i], false);
}

// --- Following the server's lists

// Brings the entry with this id to a place in the list, if it lies there or further on.
static bool Bring(Entries& list, int id, size_t place)
{
    auto found = std::find_if(list.begin() + ptrdiff_t(place), list.end(),
        [&](const Aggregate& entry) { return entry.option->def->id == id; });
    if (found == list.end())
        return false;
    // The swap leaves the entries before place untouched: in A, B, C with place 1, bringing C
    // gives A, C, B.
    if (found != list.begin() + ptrdiff_t(place))
        std::swap(*found, list[place]);
    return true;
}

void BlessingViewModel::UpdateOptions(Side& side, const Options& options)
{
    Entries& list = side.list;
    // place counts the entries settled so far. With A, B, C in the list and C, D on offer, C is
    // swapped to the front, D is inserted behind it, and B and A remain at the end, where they are
    // removed unless in force.
    size_t place = 0;
    for (const auto& def : options)
    {
        if (Bring(list, def->id, place))
        {
            list[place].optionless = false;
            Recheck(side, list[place], false);
        }
        else
        {
            auto option = std::make_shared<BlessingOption>(def, isActivateable(*def, nullptr, false));
            list.insert(list.begin() + ptrdiff_t(place), {option, {}, false});
            side.optionAdded(option);
        }
        place++;
    }

    // What is no longer on offer stays for as long as it is in force.
    for (size_t i = list.size(); i-- > place;)
        if (!list[i].activated)
        {
            // The copy keeps the option alive for the event after the entry is erased. Going from
            // the back leaves the indices still to come valid.
            Option gone = list[i].option;
            list.erase(list.begin() + ptrdiff_t(i));
            side.optionRemoved(gone);
        }
        else if (!std::exchange(list[i].optionless, true))
            Recheck(side, list[i], true);
}

void BlessingViewModel::UpdateActivated(Side& side, const Blessings& activated)
{
    Entries& list = side.list;
    size_t place = 0;
    for (const BlessingObj& blessing : activated)
    {
        const BlessingDef& def = *blessing.def;
        if (Bring(list, def.id, place))
        {
            Aggregate& entry = list[place++];
            bool canActivate = isActivateable(def, &blessing, entry.optionless);
            bool isNew = !entry.activated;
            // A change of canActivate alone is reported as blessingUpdated too, and no
            // optionUpdated is raised here.
            bool isChanged = isNew || !entry.activated->Equals(blessing) || entry.option->canActivate != canActivate;
            entry.option->canActivate = canActivate;
            if (!isChanged)
                continue;
            entry.activated = blessing;
            Option option = entry.option;
            (isNew ? side.blessingAdded : side.blessingUpdated)(option, blessing);
        }
        else if (!def.isSystemAssigned())
        {
            // In force but not in the list, so it starts as optionless; a later option list that
            // contains it clears that in UpdateOptions. System-assigned blessings without an entry
            // are left out.
            auto option = std::make_shared<BlessingOption>(blessing.def, isActivateable(def, &blessing, true));
            list.insert(list.begin() + ptrdiff_t(place++), {option, blessing, true});
            side.optionAdded(option);
            side.blessingAdded(option, blessing);
        }
    }

    for (size_t i = list.size(); i-- > place;)
    {
        Option option = list[i].option;
        // Both facts are read before the reset and the erase destroy them. For a blessing that has
        // ended and is off offer, blessingRemoved comes before optionRemoved; one still on offer
        // is rechecked as not in force.
        bool ended = list[i].activated.has_value(), gone = list[i].optionless;
        list[i].activated.reset();
        if (gone)
            list.erase(list.begin() + ptrdiff_t(i));
        if (ended)
            side.blessingRemoved(option);
        if (gone)
            side.optionRemoved(option);
        else if (ended)
            Recheck(side, list[i], false);
    }
}
