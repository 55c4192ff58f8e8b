/*
 * Answers questions about objects of any kind: who may hold them, what contains them, how many
 * they count as and what name is shown. Most answers come from casting to the interface concerned,
 * and an object without it gets a plain default, such as a count of 1 or no container. Nothing is
 * stored here. The own character is fetched anew when needed and may be missing; whatever depends
 * on it is then answered with no.
 */
#include "client/objects/ObjectUtils.h"

#include "client/contracts/ICountable.h"
#include "client/core/settings/GlobalSettingsManager.h"
#include "client/core/text/CultureManager.h"
#include "client/objects/IGeoMarker.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/services/IPlayerService.h"
#include "client/services/ServiceLocator.h"

using Game::Relationship;

// --- Holding and containing

bool ObjectUtils::IsHoldable(const Data::DataObject* data)
{
    // Null data casts to null and so counts as not holdable.
    auto* holding = dynamic_cast<const IHoldableData*>(data);
    return holding && holding->isHoldable();
}

bool ObjectUtils::IsHoldableBySelf(const Data::DataObject& data)
{
    auto* holding = dynamic_cast<const IHoldableData*>(&data);
    // An empty list means no restriction by person, and isHoldable decides alone. With names on
    // the list, one of them has to fit the own character.
    if (!holding || holding->allowed_holding_playables().empty())
        return holding && holding->isHoldable();
    HumanoidController* self = Game::PlayerManager::Self();
    return self && std::ranges::any_of(holding->allowed_holding_playables(),
                       [&](const std::string& who) { return self->HasNameOrCategory(who); });
}

Data::IContainer* ObjectUtils::EnclosingContainer(IObject* obj)
{
    auto* thing = dynamic_cast<Data::IContainable*>(obj);
    return thing ? thing->container() : nullptr;
}

bool ObjectUtils::InContainer(IObject* obj)
{
    auto* container = EnclosingContainer(obj);
    // An object that is its own container doesn't count as being inside one.
    return container && dynamic_cast<IObject*>(container) != obj;
}

void ObjectUtils::MoveChildren(engine::SceneObject* src, engine::SceneObject& dst)
{
    // Takes the first child until none is left, because the list shrinks with each move. With the
    // same source and target it would never become empty, hence the check.
    if (src && src != &dst)
        while (!src->children().empty())
            src->children().front()->SetParent(&dst, engine::Placement::KeepLocal);
}

// --- Counts

int ObjectUtils::GetStackCount(IObject& obj)
{
    auto* countable = dynamic_cast<ICountable*>(&obj);
    return countable && countable->IsStackable() ? countable->GetCurrStackCount() : 1;
}

int ObjectUtils::GetSourceCount(IObject& obj)
{
    auto* countable = dynamic_cast<ICountable*>(&obj);
    return countable && !countable->IsStackable() ? countable->GetCurrSourceCount() : 1;
}

int ObjectUtils::GetStackOrSourceCount(IObject& obj)
{
    auto* countable = dynamic_cast<ICountable*>(&obj);
    if (!countable)
        return 1;
    if (countable->IsStackable())
        return countable->GetCurrStackCount();
    // A source with a maximum of 5 and 3 left gives 3; one with a maximum of 1 is a single thing
    // and gives 1.
    return countable->GetMaxSourceCount() < 2 ? 1 : countable->GetCurrSourceCount();
}

bool ObjectUtils::GetIsStackOrSourceObject(IObject& obj)
{
    auto* countable = dynamic_cast<ICountable*>(&obj);
    // Stacks go by what is there now, sources by their maximum: a stack of 1 is no stack, but a
    // source of 10 with 1 left still is a source.
    return countable &&
           ((countable->IsStackable() && countable->GetCurrStackCount() > 1) || countable->GetMaxSourceCount() > 1);
}

// --- Names

std::string ObjectUtils::GetLocalizedObjectName(const Data::DataObject& data)
{
    // The name for the current state goes first; without a text for it, the plain name is used.
    std::string shown = CultureManager::GetLocalizedObjectName(data.showStateName());
    return shown.empty() ? CultureManager::GetLocalizedObjectName(data.name()) : shown;
}

std::string ObjectUtils::NameWithDurability(const std::string& name, int durability, int maxDurability)
{
    constexpr int unbreakable = 100'000'000;
    // The second test also keeps the division below from meeting a zero.
    if (durability > unbreakable || maxDurability <= 0)
        return name;
    // Rounded up, so that a thing with a little durability left never shows 0%: 1 of 300 is 0.33
    // and becomes 1%.
    return fmt::format("{} ({}%)", name, int64_t(std::ceil(float(durability) * 100.0f / float(maxDurability))));
}

bool ObjectUtils::IsNameableBySelf(IObject& obj, bool heldPreview)
{
    HumanoidController* self = Game::PlayerManager::Self();
    if (auto* person = dynamic_cast<HumanoidController*>(&obj); person && person == self)
    {
        if (person->isBaby())
            return false;
        // A missing family name counts only where the character is allowed one. If nothing is
        // missing, control goes on to the marker question below.
        if (person->givenName().empty() || (person->familyName().empty() && person->allowNameFamily()))
            return true;
    }
    else if (person && heldPreview)
    {
        auto* service = Game::ServiceLocator::Get<Game::Services::IPlayerService>();
        // Without the service the relationship is Unknown, which makes the answer no: only an
        // unnamed baby known as the player's own son or daughter can be named this way.
        auto relationship = service ? service->getRelationshipToSelf(person->instanceId()) : Relationship::Unknown;
        return person->givenName().empty() && person->isBaby() &&
               (relationship == Relationship::Son || relationship == Relationship::Daughter);
    }
    auto* marker = dynamic_cast<IGeoMarker*>(&obj);
    // A place can be named only while it has no name, and only by an own character who is grown
    // up.
    return marker && marker->isNameable() && self && self->isGrownUp();
}

std::string ObjectUtils::GetDisplayForPlayer(
    const std::string& givenName, const std::string& familyName, int age, Relationship relationship, bool isMale)
{
    using Tr = CultureManager::Tr;
    std::string name = givenName.empty() ? Tr::ui("Not_Named") : CultureManager::Literal(givenName);
    if (!familyName.empty())
        name = CultureManager::GetDisplayName(name, familyName, GlobalSettingsManager::Current().firstLanguage());
    // A negative age leaves out the relationship as well, not just the number.
    if (age < 0)
        return name;
    if (relationship != Relationship::Unknown && relationship != Relationship::Self)
        name += ", " + Tr::lineage(relationship, isMale);
    return CultureManager::Format(Tr::ui("{0:name} ({1:age})"), name, age);
}
