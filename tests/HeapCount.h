#pragma once

#include <cstddef>
#include <cstdlib>
#include <new>

// Counts what the program takes from the heap; one source of a test program
// includes it. The address sanitizer counts memory itself, so there it stays 0.
inline std::size_t takenFromHeap = 0;

#ifndef __SANITIZE_ADDRESS__
void* operator new(std::size_t size) {
  ++takenFromHeap;
  if (void* memory = std::malloc(size ? size : 1)) return memory;
  throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }
#endif
