#include "client/core/tools/Utilities.h"

#include "engine/scene/Runtime.h"

#include <random>

using namespace engine;

// Its routines are all there is to it.
class UtilitiesRunner : public Component
{
};

static UtilitiesRunner& Runner()
{
    static Ref<UtilitiesRunner> runner;
    if (!runner)
    {
        SceneObject& carrier = NewObject("Utilities");
        Runtime::Current().KeepAcrossScenes(carrier);
        runner = &carrier.Add<UtilitiesRunner>();
    }
    return *runner;
}

static Routine CallAfter(RoutineWait wait, std::function<void()> callback)
{
    co_await wait;
    callback();
}

void Utilities::Timer::In(double seconds, std::function<void()> callback)
{
    Runner().Start(CallAfter(Seconds(seconds), std::move(callback)));
}

void Utilities::Wait::Until(std::function<bool()> condition, std::function<void()> callback)
{
    Runner().Start(CallAfter(engine::Until(std::move(condition)), std::move(callback)));
}

void Utilities::Frames::SkipOne(std::function<void()> callback)
{
    Runner().Start(CallAfter(NextFrame(), std::move(callback)));
}

Vector2 Utilities::Vector::Random2()
{
    static std::minstd_rand random{std::random_device()()};
    constexpr std::array directions{Vector2(-1, 0), Vector2(1, 0), Vector2(0, -1), Vector2(0, 1)};
    return directions[std::uniform_int_distribution<size_t>(0, 3)(random)];
}
