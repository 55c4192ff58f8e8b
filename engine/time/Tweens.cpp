/*
 * Calls back over time: an entry gets its progress in each Step and its done call at the end, as
 * long as its target lives. Ending an entry only sets its id to 0; Step removes such entries after
 * its loop. So callbacks may add and cancel entries while the loop runs.
 */
#include "engine/time/Tweens.h"

#include "engine/base/Guarded.h"

namespace engine
{

float Apply(Ease ease, float t)
{
    constexpr float pi = 3.14159265f;
    float rest = 1 - t;
    switch (ease)
    {
        case Ease::Linear: return t;
        case Ease::SineIn: return 1 - std::cos(t * pi / 2);
        case Ease::SineOut: return std::sin(t * pi / 2);
        case Ease::QuadIn: return t * t;
        case Ease::QuadOut: return 1 - rest * rest;
        case Ease::CubicIn: return t * t * t;
        case Ease::CubicOut: return 1 - rest * rest * rest;
        case Ease::CubicInOut: return t < 0.5f ? 4 * t * t * t : 1 - 4 * rest * rest * rest;
        // Overshoots on the way: at 0.5 this is 1 - 0.25 * (1.35 - 1.7), about 1.09, before it
        // comes back to 1.
        case Ease::BackOut: return 1 - rest * rest * (2.7f * rest - 1.7f);
    }
    return t;
}

Tweens::Id Tweens::Add(
    const Living& target, double seconds, std::function<void()> done, std::function<void(float)> step)
{
    entries.push_back(std::make_shared<Entry>(
        Entry{++lastId, target.Share(), clock.time(), seconds, clock.frame(), std::move(step), std::move(done)}));
    return lastId;
}

void Tweens::Cancel(Id id, OnCancel then)
{
    for (size_t i = 0; i < entries.size(); i++)
        if (auto entry = entries[i]; id != 0 && entry->id == id)
        {
            // Cleared before the call, so that a Cancel of the same id from within done finds
            // nothing to run again.
            entry->id = 0;
            if (then == OnCancel::RunEnd && entry->target->alive && entry->done)
                entry->done();
            return;
        }
}

void Tweens::CancelOf(const Living& target)
{
    for (auto& entry : entries)
        if (entry->target == target.Share())
            entry->id = 0;
}

void Tweens::CancelAll()
{
    for (auto& entry : entries)
        entry->id = 0;
}

bool Tweens::running(Id id) const
{
    return id != 0 && std::any_of(entries.begin(), entries.end(), [&](auto& e) { return e->id == id; });
}

void Tweens::Step()
{
    for (size_t i = 0, count = entries.size(); i < count; i++)
    {
        auto entry = entries[i]; // callbacks may add entries
        // An entry added in this frame gets its first step in the next.
        if (entry->id == 0 || entry->since == clock.frame())
            continue;
        if (!entry->target->alive)
        {
            entry->id = 0;
            continue;
        }
        auto step = [&]
        {
            double elapsed = clock.time() - entry->start;
            // A duration of 0 is over at its first step, so the division below never meets it.
            bool over = elapsed >= entry->duration;
            if (entry->step)
                entry->step(over ? 1.f : float(elapsed / entry->duration));
            // The step may have cancelled its own entry or ended the target; then done isn't
            // called.
            if (over && entry->id != 0)
            {
                entry->id = 0;
                if (entry->done && entry->target->alive)
                    entry->done();
            }
        };
        if (!Guarded("a delayed call or tween", step))
            entry->id = 0;
    }
    std::erase_if(entries, [](auto& entry) { return entry->id == 0; });
}

} // namespace engine
