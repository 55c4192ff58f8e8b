#pragma once

#include "client/core/legacy/TransitionManager.h"
#include "client/wings/transitions/ObjectFactoryInfo.h"

// Objects of the older model, in which they are numbers, and what they turn into. One with some uses left has a number
// of its own and reads as the object that it is.
class OlderModel : public engine::OneInScene<OlderModel>
{
public:
    using Transitions = TransitionManager::Transitions;

    void Describe(engine::Fields& fields) override
    {
        fields("thing", things);
        fields("way", ways);
    }
    void OnCreate() override;
    void OnDestroy() override;

    std::string NameOf(int id) const; // the full name of the thing that shows it today; empty for none
    bool isNatural(int id) const;     // nobody has to make it

    // What it can be used for, or how it is made, each way once.
    Transitions FindWays(int objectId, bool ingredient) const;

private:
    struct Thing
    {
        int id = 0, foodValue = 0;
        std::string name;
        void Describe(engine::Fields& fields) { fields(NAMED(id, name, foodValue)); }
    };
    struct Way
    {
        int actor = 0, target = 0, newActor = 0, newTarget = 0;
        bool lastUse = false;
        void Describe(engine::Fields& fields) { fields(NAMED(actor, target, newActor, newTarget, lastUse)); }
    };
    const Thing* Find(int id) const;
    bool LeadsTo(const TransitionDefinition& way, int product) const;

    ObjectFactoryInfo objectIds;
    std::vector<Thing> things;
    std::vector<Way> ways;
};
