/*
 * Keeps pooled labels over things near the own character and puts them in place again after each
 * frame. They come from a sweep of the surrounding tiles, from single tile changes and from the
 * pointer, and all pass through Add, which allows one for each key. LabelActionFor refills the
 * shared offers, which its callers then read again, so nothing may update them in between.
 */
#include "client/hud/help/ObjectUIController.h"

#include "client/contracts/IdentifierUtils.h"
#include "client/core/text/CultureManager.h"
#include "client/map/TileQuery.h"
#include "client/map/WorldMap.h"
#include "client/map/view/WorldViewer.h"
#include "client/objects/ObjectUtils.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/services/GameSession.h"
#include "engine/pool/PoolManager.h"
#include "engine/ui/Canvas.h"

using engine::Color;
using engine::Vector3;
using Game::PlayerAction;

// The sweep adds labels up to 10 tiles away, but they go only beyond 15, so steps back and forth
// at the edge don't keep making and removing them.
static constexpr int around = 10, tooFar = 15; // tiles
static constexpr Color hoverColor{0.23f, 0.34f, 0.37f, 0.75f}, pickColor{0.36f, 0.28f, 0.2f, 0.7f},
    deedColor{0.3f, 0.42f, 0.7f, 0.7f};

static HumanoidController* Self() { return Game::PlayerManager::Current().selfPlayer(); }

void ObjectUIController::Describe(engine::Fields& fields) { fields("label", labelTemplate); }

void ObjectUIController::OnCreate()
{
    // The own character must exist before this component is created, as its map and its event are
    // used at once.
    Listen(Self()->worldMap()->mapTileChangeEvent, &ObjectUIController::OnTileChanged);
    Listen(Self()->heldObjectChangeEvent,
        [this](auto&&...)
        {
            // Offers are worked out for the own character, so a change in its hand calls for new
            // labels. Without clearing, Add would keep the old ones.
            ClearHelperLabels();
            if (activeAndEnabled())
                Refresh();
        });
}

void ObjectUIController::OnEnable() { Refresh(); }

// --- Permanent labels

void ObjectUIController::Refresh()
{
    lastPos = Self()->gridPosition();
    Self()->worldMap()->IterateGridsAround(lastPos, around,
        [this](TilePosition tile, ISelectableObject& thing) { ShowObjectUI(tile, SelectionTarget(thing)); });
}

void ObjectUIController::OnTileChanged(ISelectableObject* thing, TilePosition tile)
{
    if (!activeAndEnabled())
        return;
    // The old label goes even if the tile is now empty; otherwise Add would find its key and keep
    // the old name.
    Remove(IdentifierUtils::Encode(tile));
    // The larger difference counts, so the reach is a square around the last sweep's centre: (10,
    // 10) away is in, (11, 0) is not.
    if (thing && std::max(std::abs(tile.x - lastPos.x), std::abs(tile.y - lastPos.y)) <= around)
        ShowObjectUI(tile, SelectionTarget(*thing));
}

// What is done to the thing, or else how it is taken.
const ActionContext* ObjectUIController::LabelActionFor(const SelectionTarget& target)
{
    offers.Update(target, Self(), GameSession::Current().actions);
    const ActionContext* deed = offers.GetModificationAction();
    return deed ? deed : offers.GetPickAction();
}

static std::string NameWithCount(IObject& object)
{
    const int count = ObjectUtils::GetStackCount(object);
    return count > 1 ? fmt::format("{} x{}", object.displayName(), count) : object.displayName();
}

void ObjectUIController::ShowObjectUI(TilePosition tile, const SelectionTarget& target)
{
    const ActionContext* action = LabelActionFor(target);
    // An offer merely to move earns no label.
    if (action && action->actionEnum != PlayerAction::Move && target.object())
        Add(IdentifierUtils::Encode(tile), target, NameWithCount(*target.object()),
            offers.GetModificationAction() ? deedColor : pickColor);
}

// --- What the pointer is on

