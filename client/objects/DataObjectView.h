#pragma once

#include "client/core/definitions/DataObject.h"
#include "client/core/definitions/IHoldableData.h"
#include "client/objects/InstancedObject.h"

// A view with its own copy of the object's definition, from which it answers most questions about the object. What is
// the same for all kinds of definitions stands here; InstancedDataObject adds the kind.
class DataObjectView : public InstancedObject
{
public:
    const std::string& name() const override { return data->name(); }
    const std::string& layer() const override { return data->layer(); }
    const std::string& fullName() const override { return data->fullname(); }
    const std::string& showStateName() const override { return data->showStateName(); }
    std::string displayName() const override;
    TechLevel techLevel() const override { return data->techLevel(); }
    bool HasNameOrCategory(std::string_view value) const override { return data->HasNameOrCategory(value); }
    uint32_t colorSequence() const override { return data->colorSequence(); }

    bool holdable() const override { return holding && holding->isHoldable(); }
    bool holdableBySelfPlayer() const override;
    Grip grip() const override;
    bool holdLevel() const override { return false; }

    float materializeETA() const override { return float(materializeEnd); }
    float materializeDuration() const override;
    void StartTeleportAnimation(TeleportPhase phase, bool animate) override;

protected:
    std::string OnState() const override { return data->GetState(); }
    bool OnState(const std::string& newState) override;
    void OnData(std::unique_ptr<Data::DataObject> value) override;
    void OnResetInstance() override;
    void FadeWith(const InstancedObject& holder) override;

    std::unique_ptr<Data::DataObject> data;
    double materializeEnd = 0;        // seconds on the game's clock
    std::optional<bool> materialized; // none: not shown yet

private:
    const IHoldableData* holding = nullptr; // the data, when it is of a kind that can be held
    double teleportingEnd = 0;
};

// The view of an object whose definition is of the kind T.
template <typename T>
class InstancedDataObject : public DataObjectView
{
public:
    T& dataObject() const { return static_cast<T&>(*data); }

protected:
    void OnData(std::unique_ptr<Data::DataObject> value) override
    {
        if (!dynamic_cast<T*>(value.get()))
            throw std::invalid_argument(fmt::format("{} needs data of type {}", object().name, T::kindName));
        DataObjectView::OnData(std::move(value));
    }
};
