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
concept Finishing = requires(const T& work) {
    {
        work.finished()
    } -> std::convertible_to<bool>;
};

struct RoutinePromise;

// The memory of a routine, which goes with it.
class RoutineFrame
{
public:
    RoutineFrame() = default;
    explicit RoutineFrame(RoutinePromise& promise) : promise(&promise) {}
    RoutineFrame(RoutineFrame&& other) noexcept : promise(std::exchange(other.promise, nullptr)) {}
    RoutineFrame& operator=(RoutineFrame&& other) noexcept
    {
        std::swap(promise, other.promise);
        return *this;
    }
    ~RoutineFrame();

protected:
    friend class RoutineHost;
    friend struct RoutineRun;
    RoutinePromise* promise = nullptr;
};

// A function that goes on over several frames. It does nothing until it is started on a component, or awaited
// by another routine, which gets what it returns.
//     Routine Door::Open()
//     {
//         co_await Seconds(0.5);
//         int creaks = co_await Swing(90); // a RoutineOf<int>
//     }
//     door->Start(door->Open());
// Write it as a named function that takes its arguments by value, components as Ref or Lease; never as a lambda
// with captures.
template <typename Result>
class [[nodiscard]] RoutineOf : public RoutineFrame
{
public:
    struct promise_type;
    struct Awaiter;
    using RoutineFrame::RoutineFrame;
};
using Routine = RoutineOf<void>;

// What the promises of all routines have in common.
struct RoutinePromise
{
    RoutinePromise() = default;
    RoutinePromise(const RoutinePromise&) = delete;
    ~RoutinePromise();

    std::suspend_always initial_suspend() noexcept { return {}; }
    struct Final
    {
        RoutinePromise& done;
        bool await_ready() noexcept { return false; }
        std::coroutine_handle<> await_suspend(std::coroutine_handle<>) noexcept;
        void await_resume() noexcept {}
    };
    Final final_suspend() noexcept { return {*this}; }
    void unhandled_exception() { failure = std::current_exception(); }

    struct WaitAwaiter
    {
        RoutinePromise& waiting;
        RoutineWait wait;
        bool await_ready() const { return false; }
        void await_suspend(std::coroutine_handle<>);
        void await_resume() {}
    };
    // Waiting for work that has a result gives that.
    template <typename T>
    struct ResultAwaiter : WaitAwaiter
    {
        std::shared_ptr<T> work;
        auto await_resume() { return work->TakeResult(); }
    };
    WaitAwaiter await_transform(RoutineWait wait) { return {*this, std::move(wait)}; }
    template <Finishing T>
    WaitAwaiter await_transform(const T& work)
    {
        return {*this, Until([&work] { return work.finished(); })};
    }
    template <Finishing T>
    auto await_transform(std::shared_ptr<T> work)
    {
        RoutineWait wait = Until([work] { return work->finished(); });
        if constexpr (requires { work->TakeResult(); })
            return ResultAwaiter<T>{{*this, std::move(wait)}, std::move(work)};
        else
            return WaitAwaiter{*this, std::move(wait)};
    }
    template <typename Result>
    auto await_transform(RoutineOf<Result>&& inner)
    {
        return typename RoutineOf<Result>::Awaiter{std::move(inner), *this};
    }

    void Enroll(const RoutineHost& author);
    bool IsLost() const { return orphaned && !run; } // its author died before it was begun
    std::coroutine_handle<> Enter(RoutinePromise& waiting);
    void CheckEnd() const; // throws what it failed with

    std::coroutine_handle<> handle;
    RoutineHost* author = nullptr;
    size_t place = 0; // among the author's
    bool orphaned = false;
    RoutineRun* run = nullptr;       // set once it runs
    RoutinePromise* outer = nullptr; // the routine that waits for this one
    std::exception_ptr failure;
};

template <typename Result>
struct RoutineResult : RoutinePromise
{
    void return_value(Result value) { result.emplace(std::move(value)); }
    Result Take() { return std::move(*result); }
    std::optional<Result> result;
};
template <>
struct RoutineResult<void> : RoutinePromise
{
    void return_void() {}
    void Take() {}
};

template <typename Result>
struct RoutineOf<Result>::promise_type : RoutineResult<Result>
{
    promise_type() = default;
    // The member functions of a host belong to it: when it dies, so do they.
    template <typename... Args>
    explicit promise_type(const RoutineHost& author, const Args&...)
    {
        this->Enroll(author);
    }
    RoutineOf get_return_object()
    {
        this->handle = std::coroutine_handle<promise_type>::from_promise(*this);
        return RoutineOf(*this);
    }
};

template <typename Result>
struct RoutineOf<Result>::Awaiter
{
    RoutineOf inner;
    RoutinePromise& outer;
    bool await_ready() const { return inner.promise->IsLost(); }
    std::coroutine_handle<> await_suspend(std::coroutine_handle<>) { return inner.promise->Enter(outer); }
    Result await_resume()
    {
        inner.promise->CheckEnd();
        return static_cast<promise_type*>(inner.promise)->Take();
    }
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

    // Runs the routine, inside this call, to its first wait. What it returns is lost.
    RoutineHandle Start(RoutineFrame routine);
    void StopRoutines();

protected:
    // Answers why no routine can be started here now; none when it can.
    virtual std::optional<std::string> RoutinesRefused() const { return std::nullopt; }
    // Ends the routines that this host runs and those that it wrote, whoever runs them.
    void EndRoutines();

private:
    friend struct RoutinePromise;
    friend struct RoutineRun;
    std::vector<std::shared_ptr<RoutineRun>> runs;
    std::vector<RoutinePromise*> written;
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
    friend struct RoutinePromise;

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

template <typename Result>
struct RoutineEnd
{
    std::optional<Result> result;
    std::exception_ptr failure;
};
template <typename Result>
Routine Keep(std::shared_ptr<RoutineEnd<Result>> end, RoutineOf<Result> work)
{
    try
    {
        end->result = co_await std::move(work);
    }
    catch (...)
    {
        end->failure = std::current_exception();
    }
}
RoutineWait UntilEnded(RoutineHandle run, double longest); // in seconds of real time

// Gives work so many seconds of real time: none when that wasn't enough, and the work is ended.
//     auto picture = co_await Within(5, Load(address));
template <typename Result>
RoutineOf<std::optional<Result>> Within(double seconds, RoutineOf<Result> work)
{
    auto end = std::make_shared<RoutineEnd<Result>>();
    RoutineHost own; // goes with this routine, and the work with it
    RoutineHandle run = own.Start(Keep(end, std::move(work)));
    if (run.running())
        co_await UntilEnded(run, seconds);
    if (end->failure)
        std::rethrow_exception(end->failure);
    co_return std::move(end->result);
}

} // namespace engine
