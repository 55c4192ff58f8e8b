/*
 * Puts things into the two places of a heat station, takes them out again and answers questions
 * about them as a container. What a place holds is read from its first scene child each time, so
 * there is no second record to keep in step. Place does both the filling and the emptying, and a
 * reset empties the station and recycles what was in it.
 */
#include "client/objects/things/HeatStationController.h"

#include "client/objects/Placing.h"
#include "client/objects/registry/ObjectManager.h"

using Data::IContainable;

void HeatStationController::Describe(engine::Fields& fields)
{
    fields("heatSource", heatSourceRoot);
    fields("contents", contentsRoot);
}

IContainable* HeatStationController::FirstChild(const engine::Ref<engine::SceneObject>& place)
{
    return place && !place->children().empty() ? place->children().front()->Get<IContainable>() : nullptr;
}

void HeatStationController::Place(const engine::Ref<engine::SceneObject>& place, IObject* obj)
{
    // What already stands there is left alone; null goes on and empties the place.
    if (!place || (obj && !place->children().empty() && place->children().front().get() == obj->gameObject()))
        return;
    DetachChildren(*place);
    auto* view = dynamic_cast<InstancedObject*>(obj);
    // A null obj ends here, after the detaching, with the place empty.
    if (!view)
        return;
    AttachTo(view->object(), *place);
    view->visualisationMode(VisualisationMode::FLATCONTAINER);
    view->SetSortingOverride(0, sorting());
    view->parent(this);
}

Data::ContentType HeatStationController::CurrentContentType() const
{
    IContainable* first = FirstItem(false);
    return first ? first->contentType() : ContentType::Empty;
}

bool HeatStationController::CanTransferTo(const IContainer& target) const
{
    IContainable* poured = contents();
    if (!poured || !CurrentContentIsVolume() || !target.SupportsContentType(CurrentContentType()) || target.full() ||
        !target.SupportsContentObject(*poured))
        return false;
    auto* there = dynamic_cast<IObject*>(target.FirstItem(false));
    // Unlike contents are not mixed: a target that holds something must hold the same by full
    // name.
    return target.empty() || (there && there->fullName() == dynamic_cast<IObject*>(poured)->fullName());
}

std::vector<IContainable*> HeatStationController::items() const
{
    std::vector<IContainable*> items{contents(), heatSource()};
    std::erase(items, nullptr);
    return items;
}

void HeatStationController::Clear()
{
    SetContents(nullptr);
    SetHeatSource(nullptr);
}

void HeatStationController::OnRemoveChild(InstancedObject& child)
{
    auto* thing = dynamic_cast<IContainable*>(&child);
    // A child that is no IContainable gives null, and so does an empty place; without the check
    // the two would match.
    if (thing && thing == heatSource())
        SetHeatSource(nullptr);
    else if (thing && thing == contents())
        SetContents(nullptr);
}

void HeatStationController::OnResetInstance()
{
    Selectable::OnResetInstance();
    // The list is made before Clear, after which items() would find nothing, and recycled once the
    // things have left their places.
    std::vector<IContainable*> things = items();
    Clear();
    for (IContainable* thing : things)
        ObjectManager::Recycle(*dynamic_cast<InstancedObject*>(thing));
}
