/*
 * Builds the texts of the offered actions by filling translated templates with the names of the
 * things involved. Objects at hand mostly give their displayName; what is known only by an id goes
 * through LocalizedString, which asks the CultureManager. The number in a placeholder picks the
 * argument, so a translation may put the names in another order, but the order of the arguments in
 * the code has to stay. Some texts carry colour and sprite tags for the display.
 */
#include "client/interaction/actions/ActionStrings.h"

#include "client/core/definitions/IContainer.h"
#include "client/core/text/CultureManager.h"
#include "client/core/text/StringManager.h"
#include "engine/base/Log.h"

using Tr = CultureManager::Tr;

// The contracts themselves have no name to show. The cast is to a reference, so it throws
// std::bad_cast for something that is no IObject.
static std::string NameOf(const Data::IContainable& thing) { return dynamic_cast<const IObject&>(thing).displayName(); }
static std::string NameOf(const Data::IContainer& thing) { return dynamic_cast<const IObject&>(thing).displayName(); }

// --- Taking and giving

std::string ActionStrings::PickUp(const IObject& obj, int count)
{
    // Anything below 2 is shown without a number: a count of 1 gives just the name, a count of 5
    // adds x5.
    return count < 2
               ? CultureManager::Format(Tr::ui("Pick up {0:item to pick up}"), obj.displayName())
               : CultureManager::Format(Tr::ui("Pick up {0:item to pick up} x{1:count}"), obj.displayName(), count);
}
std::string ActionStrings::Drop(const IObject& obj, int count)
{
    // Only a count of exactly 1 leaves the number out, unlike in PickUp.
    return count == 1 ? CultureManager::Format(Tr::ui("Drop {0:item dropped from hand}"), obj.displayName())
                      : CultureManager::Format(Tr::ui("Drop {0:stack of items dropped from hand} x{1:size of stack}"),
                            obj.displayName(), count);
}
std::string ActionStrings::GetFromContainer(const IObject& item, const IObject& container)
{
    return CultureManager::Format(
        Tr::ui("Get {0:item in container} from {1:container}"), item.displayName(), container.displayName());
}
std::string ActionStrings::AddToStack(const IObject& obj)
{
    return CultureManager::Format(Tr::ui("Stack {0:object added to stack}"), obj.displayName());
}
std::string ActionStrings::PutIn(const IObject& obj, const IObject& target)
{
    return CultureManager::Format(
        Tr::ui("Put {0:object to deposit} in {1:container}"), obj.displayName(), target.displayName());
}
std::string ActionStrings::PourFluid(const Data::IContainable& fluid, const Data::IContainer& target)
{
    // No more can be poured than there is, nor more than the target takes. With a volume of 250
    // and a capacity of 100, the smaller value times 0.01 gives 1 L.
    double litres = std::min(fluid.volume(), target.currentVolumeCapacity()) * 0.01;
    return CultureManager::Format(Tr::ui("Pour {0:amount to pour} L of {1:liquid to pour} into {2:container}"), litres,
        NameOf(fluid), NameOf(target));
}
std::string ActionStrings::FillFromTarget(const IObject& content, const IObject& source)
{
    return CultureManager::Format(
        Tr::ui("Fill {0:held container} from {1:targeted container}"), content.displayName(), source.displayName());
}

// --- Food, wounds and clothes

std::string ActionStrings::Eat(const IObject& food)
{
    return CultureManager::Format(Tr::ui("Eat {0:food}"), food.displayName());
}
std::string ActionStrings::HealWound(const IObject& medicine)
{
    return CultureManager::Format(Tr::ui("Use {0:medicine}"), medicine.displayName());
}
std::string ActionStrings::PutOnBody(const IObject& item)
{
    // Looked up by fullName rather than displayName, as in RemoveFromBody, so a piece is called
    // the same when it is put on and when it is taken off.
    return CultureManager::Format(Tr::ui("Put on {0:wearable item}"), LocalizedString(item.fullName()));
}
std::string ActionStrings::RemoveFromBody(const IObject& item)
{
    return CultureManager::Format(Tr::ui("Take off {0:wearable item}"), LocalizedString(item.fullName()));
}
std::string ActionStrings::SwapClothes() { return CultureManager::Format(Tr::ui("Swap Clothes")); }

