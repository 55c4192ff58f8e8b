/*
 * Passes the name and the source count of a place on to its data object and presents the place as
 * a single thing that can't be stacked. The name decides two things: while it is empty the place
 * counts as nameable and shows the title it has from Selectable, and afterwards it shows the name.
 */
#pragma once

#include "client/contracts/ICountable.h"
#include "client/core/definitions/TribeAccessor.h"
#include "client/core/text/CultureManager.h"
#include "client/objects/DataObjectView.h"
#include "client/objects/IGeoMarker.h"
#include "client/objects/Selectable.h"

// The view of a place of the tribe: a marker that can get a name, or a portal.
class TribeAccessorController : public Selectable<InstancedDataObject<Data::TribeAccessor>>,
                                public virtual IGeoMarker,
                                public virtual ICountable
{
public:
    bool isPortal() const override { return dataObject().isPortal(); }
    bool isNameable() const override { return GetGeoName().empty(); }
    const std::string& GetGeoName() const override { return dataObject().GetGeoName(); }
    // Does not ask isNameable; a caller who wants to keep a given name must ask first.
    void SetGeoName(std::string name) { dataObject().SetGeoName(std::move(name)); }
    std::string displayName() const override
    {
        return isNameable() ? Selectable::displayName() : CultureManager::Literal(GetGeoName());
    }

    int GetCurrStackCount() const override { return 1; }
    int GetMaxStackCount() const override { return 1; }
    bool IsStackable() const override { return false; }
    int GetCurrSourceCount() const override { return dataObject().GetCurrSourceCount(); }
    int GetMaxSourceCount() const override { return dataObject().GetMaxSourceCount(); }
    void SetCurrCount(int resourceCount, int) override
    {
        // The count is stored before the notice goes out, because the notice reads it back from
        // the data object.
        dataObject().SetCurrCount(resourceCount);
        OnNotifySubComponents();
    }

    ISelectableObject* root() override { return this; }

protected:
    void OnNotifySubComponents() override
    {
        // The stack is one whatever happens; only the source count varies.
        partStackVisibilityEvent(1);
        partSourceVisibilityEvent(GetCurrSourceCount());
    }
};
