#pragma once

#include "engine/time/Routine.h"
#include "engine/time/Tweens.h"

namespace engine
{

// The clock of the program with all that waits for it. One exists at a time; a test makes its own.
struct Timeline
{
    Timeline() : outer(std::exchange(current, this)) {}
    ~Timeline() { current = outer; }
    Timeline(const Timeline&) = delete;

    static Timeline& Current() { return *current; }

    Clock clock;
    Tweens tweens{clock};
    Routines routines{clock};

private:
    static inline Timeline* current = nullptr;
    Timeline* outer;
};

} // namespace engine
