/*
 * Writes a tiny crafting world to disk, loads it as a template and asks the model which pairs of
 * objects make or use a thing. The index file settles which numbers a used object gets and the
 * template lists the transitions, so both must exist before the folder is added. A second test
 * checks the numbering by itself, from tables filled in by hand.
 */
#include "client/wings/transitions/OlderModel.h"

#include "client/core/legacy/DataConfigManager.h"
#include "engine/base/Log.h"
#include "engine/content/Resources.h"
#include "engine/content/Templates.h"
#include "engine/scene/Runtime.h"

#include <fstream>
#include <gmock/gmock.h>

using testing::ElementsAre;

// Each way is told once, the easy ones alone, and food can be eaten although no transition says so. A
// worn axe is an axe, and one is made with all of its uses.
TEST(OlderModel, FindsWaysToUseAndToMake)
{
    engine::ComponentType::Register<TransitionManager, OlderModel>();
    auto folder = std::filesystem::temp_directory_path() / fmt::format("older_model_{}", getpid());
    std::filesystem::create_directories(folder / "templates");
    std::filesystem::create_directories(folder / "Index");
    // Object 3 with a count of 3 takes the numbers 10 and 11 after originalMaxId, so the 11 made
    // below is a new axe and 10 the worn one. The stream is a temporary, closed and flushed at the
    // end of its statement.
    std::ofstream(folder / "Index/ObjectFactoryInfo.xml") << R"(<index originalMaxId="9"><natural>1</natural>
        <natural>2</natural><natural>5</natural><used object="3" count="3"/></index>)";
    std::ofstream(folder / "templates/model.xml") << R"(<template><TransitionManager/><OlderModel>
        <thing id="1" name="stone"/><thing id="2" name="stick"/><thing id="3" name="axe"/>
        <thing id="4" name="log"/><thing id="5" name="berries" foodValue="3"/>
        <way actor="1" target="2" newTarget="11"/><way actor="2" target="1" newTarget="11"/>
        <way actor="11" target="2" newActor="10" newTarget="4"/>
        <way actor="10" target="2" newTarget="4"/><way actor="4" target="1" newTarget="2"/>
        <way actor="1" target="9" newTarget="11"/></OlderModel></template>)";
    engine::Resources resources;
    resources.AddFolder(folder);
    engine::Templates templates;
    engine::Runtime runtime;
    auto& model = *engine::Copy(*templates.Get("model")).Get<OlderModel>();

    using Ways = std::vector<std::pair<int, int>>;
    auto find = [&](int id, bool ingredient)
    {
        Ways ways;
        for (auto& way : model.FindWays(id, ingredient))
            ways.emplace_back(way->oriActor, way->oriTarget);
        return ways;
    };
    // {2, 1} only mirrors {1, 2}. {1, 9} is left out as well: 9 is neither natural nor made by one
    // of these ways.
    EXPECT_EQ(find(3, true), (Ways{{1, 2}}));
    EXPECT_EQ(find(2, true), Ways()) << "nobody cuts a log into what lies around";
    EXPECT_EQ(find(10, false), (Ways{{10, 2}}));
    EXPECT_EQ(find(2, false), (Ways{{1, 2}, {11, 2}})) << "worn or not, it is the same axe";
    EXPECT_EQ(model.NameOf(10), "axe");
    // Eating needs no target, which -1 stands for.
    EXPECT_EQ(find(5, false), (Ways{{5, -1}}));
    std::filesystem::remove_all(folder);
}

TEST(ObjectFactoryInfo, NumbersForUsesAndVariants)
{
    ObjectFactoryInfo info;
    info.originalMaxId = 100;
    info.nextObjectId = 90;
    info.useableObjIds = {{7, 3}, {9, 2}};
    info.variableObjIds = {{12, 2}};
    // {7, 3} takes 101 and 102 and {9, 2} takes 103, one number fewer than the count, while the
    // variants {12, 2} take both 104 and 105. Counting starts after originalMaxId, even though
    // nextObjectId is 90.
    info.BuildTables();
    std::vector<int> originals;
    for (int id : {100, 101, 102, 103, 104, 105})
        originals.push_back(info.GetOriginalObjectId(id));
    EXPECT_THAT(originals, ElementsAre(100, 7, 7, 9, 12, 12));
    EXPECT_EQ(info.GetLastUseDummyId(7), 101);
    EXPECT_EQ(info.GetFullUseDummyId(7), 102);
    EXPECT_EQ(info.GetLastUseDummyId(5), -1);
    engine::LogCapture log;
    EXPECT_THROW(info.GetOriginalObjectId(106), std::out_of_range);
}
