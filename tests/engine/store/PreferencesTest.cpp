/*
 * Checks that preferences survive what can happen to their file: odd values, damage, a second
 * program and a kill in the middle of saving. Each test works in a temporary data folder, and a
 * fresh Preferences on the same path shows what has really reached the disk. The later tests turn
 * to the parts beneath it, FileLock and WriteFile, and use forked processes and threads for real
 * contention.
 */
#include "engine/store/Preferences.h"
#include "engine/base/Log.h"
#include "engine/store/DataFolder.h"
#include "engine/store/File.h"

#include <csignal>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

using namespace engine;

struct PreferencesTest : testing::Test
{
    TemporaryDataFolder folder;
    // Has to stay below folder: members are initialised in order, and the path must be asked for
    // when the temporary folder is in place.
    std::filesystem::path file = DataFolder() / "preferences.xml";
};

TEST_F(PreferencesTest, ValuesComeBackExactly)
{
    // The edges of float: negative zero, the smallest and the largest value, and infinity.
    const float floats[] = {0.1f, 9.35f, -0.f, 1e-45f, 3.4028235e38f, std::numeric_limits<float>::infinity()};
    const std::string texts[] = {"", " ", "  two\n lines\r\n\tand \"<&>'; ", "海岛 🏝"};
    Preferences& preferences = Preferences::Player();
    for (int i = 0; float value : floats)
        preferences.SetFloat(fmt::format("float{}", i++), value);
    // Each text is part of its key as well, so keys need the same care with spaces, line ends and
    // markup as values.
    for (auto& text : texts)
        preferences.SetText("text" + text, text);
    preferences.SetInt("least", std::numeric_limits<int>::min());
    ASSERT_TRUE(preferences.Save());

    Preferences read(file);
    for (int i = 0; float value : floats)
    {
        float back = read.GetFloat(fmt::format("float{}", i++), 7);
        // Compared by bytes, since == holds -0 and 0 for equal.
        EXPECT_EQ(std::memcmp(&back, &value, sizeof value), 0) << value << " became " << back;
    }
    for (auto& text : texts)
        EXPECT_EQ(read.GetText("text" + text, "missing"), text);
    EXPECT_EQ(read.GetInt("least"), std::numeric_limits<int>::min());
    EXPECT_EQ(read.GetInt("float0", 3), 3) << "a value of another kind reads as the default";
    EXPECT_FALSE(read.Has("other"));
}

TEST_F(PreferencesTest, SaveWritesOnlyChanges)
{
    Preferences preferences(file);
    preferences.SetInt("level", 2);
    ASSERT_TRUE(preferences.Save());
    // With the file gone, a Save that writes would bring it back. Setting the value that is
    // already stored counts as no change, so it stays away.
    std::filesystem::remove(file);
    preferences.SetInt("level", 2);
    EXPECT_TRUE(preferences.Save());
    EXPECT_FALSE(std::filesystem::exists(file));
}

TEST_F(PreferencesTest, DamagedFilesAreKeptAndReadAsFarAsPossible)
{
    Preferences preferences(file);
    preferences.SetInt("a", 5);
    preferences.SetText("b", "long text");
    ASSERT_TRUE(preferences.Save());
    const std::string good = *ReadFile(file);

    struct
    {
        const char* name;
        std::string content;
        // What "a" must read as: 5 where its line is intact, as in "cut", which ends inside the
        // later "b", and 0, the default, where it is lost. With a line lost the rest is still well
        // formed, yet it has to be noticed as damage.
        int a;
    } cases[] = {
        {"empty", "", 0},
        {"zeros", std::string(good.size(), '\0'), 0},
        {"cut", good.substr(0, good.find("long")), 5},
        {"a line lost", std::string(good).erase(good.find("<int"), good.find("<text") - good.find("<int")), 0},
        {"no number", std::string(good).replace(good.find(">5<"), 3, ">x<"), 0},
    };
    for (auto& [name, content, a] : cases)
    {
        SCOPED_TRACE(name);
        std::filesystem::path damaged = DataFolder() / name;
        ASSERT_TRUE(WriteFile(damaged, content));
        LogCapture log;
        Preferences read(damaged);
        EXPECT_EQ(read.GetInt("a"), a);
        EXPECT_TRUE(log.Has("damaged"));
        EXPECT_EQ(ReadFile(damaged.string() + ".damaged-1"), content);
        // The first reading set the damaged file aside and left a sound one in its place, so the
        // second adds no line to the log.
        Preferences again(damaged);
        EXPECT_EQ(log.lines().size(), 1u) << "the new file is sound";
    }
}

