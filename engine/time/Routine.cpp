/*
 * Runs coroutines over several frames. Start gives a routine a run, which its host owns, and
 * resumes it to its first wait; that puts the run on a list of the current timeline, from which
 * Step or StepEndOfFrame resumes it. Awaiting another routine moves the run's innermost handle
 * inwards, and finishing moves it back out, so one run carries the whole chain. An ended run
 * leaves its host at once, but the list it waits on drops it when next stepped.
 */
#include "engine/time/Routine.h"

#include "engine/base/Log.h"
#include "engine/time/Timeline.h"

namespace engine
{

static constexpr const char* authorIsGone = "its author is gone";

// One started routine with those that it waits for: the innermost is the one to resume.
struct RoutineRun : std::enable_shared_from_this<RoutineRun>
{
    RoutineFrame outermost;
    std::coroutine_handle<> innermost;
    RoutineHost* owner = nullptr;
    size_t place = 0; // among the owner's
    bool running = false;
    bool ended = false;

    void Resume()
    {
        // Leave can drop the last other owner of this run, which must last until its frame is
        // freed.
        auto keep = shared_from_this();
        running = true;
        innermost.resume();
        running = false;
        const RoutinePromise& promise = *outermost.promise;
        // An ended routine has come to a suspension by now, so its frame can be destroyed below.
        if (!ended && !promise.handle.done())
            return;
        if (promise.handle.done() && promise.failure)
            LogFailure(promise.failure);
        Leave();
        outermost = {};
    }

    // A routine that is on the stack goes on to its next wait and is freed there.
    void End()
    {
        auto keep = shared_from_this();
        Leave();
        if (!running)
            outermost = {};
    }

    // The last run takes this one's place, so removal needs no search. With no owner left, a
    // second call changes nothing more.
    void Leave()
    {
        ended = true;
        if (!owner)
            return;
        auto& runs = std::exchange(owner, nullptr)->runs;
        runs.back()->place = place;
        std::swap(runs[place], runs.back());
        runs.pop_back();
    }

