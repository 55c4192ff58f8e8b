/*
 * Raises events whose listeners disconnect, add, destroy or throw in the middle of the raise, and
 * checks who is still called. The listeners write to a string or a count, so the order and number
 * of calls can be read afterwards.
 */
#include "engine/event/Event.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Event, ListenersChangeWhileItIsRaised)
{
    auto event = std::make_unique<Event<std::string&>>();
    std::string calls;
    Connection second, late;
    Connection first = event->Add(
        [&](std::string& out)
        {
            out += '1';
            second.Disconnect();
            if (!late.connected())
                late = event->Add([](std::string& out) { out += 'L'; });
        });
    second = event->Add([](std::string& out) { out += '2'; });
    Connection third = event->Add([](std::string& out) { out += '3'; });

    (*event)(calls);
    // The first listener cuts off the second before its turn, and the one it adds has to wait for
    // the next raise.
    EXPECT_EQ(calls, "13");
    (*event)(calls);
    EXPECT_EQ(calls, "13"
                     "13L");
    first.Disconnect();
    EXPECT_EQ(event->count(), 2);

    Connection destroyer = event->Add([&](std::string&) { event.reset(); });
    Connection last = event->Add([](std::string& out) { out += 'Z'; });
    calls.clear();
    (*event)(calls);
    // The raise goes on to the last listener although the event object is gone by then.
    EXPECT_EQ(calls, "3LZ");
}

TEST(Event, RemovesByObjectAndMethodOneAtATime)
{
    struct Counter
    {
        int count = 0;
        void On(int by) { count += by; }
        void Off(int) { count = -100; }
    } counter;
    Event<int> event;
    event.Add(&counter, &Counter::On).Release();
    event.Add(&counter, &Counter::On).Release();
    event.Remove(&counter, &Counter::Off);
    // Off matched nothing, and this takes away one of the two On entries, so 5 is counted once.
    event.Remove(&counter, &Counter::On);
    event(5);
    EXPECT_EQ(counter.count, 5);
}

TEST(Event, AFailingListenerEndsTheRaiseAndTheEventStaysUsable)
{
    Event<> event;
    int calls = 0;
    bool fail = true;
    auto a = event.Add(
        [&]
        {
            if (fail)
                throw std::runtime_error("no");
        });
    auto b = event.Add([&] { calls++; });
    EXPECT_THROW(event(), std::runtime_error);
    fail = false;
    event();
    EXPECT_EQ(calls, 1);
}
