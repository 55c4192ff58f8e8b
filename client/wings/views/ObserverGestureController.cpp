/*
 * Picks the view that a tap means by trying rules in a fixed order, where the first that fits
 * wins. Persons come before things, and the own person is taken early only if his clothes pass
 * HasContainable; otherwise he is the last resort. The result is null if no rule fits and he isn't
 * among the candidates.
 */
#include "client/wings/views/ObserverGestureController.h"

#include "client/puppet/ClothingController.h"
#include "engine/base/Text.h"

using View = DeprecatedObjectController;

// A view without a sorting controller counts as 0, so it lies above one with a negative order.
static int OrderOf(const View* view)
{
    auto* sorting = view->object().GetInChildren<SortingOrderController>();
    return sorting ? sorting->order() : 0;
}

static bool IsOpenDoor(const View* view)
{
    if (!view->dataObject())
        return false;
    // Both words may stand anywhere and in any case, so "Door_Wood_OPEN" passes.
    std::string name = engine::ToLower(view->name());
    return name.find("open") != name.npos && name.find("door") != name.npos;
}

View* ObserverGestureController::FilterTapOnCandidates(engine::Vector2 place, const std::vector<View*>& candidates)
{
    if (candidates.empty())
        return nullptr;
    auto first = [&](auto&& test) -> View*
    {
        auto found = std::ranges::find_if(candidates, test);
        return found == candidates.end() ? nullptr : *found;
    };
    View* self = first([](View* view) { return view->IsPerson() && view->IsPartOfSelf(); });
    if (auto* clothes = self ? self->Get<ClothingController>() : nullptr; clothes && clothes->HasContainable())
        return self;
    if (View* person = first([&](View* view) { return view->IsPerson() && view != self; }))
        return person;

    TilePosition tile = ToTile(place);
    auto liesHere = [tile](View* view) { return view->ownedByWorld() && ToTile(view->gridWdPos()) == tile; };
    View* top = *std::max_element(candidates.begin(), candidates.end(),
        [](View* a, View* b) { return OrderOf(a) <= OrderOf(b); }); // of equals the last one
    // An open door on top is meant even if it belongs to another tile than the tapped one; other
    // things on top must lie on this tile.
    if (liesHere(top) || IsOpenDoor(top))
        return top;
    View* here = first(liesHere);
    return here ? here : self;
}
