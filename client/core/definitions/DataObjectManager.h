#pragma once

#include "client/contracts/IKnowledge.h"
#include "client/core/definitions/CategoriesByName.h"
#include "client/core/definitions/DataObject.h"
#include "engine/scene/OneInScene.h"

// The catalogue of all kinds of things in the world: one prototype an object name, of which everyone gets copies.
// Each scene that shows objects has one. Ids are those of StringManager; a full name has the state in it.
//     auto torch = DataObjectManager::Current().GetObjectDataByName("torch.lit"); // or none
class DataObjectManager : public engine::OneInScene<DataObjectManager>
{
public:
    using Category = Data::Category;
    using Copy = std::unique_ptr<Data::DataObject>;
    using Definitions = std::vector<std::shared_ptr<const Data::ObjectData>>;

    // Adds to what is there; an object that comes again is replaced.
    void Initialize(const Definitions& definitions);
    // Call this once nothing asks for categories by id any more.
    void ClearTemporaryObjectConstructionData() { ownCategoryMembers.reset(); }

    std::vector<const Data::DataObject*> allObjects() const; // the prototypes, in the order of the definitions
    const std::unordered_map<uint32_t, std::shared_ptr<Category>>* categoryMembers() const;
    const Data::CategoriesByName& CategoriesByName() const { return categoriesByName; }

    bool hasObjectData(std::string_view typeName) const; // a full name
    Copy getObjectData(std::string_view typeName) const; // an object name; warns when there is none
    Copy getObjectData(uint32_t fullnameId) const;
    Copy GetObjectDataByName(std::string_view fullName) const;
    bool checkIdType(uint32_t fullnameId, std::string_view type) const; // type: "GenericContainer", ...
    static bool isNothing(uint32_t fullNameId);

    // What a name stands for in the player's eyes: of a ranked category, the best that the player knows.
    Copy resolveResourceId(uint32_t resourceId, const IKnowledge& service) const;

    bool NeedsHolder(uint32_t heldItem) const;
    std::vector<uint32_t> GetPossibleHolders(uint32_t heldItem) const;
    bool IsContainer(uint32_t item) const; // in its default state only
    std::vector<uint32_t> GetPossibleContainers(uint32_t item, bool AcceptNotHoldableContainers) const;

    bool IsFluid(std::string_view fullName) const;
    // "1.5" of a fluid, "3" of other things. hide_1: nothing for a single one.
    std::string FormatAmount(std::string_view fullName, int amount, bool hide_1) const;

    // The states that give a blessing when worn, held or eaten, the simplest technology first.
    const std::vector<uint32_t>* FindObjectsWithBlessing(std::string_view blessing) const;

    // The state whose name and look stand for another one; false when that one stands for itself.
    bool TryMapFullNameIdToShowStateNameId(uint32_t nameId, uint32_t& mappedId) const;

private:
    const Data::DataObject* Prototype(std::string_view fullName) const;
    void Register(const std::shared_ptr<const Data::ObjectData>& definition);
    void RegisterStates(const Data::DataObject& prototype);
    void RegisterNothing();
    void SortBlessings();
    void StartTables(const Definitions& coming);

    OrderedMap<std::string, std::shared_ptr<const Data::DataObject>> objectClasses;
    std::optional<std::unordered_map<uint32_t, std::shared_ptr<Category>>> ownCategoryMembers{std::in_place};
    Data::CategoriesByName categoriesByName;
    std::unordered_map<uint32_t, uint32_t> showNameMap;
    OrderedMap<std::string, std::vector<uint32_t>> objBlessingToObjList;
    int epoch = 0; // of the ids in these tables
};

namespace Data
{

struct Utils
{
    // The state to show for this one, in the catalogue of the scene. Itself when none is.
    static uint32_t ToStateNameId(uint32_t nameId);
};

} // namespace Data
