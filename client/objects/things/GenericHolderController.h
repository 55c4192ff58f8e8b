/*
 * Whether something is held is read from the scene each time and not stored, so picking,
 * containing and weighing follow the children of the content place.
 */
#pragma once

#include "client/contracts/IHolderView.h"
#include "client/core/definitions/GenericHolder.h"
#include "client/objects/Containable.h"
#include "client/objects/Selectable.h"

// The view of something that carries one other thing: tongs, a stretcher.
class GenericHolderController : public Selectable<Containable<InstancedDataObject<Data::GenericHolder>>>,
                                public virtual IHolderView
{
public:
    void OnCreate() override;

    bool empty() const { return !contentHolder || contentHolder->children().empty(); }
    IObject* HeldItem() const override;
    // None leaves what is there: its own update moves it.
    void SetHeldItem(IObject* content);
    bool CanHold(const IObject* content) const { return content && dataObject().canHold(*content); }
    // Only a full holder blocks, and only for what it can't hold. Since nothing at all can't be
    // held either, a full one blocks for null too.
    bool BlockPick(const IObject* content) const { return !CanHold(content) && !empty(); }

    // A holder with something in it can't be put into a container.
    bool containable() const override { return empty() && Selectable::containable(); }
    int weight() const override;
    int volume() const override;

protected:
    void OnResetInstance() override;

private:
    // None when empty, or when the held thing is not containable.
    const Data::IContainable* HeldThing() const { return dynamic_cast<const Data::IContainable*>(HeldItem()); }

    engine::Ref<engine::SceneObject> contentHolder;
};
