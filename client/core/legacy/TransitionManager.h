#pragma once

#include "client/core/legacy/DataConfiguration.h"
#include "engine/scene/OneInScene.h"

struct IObject;
namespace Data
{
struct IContainer;
}

// Finds the older model's transitions by what goes in or by what comes out.
class TransitionManager : public engine::OneInScene<TransitionManager>
{
public:
    using Transition = std::shared_ptr<const TransitionDefinition>;
    using Transitions = std::vector<Transition>;
    static constexpr int kUnreachable = 999999999;

    // What a click does, numbered like the offered actions of the interface.
    enum class DefaultAction
    {
        None = 0,
        Pick = 1,
        ContainerGet = 4,
        ContainerPut = 6,
        ContainerSwap = 7,
        Use = 8,
        Merge = 9,
        ResourceGet = 10,
        ResourcePut = 11,
        UseAsPick = 12,
        SwapAsResourceGet = 13,
        UseAsDrop = 15,
        Move = 20,
    };
    // An object of the older model on the map.
    struct OlderObject
    {
        int id = 0;
        bool isPermanent = false;
        const Data::IContainer* container = nullptr; // that it is a part of
        bool containerCanHoldHeld = false;
    };

    // Set by whoever brings the transitions.
    static inline std::function<std::vector<int>()> naturalObjIds = [] { return std::vector<int>(); };
    static inline std::function<bool(int)> IsDummyID = [](int) { return false; };

    void AddTransitions(std::span<const TransitionDefinition> transitions);
    void Clear();
    const Transitions& AllTransitions() const { return ownTransitions; }

    Transition GetTransFromSource(int actor, int target) const;
    Transition GetTransFromProduct(int newActor, int newTarget) const;
    bool isMovingObject(int objectId) const;
    bool UseOnBareGroundExist(int holdingId) const;

    Transitions GetHintables(int objectId, bool source) const;
    int GetObjectDepth(int objectId); // how many steps it takes to make it from what nature gives

    bool HasDefaultAction(int actor, int target) const;
    static DefaultAction getDefaultAction(const TransitionDefinition& transition);
    DefaultAction getDefaultAction(const OlderObject* heldObject, const OlderObject& mapObject) const;
    static DefaultAction getDefaultAction(const IObject* heldObject, const IObject& mapObject);

private:
    using Index = std::map<int, Transitions>;
    static const Transitions& Find(const Index& index, int id);
    void MeasureDepths();

    Transitions ownTransitions;
    Index bySource, byProduct;
    std::optional<std::map<int, int>> objDepthMap;
};