TEST_F(PreferencesTest, TwoProgramsKeepWhatTheOtherHasSaved)
{
    Preferences one(file), other(file);
    one.SetInt("volume", 3);
    ASSERT_TRUE(one.Save());
    other.SetText("language", "zh");
    ASSERT_TRUE(other.Save());
    // This object was created before "volume" was saved. Its own Save took in the other's value
    // instead of overwriting it.
    EXPECT_EQ(other.GetInt("volume"), 3);
    EXPECT_EQ(Preferences(file).GetInt("volume"), 3);
    EXPECT_EQ(Preferences(file).GetText("language"), "zh");

    auto count = [this]
    {
        Preferences mine(file);
        // Change makes reading, adding and storing one step across both threads, each with its own
        // Preferences. Without that some additions would be lost and the sum would stay below 2 *
        // 20 = 40.
        for (int i = 0; i < 20; i++)
            mine.Change([&] { mine.SetInt("count", mine.GetInt("count") + 1); });
    };
    std::thread beside(count);
    count();
    beside.join();
    EXPECT_EQ(Preferences(file).GetInt("count"), 40);
}

TEST_F(PreferencesTest, ALockEndsWithItsProgram)
{
    FileLock here(DataFolder() / "lock");
    pid_t child = fork();
    if (child == 0)
    {
        FileLock there(DataFolder() / "lock");
        there.lock();
        pause();
    }
    // Each success is given back at once, or the child could never get the lock. The first failure
    // shows that the child holds it.
    while (here.try_lock()) // until the child has it
        here.unlock();
    kill(child, SIGKILL);
    // Waiting until the child is really gone makes sure that the system has let go of its lock.
    waitpid(child, nullptr, 0);
    EXPECT_TRUE(here.try_lock());
}

// A child writes as fast as it can, tells the number of each finished save and is killed at some moment.
TEST_F(PreferencesTest, AKillLosesNothingThatWasSaved)
{
    LogCapture log;
    int last = 0;
    for (int round = 0; round < 25; round++)
    {
        int ends[2];
        ASSERT_EQ(pipe(ends), 0);
        pid_t child = fork();
        if (child == 0)
        {
            Preferences preferences(file);
            // Numbers go on from the last round, so they only rise and an older file can't pass
            // for a newer one.
            for (int number = last + 1;; number++)
            {
                preferences.SetInt("number", number);
                // The letter follows from the number, 27 giving 'b', so a file mixed from two
                // saves would show.
                preferences.SetText("text", std::string(20000, char('a' + number % 26)));
                // The number goes out only after its save has finished. _exit leaves without the
                // clean-up of the test, which belongs to the parent.
                if (!preferences.Save() || write(ends[1], &number, sizeof number) != sizeof number)
                    _exit(1);
            }
        }
        // While the parent holds this end too, the reading loop below would never see the end of
        // the pipe.
        close(ends[1]);
        int saved = 0;
        // Blocks until the first save is finished, so there is something to lose. The kill then
        // comes 0 to 4152 microseconds later, a different moment in each round.
        ASSERT_EQ(read(ends[0], &saved, sizeof saved), ssize_t(sizeof saved));
        usleep(useconds_t(round * 173));
        kill(child, SIGKILL);
        while (read(ends[0], &saved, sizeof saved) == sizeof saved)
            ;
        close(ends[0]);
        waitpid(child, nullptr, 0);

        Preferences preferences(file);
        last = preferences.GetInt("number");
        // May be greater: the child can be killed after a save but before it tells the number.
        EXPECT_GE(last, saved);
        EXPECT_EQ(preferences.GetText("text"), std::string(20000, char('a' + last % 26)));
    }
    EXPECT_TRUE(log.lines().empty()) << log.lines().front().text;
    ASSERT_TRUE(WriteFile(file, "all that is left"));
    // Two files, so none of the 25 kills has left a half-written one behind.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(DataFolder()), {}), 2) << "the lock is the other one";
}

TEST_F(PreferencesTest, WhatALivingProgramWritesIsNoLeftover)
{
    // Both names look like a file being written, but only the first ends as such a file does; the
    // other is somebody's own and has to stay.
    const std::filesystem::path written = DataFolder() / "list.writing-a1B2c3",
                                own = DataFolder() / "list.writing-notes";
    {
        FileLock writer(written);
        writer.lock();
        // While the lock is held, the file counts as being written and survives another write in
        // the same folder. Once it is released, the next write clears it away.
        ASSERT_TRUE(WriteFile(file, "") && WriteFile(own, ""));
        EXPECT_TRUE(exists(written));
    }
    ASSERT_TRUE(WriteFile(file, ""));
    EXPECT_FALSE(exists(written));
    EXPECT_TRUE(exists(own));

    std::atomic<int> failures = 0;
    auto write = [&](const char* name)
    {
        // Three threads write into one folder at once, 300 times each. A write that took another's
        // unfinished file for a leftover would make that one fail.
        for (int i = 0; i < 300; i++)
            failures += !WriteFile(DataFolder() / name, "content");
    };
    std::thread beside(write, "one"), further(write, "two");
    write("three");
    beside.join();
    further.join();
    EXPECT_EQ(failures, 0);
}
