/*
 * Declares the texts for offered actions as static functions without state, so the rules can call
 * them while they add an entry. Most take the objects themselves; those for results that may not
 * exist yet take a string id.
 */
#pragma once

#include "client/contracts/IObject.h"

namespace Data
{
// Forward declarations are enough here, as both types are only passed by reference.
struct IContainable;
struct IContainer;
} // namespace Data

// What the offered actions are called.
struct ActionStrings
{
    // Pass 1 to name a single piece taken from a larger stack.
    static std::string PickUp(const IObject& obj, int count);
    static std::string Drop(const IObject& obj, int count);
    static std::string GetFromContainer(const IObject& item, const IObject& container);
    static std::string AddToStack(const IObject& obj);
    static std::string PutIn(const IObject& obj, const IObject& target);
    static std::string PourFluid(const Data::IContainable& fluid, const Data::IContainer& target);
    static std::string Eat(const IObject& food);
    static std::string HealWound(const IObject& medicine);
    static std::string PutOnBody(const IObject& item);
    static std::string RemoveFromBody(const IObject& item);
    static std::string FillFromTarget(const IObject& content, const IObject& source);
    static std::string Collect(uint32_t objectId);
    static std::string Harvest(uint32_t objectId);
    static std::string Create(uint32_t objectId);
    static std::string ColorObject(uint32_t objectId);
    static std::string Attack(const IObject& target);
    static std::string Mount(const IObject& target);
    static std::string Dismount();
    static std::string SwapClothes();
    static std::string ChoosePortal();
    static std::string SetSpawnMarker(const IObject& target);
    static std::string RmvSpawnMarker();
    // The caller decides whether the walk is disabled; the function only colours the text
    // accordingly.
    static std::string UsePortal(const std::string& name, int soulPointCost, bool disabled);

private:
    // Never gives an empty text, since a missing translation is replaced by the marked raw name.
    static std::string LocalizedString(std::string_view objectName);
    static std::string LocalizedString(uint32_t objectId);
};
