/*
 * Checks that a folder of animations and its list stay consistent when several stores write to it,
 * a process dies half way, files are damaged or the disk is full. The fixture works in a temporary
 * folder; tests change it through store and then read it back through a fresh Opened(), so that
 * what counts is the disk and not the memory of the first store. Names() turns the list into one
 * string, in order, and Files() shows whether anything was left behind. The C library calls
 * defined below let a forked child end at a chosen step.
 */
#include "client/customanim/store/CustomAnimStore.h"
#include "engine/base/Log.h"
#include "engine/store/DataFolder.h"
#include "engine/store/File.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

// Every call that changes what is on the disk passes here: a child process ends before or after any of them.
static int callsToLive = -1;
// With callsToLive at 2, two calls go through and the third ends the process before it does
// anything. The initial -1 only moves further away from 0, so nothing is cut off until a child
// sets its own number.
static long Call(long number, auto... arguments)
{
    if (callsToLive == 0)
        _exit(9);
    callsToLive--;
    return syscall(number, arguments...);
}
extern "C" int fsync(int file) { return int(Call(SYS_fsync, file)); }
// noexcept repeats how the C library declares rename and unlink for C++; without it the
// declarations would clash.
extern "C" int rename(const char* from, const char* to) noexcept { return int(Call(SYS_rename, from, to)); }
extern "C" int unlink(const char* path) noexcept { return int(Call(SYS_unlink, path)); }

namespace
{

using Guids = std::vector<std::string>;

struct Store : testing::Test
{
    // The order of these members matters: the temporary folder has to exist before DataFolder() is
    // asked, and Opened() reads folder while store is being initialised.
    engine::TemporaryDataFolder temporary;
    const std::filesystem::path folder = engine::DataFolder();
    CustomAnimStore store = Opened();

    CustomAnimStore Opened(const std::string& passPhrase = "phrase") const
    {
        CustomAnimStore opened;
        opened.Open(folder, passPhrase);
        return opened;
    }
    std::string Save(const std::string& name, const std::string& data = "data")
    {
        // An empty guid adds a new animation. A failed save comes back as an empty string.
        return store.SaveAnimation("", data, "v2", name).value_or("");
    }
    static std::string Names(const CustomAnimStore& store)
    {
        std::string names;
        // Relies on each listed guid being loadable. An animation "a" that holds "2" adds "a2 ".
        for (const std::string& guid : store.animGuids())
            names += store.LoadAnimation(guid)->name + store.LoadAnimation(guid)->rawData.content + " ";
        return names;
    }
    std::filesystem::path FileOf(const std::string& name) const // by what it holds
    {
        // The stem test passes over the list itself and also animIndex.damaged-1 and the like,
        // whose stem is the same. Files that can't be unpacked are skipped, and an empty path
        // means that no file holds the name.
        for (auto& entry : std::filesystem::directory_iterator(folder))
            if (entry.path().stem() != "animIndex")
                if (auto contents =
                        CustomAnimStore::ToContents(*engine::ReadFile(entry.path()), CustomAnimStore::ECompress::Zip);
                    contents && contents->name == name)
                    return entry.path();
        return {};
    }
    int Files() const // without the lock
    {
        return int(std::ranges::count_if(std::filesystem::directory_iterator(folder),
            [](auto& entry) { return entry.path().extension() != ".lock"; }));
    }
};

} // namespace

TEST_F(Store, KeepsWhatWasSavedUnderItsFirstFileName)
{
    std::string first = Save("a", "1"), other = Save("b", "1");
    // Saving over a guid gives the animation a new one, and without a name it keeps the old name.
    // The file count of 3 is two animations and the list, so the replaced version leaves no file
    // behind.
    auto second = store.SaveAnimation(first, "2", "v2", {});
    ASSERT_TRUE(second);
    EXPECT_NE(*second, first);
    EXPECT_FALSE(store.LoadAnimation(first));
    EXPECT_EQ(Files(), 3);
    EXPECT_EQ(Names(Opened()), "a2 b1 ");

    // Unknown guids are passed over, and animations that aren't mentioned follow behind the
    // mentioned ones.
    EXPECT_TRUE(store.ShuffleIndexBasedOn({other, "unknown"}));
    EXPECT_EQ(Names(Opened()), "b1 a2 ");
    EXPECT_TRUE(store.DeleteAnimation(other));
    EXPECT_EQ(Files(), 2);
    EXPECT_EQ(Names(Opened()), "a2 ");
}

