#pragma once

#include "engine/pool/Pool.h"
#include "engine/scene/SceneObject.h"

namespace engine
{

class ObjectPool;

// Sits on each instance that a pool has made and knows whether it is in its pool.
class PooledObject : public Component
{
public:
    bool inPool() const { return m_inPool; }
    void inPool(bool value);          // on the way in it resets everything
    std::weak_ptr<ObjectPool> source; // gone when the pool was closed

    // Resets each resettable part of the tree, then calls PostReset on each, so that in the second round a part can
    // rely on all others. What is nested in the tree and has a pool of its own is reset again: that must do no harm.
    static void ResetTree(const SceneObject& root);

private:
    bool m_inPool = false;
};

} // namespace engine