// --- What the catalogue of actions offers

std::string ActionStrings::Collect(uint32_t objectId)
{
    // The thing to be collected needn't exist as an object yet, so its name comes from the id;
    // Harvest, Create and ColorObject work the same way.
    return CultureManager::Format(Tr::ui("Collect {0:retrieved item}"), LocalizedString(objectId));
}
std::string ActionStrings::Harvest(uint32_t objectId)
{
    return CultureManager::Format(Tr::ui("Harvest {0:retrieved item}"), LocalizedString(objectId));
}
std::string ActionStrings::Create(uint32_t objectId)
{
    return CultureManager::Format(Tr::ui("Create {0:created object}"), LocalizedString(objectId));
}
std::string ActionStrings::ColorObject(uint32_t objectId)
{
    return CultureManager::Format(Tr::ui("Apply color to {0}"), LocalizedString(objectId));
}
std::string ActionStrings::Attack(const IObject& target)
{
    return CultureManager::Format(Tr::ui("Attack {0:target}"), target.displayName());
}

// --- Riding and places

std::string ActionStrings::Mount(const IObject& target)
{
    return CultureManager::Format(Tr::ui("Mount {0:target}"), target.displayName());
}
std::string ActionStrings::Dismount() { return CultureManager::Format(Tr::ui("Dismount")); }
std::string ActionStrings::ChoosePortal() { return CultureManager::Format(Tr::ui("Spirit Walk")); }
std::string ActionStrings::SetSpawnMarker(const IObject& target)
{
    return CultureManager::Format(Tr::ui("Set {0} as the home location"), target.displayName());
}
std::string ActionStrings::RmvSpawnMarker() { return Tr::ui("Clear home location"); }

std::string ActionStrings::UsePortal(const std::string& name, int soulPointCost, bool disabled)
{
    // A portal without a name still needs something readable in the list.
    std::string place = name.empty() ? Tr::ui("unnamed location") : name;
    std::string text;
    // A free walk shows neither a price nor the icon.
    if (soulPointCost <= 0)
        text = CultureManager::Format(Tr::ui("Spirit walk to {0}"), place);
    else
    {
        // The price turns red when the walk is disabled, so the player sees what is lacking.
        std::string cost =
            disabled ? fmt::format("<color=red>{}</color>", soulPointCost) : std::to_string(soulPointCost);
        // The arguments are price, icon and place, though the English text begins with the place:
        // a cost of 10 to Hill reads as Hill, then 10, then the icon.
        text = CultureManager::Format(
            Tr::ui("Spirit walk to {2} {0}{1:icon}"), cost, R"(<sprite="soul_shards" index=0>)", place);
    }
    // The outer colour wraps the whole line, while the price inside keeps its own red tag.
    return disabled ? "<color=#796760>" + text + "</color>" : text;
}

// --- Names of objects that aren't there

std::string ActionStrings::LocalizedString(std::string_view objectName)
{
    std::string name = CultureManager::GetLocalizedObjectName(objectName);
    // An empty answer means that there is no translation.
    if (!name.empty())
        return name;
    engine::Log::Warning("Missing localization for {}", objectName);
    // The raw name is shown in red and in angle brackets, so a missing translation stands out on
    // the screen but the action can still be used.
    return fmt::format("<color=red><{}></color>", objectName);
}
std::string ActionStrings::LocalizedString(uint32_t objectId)
{
    // The id is turned back into the object's name first, so both overloads share the same
    // fallback.
    return LocalizedString(Data::StringManager::GetString(objectId));
}