TEST_F(Store, TwoProgramsKeepWhatTheOtherHasSaved)
{
    const std::string a = Save("a", "1"), b = Save("b", "1");
    CustomAnimStore other = Opened();
    Save("c", "1");
    ASSERT_TRUE(other.SaveAnimation("", "1", "v2", "d"));
    EXPECT_EQ(Names(Opened()), "a1 b1 c1 d1 ");

    ASSERT_TRUE(other.SaveAnimation(a, "2", "v2", "renamed"));
    ASSERT_TRUE(other.DeleteAnimation(b));
    // store hasn't reloaded since the other one renamed a and deleted b, so it still counts a, b,
    // c, and index 2 is c. The outdated guid of a has to lead to its successor, and b must not
    // come back.
    ASSERT_TRUE(store.ShuffleIndexBasedOn({store.animGuids()[2], a}));
    EXPECT_EQ(Names(Opened()), "c1 renamed2 d1 ");
    ASSERT_TRUE(store.LoadAnimation(a)) << "its row in the list still leads to it";
    ASSERT_TRUE(store.SaveAnimation(a, "3", "v2", {}));
    EXPECT_EQ(Names(Opened()), "c1 renamed3 d1 ");

    const std::string shown = other.animGuids()[0];
    ASSERT_TRUE(store.DeleteAnimation(store.animGuids()[1]));
    // The animation was deleted by the first store while this one still holds a guid for it.
    // Saving brings it back, at the end of the list.
    ASSERT_TRUE(other.SaveAnimation(shown, "4", "v2", {}));
    EXPECT_EQ(Names(Opened()), "c1 d1 renamed4 ") << "whoever still works at it keeps it";

    auto addTen = [&]
    {
        CustomAnimStore mine = Opened();
        for (int i = 0; i < 10; i++)
            EXPECT_TRUE(mine.SaveAnimation("", "5", "v2", "e"));
    };
    std::thread beside(addTen);
    addTen();
    beside.join();
    // Three animations from before and ten from each thread; a smaller number would mean that one
    // store had overwritten the other's entries.
    EXPECT_EQ(Opened().permanentCount(), 23);
}

TEST_F(Store, AProgramThatIsKilledAtAnyStepLeavesTheOldOrTheNewState)
{
    using Change = std::function<bool(CustomAnimStore&)>;
    const struct
    {
        const char* name;
        Change change;
        std::string after;
    } cases[] = {
        {"save", [](auto& store) { return bool(store.SaveAnimation(store.animGuids()[0], "9", "v2", {})); }, "a9 b1 "},
        {"add", [](auto& store) { return bool(store.SaveAnimation("", "9", "v2", "c")); }, "a1 b1 c9 "},
        {"delete", [](auto& store) { return store.DeleteAnimation(store.animGuids()[0]); }, "b1 "},
        {"order", [](auto& store) { return store.ShuffleIndexBasedOn({store.animGuids()[1]}); }, "b1 a1 "},
    };
    for (auto& [name, change, after] : cases)
    {
        bool finished = false;
        int steps = 0, unchanged = 0;
        // Each round lets the child make one more call than the last, until the change runs to its
        // end and the child exits with 0. Folder and store are made anew each time, as the child
        // before may have changed the disk.
        for (; !finished; steps++)
        {
            for (auto& entry : std::filesystem::directory_iterator(folder))
                std::filesystem::remove(entry);
            store = Opened();
            Save("a", "1");
            Save("b", "1");
            if (pid_t child = fork(); child == 0)
            {
                // Only the child's copy of the counter changes; the parent goes on without a
                // limit. _exit keeps the child from running the exit handlers it inherited from
                // the test program.
                callsToLive = steps;
                _exit(change(store) ? 0 : 1);
            }
            else
            {
                int status = 0;
                waitpid(child, &status, 0);
                ASSERT_TRUE(WIFEXITED(status));
                finished = WEXITSTATUS(status) == 0;
            }
            std::string found = Names(Opened());
            unchanged += found == "a1 b1 ";
            // A child that was cut off may leave either state, but a finished one only the new
            // state.
            EXPECT_TRUE(found == after || (!finished && found == "a1 b1 ")) << name << " " << steps << ": " << found;
            EXPECT_EQ(Names(Opened()), found) << "opening puts it in order for good";
        }
        // steps ends one above the number of calls, so this asks for at least two of them. It
        // fails if the calls no longer pass through the functions above, when nothing would be cut
        // off at all.
        EXPECT_GT(steps, 2) << name;
        EXPECT_GT(unchanged, 0) << name;
    }
}

