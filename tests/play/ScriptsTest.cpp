/*
 * Runs each listed script as a test of its own: options in its text choose the server's wish and
 * the scene, and the test passes when the program ends with exit code 0.
 */
#include "client/app/FindThing.h"
#include "engine/play/Script.h"
#include "engine/store/File.h"
#include "tests/play/NearServers.h"

#include <gtest/gtest.h>

// Plays a script to its end, in the scene that the command line in its first line names, or on an island with what it
// wishes.
struct Scripts : testing::TestWithParam<const char*>
{
};
// The file's name also becomes the test's name, so it may contain only letters, digits and
// underscores.
INSTANTIATE_TEST_SUITE_P(Lives, Scripts,
    testing::Values("from_stone_to_supper_by_mouse", "from_stone_to_supper_by_finger", "a_whole_life",
        "a_technology_by_work", "a_dance_by_finger"),
    [](const auto& info) { return info.param; });

TEST_P(Scripts, PlayThrough)
{
    const auto file = fmt::format("tests/play/scripts/{}.txt", GetParam());
    const std::string text = engine::ReadFile(file).value_or("");
    // Gives what stands between the name and the next end character: "--scene game " yields
    // "game". Without the name it gives an empty string, which below means the island.
    auto option = [&](std::string_view name, char end)
    {
        const size_t begin = text.find(name);
        return begin == std::string::npos
                   ? std::string()
                   : text.substr(begin + name.size(), text.find(end, begin + name.size()) - begin - name.size());
    };
    NearServers servers(option("--wish \"", '"'));
    Client client;
    engine::Script::findInWorld = FindThing;
    if (std::string scene = option("--scene ", ' '); !scene.empty())
        client.program.runtime.LoadScene(scene);
    else
        client.Enter(servers.island, "practice", "owner");
    engine::Script script(client.program, file);
    EXPECT_TRUE(client.Until([&] { return client.program.exitCode().has_value(); }, 300));
    // An exit code that was never set is not equal to 0 either, so a script that gets stuck fails
    // here too.
    EXPECT_EQ(client.program.exitCode(), 0);
}
