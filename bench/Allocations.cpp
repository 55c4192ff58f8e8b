/*
 * Routes global new and delete through malloc and free and counts each request, so that two
 * readings tell what lies between them.
 */
#include "bench/Allocations.h"

#include <malloc.h>
#include <new>

static std::atomic<int64_t> calls = 0;

int64_t Allocations::count() { return calls; }
int64_t Allocations::bytesInUse()
{
    struct mallinfo2 info = mallinfo2();
    // Large blocks that malloc maps separately are counted only in hblkhd.
    return int64_t(info.uordblks + info.hblkhd);
}

void* operator new(size_t size)
{
    calls.fetch_add(1, std::memory_order_relaxed);
    if (void* memory = std::malloc(size))
        return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }
