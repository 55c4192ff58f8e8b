/*
 * Answers the questions of the game's object interfaces from a definition that the object owns.
 * What depends on a scene gets a fixed answer: no chunk, no scene object, position zero. The one
 * link to other objects is the parent, a borrowed pointer that a container sets when it takes the
 * thing in. Make is the way in, since it chooses a derived class where the definition needs
 * counts, a volume or contents.
 */
#pragma once

#include "client/contracts/ICountable.h"
#include "client/contracts/IFluidView.h"
#include "client/contracts/IObject.h"
#include "client/core/definitions/DataObject.h"
#include "client/core/definitions/IContainable.h"
#include "client/core/definitions/IContainer.h"

// An object of the world that nobody sees: what its definition says, and where it is. Tools and tests put the same
// questions to it as the game does to its views.
class PlainObject : public engine::Living, public virtual IObject, public virtual Data::IContainable
{
public:
    // By full name; a stack is "stick*3", a container with something in it "shell:water". Throws std::invalid_argument
    // for a name that there isn't.
    static std::unique_ptr<PlainObject> Make(std::string_view name);
    // Takes over the definition as it is and sets neither count nor volume. It must not be null,
    // since the answers below go through it unchecked.
    static std::unique_ptr<PlainObject> Make(std::unique_ptr<Data::DataObject> data);

    explicit PlainObject(std::unique_ptr<Data::DataObject> data) : data(std::move(data)) {}
    // The pointer is const, so derived classes can keep references into the definition. The
    // definition itself can still change, as SetState does, which is why objects must not share
    // one with the catalogue.
    const std::unique_ptr<Data::DataObject> data;

    const std::string& name() const override { return data->name(); }
    const std::string& layer() const override { return data->layer(); }
    const std::string& fullName() const override { return data->fullname(); }
    const std::string& showStateName() const override { return data->showStateName(); }
    // The full name stands in for a translated one, so no texts have to be loaded.
    std::string displayName() const override { return data->fullname(); }
    TechLevel techLevel() const override { return data->techLevel(); }
    bool HasNameOrCategory(std::string_view name) const override { return data->HasNameOrCategory(name); }
    std::string state() const override { return data->GetState(); }
    void SetState(const std::string& state) override { data->SetState(state); }

    bool containable() const override { return data->containable(); }
    int weight() const override { return data->weight(); }
    int volume() const override { return data->volume(); }
    // Null both when the thing lies in nothing and when its parent is an object that isn't a
    // container.
    Data::IContainer* container() const override { return dynamic_cast<Data::IContainer*>(inside); }
    Data::ContentType contentType() const override { return data->contentType(); }
    const std::vector<std::string>& allowedContainers() const override { return data->allowed_containers(); }

    IObject* parent() const override { return inside; }
    void parent(IObject* value) override { inside = value; }
    // The same for each of these objects, so they can't be told apart or looked up by it.
    uint64_t instanceId() const override { return 0; }
    Map::IChunk<IObject>* mapChunk() const override { return nullptr; }
    void mapChunk(Map::IChunk<IObject>*) override {}
    engine::Vector3 position() const override { return {}; }
    TilePosition gridPosition() const override { return {}; }
    // The tile is dropped: gridPosition() still gives zero afterwards. The other empty setters
    // here work the same way.
    void gridPosition(TilePosition) override {}
    engine::SceneObject* gameObject() const override { return nullptr; }
    VisualisationMode visualisationMode() const override { return {}; }
    void visualisationMode(VisualisationMode) override {}
    void RefreshSortingControllers() override {}
    float materializeETA() const override { return 0; }
    float materializeDuration() const override { return 0; }

    bool holdable() const override;
    bool holdableBySelfPlayer() const override { return holdable(); }
    Grip grip() const override { return Grip::OneHanded; }
    bool holdLevel() const override { return false; }

private:
    // Borrowed, and null while the thing lies in nothing. Whoever sets it must clear it or outlive
    // this object.
    IObject* inside = nullptr;
};
