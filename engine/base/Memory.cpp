#include "engine/base/Memory.h"

#include <new>

#if defined(__has_feature)
#if __has_feature(address_sanitizer)
#define TOWN_PLAIN_HEAP 1
#endif
#endif

#ifdef TOWN_PLAIN_HEAP

void* PoolAllocate(std::size_t size) {
    return ::operator new(size);
}
void PoolFree(void* memory, std::size_t) {
    ::operator delete(memory);
}

#else

namespace {

constexpr std::size_t step = 32;
constexpr std::size_t largest = 2048;
constexpr std::size_t chunkSize = 64 * 1024;

struct FreeBlock {
    FreeBlock* next;
};

FreeBlock* freeBlocks[largest / step + 1];

FreeBlock* MakeChunk(std::size_t blockSize) {
    char* chunk = static_cast<char*>(::operator new(chunkSize));
    std::size_t count = chunkSize / blockSize;
    for (std::size_t i = 0; i < count; ++i) {
        auto* block = reinterpret_cast<FreeBlock*>(chunk + i * blockSize);
        block->next = i + 1 < count ? reinterpret_cast<FreeBlock*>(chunk + (i + 1) * blockSize) : nullptr;
    }
    return reinterpret_cast<FreeBlock*>(chunk);
}

}  // namespace

void* PoolAllocate(std::size_t size) {
    if (size > largest) return ::operator new(size);
    std::size_t list = (size + step - 1) / step;
    if (!freeBlocks[list]) freeBlocks[list] = MakeChunk(list * step);
    FreeBlock* block = freeBlocks[list];
    freeBlocks[list] = block->next;
    return block;
}

void PoolFree(void* memory, std::size_t size) {
    if (!memory) return;
    if (size > largest) return ::operator delete(memory);
    std::size_t list = (size + step - 1) / step;
    auto* block = static_cast<FreeBlock*>(memory);
    block->next = freeBlocks[list];
    freeBlocks[list] = block;
}

#endif
