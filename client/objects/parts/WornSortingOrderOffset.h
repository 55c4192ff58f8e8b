#pragma once

#include "client/objects/InstancedObject.h"
#include "engine/draw/SortingGroup.h"

// Keeps a part of something that is worn behind its wearer, while the rest is drawn before him: the bag of a backpack
// behind its strap. Elsewhere it is right behind the rest.
class WornSortingOrderOffset : public engine::Component
{
public:
    engine::Ref<engine::SortingGroup> master; // of the rest

    void Describe(engine::Fields& fields) override { fields(NAMED(master)); }
    void OnAfterFrame() override
    {
        constexpr int behindBody = 75;
        bool worn = object().GetInParents<InstancedObject>()->visualisationMode() == VisualisationMode::WORN;
        Get<engine::SortingGroup>()->sortingOrder(int16_t(master->sortingOrder() - (worn ? behindBody : 1)));
    }
};
