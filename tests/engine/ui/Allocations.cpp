/*
 * Replaces the global operator new and delete with malloc and free, and counts for each thread how
 * often it has asked for memory.
 */
#include "tests/engine/ui/Allocations.h"

#include <cstdlib>
#include <new>

static thread_local int64_t calls = 0;
int64_t allocations() { return calls; }

void* operator new(size_t size, const std::nothrow_t&) noexcept
{
    // Counted before malloc, so a failed request counts too.
    calls++;
    return std::malloc(size);
}
void* operator new(size_t size)
{
    if (void* memory = operator new(size, std::nothrow))
        return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }
