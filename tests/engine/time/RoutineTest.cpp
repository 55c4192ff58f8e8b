/*
 * Drives coroutines and tweens by hand, without a running game. Play owns a timeline whose clock
 * moves when Frame is called, and the routines of Actor append to its story as they go. A test
 * starts a routine, plays some frames and compares the story, so the order of its letters is the
 * order of events, with '~' where a frame was freed. The host that starts a routine is its owner,
 * the one whose method made it is its author, and either may go first.
 */
#include "engine/base/Log.h"
#include "engine/time/Timeline.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

struct Mark // writes to the story when a frame is freed
{
    // A reference, so the frame has to be freed while the string still lives.
    std::string& story;
    ~Mark() { story += '~'; }
};

struct Actor : RoutineHost
{
    std::string story;
    // Set by the test after Start has returned, in time because EndMyself reads it only after its
    // first wait.
    RoutineHandle self;

    Routine Walk()
    {
        story += 'a';
        co_await NextFrame();
        story += 'b';
        // Rest runs to its own first wait within this frame, and is freed before the next line
        // goes on, hence "d~e".
        co_await Rest(2);
        story += 'e';
    }
    Routine Rest(double seconds)
    {
        Mark mark{story};
        story += 'c';
        co_await Seconds(seconds);
        story += 'd';
    }
    Routine EndMyself()
    {
        Mark mark{story};
        co_await NextFrame();
        // Stop doesn't cut running code short: the lines up to the next wait still run, then the
        // frame is freed and '2' is never written.
        self.Stop();
        story += '1';
        co_await NextFrame();
        story += '2';
    }
    Routine Follow(Routine other)
    {
        co_await NextFrame();
        // The wait above gives the test time to destroy the author of the other routine, which has
        // not begun yet; waiting for it then fails.
        co_await std::move(other);
        story += 'f';
    }
    Routine Fail()
    {
        co_await NextFrame();
        throw std::runtime_error("no fish");
    }
    Routine Guard()
    {
        try
        {
            co_await Fail();
        }
        catch (const std::exception& e)
        {
            story += e.what();
        }
        co_await Fail();
    }
    // The answer is taken by value because the frame outlives the call: a reference to the
    // temporary made from a literal would dangle after the first wait.
    RoutineOf<std::string> Ask(double seconds, std::string answer)
    {
        Mark mark{story};
        co_await Seconds(seconds);
        if (answer.empty())
            throw std::runtime_error("no answer");
        co_return answer;
    }
    Routine Tell(RoutineOf<std::string> question) { story += co_await std::move(question); }
    Routine TellWithin(double seconds, RoutineOf<std::string> question)
    {
        try
        {
            story += (co_await Within(seconds, std::move(question))).value_or("late");
        }
        catch (const std::exception& e)
        {
            story += e.what();
        }
    }
    Routine LateLook()
    {
        co_await EndOfFrame();
        story += 'E';
        // Asked for while the end of this frame is being handled, so it has to mean the next one.
        co_await EndOfFrame();
        story += 'F';
    }
};

struct Play : testing::Test
{
    Timeline timeline;
    // Time moves first, so that tweens, routines and those waiting for the end of the frame all
    // see the new time.
    void Frame(double seconds = 0.1)
    {
        timeline.clock.Advance(seconds);
        timeline.tweens.Step();
        timeline.routines.Step();
        timeline.routines.StepEndOfFrame();
    }
};

} // namespace

TEST_F(Play, RunsToTheFirstWaitAtOnceAndThenFrameByFrame)
{
    Actor actor;
    RoutineHandle handle = actor.Start(actor.Walk());
    EXPECT_EQ(actor.story, "a");
    Frame();
    EXPECT_EQ(actor.story, "abc");
    Frame(1);
    EXPECT_EQ(actor.story, "abc");
    Frame(1);
    EXPECT_EQ(actor.story, "abcd~e");
    EXPECT_FALSE(handle.running());
    EXPECT_EQ(timeline.routines.count(), 0);
}

TEST_F(Play, DiesWithItsOwnerAndWithItsAuthor)
{
    Actor owner;
    auto author = std::make_unique<Actor>();
    std::string& story = owner.story;
    struct Helper : RoutineHost
    {
        // Static, so it has no author and its life hangs on the owner alone.
        static Routine Wait(std::string& story)
        {
            Mark mark{story};
            co_await Seconds(100);
        }
    };
    owner.Start(Helper::Wait(story));
    owner.StopRoutines();
    EXPECT_EQ(story, "~");

    RoutineHandle written = owner.Start(author->Walk());
    Routine unstarted = author->Walk();
    RoutineHandle follower = owner.Start(owner.Follow(author->Walk()));
    author.reset();
    EXPECT_FALSE(written.running());
    LogCapture log;
    EXPECT_FALSE(owner.Start(std::move(unstarted)).running());
    EXPECT_TRUE(log.Has("not started"));
    Frame();
    EXPECT_FALSE(follower.running());
    EXPECT_TRUE(log.Has("failed: its author is gone"));
    EXPECT_EQ(story, "~");
}

