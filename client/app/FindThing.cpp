/*
 * Finds a point on the screen where a click would reach a named object. FindThing gathers the
 * matching objects, PlacesOf offers up to nine points on each, and IsHitAt tries these with the
 * same selection that the player's pointer uses. The points are sorted first, so the costly
 * picking stops at the one nearest to the middle that works.
 */
#include "client/app/FindThing.h"

#include "client/interaction/GameInputEventHandler.h"
#include "client/map/view/WorldViewer.h"
#include "client/objects/InstancedObject.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/services/GameSession.h"
#include "client/services/IClientCmdHandler.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Runtime.h"
#include "engine/ui/Ui.h"

using namespace engine;

// Its middle, and points around that for when something stands before it.
static std::vector<Vector2> PlacesOf(const InstancedObject& thing)
{
    Box seen;
    thing.object().ForEach<Renderer>(Inactive::Leave, [&](Renderer& part) { seen.Include(part.Place()); });
    std::vector<Vector2> places;
    if (!seen.empty())
        for (Vector2 part : {Vector2(0, 0), Vector2(0, 1), Vector2(0, -1), Vector2(-1, 0), Vector2(1, 0),
                 Vector2(-1, -1), Vector2(1, -1), Vector2(-1, 1), Vector2(1, 1)})
        {
            // Steps 0.4 of the whole size away from the centre, which stays inside the box: with a
            // width of 2 the side points lie 0.8 from the middle and the edge at 1. Depth is left
            // as it is.
            const Vector3 way = Vector3(part, 0) * (seen.max - seen.min) * 0.4f;
            const Vector3 point = WorldViewer::Current().camera()->WorldToScreen(seen.center() + way);
            const Vector2 place(point);
            // A point behind the camera also gets screen coordinates, hence the test of z. The
            // comparison with the clamped place holds only for points on the screen.
            if (point.z > 0 && place == glm::clamp(place, Vector2(0), Vector2(Screen::size())))
                places.push_back(place);
        }
    return places;
}

// Whether a click there would mean this thing, and not one before it.
static bool IsHitAt(Vector2 place, const InstancedObject& thing)
{
    auto* input = Runtime::Current().Find<GameInputEventHandler>();
    // An element of the interface at this place would take the click.
    if (!input || !input->selection().device() || Ui::Current().ElementAt(place))
        return false;
    SelectionContext& selection = input->selection();
    const Vector2 pointer = selection.pointerPosition();
    selection.pointerPosition(place);
    const SelectionTarget hit = selection.getObjectAtMousePosition();
    // The pointer is only borrowed for the question and goes back to where the player had it.
    selection.pointerPosition(pointer);
    return hit.object() == &thing;
}

std::optional<Vector2> FindThing(const std::string& name)
{
    auto* session = GameSession::CurrentOrNone();
    if (!WorldViewer::CurrentOrNone() || (session && session->commands && session->commands->commandPending()))
        return std::nullopt;
    const Vector2 middle = Vector2(Screen::size()) * 0.5f;
    const HumanoidController* self = Game::PlayerManager::Self();
    std::vector<std::pair<Vector2, const InstancedObject*>> found;
    Runtime::Current().sceneRoot().ForEach<InstancedObject>(Inactive::Leave,
        [&](InstancedObject& thing)
        {
            auto isMeant = [&]
            { return name == "self" ? &thing == self : thing.name() == name || thing.fullName() == name; };
            if (thing.instanceId() != 0 && !thing.parent() && isMeant()) // the others may have no name
                for (Vector2 place : PlacesOf(thing))
                    found.emplace_back(place, &thing);
        });
    std::ranges::sort(found, {}, [&](const auto& candidate) { return glm::distance(candidate.first, middle); });
    for (auto [place, thing] : found)
        if (IsHitAt(place, *thing))
            return place;
    return std::nullopt;
}
