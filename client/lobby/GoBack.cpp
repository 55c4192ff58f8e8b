/*
 * Offers the key to the open parts one by one, the topmost first, until one of them takes it.
 * While the lobby waits for an action, the key does nothing.
 */
#include "client/lobby/GoBack.h"

#include "client/contracts/IWayBack.h"
#include "client/core/tools/AppUtils.h"
#include "client/lobby/ILobby.h"
#include "engine/scene/Runtime.h"

void GoBack()
{
    auto& runtime = engine::Runtime::Current();
    auto* lobby = runtime.sceneRoot().GetInChildren<ILobby>();
    if (lobby && lobby->hasBlockingAction())
        return;
    std::vector<IWayBack*> open; // the topmost last
    for (engine::SceneObject* root : {&runtime.sceneRoot(), &runtime.keptRoot()})
        root->ForEach<IWayBack>(engine::Inactive::Leave, [&](IWayBack& part) { open.push_back(&part); });
    // Stops at the first part that answers true, so one press closes one thing.
    if (std::none_of(open.rbegin(), open.rend(), [](IWayBack* part) { return part->GoBack(); }))
        AppUtils::Quit([] {});
}
