/*
 * Finds what lies under the pointer by drawing a small picture of that spot, in which the pixels
 * carry the numbers of the candidates. A pick aims the camera, starts the candidates, draws, reads
 * one number back and tells it to all of them; IsSelectionCandidate hands out the numbers, and
 * `result` takes the answer. `filter`, `found` and `started` hold only during one pick. Selecting
 * is a pick whose outcome is kept and announced.
 */
#include "client/interaction/selection/SelectionController.h"

#include "client/interaction/selection/TileSelectionProxy.h"
#include "client/map/Tile.h"
#include "client/map/view/WorldViewer.h"
#include "client/objects/registry/ObjectManager.h"
#include "engine/draw/DrawingOrder.h"
#include "engine/draw/Screen.h"

using engine::Vector2;
using engine::Vector3;

// The picture is 10 by 10 pixels and covers 20 by 20 of the screen, so a thing a few pixels beside
// the pointer is still hit.
static constexpr int selectRadius = 5; // in pixels of the picture
static constexpr float pixel = 2;      // of the picture, in pixels of the screen

void SelectionController::Describe(engine::Fields& fields) { fields(NAMED(tileProxy)); }

void SelectionController::OnCreate()
{
    camera = Get<engine::Camera>();
    camera->enabled(false);          // draws only when asked
    if (engine::Graphics::context()) // else nobody looks, and nothing can be pointed at
        camera->target =
            std::make_shared<engine::RenderTarget>(2 * selectRadius, 2 * selectRadius, engine::TextureFormat::Id);
    Listen(ObjectManager::Current().objectCreatedEvent, &SelectionController::OnObjectCreated);
    Listen(Game::InstanceManager::Current().objectRemovedEvent, &SelectionController::OnObjectRemoved);
    if (tileProxy)
        AddSelectableObject(*engine::Copy(*tileProxy).Get<TileSelectionProxy>());
}

// --- What can be selected

void SelectionController::OnObjectCreated(InstancedObject& view)
{
    if (auto* selectable = view.As<ISelectableObject>())
        AddSelectableObject(*selectable);
}

void SelectionController::OnObjectRemoved(uint64_t id)
{
    if (auto* selectable = Game::InstanceManager::Current().Find<ISelectableObject>(id))
        RemoveSelectableObject(*selectable);
}

void SelectionController::AddSelectableObject(ISelectableObject& obj)
{
    // The key has to be the instanceNumber of the thing's scene object, as OwnerOf looks for the
    // owner of a renderer by that number.
    if (!selectableObjects.emplace(obj.selectableId(), &obj).second)
        throw std::logic_error("there are two things to select with the same id");
    if (obj.tile())
        ground = &obj;
}

void SelectionController::RemoveSelectableObject(ISelectableObject& obj)
{
    if (ownSelected.get() == &obj)
        ClearSelected();
    selectableObjects.erase(obj.selectableId());
    if (ground == &obj)
        ground = nullptr;
}

// --- What is selected

void SelectionController::ClearSelected()
{
    // Unlike the setter below, this doesn't call selected(false) on the thing, which is just being
    // removed.
    ownSelected = nullptr;
    selectionChanged(nullptr);
}

void SelectionController::selected(const SelectionTarget& value)
{
    if (!(value == ownSelected))
    {
        if (ownSelected)
            ownSelected->selected(false);
        ownSelected = value;
        if (ownSelected)
            ownSelected->selected(true);
    }
    // Fires even if the same thing is selected again; SelectionContext then measures the distance
    // afresh.
    selectionChanged(ownSelected.get());
}

void SelectionController::seeThrough(ESeeThroughMode value)
{
    // The new mode is stored before the event, so a listener that asks for it gets the new one.
    if (std::exchange(seeThroughMode, value) != value)
        seeThroughChangedEvent(value);
}

// --- Looking

SelectionTarget SelectionController::select(const ISelectionFilter& wanted)
{
    selected(pick(wanted));
    return ownSelected;
}

