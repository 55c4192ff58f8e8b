#include "client/app/FindThing.h"

#include "client/contracts/GameSession.h"
#include "client/contracts/IClientCmdHandler.h"
#include "client/map/view/WorldViewer.h"
#include "client/objects/InstancedObject.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Runtime.h"

using namespace engine;

std::optional<Vector2> FindThing(const std::string& name)
{
    WorldViewer* viewer = WorldViewer::CurrentOrNone();
    const auto& commands = GameSession::Current().commands;
    if (!viewer || (commands && commands->commandPending()))
        return std::nullopt;
    const Vector2 screen = Screen::size(), middle = screen * 0.5f;
    std::optional<Vector2> nearest;
    Runtime::Current().sceneRoot().ForEach<InstancedObject>(Inactive::Leave,
        [&](InstancedObject& thing)
        {
            if (thing.instanceId() == 0 || thing.parent() || (thing.name() != name && thing.fullName() != name))
                return;
            Box seen;
            thing.object().ForEach<Renderer>(Inactive::Leave, [&](Renderer& part) { seen.Include(part.Place()); });
            if (seen.empty())
                return;
            Vector3 point = viewer->camera()->WorldToScreen(seen.center());
            Vector2 place(point);
            if (point.z > 0 && place == glm::clamp(place, Vector2(0), screen) &&
                (!nearest || glm::distance(place, middle) < glm::distance(*nearest, middle)))
                nearest = place;
        });
    return nearest;
}
