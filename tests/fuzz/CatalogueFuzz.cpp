// A damaged catalogue of objects or actions is refused, or answers every question without harm. The input says how
// to damage the packaged ones: each three bytes are a place and a new value.

#include "client/core/actions/ActionManager.h"
#include "client/core/definitions/DataObjectManager.h"
#include "client/core/text/StringManager.h"
#include "client/core/wire/ObjectDefinitionsSerializer.h"
#include "client/protocol/serialization/ActionDefinitionsSerializer.h"
#include "engine/base/Log.h"
#include "engine/scene/Runtime.h"
#include "engine/store/File.h"
#include "schema/Message.h"
#include "schema/Messages.h"
#include "tools/world/PlainObject.h"

using namespace Protocol::Serialization;

// Gives null if the damaged bytes are refused. A missing file throws instead, outside the try
// below, and so ends the run.
static std::shared_ptr<const zell::ServerMsg> Damaged(const char* file, std::span<const uint8_t> damage)
{
    std::string bytes = engine::ReadFile(fmt::format("{}/content/Flatbuffer/{}", BUILT_CONTENT, file)).value();
    // Two bytes make the place, high byte first: 1, 2, 255 writes 255 at place 258, wrapped to the
    // size of the file. One or two bytes left at the end are ignored.
    for (size_t i = 0; i + 2 < damage.size(); i += 3)
        bytes[(damage[i] << 8 | damage[i + 1]) % bytes.size()] = char(damage[i + 2]);
    return schema::OpenServerMessage({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
}

struct Player : IKnowledge
{
    // A fixed rule, so an input behaves the same on every run while both answers occur: 6 is
    // unknown, 7 is known.
    bool HasKnowledgeOf(uint32_t id) const override { return id % 3 != 0; }
};

// Asks about every object and drops the answers; what counts is that each call returns or throws
// std::out_of_range, the one exception that the caller catches.
static void Play(const DataObjectManager& catalogue, const Game::ActionsContainer& container)
{
    Player player;
    Game::ActionManager actions(container, player);
    auto hand = PlainObject::Make("nothing");
    for (const Data::DataObject* object : catalogue.allObjects())
    {
        object->getDescription("");
        uint32_t id = Data::StringManager::StringId(object->fullname());
        if (id)
            actions.GetResourcesToShow(id);
        actions.GetTools(id);
        actions.GetProductsMadeToShow(id);
        actions.GetStorageOptions(id);
        // Built from a clone, so the catalogue's own object is not handed over.
        auto target = PlainObject::Make(object->Clone());
        actions.GetCreateActions(target.get(), hand.get(), target.get());
        actions.GetPickAction(hand.get(), target.get(), target.get());
    }
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    engine::LogCapture log;
    engine::Runtime runtime;
    std::span damage(data, size);
    // The first half of the input damages the objects, the rest the actions. Of 10 bytes each gets
    // 5, which is one change; an empty input leaves both as packaged.
    auto objects = Damaged("objectDefintions.bin", damage.first(size / 2));
    auto actions = Damaged("actionDefinitions.bin", damage.subspan(size / 2));
    // Null also when the damage has turned the message into another kind. The pointers lead into
    // objects and actions, which must stay alive until Play is done.
    auto* objectDefinitions = objects ? objects->msg_as_zell_objdef_ObjectDefinitions() : nullptr;
    auto* actionDefinitions = actions ? actions->msg_as_zell_action_ActionDefinitions() : nullptr;
    if (objectDefinitions && actionDefinitions)
        try
        {
            auto& catalogue = engine::NewObject("catalogue").Add<DataObjectManager>();
            catalogue.Initialize(ObjectDefinitionsSerializer::Deserialize(*objectDefinitions));
            Play(catalogue, ActionDefinitionsSerializer::Deserialize(*actionDefinitions));
        }
        catch (const std::out_of_range&) // an age or a skill that there is not costs the whole message
        {
        }
    // The strings are shared by the whole process, which runs one input after another; left in
    // place, they would make a result depend on earlier inputs.
    Data::StringManager::Purge();
    return 0;
}
