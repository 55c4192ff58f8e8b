/*
 * Builds action definitions in their wire form, decodes them and checks the resulting client
 * definitions. Catalogue collects tables in order and Decode sends them through Decoded, while At
 * fetches a result by its position, which is also its id. The last test patches a finished message
 * and calls the serializer directly, because it needs a kind that no table can express.
 */
#include "Records.h"

#include "client/core/actions/ActionsContainer.h"
#include "client/core/actions/MultiCombineActionDefinition.h"
#include "client/core/actions/SingleTargetActionDefinition.h"
#include "client/protocol/serialization/ActionDefinitionsSerializer.h"
#include "engine/base/Log.h"

#include <gtest/gtest.h>

using namespace Data::Actions;

struct Catalogue
{
    zell::action::ActionDefinitionsT actions;

    template <typename Table>
    Table& Add()
    {
        // Set stores its own copy in the union, so the reference returned must point to that copy
        // for the caller's later changes to count. The union keeps the table on the heap, and the
        // reference therefore stays valid when more actions are added.
        actions.definitions.emplace_back().Set(Table{});
        return *static_cast<Table*>(actions.definitions.back().value);
    }
    Game::ActionsContainer Decode() { return Decoded().Only<Game::ActionsContainer>(actions); }
};

template <typename Kind = SingleTargetActionDefinition>
static const Kind& At(const Game::ActionsContainer& actions, size_t id)
{
    // A wrong id or a definition of another kind throws here, which fails the test instead of
    // reading the wrong type.
    return dynamic_cast<const Kind&>(*actions.Definitions().at(id));
}

TEST(ActionDecoding, AKeywordPicksTheVariant)
{
    Catalogue catalogue;
    // The keyword is case-sensitive: handcollect isn't recognized and falls back to Tool.
    for (const char* name : {"HandCollect", "handcollect", "ForceSplit"})
        catalogue.Add<zell::action::UseHandToolCollectObjectT>().name = name;
    catalogue.Add<zell::action::UseDualToolConvertObjectT>().name = "ToolHunt";
    // The same name counts only for some tables: ToolHunt means Hunting here, but plain Tool in
    // the table before.
    catalogue.Add<zell::action::UseHandToolConvertObjectT>().name = "ToolHunt";
    auto actions = catalogue.Decode();
    std::vector<UserAction> kinds;
    for (auto& definition : actions.Definitions())
        kinds.push_back(definition->userAction);
    EXPECT_EQ(kinds, (std::vector{UserAction::Collect, UserAction::Tool, UserAction::ForceSplit, UserAction::Tool,
                         UserAction::Hunting}));
    EXPECT_EQ(actions.Definitions()[3]->id, 3);
}

TEST(ActionDecoding, EitherTheHeatSourceOrWhatItHeatsIsHeld)
{
    Catalogue catalogue;
    // With the keyword the torch is the held part and the pot its target; without it the two
    // change places.
    for (const char* name : {"DepositHeldHeatSource", ""})
    {
        auto& heating = catalogue.Add<zell::action::DepositAndHeatUpOverTimeT>();
        heating.name = name;
        heating.source = "torch";
        heating.target = "pot";
    }
    auto actions = catalogue.Decode();
    EXPECT_EQ(At(actions, 0).partName, "torch");
    EXPECT_EQ(At(actions, 0).targetName, "pot");
    EXPECT_EQ(At(actions, 1).partName, "pot");
    EXPECT_EQ(At(actions, 1).targetName, "torch");
}

TEST(ActionDecoding, OneBrokenActionLeavesTheOthersTheirIds)
{
    Catalogue catalogue;
    auto& soup = catalogue.Add<zell::action::UseHandToolCombineMultipleT>();
    soup.targets = {"water", "carrot"};
    soup.target_counts = {2, 3};
    auto& broken = catalogue.Add<zell::action::UseHandToolCombineMultipleT>();
    broken.targets = {"water", "carrot"};
    // One count for two targets can't be matched up, so this definition is dropped.
    broken.target_counts = {2};
    catalogue.Add<zell::action::HintOnlyLuaTriggeredT>();
    auto& cooling = catalogue.Add<zell::action::HintOnlyCoolDownOverTimeT>();
    cooling.source = "soup.hot";
    cooling.type = zell::action::EActionType::disassemble;

    // The third is of a kind that this program doesn't know.
    auto message = schema::OpenServerMessage(schema::ServerMessage(catalogue.actions));
    auto* dto = message->msg_as_zell_action_ActionDefinitions();
    // Only the type tag at index 2 is overwritten, inside the finished buffer; the table it
    // belongs to stays as it was.
    const_cast<uint8_t*>(dto->definitions_type()->Data())[2] = 99;

    engine::LogCapture log;
    auto actions = Protocol::Serialization::ActionDefinitionsSerializer::Deserialize(*dto);
    // Dropped definitions leave an empty entry behind. Without it, the cooling action would move
    // from id 3 to 1.
    ASSERT_EQ(actions.Definitions().size(), 4u);
    EXPECT_EQ(
        At<MultiCombineActionDefinition>(actions, 0).targets, (std::vector<Ingredient>{{"water", 2}, {"carrot", 3}}));
    EXPECT_FALSE(actions.Definitions()[1]);
    EXPECT_FALSE(actions.Definitions()[2]);
    EXPECT_TRUE(log.Has("Unhandled action type: 99"));
    EXPECT_EQ(At(actions, 3).targetName, "soup.hot");
    EXPECT_EQ(At(actions, 3).category, ActionCategory::Disassemble);
}