void ObjectUIController::ShowHoverFor(const SelectionTarget& target)
{
    if (hoverKey)
        Remove(*std::exchange(hoverKey, std::nullopt));
    if (!target)
        return;
    // Needed even without an object, because the call also fills offers, from which GetBiomeAction
    // is read below.
    const bool hasLabel = LabelActionFor(target) != nullptr;
    IObject* object = target.object();
    if (object && !hasLabel)
    {
        const bool isPerson = object->As<HumanoidController>() != nullptr;
        // A person keeps the same key while walking from tile to tile. Other things use the tile's
        // key, as in ShowObjectUI, so that a tile doesn't get two labels.
        hoverKey = isPerson ? object->instanceId() : IdentifierUtils::Encode(target->gridPosition());
        Add(*hoverKey, target, object->displayName(), hoverColor);
    }
    else if (!object && offers.GetBiomeAction()) // water to draw, ground to work
    {
        const TilePosition tile = target->gridPosition();
        const Map::TileQuery ground(*Self()->worldMap()->mapSource(), tile);
        const std::string name = Map::TileQuery::GetLocalizedBiomeName(ground.biomeAtCenter());
        hoverKey = IdentifierUtils::Encode(tile);
        Add(*hoverKey, target, name.empty() ? CultureManager::Tr::ui("River") : name, deedColor);
    }
}

// --- The labels

void ObjectUIController::Add(Key key, const SelectionTarget& target, const std::string& name, Color color)
{
    if (std::ranges::find(labels, key, &Label::key) != labels.end())
        return;
    auto& view = engine::PoolManager::Current().GetInstance(*labelTemplate);
    view.object().SetParent(&object(), engine::Placement::KeepLocal);
    view.target = target;
    view.Show(name, color);
    labels.push_back({key, &view,
        view.clicked.Add([this](const SelectionTarget& thing, engine::Vector2 point) { labelClicked(thing, point); })});
    Place(labels.back());
}

void ObjectUIController::Recycle(const Label& label)
{
    if (label.view)
        engine::PoolManager::Current().RecycleInstance(label.view->object());
}

void ObjectUIController::Remove(Key key)
{
    auto found = std::ranges::find(labels, key, &Label::key);
    if (found == labels.end())
        return;
    // Recycled before it is erased, as the entry holds the reference to the view.
    Recycle(*found);
    labels.erase(found);
}

void ObjectUIController::ClearHelperLabels()
{
    for (const Label& label : std::exchange(labels, std::vector<Label>()))
        Recycle(label);
    hoverKey.reset();
}

// Neighbours stand at two heights, so that their names don't cover each other.
void ObjectUIController::Place(const Label& label) const
{
    const TilePosition tile = label.view->target->gridPosition();
    // Even columns stand 0.1 below the tile's y and odd ones 0.6: tile (4, 7) gives 6.9, tile (5,
    // 7) gives 6.4.
    Vector3 place(tile.x, 0, float(tile.y) - (tile.x % 2 == 0 ? 0.1f : 0.6f));
    // People are placed by their own position instead, so the label goes along as they walk.
    if (IObject* person = label.view->target.object(); person && person->As<HumanoidController>())
        place = person->position();
    engine::Canvas::MoveTo(
        engine::Element::Of(*label.view), engine::Vector2(WorldViewer::Current().camera()->WorldToScreen(place)));
}

void ObjectUIController::OnAfterFrame()
{
    HumanoidController* self = Self();
    if (!self)
        return ClearHelperLabels();
    const TilePosition here = self->gridPosition();
    auto isGone = [&](const Label& label)
    {
        if (!label.view || !label.view->target)
            return true;
        const TilePosition way = glm::abs(label.view->target->gridPosition() - here);
        return std::max(way.x, way.y) > tooFar;
    };
    // Runs backwards, because Remove shifts only the entries behind i, which have been handled
    // already.
    for (size_t i = labels.size(); i-- > 0;)
        if (isGone(labels[i]))
            Remove(labels[i].key);
        else
            Place(labels[i]);
    if (here.x != lastPos.x)
        Refresh();
}