    static void LogFailure(std::exception_ptr failure)
    {
        try
        {
            std::rethrow_exception(failure);
        }
        catch (const std::exception& e)
        {
            Log::Error("A routine failed: {}", e.what());
        }
        catch (...)
        {
            Log::Error("A routine failed");
        }
    }
};

// --- Inside a routine

RoutineFrame::~RoutineFrame()
{
    if (promise)
        promise->handle.destroy();
}

void RoutinePromise::Enroll(const RoutineHost& host)
{
    author = const_cast<RoutineHost*>(&host);
    place = author->written.size();
    author->written.push_back(this);
}

// EndRoutines clears the author before it ends a promise, so this doesn't touch a list that has
// already let it go.
RoutinePromise::~RoutinePromise()
{
    if (!author)
        return;
    auto& written = author->written;
    written.back()->place = place;
    std::swap(written[place], written.back());
    written.pop_back();
}

// The awaited routine joins the run of the one that waits, so its own waits resume this run.
// Returning the handle goes straight into it, within the same Resume.
std::coroutine_handle<> RoutinePromise::Enter(RoutinePromise& waiting)
{
    outer = &waiting;
    run = waiting.run;
    run->innermost = handle;
    return handle;
}

void RoutinePromise::CheckEnd() const
{
    if (IsLost())
        throw std::runtime_error(authorIsGone);
    if (failure)
        std::rethrow_exception(failure);
}

std::coroutine_handle<> RoutinePromise::Final::await_suspend(std::coroutine_handle<>) noexcept
{
    if (!done.outer)
        return std::noop_coroutine();
    done.run->innermost = done.outer->handle;
    return done.outer->handle;
}

void RoutinePromise::WaitAwaiter::await_suspend(std::coroutine_handle<>)
{
    Timeline::Current().routines.Add(*waiting.run, std::move(wait));
}

// --- Starting and ending

RoutineHandle RoutineHost::Start(RoutineFrame routine)
{
    std::optional<std::string> refusal = RoutinesRefused();
    if (!routine.promise || routine.promise->orphaned)
        refusal = authorIsGone;
    if (refusal)
    {
        Log::Error("A routine was not started: {}", *refusal);
        return {};
    }
    auto run = std::make_shared<RoutineRun>();
    run->outermost = std::move(routine);
    run->innermost = run->outermost.promise->handle;
    run->outermost.promise->run = run.get();
    // The links are set before Resume, as the routine may finish or be stopped within this call.
    run->owner = this;
    run->place = runs.size();
    runs.push_back(run);
    run->Resume();
    return RoutineHandle(run);
}

void RoutineHost::StopRoutines()
{
    while (!runs.empty())
        runs.back()->End();
}

void RoutineHost::EndRoutines()
{
    // Freed frames take themselves off the written list, which leaves routines not yet started,
    // run by others or still on the stack.
    StopRoutines();
    while (!written.empty())
    {
        auto* promise = written.back();
        written.pop_back();
        promise->author = nullptr;
        promise->orphaned = true;
        // A begun routine ends its whole run, with those that await it. One not begun is only
        // marked: Start refuses it, and awaiting it throws.
        if (promise->run)
            promise->run->End();
    }
}

RoutineHost::~RoutineHost() { EndRoutines(); }

void RoutineHandle::Stop()
{
    if (auto known = run.lock(); known && !known->ended)
        known->End();
}

bool RoutineHandle::running() const
{
    auto known = run.lock();
    return known && !known->ended;
}

// --- Waiting

RoutineWait UntilEnded(RoutineHandle run, double longest)
{
    // Begun at 10 seconds with 5 to wait, it gives up in the first frame after 15, whatever the
    // clock's scale.
    const Clock& clock = Timeline::Current().clock;
    return Until(
        [run, &clock, deadline = clock.realTime() + longest] { return !run.running() || clock.realTime() > deadline; });
}

void Routines::Add(RoutineRun& run, RoutineWait wait)
{
    // A routine that was ended while it ran reaches its next wait here; it isn't listed, and
    // Resume frees it.
    if (run.ended)
        return;
    auto& list = wait.kind == RoutineWait::Kind::EndOfFrame ? endOfFrame : waiting;
    double due = clock.time() + wait.seconds;
    list.push_back({run.shared_from_this(), std::move(wait), due, clock.frame()});
}

// Whether the wait is over; a test that fails ends its routine.
static bool Over(RoutineRun& run, const RoutineWait& wait, double due, double now)
{
    try
    {
        switch (wait.kind)
        {
            case RoutineWait::Kind::Seconds: return now >= due;
            case RoutineWait::Kind::Test: return wait.test();
            default: return true;
        }
    }
    catch (...)
    {
        RoutineRun::LogFailure(std::current_exception());
        run.End();
        return false;
    }
}

void Routines::Step()
{
    // Those that go on may wait again: they join behind this count. Those that wait on move to the front.
    size_t count = waiting.size(), kept = 0;
    for (size_t i = 0; i < count; i++)
    {
        if (waiting[i].run->ended)
            continue;
        bool early = waiting[i].since >= clock.frame() ||
                     (waiting[i].wait.kind == RoutineWait::Kind::Seconds && clock.time() < waiting[i].due);
        if (!early)
        {
            // Moved out first, since a test or a resumed routine may add waits and so move the
            // vector's memory.
            Waiting current = std::move(waiting[i]);
            if (Over(*current.run, current.wait, current.due, clock.time()))
            {
                if (!current.run->ended)
                    current.run->Resume();
                continue;
            }
            // This also keeps one whose test failed: it has ended, and the next step drops it.
            waiting[i] = std::move(current);
        }
        if (kept != i)
            waiting[kept] = std::move(waiting[i]);
        kept++;
    }
    // With 5 counted, 3 kept and 2 added, this erases places 3 and 4, and the added ones follow
    // the kept.
    waiting.erase(waiting.begin() + kept, waiting.begin() + count);
}

void Routines::StepEndOfFrame()
{
    std::vector<Waiting> batch;
    // Routines that wait for the end of a frame again go to the emptied list, and so to the next
    // call.
    batch.swap(endOfFrame);
    for (Waiting& entry : batch)
        if (!entry.run->ended)
            entry.run->Resume();
    batch.clear();
    if (endOfFrame.empty())
        batch.swap(endOfFrame); // keeps the memory
}

int Routines::count() const
{
    auto live = [](const Waiting& entry) { return !entry.run->ended; };
    return int(std::count_if(waiting.begin(), waiting.end(), live) +
               std::count_if(endOfFrame.begin(), endOfFrame.end(), live));
}

} // namespace engine
