/*
 * Keeps `count` views in the first slots without gaps. Views are taken out of their slot before
 * they are handed back or recycled.
 */
#include "client/wings/views/DeprecatedContainerController.h"

#include "client/objects/registry/ObjectManager.h"

bool DeprecatedContainerController::PushBack(DeprecatedObjectController& view)
{
    if (full())
        return false;
    slots[size_t(count++)]->SetContained(&view);
    return true;
}

DeprecatedObjectController* DeprecatedContainerController::PopBack()
{
    return empty() ? nullptr : slots[size_t(--count)]->SetContained(nullptr);
}

DeprecatedObjectController* DeprecatedContainerController::PopFront()
{
    DeprecatedObjectController* moving = nullptr;
    // With A, B and C it starts at the back: C leaves the last slot and displaces B, which
    // displaces A, and A is returned.
    for (int i = count; i-- > 0;)
        moving = slots[size_t(i)]->SetContained(moving);
    count = std::max(count - 1, 0);
    return moving;
}

void DeprecatedContainerController::Clear()
{
    while (DeprecatedObjectController* view = PopBack())
        ObjectManager::Recycle(*view);
}
