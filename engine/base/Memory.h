#pragma once

#include <cstddef>

// Free lists by size for what the engine makes and drops all the time: objects and the frames of routines.
// Neighbours in time become neighbours in memory, which is what keeps the walk over ten thousand updates
// cheap. Under the address sanitizer this is the plain heap, or the lists would hide what it looks for. Main
// thread only.
void* PoolAllocate(std::size_t size);
void PoolFree(void* memory, std::size_t size);
