#pragma once

#include "client/objects/changes/ChangeStream.h"
#include "client/puppet/DeprecatedObjectController.h"

// A numbered object that carries a view, eats, and changes by messages.
class ControlledObjectController : public ChangeStream<ControlledObjectController>
{
public:
    int Id = 0, FoodCapacity = 0, Satiety = 0;
    std::string Name;
    std::vector<int> abilities; // what it can be told to do, see PetCommandsUIController

    engine::Event<const std::string&> nameChanged;
    engine::Event<const std::vector<int>&> abilitiesChanged;
    engine::Event<int, int> satietyChanged; // of how much

    void OnCreate() override { view = Get<DeprecatedObjectController>(); }
    DeprecatedObjectController* Object() const { return view.get(); }
    void Object(DeprecatedObjectController* value); // in place of the one before, at its speed

private:
    engine::Ref<DeprecatedObjectController> view;
};

// Makes and finds them by their numbers.
class ControlledObjectManager : public engine::Component
{
public:
    // The display id is that of a person, see PersonLook.
    ControlledObjectController& CreateControlledObject(int instanceId, int displayId, const std::string& name);
    void ReplacePrefab(ControlledObjectController& target, int displayId);
    void DestroyControlledObject(int instanceId);
    ControlledObjectController* FindByInstanceId(int instanceId) const;

private:
    std::map<int, engine::Ref<ControlledObjectController>> controlled;
};

struct ObjectDeserializationException : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

// A change that comes as text: a word that names its kind, then lines of words.
class ObjectChange : public FrameChange<ControlledObjectController>
{
public:
    virtual void ParseData(const std::vector<std::string>& lines) = 0; // throws std::logic_error for what it misses

    template <typename Change>
    static std::unique_ptr<Change> Deserialize(const std::string& message)
    {
        auto change = std::make_unique<Change>();
        std::vector<std::string> lines = SplitMessage(message);
        try
        {
            change->ParseData(lines);
        }
        catch (const std::out_of_range&)
        {
            throw ObjectDeserializationException("Missing data, " + message);
        }
        catch (const std::invalid_argument&)
        {
            throw ObjectDeserializationException("Malformed message, " + message);
        }
        return change;
    }
    static std::vector<std::string> SplitMessage(const std::string& message); // its lines, without the first word
    static std::vector<std::string> Tokenize(std::string_view line);
};