TEST_F(Store, DamagedFilesStayOnTheDiskAndTheOthersInTheList)
{
    Save("a");
    Save("b");
    Save("c");
    ASSERT_TRUE(engine::WriteFile(FileOf("b"), "broken"));
    engine::LogCapture log;
    EXPECT_EQ(Names(Opened()), "adata cdata ");
    EXPECT_TRUE(log.Has("Checksum comparison for file "));
    EXPECT_TRUE(exists(folder / "animIndex.damaged-1")) << "the list of before";
    // Three animation files, the broken one among them, the new list and the old one.
    EXPECT_EQ(Files(), 5);
    EXPECT_EQ(Names(Opened()), "adata cdata ");
    EXPECT_EQ(Files(), 5) << "only once";

    ASSERT_TRUE(engine::WriteFile(folder / "animIndex", "broken"));
    // A file that is no animation must not show up when the list has to be built again.
    ASSERT_TRUE(engine::WriteFile(folder / "preferences.xml", "<other/>"));
    EXPECT_EQ(Names(Opened()), "adata cdata ");
    EXPECT_TRUE(log.Has("Fail to decrypt index file."));
    EXPECT_TRUE(exists(folder / "animIndex.damaged-2"));
    EXPECT_EQ(Names(Opened()), "adata cdata ") << "from the new list";
    EXPECT_EQ(log.Count("Fail to decrypt index file."), 1);
    EXPECT_EQ(Names(Opened("another phrase")), "adata cdata ");
}

TEST_F(Store, AFullDiskChangesNothing)
{
    std::string guid = Save("a", "1");
    Save("b", "1");
    engine::LogCapture log;
    rlimit before{};
    getrlimit(RLIMIT_FSIZE, &before);
    // Writing past the limit raises this signal, which would end the process. Ignored, it leaves
    // the write to fail with an error that the store can report.
    signal(SIGXFSZ, SIG_IGN);
    for (rlim_t room : {0, 150}) // the second one is enough for the animation, not for the list
    {
        // Only the soft limit is lowered; the hard one stays, so that the limit can be raised
        // again below.
        rlimit full{room, before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &full);
        EXPECT_FALSE(store.SaveAnimation(guid, "2", "v2", {}));
        EXPECT_FALSE(store.SaveAnimation("", "2", "v2", {}));
        EXPECT_FALSE(store.DeleteAnimation(guid));
        setrlimit(RLIMIT_FSIZE, &before);
        EXPECT_EQ(Names(store), "a1 b1 ");
        EXPECT_EQ(Names(Opened()), "a1 b1 ");
        EXPECT_EQ(Files(), 3);
    }
}

TEST_F(Store, FilesFromOthersAreTakenInOnceAndNeverLeaveTheFolder)
{
    std::string guid = Save("a");
    auto file = store.GetCompressedAnimationData(guid);
    ASSERT_TRUE(file);
    using Keep = CustomAnimStore::Keep;
    engine::LogCapture log;
    store.SetCompressedAnimationData(guid, *file, Keep::Permanently);
    store.SetCompressedAnimationData("../b", *file, Keep::Permanently);
    store.SetCompressedAnimationData("b", {CustomAnimStore::ECompress::Zip, "broken"}, Keep::Temporarily);
    // Three deliveries, a known guid, a path out of the folder and broken data, leave the list as
    // it was.
    EXPECT_EQ(store.animGuids(), Guids{guid});
    EXPECT_EQ(log.Count("Create custom animation from compressed data failed."), 2);

    CustomAnimStore::AnimContents sent{"b", "b", {"data"}, "v2"};
    file->data = CustomAnimStore::FromContents(sent, CustomAnimStore::ECompress::Zip);
    store.SetCompressedAnimationData("b", *file, Keep::Temporarily);
    EXPECT_EQ(Names(store), "adata bdata ");
    // Temporary animations are listed and can be loaded, but they don't count as permanent.
    EXPECT_EQ(store.permanentCount(), 1);
    EXPECT_TRUE(store.DeleteAnimation("b"));
    store.SetCompressedAnimationData("b", *file, Keep::Temporarily);
    store.PurgeTemporaryAnimations();
    EXPECT_EQ(Names(store), "adata ");
    store.SetCompressedAnimationData("b", *file, Keep::Permanently);
    EXPECT_TRUE(exists(folder / "b"));
    EXPECT_EQ(Names(Opened()), "adata bdata ");
}
