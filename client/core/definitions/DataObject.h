#pragma once

#include "client/core/definitions/ObjectData.h"
#include "engine/base/Living.h"

namespace engine
{
class SceneObject;
}

namespace Data
{

// What one object is at the moment: the state of its definition that it is in, and its own counts, durability and so
// on. Every view of an object has a copy of its own; DataObjectManager hands them out. Ask a copy through the
// capability interfaces, whatever its kind:
//     if (auto* tool = dynamic_cast<IToolData*>(&data)) ...
class DataObject
{
public:
    static constexpr std::string_view kDefault = "default"; // the short name of every default state

    std::shared_ptr<const ObjectData> ownData;
    const ObjectState* currentState = nullptr; // one of ownData's

    virtual ~DataObject() = default;

    virtual void Initialize(std::shared_ptr<const ObjectData> definition) = 0;
    virtual void Reset() = 0; // to a fresh object in the first state
    virtual std::unique_ptr<DataObject> Clone() const = 0;

    bool HasState(std::string_view state) const; // a full name, or the object's with ".default"
    // A short or a full state name. With one that the object doesn't have, nothing changes.
    void SetState(std::string_view state);
    std::string GetState() const; // the short name

    // Whether the current state has this full name, or belongs to this category at this rank ("tool$2") or above.
    bool HasNameOrCategory(std::string_view value) const;

    // The translated description with lines on what the object can do; see DescriptionUtils.
    std::string getDescription(std::string_view description) const;

    const std::string& name() const { return ownData->name; }
    const std::string& layer() const { return ownData->layer; }
    const ObjectData::States& allStates() const { return ownData->states(); }
    const std::vector<ObjectCategory>& categories() const { return currentState->categories; }
    const std::string& showStateName() const { return currentState->showState; }
    bool showSteps() const { return currentState->showSteps; }
    bool showTech() const { return currentState->showTech; }
    TechLevel techLevel() const { return currentState->techLevel; }
    const std::shared_ptr<const TechNodeDef>& techNodeDef() const { return currentState->techNodeDef; }

    virtual const std::string& fullname() const { return currentState->name; }
    virtual bool containable() const { return false; }
    virtual ContentType contentType() const { return ContentType::Item; }
    virtual int volume() const { return 0; }                                            // in hundredths
    virtual int weight() const { return 0; }                                            // in thousandths
    virtual const std::vector<std::string>& allowed_containers() const { return none; } // empty: any
    virtual const std::vector<std::string>& worn_bonus() const { return none; }         // names of blessings
    virtual const std::vector<std::string>& held_bonus() const { return none; }
    virtual const std::vector<std::string>& food_bonus() const { return none; }
    virtual bool ridable() const { return false; }
    virtual int numRidingSlots() const { return 0; }
    virtual uint32_t colorSequence() const { return 0; }

    // What shows this copy, as far as its view says so.
    engine::SceneObject* gameObject() const { return shownBy.get(); }
    void gameObject(engine::SceneObject* value);

protected:
    DataObject() = default;
    DataObject(const DataObject& other) : ownData(other.ownData), currentState(other.currentState) {}

private:
    static const std::vector<std::string> none;
    engine::Ref<engine::SceneObject> shownBy;
};

// What the kinds of objects have in common: typed access to their states, and values of their own where the state
// has any (instanceParams).
template <typename Kind, typename KindState>
class DataObjectOf : public DataObject
{
public:
    using State = KindState;

    const State& current_state() const { return static_cast<const State&>(*currentState); }
    const ObjectDataOf<Kind>& data() const { return static_cast<const ObjectDataOf<Kind>&>(*ownData); }

    void Initialize(std::shared_ptr<const ObjectData> definition) override
    {
        ownData = std::move(definition);
        Reset();
    }
    void Reset() override
    {
        currentState = ownData->states().front().get();
        TakeDefaults();
    }
    std::unique_ptr<DataObject> Clone() const override
    {
        return std::make_unique<Kind>(static_cast<const Kind&>(*this));
    }

protected:
    struct Nothing
    {
    };
    static auto OwnValues()
    {
        if constexpr (requires(State state) { state.instanceParams; })
            return decltype(State::instanceParams)();
        else
            return Nothing();
    }

    void TakeDefaults()
    {
        if constexpr (requires(State state) { state.instanceParams; })
            instanceParameters = current_state().instanceParams;
    }
    const auto& shared() const { return current_state().sharedParams; }

    decltype(OwnValues()) instanceParameters;
};

} // namespace Data