TEST_F(Play, OneThatEndsItselfGoesOnToItsNextWait)
{
    Actor actor;
    actor.self = actor.Start(actor.EndMyself());
    Frame();
    EXPECT_EQ(actor.story, "1~");
    Frame();
    EXPECT_EQ(actor.story, "1~");
}

TEST_F(Play, AFailureReachesTheWaitingRoutineAndElseTheLog)
{
    LogCapture log;
    Actor actor;
    actor.Start(actor.Guard());
    // The first Fail throws in this frame; Guard catches it and at once begins the second, which
    // throws a frame later with nobody to catch it.
    Frame();
    EXPECT_EQ(actor.story, "no fish");
    EXPECT_FALSE(log.Has("no fish"));
    Frame();
    EXPECT_TRUE(log.Has("no fish"));
}

TEST_F(Play, GivesItsResultToTheWaitingRoutine)
{
    struct Case
    {
        // A patience of 0 means no limit and picks Tell.
        double patience, needed;
        const char *answer, *story;
    };
    // The mark is written when the question's memory is freed.
    for (const Case& each : {Case{0, 1, "fish", "~fish"}, {2, 1, "fish", "~fish"}, {1, 2, "fish", "~late"},
             {2, 1, "", "~no answer"}, {2, 0, "fish", "~fish"}})
    {
        Actor actor;
        RoutineOf<std::string> question = actor.Ask(each.needed, each.answer);
        actor.Start(
            each.patience ? actor.TellWithin(each.patience, std::move(question)) : actor.Tell(std::move(question)));
        // 30 frames of 0.1 make 3 seconds, more than the longest wait of 2.
        for (int i = 0; i < 30; i++)
            Frame();
        EXPECT_EQ(actor.story, each.story);
        EXPECT_EQ(timeline.routines.count(), 0);
    }
}

TEST_F(Play, ADroppedRoutineEndsWhatItWaitsFor)
{
    for (bool within : {false, true})
    {
        Actor owner, other;
        auto author = std::make_unique<Actor>();
        auto tell = [&](Actor& teller)
        {
            RoutineOf<std::string> question = other.Ask(1, "fish");
            return owner.Start(within ? teller.TellWithin(2, std::move(question)) : teller.Tell(std::move(question)));
        };
        RoutineHandle stopped = tell(owner), orphaned = tell(*author), switchedOff = tell(owner);
        Frame();
        stopped.Stop();
        EXPECT_EQ(other.story, "~");
        author.reset();
        EXPECT_EQ(other.story, "~~");
        owner.StopRoutines();
        EXPECT_EQ(other.story, "~~~");
        EXPECT_FALSE(orphaned.running() || switchedOff.running());
        EXPECT_EQ(timeline.routines.count(), 0);
        EXPECT_EQ(owner.story, "");
    }
}

TEST_F(Play, TheEndOfTheFrameComesOnceAFrame)
{
    Actor actor;
    actor.Start(actor.LateLook());
    Frame();
    EXPECT_EQ(actor.story, "E");
    Frame();
    EXPECT_EQ(actor.story, "EF");
}

TEST_F(Play, TweensEndWithTheirTargetAndCanRunTheirEndWhenCancelled)
{
    struct Panel : Living
    {
    };
    auto panel = std::make_unique<Panel>();
    Panel other;
    float value = -1;
    // Each end adds to its own digit, so 110 says that both delayed calls ran once and the end of
    // the move didn't.
    int calls = 0;
    timeline.tweens.Move<float>(
        *panel, 2, 4, 1, Ease::Linear, [&](float v) { value = v; }, [&] { calls++; });
    auto late = timeline.tweens.After(other, 5, [&] { calls += 10; });
    timeline.tweens.After(other, 0, [&] { calls += 100; });
    EXPECT_EQ(value, 2);
    EXPECT_EQ(calls, 0);
    Frame(0.5);
    EXPECT_FLOAT_EQ(value, 3);
    EXPECT_EQ(calls, 100);
    panel.reset();
    // Now 1.5 seconds have passed and the move would be over, but with its target gone neither its
    // value nor its end is touched.
    Frame(1);
    EXPECT_FLOAT_EQ(value, 3);
    timeline.tweens.Cancel(late, OnCancel::RunEnd);
    EXPECT_EQ(calls, 110);
    Frame(10);
    EXPECT_EQ(calls, 110);
    EXPECT_EQ(timeline.tweens.count(), 0);
}
