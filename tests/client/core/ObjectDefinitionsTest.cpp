/*
 * Checks the catalogue of object definitions and the data objects it hands out. A small set of
 * definitions is packed by the Python tool, read as a server message, deserialized and given to
 * DataObjectManager::Initialize. The set is made once and shared by the tests, while each test has
 * its own runtime and catalogue. Names are turned into numbers by the global StringManager, which
 * is emptied after each test. Paths are relative, so the tests must run from the root of the
 * project.
 */
#include "client/core/definitions/DataObjectManager.h"
#include "client/core/definitions/Kinds.h"
#include "client/core/text/StringManager.h"
#include "client/core/text/Terms.h"
#include "client/core/wire/ObjectDefinitionsSerializer.h"
#include "engine/base/Log.h"
#include "engine/scene/Runtime.h"
#include "engine/store/DataFolder.h"
#include "engine/store/File.h"
#include "schema/Message.h"
#include "schema/Messages.h"

#include <gmock/gmock.h>

using Data::StringManager;
using testing::ElementsAre;
using testing::IsEmpty;

// Those in the folder beside this file, packed like the real ones.
static const DataObjectManager::Definitions& Definitions()
{
    // Packing starts a process, so it is done once, at the first use. The data folder and the
    // bytes last only until the lambda returns; what stays is the deserialized result.
    static const auto definitions = []
    {
        engine::TemporaryDataFolder temporary;
        std::filesystem::path folder = engine::DataFolder();
        std::string pack = "python3 tools/definitions/pack.py tests/client/core/definitions " + folder.string();
        EXPECT_EQ(std::system(pack.c_str()), 0);
        std::string bytes = engine::ReadFile(folder / "Flatbuffer/objectDefintions.bin").value_or("");
        auto message = schema::OpenServerMessage({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
        return Protocol::Serialization::ObjectDefinitionsSerializer::Deserialize(
            *message->msg_as_zell_objdef_ObjectDefinitions());
    }();
    return definitions;
}

struct ObjectDefinitions : testing::Test
{
    ObjectDefinitions() { catalogue.Initialize(Definitions()); }
    ~ObjectDefinitions() override { StringManager::Purge(); }

    // Null if the object is of another kind than the one asked for. Each call gives an object of
    // its own, so a test may change it.
    template <typename Kind = Data::DataObject>
    std::unique_ptr<Kind> Get(std::string_view name)
    {
        return std::unique_ptr<Kind>(dynamic_cast<Kind*>(catalogue.GetObjectDataByName(name).release()));
    }
    static uint32_t Id(std::string_view name) { return StringManager::StringId(name); }
    static std::vector<std::string> Names(const std::vector<uint32_t>& ids)
    {
        std::vector<std::string> names;
        for (uint32_t id : ids)
            names.push_back(StringManager::GetString(id));
        return names;
    }

    engine::Runtime runtime;
    DataObjectManager& catalogue = engine::NewObject("catalogue").Add<DataObjectManager>();
};

TEST_F(ObjectDefinitions, EveryKindIsThere)
{
    ASSERT_EQ(catalogue.allObjects().size(), 20u); // with "nothing"
    std::set<std::string_view> kinds;
    for (auto* object : catalogue.allObjects())
        kinds.insert(object->ownData->kind());
    EXPECT_EQ(kinds.size(), 10u);
    EXPECT_TRUE(Get<Data::Humanoid>("adult")->isMale());
    EXPECT_TRUE(Get<Data::TribeAccessor>("portal")->isPortal());
    EXPECT_EQ(Get<Data::TribeAccessor>("portal")->GetCurrSourceCount(), 2);
    EXPECT_EQ(Get<Data::Animal>("horse")->maxNumRidingSlots(), 2);
    EXPECT_EQ(Get("gate")->contentType(), Data::ContentType::Empty);
    EXPECT_TRUE(catalogue.checkIdType(Id("fire.out"), "GenericHeatStation"));
}

TEST_F(ObjectDefinitions, TagsAreSplitAtTheLastSign)
{
    using Data::ParseUtils;
    using Pair = std::pair<std::string_view, int>;
    // The last $ splits only if text stands on both sides: "a$b$2" gives "a$b" and 2, while "$3"
    // and "tool$" stay whole. Rank -1 means that there is none, also for "tool$x", whose ending is
    // dropped. The first entry spells out its type so that the rest can be bare braces.
    for (auto [text, pair] : {std::pair("tool$3", Pair("tool", 3)), {"tool$x", {"tool", -1}}, {"tool", {"tool", -1}},
             {"tool$", {"tool$", -1}}, {"$3", {"$3", -1}}, {"a$b$2", {"a$b", 2}}, {"tool$-2", {"tool", -2}}})
        EXPECT_EQ(ParseUtils::GetNameAndRank(text), pair) << text;
}

TEST_F(ObjectDefinitions, NamesAndCategoriesAreTold)
{
    auto axe = Get("axe"), torch = Get("torch.lit");
    EXPECT_TRUE(axe->HasNameOrCategory("tool"));
    // A tag asks for at least that rank: 5 still fits the axe, 6 is too much.
    EXPECT_TRUE(axe->HasNameOrCategory("tool$5"));
    EXPECT_FALSE(axe->HasNameOrCategory("tool$6"));
    EXPECT_FALSE(axe->HasNameOrCategory(""));
    EXPECT_FALSE(Get("torch")->HasNameOrCategory("tool$3")); // only the first tag counts
    // This torch is "torch.lit", and the name without its state does not count.
    EXPECT_FALSE(torch->HasNameOrCategory("torch"));

    EXPECT_THAT(torch->categories(), IsEmpty()); // its "+" has gone
    EXPECT_EQ(Get("torch")->categories().size(), 3u);
}

TEST_F(ObjectDefinitions, StatesAreSwitchedByShortOrFullName)
{
    auto torch = Get("torch");
    // The steps act on one torch, so each begins in the state that the one before left. "torch"
    // names no state and "wet" is unknown, and both leave "lit" as it was.
    std::vector<std::pair<const char*, const char*>> steps{
        {"lit", "lit"}, {"torch", "lit"}, {"wet", "lit"}, {"default", "default"}, {"torch.burnt", "burnt"}};
    for (auto [state, then] : steps)
    {
        torch->SetState(state);
        EXPECT_EQ(torch->GetState(), then) << state;
    }
    EXPECT_TRUE(torch->HasState("torch.default"));
    EXPECT_FALSE(torch->HasState("torch.wet"));
}

TEST_F(ObjectDefinitions, ContainersTakeWhatFits)
{
    struct Case
    {
        const char *container, *item;
        // canHold asks whether this very item fits in, SupportsContentObject whether the container
        // accepts such an item in principle. In these rows whatever can be held is also supported,
        // but not the other way round.
        bool canHold, supports;
    };
    for (auto [container, item, canHold, supports] : {
             Case{"basket", "boots", true, true}, {"basket", "axe", false, true}, // too big for one place
             {"basket", "soup", false, true},                                     // no liquids
             {"basket", "planks", false, true},                                   // can't be contained at all
             {"basket", "amulet", false, false},                                  // wants a better container
             {"chest", "amulet", true, true},
             {"chest", "axe", false, true}, // listed with a rank, which only the second question understands
             {"chest", "boots", false, false}, {"bowl", "soup", true, true}, {"bowl", "flour", false, true},
             {"horse", "boots", false, true}, // a load without any weight allowed
         })
    {
        auto data = Get(container);
        // The reference points into data, which must stay alive for both questions; an object that
        // is no container makes the cast throw.
        auto& rules = dynamic_cast<IContainerData&>(*data);
        EXPECT_EQ(rules.canHold(*Get(item)), canHold) << item << " in " << container;
        EXPECT_EQ(rules.SupportsContentObject(*Get(item)), supports) << item << " in " << container;
    }
}

TEST_F(ObjectDefinitions, HandsDependOnHowManyThereAre)
{
    auto axe = Get<Data::GenericObject>("axe");
    // Only a single axe can be held, and then in DOUBLE mode; a stack of 2 or an empty one reports
    // SINGLE.
    for (auto [count, holdable, mode] : {std::tuple(1, true, Data::HoldMode::DOUBLE),
             {2, false, Data::HoldMode::SINGLE}, {0, false, Data::HoldMode::SINGLE}})
    {
        axe->SetCurrCount(0, count);
        EXPECT_EQ(axe->isHoldable(), holdable) << count;
        EXPECT_EQ(axe->getHoldMode(), mode) << count;
    }
    EXPECT_EQ(Get<Data::GenericContainer>("basket")->getHoldMode(), Data::HoldMode::DOUBLE);
}

TEST_F(ObjectDefinitions, CopiesAreOnTheirOwn)
{
    auto axe = Get<Data::GenericObject>("axe");
    axe->SetDurability(2);
    axe->SetCurrCount(0, 3);
    auto other = axe->Clone();
    // The copy begins again with 9 instead of the 2 set above, whereas the copied fluid below
    // keeps its volume.
    EXPECT_EQ(dynamic_cast<Data::GenericObject&>(*other).GetDurability(), 9);
    EXPECT_EQ(Get<Data::GenericObject>("axe")->GetCurrStackCount(), 1);

    auto soup = Get<Data::GenericFluid>("soup");
    soup->SetVolume(250);
    // A volume of 250 at 3 each makes 750.
    EXPECT_EQ(soup->weight(), 750);
    EXPECT_EQ(soup->Clone()->volume(), 250);
    soup->Reset();
    EXPECT_EQ(soup->volume(), 0);
}

TEST_F(ObjectDefinitions, TheCatalogueAnswersForAll)
{
    EXPECT_TRUE(catalogue.NeedsHolder(Id("ember")));
    EXPECT_FALSE(catalogue.NeedsHolder(Id("boots")));
    EXPECT_THAT(Names(catalogue.GetPossibleHolders(Id("ember"))), ElementsAre("tongs"));
    EXPECT_THAT(Names(catalogue.GetPossibleContainers(Id("amulet"), true)), ElementsAre("chest"));
    EXPECT_THAT(Names(catalogue.GetPossibleContainers(Id("amulet"), false)), IsEmpty());
    EXPECT_THAT(Names(*catalogue.FindObjectsWithBlessing("light")), // simpler technology first
        ElementsAre("amulet", "torch", "torch.lit", "torch.lit"));
    EXPECT_EQ(Data::Utils::ToStateNameId(Id("torch.lit")), Id("torch"));
    EXPECT_EQ(Data::Utils::ToStateNameId(Id("axe")), Id("axe"));

    // Volumes count in hundredths and keep one decimal, so 150 is shown as "1.5" and 100 as "1.0";
    // a single axe gets no number.
    EXPECT_EQ(catalogue.FormatAmount("soup", 150, false), "1.5");
    EXPECT_EQ(catalogue.FormatAmount("soup", 100, false), "1.0");
    EXPECT_EQ(catalogue.FormatAmount("axe", 1, true), "");
    EXPECT_EQ(catalogue.FormatAmount("axe", 2, true), "2");

    engine::LogCapture log;
    EXPECT_EQ(catalogue.getObjectData("unicorn"), nullptr);
    EXPECT_EQ(catalogue.getObjectData(0u), nullptr);
    EXPECT_EQ(log.Count("Missing ObjectData for type unicorn"), 1);
}

TEST_F(ObjectDefinitions, CanBeLoadedAgain)
{
    catalogue.ClearTemporaryObjectConstructionData();
    EXPECT_EQ(catalogue.categoryMembers(), nullptr);
    // Loading again must replace what is there: still 20 objects, not 40.
    catalogue.Initialize(Definitions());
    EXPECT_EQ(catalogue.allObjects().size(), 20u);
    EXPECT_EQ(catalogue.CategoriesByName().Find("jewel")->get()->Items().size(), 2u);

    // In a new session all names have other numbers.
    StringManager::Purge();
    // Three names get their numbers before loading, so a number kept from the earlier load would
    // show up as a wrong name in the checks below.
    for (const char* name : {"soup", "amulet", "horse"})
        StringManager::StringId(name);
    catalogue.Initialize(Definitions());
    EXPECT_THAT(Names(catalogue.CategoriesByName().Find("jewel")->get()->Items()), ElementsAre("amulet"));
    EXPECT_EQ(Data::Utils::ToStateNameId(Id("torch.lit")), Id("torch"));
}

TEST_F(ObjectDefinitions, AreDescribedLineByLine)
{
    Terms terms;
    ASSERT_TRUE(terms.Add(engine::ReadFile("content/texts/en.xml").value()));
    terms.language("en");
    // "D" is the text handed to getDescription; the other lines come from the object's data. The
    // sign picks the label, and the value keeps it: 40 is a Heating Effect, -1 a Cooling Effect.
    std::vector<std::pair<const char*, const char*>> cases{
        {"basket", "A container for items.\nD\nCan contain max 6 items, total volume 15.0, and total weight 12.0."},
        {"bowl", "D\nCan contain max 0 items, total volume 0.0, and total weight 0.0."},
        {"boots", "D\nCooling: -2\nFeet Protection: 3"},
        {"planks", "D\nInsulation: 4\nFeet Protection: 1"},
        {"fire", "D\nInsulation: 1\nHeating Effect: 40"},
        {"fire.out", "D\nInsulation: 1\nCooling Effect: -1"},
        {"soup", "D\nFood per portion: 50"},
        {"axe", "D"},
    };
    for (auto [object, description] : cases)
        EXPECT_EQ(Get(object)->getDescription("D"), description) << object;
}
