/*
 * Works out the default action for a person and a target given as text, and shows its name. Click
 * makes a temporary target, asks getDefaultActionDeprecated and clears the target away.
 */
#include "client/wings/people/OlderClick.h"

#include "client/map/Tile.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/ObjectManager.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/objects/things/GenericObjectController.h"
#include "engine/base/Text.h"

using DefaultAction = TransitionManager::DefaultAction;
using Game::PlayerManager;

void OlderClick::Describe(engine::Fields& fields)
{
    fields(NAMED(answer));
    fields.Operation("Click", &OlderClick::Click);
}

DefaultAction OlderClick::getDefaultActionDeprecated(const SelectionTarget& selected)
{
    const HumanoidController* self = PlayerManager::Self();
    // A baby gets Move whatever is selected, even nothing, so this test comes before the others.
    if (self && self->isBaby())
        return DefaultAction::Move;
    if (const IObject* object = selected.object())
        return TransitionManager::getDefaultAction(self ? self->heldObject() : nullptr, *object);
    return selected.tile() ? DefaultAction::Move : DefaultAction::None;
}

void OlderClick::Click(const std::string& whoAndThing)
{
    const auto words = engine::Split(whoAndThing, ' ');
    const std::string thing(words.size() > 1 ? words[1] : "");
    PlayerManager& people = PlayerManager::Current();
    // This changes who the own character is for everything that asks PlayerManager, and the choice
    // stays after the click. The rules below read it through Self().
    people.selfPlayer(people.FindPlayer(uint64_t(engine::ParseInt(words[0]).value_or(0))));

    GenericObjectController* view = nullptr;
    SelectionTarget selected;
    if (thing == "tile")
        selected = SelectionTarget(std::make_shared<Tile>());
    else if (!thing.empty())
        selected = SelectionTarget::Of(
            view = ObjectManager::Current().CreateNewObject<GenericObjectController>(thing, 0, nullptr, Pooling::No));
    answer->text(std::string(engine::EnumNames<DefaultAction>::Of(getDefaultActionDeprecated(selected))));
    // The selection refers to this object, so it is destroyed only after the answer has been
    // worked out.
    if (view)
        engine::Destroy(&view->object());
}
