#pragma once

#include "engine/time/Clock.h"

#include <coroutine>

namespace engine
{

class RoutineHost;
struct RoutineRun;

// What a waiting routine waits for; tested once a frame, from the next frame on.
struct RoutineWait
{
    enum class Kind
    {
        NextFrame,
        EndOfFrame,
        Seconds,
        Test
    } kind = Kind::NextFrame;
    double seconds = 0;
    std::function<bool()> test;
};
inline RoutineWait NextFrame() { return {}; }
inline RoutineWait EndOfFrame() { return {RoutineWait::Kind::EndOfFrame}; }
inline RoutineWait Seconds(double seconds) { return {RoutineWait::Kind::Seconds, seconds}; }
inline RoutineWait Until(std::function<bool()> test) { return {RoutineWait::Kind::Test, 0, std::move(test)}; }

// Anything that finishes later: a web request, a worker's result.
template <typename T>
concept Finishing = requires(const T& work)
{
    {
        work.finished()
        } -> std::convertible_to<bool>;
};

// A function that goes on over several frames. It does nothing until it is started on a component, or awaited
// by another routine.
//     Routine Door::Open()
//     {
//         co_await Seconds(0.5);
//         co_await Swing(90);
//     }
//     door->Start(door->Open());
// Write it as a named function that takes its arguments by value, components as Ref or Lease; never as a lambda
// with captures.
class [[nodiscard]] Routine
{
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    Routine() = default;
    explicit Routine(Handle handle) : handle(handle) {}
    Routine(Routine&& other) noexcept : handle(std::exchange(other.handle, {})) {}
    Routine& operator=(Routine&& other) noexcept
    {
        std::swap(handle, other.handle);
        return *this;
    }
    ~Routine()
    {
        if (handle)
            handle.destroy();
    }

    struct Awaiter;
    Awaiter operator co_await() &&;

private:
    friend class RoutineHost;
    friend struct RoutineRun;
    Handle handle;
};

struct Routine::Awaiter
{
    Routine inner;
    bool await_ready() const;
    std::coroutine_handle<> await_suspend(Handle outer);
    void await_resume();
};
inline Routine::Awaiter Routine::operator co_await() && { return {std::move(*this)}; }

struct Routine::promise_type
{
    promise_type() = default;
    // The member functions of a host belong to it: when it dies, so do they.
    template <typename... Args>
    explicit promise_type(const RoutineHost& author, const Args&...) : author(const_cast<RoutineHost*>(&author))
    {
        Enroll();
    }
    ~promise_type();

    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    struct Final
    {
        bool await_ready() noexcept { return false; }
        std::coroutine_handle<> await_suspend(Handle done) noexcept;
        void await_resume() noexcept {}
    };
    Final final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { failure = std::current_exception(); }

    struct WaitAwaiter
    {
        RoutineWait wait;
        bool await_ready() const { return false; }
        void await_suspend(Handle waiting);
        void await_resume() {}
    };
    // Waiting for work that has a result gives that.
    template <typename T>
    struct ResultAwaiter : WaitAwaiter
    {
        std::shared_ptr<T> work;
        auto await_resume() { return work->TakeResult(); }
    };
    WaitAwaiter await_transform(RoutineWait wait) { return {std::move(wait)}; }
    template <Finishing T>
    WaitAwaiter await_transform(const T& work)
    {
        return {Until([&work] { return work.finished(); })};
    }
    template <Finishing T>
    auto await_transform(std::shared_ptr<T> work)
    {
        RoutineWait wait = Until([work] { return work->finished(); });
        if constexpr (requires { work->TakeResult(); })
            return ResultAwaiter<T>{{std::move(wait)}, std::move(work)};
        else
            return WaitAwaiter{std::move(wait)};
    }
    Routine&& await_transform(Routine&& inner) { return std::move(inner); }

    void Enroll();

    RoutineHost* author = nullptr;
    size_t place = 0; // among the author's
    bool orphaned = false;
    RoutineRun* run = nullptr; // set once it runs
    Handle outer;              // the routine that waits for this one
    std::exception_ptr failure;
};

// Names a started routine, to stop it or to see whether it still runs.
class RoutineHandle
{
public:
    RoutineHandle() = default;
    explicit RoutineHandle(std::weak_ptr<RoutineRun> run) : run(std::move(run)) {}
    void Stop();
    bool running() const;

private:
    std::weak_ptr<RoutineRun> run;
};

// Something that runs routines and whose member functions may be routines. Its routines end with it; components
// also end those they run when their object is switched off.
class RoutineHost
{
public:
    RoutineHost() = default;
    RoutineHost(const RoutineHost&) = delete;
    virtual ~RoutineHost();

    // Runs the routine, inside this call, to its first wait.
    RoutineHandle Start(Routine routine);
    void StopRoutines();

protected:
    // Answers why no routine can be started here now; none when it can.
    virtual std::optional<std::string> RoutinesRefused() const { return std::nullopt; }
    // Ends the routines that this host runs and those that it wrote, whoever runs them.
    void EndRoutines();

private:
    friend struct Routine::promise_type;
    friend struct RoutineRun;
    std::vector<std::shared_ptr<RoutineRun>> runs;
    std::vector<Routine::promise_type*> written;
};

// The waiting routines of the program, in the order in which they began to wait.
class Routines
{
public:
    explicit Routines(const Clock& clock) : clock(clock) {}

    void Step();           // those whose wait is over go on
    void StepEndOfFrame(); // those that wait for the end of the frame go on
    int count() const;

private:
    friend class RoutineHost;
    friend struct Routine::promise_type;

    struct Waiting
    {
        std::shared_ptr<RoutineRun> run;
        RoutineWait wait;
        double due;
        int64_t since;
    };
    void Add(RoutineRun& run, RoutineWait wait);

    const Clock& clock;
    std::vector<Waiting> waiting, endOfFrame;
};

} // namespace engine
