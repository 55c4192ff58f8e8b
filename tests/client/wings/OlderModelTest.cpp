#include "client/wings/transitions/OlderModel.h"

#include "client/core/legacy/DataConfigManager.h"
#include "engine/base/Log.h"
#include "engine/content/Resources.h"
#include "engine/content/Templates.h"
#include "engine/scene/Runtime.h"

#include <fstream>
#include <gtest/gtest.h>

// Each way is told once, the easy ones alone, and food can be eaten although no transition says so.
TEST(OlderModel, FindsWaysToUseAndToMake)
{
    engine::ComponentType::Register<TransitionManager, OlderModel>();
    auto folder = std::filesystem::temp_directory_path() / fmt::format("older_model_{}", getpid());
    std::filesystem::create_directories(folder / "templates");
    std::ofstream(folder / "templates/model.xml") << R"(<template><TransitionManager/><OlderModel>
        <thing id="1" name="stone" natural="true"/><thing id="2" name="stick" natural="true"/><thing id="3" name="axe"/>
        <thing id="4" name="log"/><thing id="5" name="berries" natural="true" foodValue="3"/>
        <way actor="1" target="2" newTarget="3"/><way actor="2" target="1" newTarget="3"/>
        <way actor="3" target="2" newActor="3" newTarget="4"/><way actor="4" target="1" newTarget="2"/>
        <way actor="1" target="9" newTarget="3"/></OlderModel></template>)";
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
    EXPECT_EQ(find(3, true), (Ways{{1, 2}}));
    EXPECT_EQ(find(2, true), Ways()) << "nobody cuts a log into what lies around";
    EXPECT_EQ(find(3, false), (Ways{{3, 2}}));
    EXPECT_EQ(find(5, false), (Ways{{5, -1}}));
    std::filesystem::remove_all(folder);
}
