/*
 * Fills a picture on several threads and writes it out as bytes behind a short head.
 */
#include "Painting.h"

#include <algorithm>
#include <atomic>
#include <cstdint>
#include <fstream>
#include <future>
#include <stdexcept>
#include <thread>

namespace skip {

// Calls paint from many threads at once, so it must not change anything they share.
void Painting::Fill(const std::function<Pixel(int, int)>& paint) {
  std::atomic<int> next = 0;
  const auto work = [&] {
    // The counter gives each row to one worker alone, so no pixel is written twice.
    for (int y = next++; y < height; y = next++)
      for (int x = 0; x < width; ++x) At(x, y) = paint(x, y);
  };
  std::vector<std::future<void>> workers;
  for (unsigned i = 0; i < std::max(std::thread::hardware_concurrency(), 1u); ++i)
    workers.push_back(std::async(std::launch::async, work));
  for (auto& worker : workers) worker.get();  // with what went wrong there
}

void Painting::Save(const std::string& file) const {
  std::vector<std::uint8_t> bytes;
  bytes.reserve(pixels.size() * 4);
  // Rounds to the nearest byte: 0.5 becomes 128.
  for (const Pixel& pixel : pixels)
    for (const float part : pixel)
      bytes.push_back(static_cast<std::uint8_t>(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f));

  std::ofstream stream(file, std::ios::binary);
  const std::uint32_t head[] = {static_cast<std::uint32_t>(width),
                                static_cast<std::uint32_t>(height), 0};
  stream.write("STEX", 4);
  stream.write(reinterpret_cast<const char*>(head), sizeof head);
  stream.write(reinterpret_cast<const char*>(bytes.data()),
               static_cast<std::streamsize>(bytes.size()));
  // Written bytes may wait in a buffer, so some failures show only after the flush.
  if (!stream.flush()) throw std::runtime_error(file + ": cannot be written");
}

}  // namespace skip
