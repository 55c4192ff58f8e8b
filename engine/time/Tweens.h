#pragma once

#include "engine/base/Living.h"
#include "engine/time/Clock.h"

namespace engine
{

enum class Ease
{
    Linear,
    SineIn,
    SineOut,
    QuadIn,
    QuadOut,
    CubicIn,
    CubicOut,
    CubicInOut,
    BackOut
};
float Apply(Ease ease, float progress);

enum class OnCancel
{
    Drop,
    RunEnd
};

// Values that move over time and calls that come later. Each has an id, can be cancelled by it, and ends with
// its target.
//     tweens.Move(*panel, 0.f, 1.f, 0.3, Ease.QuadOut, [group](float alpha) { group->alpha(alpha); });
//     tweens.After(*panel, 2.0, [panel] { panel->Hide(); });
class Tweens
{
public:
    using Id = int; // 0 names none

    explicit Tweens(const Clock& clock) : clock(clock) {}

    // Sets the value at once and each frame until its end, then calls done.
    template <typename T>
    Id Move(const Living& target, T from, T to, double seconds, Ease ease, std::function<void(T)> set,
        std::function<void()> done = {})
    {
        set(from);
        return Add(target, seconds, std::move(done),
            [=, set = std::move(set)](float progress) { set(from + (to - from) * Apply(ease, progress)); });
    }
    Id After(const Living& target, double seconds, std::function<void()> call)
    {
        return Add(target, seconds, std::move(call), {});
    }

    void Cancel(Id id, OnCancel then = OnCancel::Drop);
    void CancelOf(const Living& target);
    void CancelAll();
    bool running(Id id) const;
    int count() const { return int(entries.size()); }

    void Step(); // each frame

private:
    struct Entry
    {
        Id id;
        std::shared_ptr<Living::Life> target;
        double start, duration;
        int64_t since;
        std::function<void(float)> step;
        std::function<void()> done;
    };
    Id Add(const Living& target, double seconds, std::function<void()> done, std::function<void(float)> step);

    const Clock& clock;
    std::vector<std::shared_ptr<Entry>> entries; // an entry with id 0 has ended
    Id lastId = 0;
};

} // namespace engine
