/*
 * Makes the first PreUpdateManager that is created the one singleton() returns.
 */
#include "client/objects/pool/PreUpdateManager.h"

static engine::Ref<PreUpdateManager> current;

PreUpdateManager* PreUpdateManager::singleton() { return current.get(); }

void PreUpdateManager::OnCreate()
{
    if (!current)
        current = this;
}
