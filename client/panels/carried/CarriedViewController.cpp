/*
 * Shows what the player's own character holds and has in its bag. Events of the player, the hands,
 * the bag and its contents all lead to Update, which reads the whole state anew instead of relying
 * on what the event passed. SetPlayer ties the hands to the present character, and Update ties
 * `contents` to the bag worn now. UpdateBag builds the icons again only when the ids differ from
 * those in `items`.
 */
#include "client/panels/carried/CarriedViewController.h"

#include "client/core/text/StringManager.h"
#include "client/hud/controls/VirtualController.h"
#include "client/interaction/GameUi.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/services/GameSession.h"
#include "client/services/IPlayerService.h"
#include "client/services/ServiceLocator.h"
#include "engine/scene/Runtime.h"

using Data::StringManager;

void CarriedViewController::Describe(engine::Fields& fields)
{
    fields(NAMED(primaryHeld, secondaryHeld, bagRoot, itemRoot, containerIcon, itemPrefab));
}

void CarriedViewController::OnCreate()
{
    auto& players = Game::PlayerManager::Current();
    Listen(players.onPlayerSpawned, &CarriedViewController::SetPlayer);
    Listen(Game::ServiceLocator::Get<Game::Services::IPlayerService>()->onRelationshipToSelfUpdated,
        [this](uint64_t, Game::Relationship) { Update(); });
    // The character may be there already, and then no spawn event would tell of it. With none,
    // Update hides both hands.
    SetPlayer(players.selfPlayer());
    // The place from the scene is kept, because OnAfterFrame adds the shift to it every frame.
    // With a corner of (10, 20) and a shift of (0, 150) it stays at (10, 170); adding to the
    // current offset would make it wander.
    corner = Get<engine::Element>()->offset();
}

// Beside the stick for fingers, or above it.
void CarriedViewController::OnAfterFrame()
{
    Get<engine::Element>()->offset(corner + GameUi<VirtualController>()->taken());
}

void CarriedViewController::SetPlayer(HumanoidController* player)
{
    if (player)
    {
        auto update = [this](HumanoidController&, IObject*) { Update(); };
        hands = {player->onPrimaryHeldChanged.Add(update), player->onSecondaryHeldChanged.Add(update),
            player->onEquippedBag.Add(update)};
    }
    Update();
}

void CarriedViewController::Update()
{
    HumanoidController* player = Game::PlayerManager::Current().selfPlayer();
    IObject* bag = player ? player->clothing(Data::WearMode::BAG) : nullptr;
    primaryHeld->UpdateItem(player ? player->heldObject() : nullptr, bag);
    secondaryHeld->UpdateItem(player ? player->heldObjectBackHand() : nullptr, bag);
    UpdateBag(bag);
    // The bag may be another one than last time, so the old connection is dropped even if no bag
    // follows.
    contents = {};
    if (bag)
        contents = bag->holdingChangeEvent.Add([this](IHoldable&) { Update(); });
}

// Gives an empty list for no bag and for one that is no container.
static std::vector<IObject*> ItemsOf(IObject* bag)
{
    std::vector<IObject*> items;
    if (auto* container = bag ? bag->As<Data::IContainer>() : nullptr)
        for (Data::IContainable* item : container->contained_items())
            if (auto* thing = dynamic_cast<IObject*>(item))
                items.push_back(thing);
    return items;
}

// An empty bag isn't shown.
void CarriedViewController::UpdateBag(IObject* bag)
{
    std::vector<IObject*> things = ItemsOf(bag);
    std::vector<uint64_t> ids;
    for (IObject* thing : things)
        ids.push_back(thing->instanceId());
    bagRoot->active(!ids.empty());
    // Compares ids and their order, so a mere change in the hands leaves the icons alone.
    if (items == ids)
        return;
    items = ids;
    engine::DestroyChildren(itemRoot->object());
    constexpr int mostColumns = 5;
    // At least one column, even for an empty bag: 0 things give 1, 3 give 3 and 8 give 5.
    itemRoot->columns(std::clamp(int(ids.size()), 1, mostColumns));
    if (bag)
        containerIcon->Init(StringManager::StringId(bag->fullName()), bag->displayName(), {});
    // The click keeps the id and not the pointer, as the thing may be gone by then. It only sends
    // a command; the icon goes when an update finds the bag changed.
    for (IObject* thing : things)
        engine::Copy(*itemPrefab, &itemRoot->object())
            .Init(StringManager::StringId(thing->fullName()), thing->displayName(),
                [id = thing->instanceId()] { GameSession::Current().commands->PlayerWithdraw(id); });
}
