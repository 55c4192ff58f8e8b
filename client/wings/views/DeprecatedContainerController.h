#pragma once

#include "client/wings/views/ContainerSlotController.h"

// Shows views in a row of slots, which is always filled from the front.
class DeprecatedContainerController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields("slot", slots); }

    int containCount() const { return count; }
    bool empty() const { return count == 0; }
    bool full() const { return count == int(slots.size()); }

    bool PushBack(DeprecatedObjectController& view); // false when it is full
    DeprecatedObjectController* PopBack();
    DeprecatedObjectController* PopFront(); // the others move up
    void Clear();

private:
    std::vector<engine::Ref<ContainerSlotController>> slots;
    int count = 0;
};