SelectionTarget SelectionController::pick(const ISelectionFilter& wanted)
{
    if (!camera->target)
        return nullptr;
    filter = &wanted;
    found = nullptr;
    AimCamera();
    StartCandidates();
    camera->Draw();
    int id = ReadId();
    for (auto& [z, number, candidate] : started)
        candidate->SelectionStops(id, *this);
    started.clear();
    filter = nullptr;
    return std::exchange(found, nullptr);
}

// Sees what the player sees, but only the square around the pointer.
void SelectionController::AimCamera()
{
    if (auto* viewer = WorldViewer::CurrentOrNone())
    {
        const engine::Camera& eye = *viewer->camera();
        camera->fieldOfView = eye.fieldOfView;
        // The picture is square and the player's view need not be; with another aspect the section
        // would show a different spot.
        camera->fixedAspect = eye.aspect();
        camera->nearPlane = eye.nearPlane;
        camera->farPlane = eye.farPlane;
    }
    Vector2 screen = engine::Screen::size();
    // Rounds down to whole pixels of the picture: a pointer at x = 101 gives 100, and the section
    // goes from 90 to 110.
    Vector2 point = glm::floor(glm::clamp(pointer, Vector2(0), screen - 1.0f) / pixel) * pixel;
    Vector2 reach(pixel * selectRadius);
    camera->section = {(point - reach) / screen, (point + reach) / screen};
}

// Only what is drawn there takes part, not the hundreds of other things in view.
void SelectionController::StartCandidates()
{
    candidateCount = groundId = 0;
    engine::DrawingOrder& order = engine::DrawingOrder::Current();
    order.Update();
    const engine::Frustum frustum(camera->toClip());
    for (const engine::Renderer* renderer : order.renderers())
        if (frustum.Overlaps(renderer->bounds()))
            if (ISelectableObject* owner = OwnerOf(*renderer))
                started.emplace_back(owner->position().z, owner->selectableId(), owner);
    // The ground takes part without the test against the frustum.
    if (ground)
        started.emplace_back(ground->position().z, ground->selectableId(), ground);
    // This order decides who wins: numbers are given out along it, by z and then by id, and ReadId
    // prefers the lowest. It also brings together the entries of a thing with several renderers,
    // which `unique` needs to leave just one.
    std::ranges::sort(started);
    started.erase(std::unique(started.begin(), started.end()), started.end());
    for (auto& [z, id, candidate] : started)
        candidate->SelectionStarts(*this);
}

ISelectableObject* SelectionController::OwnerOf(const engine::Renderer& renderer) const
{
    for (const engine::SceneObject* above = &renderer.object(); above; above = above->parent())
        if (auto found = selectableObjects.find(above->instanceNumber()); found != selectableObjects.end())
            return found->second;
    return nullptr;
}

bool SelectionController::IsSelectionCandidate(ISelectableObject& obj, int& id)
{
    // Numbers begin at 1 in each pick; 0 stands for no candidate, and ReadId skips it.
    id = filter && filter->IsValidCandidate(obj) ? ++candidateCount : 0;
    if (id != 0 && obj.tile())
        groundId = id;
    return id != 0;
}

int SelectionController::ReadId() const
{
    int chosen = 0;
    bool ground = false;
    // The ground counts only where nothing else is seen, whatever its number. With the ground as
    // 1, the pixels 0, 1, 5 and 4 give 4; 0 and 1 alone give 1.
    for (uint32_t seen : engine::DrawInto(*camera->target).ReadIds({0, 0, 2 * selectRadius, 2 * selectRadius}))
        if (int(seen) == groundId)
            ground = true;
        else if (seen != 0 && (chosen == 0 || int(seen) < chosen))
            chosen = int(seen);
    return chosen != 0 || !ground ? chosen : groundId;
}

void SelectionController::result(ISelectableObject* value)
{
    // One object stands for all of the ground, so the answer is a Tile of its own, made from the
    // position at this moment.
    if (value && value->tile())
        found = SelectionTarget(std::make_shared<Tile>(value->gridPosition()));
    else
        found = value ? SelectionTarget(*value) : SelectionTarget();
}
