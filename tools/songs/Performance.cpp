#include "Performance.h"

#include <csound/csound.h>

#include <cstdarg>
#include <filesystem>
#include <memory>
#include <stdexcept>

namespace skip::songs {

namespace {

// Csound talks a lot; its words matter only when something went wrong.
thread_local std::string messages;

void KeepMessage(CSOUND*, int, const char* format, va_list arguments) {
  char text[1024];
  std::vsnprintf(text, sizeof text, format, arguments);
  messages += text;
}

void RequireNoError(bool fine, const std::string& orchestraFile) {
  bool complaint = messages.find("INIT ERROR") != std::string::npos ||
                   messages.find("PERF ERROR") != std::string::npos ||
                   messages.find("not found") != std::string::npos;
  if (!fine || complaint)
    throw std::runtime_error(orchestraFile + ": Csound cannot play this:\n" + messages);
}

}  // namespace

Performance Perform(const std::string& orchestraFile, const std::string& definitions,
                    const std::string& score, double seconds) {
  messages.clear();
  std::unique_ptr<CSOUND, void (*)(CSOUND*)> csound(csoundCreate(nullptr), csoundDestroy);
  csoundSetMessageCallback(csound.get(), KeepMessage);
  std::filesystem::path file = std::filesystem::absolute(orchestraFile);
  std::string folder = "--env:INCDIR=" + file.parent_path().string();
  for (const char* option : {"-n", "-d", "-m0", folder.c_str()})
    csoundSetOption(csound.get(), option);
  std::string orchestra = definitions + "\n#include \"" + file.filename().string() + "\"\n";
  RequireNoError(csoundCompileOrc(csound.get(), orchestra.c_str()) == 0, orchestraFile);
  RequireNoError(csoundReadScore(csound.get(), score.c_str()) == 0, orchestraFile);
  RequireNoError(csoundStart(csound.get()) == 0, orchestraFile);

  Performance performance;
  size_t wanted = static_cast<size_t>(seconds * sampleRate);
  size_t block = csoundGetKsmps(csound.get());
  size_t channels = csoundGetNchnls(csound.get());
  while (performance.mix.left.size() < wanted && csoundPerformKsmps(csound.get()) == 0) {
    const MYFLT* samples = csoundGetSpout(csound.get());
    for (size_t i = 0; i < block; ++i, samples += channels) {
      performance.mix.left.push_back(static_cast<float>(samples[0]));
      performance.mix.right.push_back(static_cast<float>(samples[1]));
      performance.stones.push_back(channels > 2 ? static_cast<float>(samples[2]) : 0);
    }
  }
  RequireNoError(true, orchestraFile);
  performance.mix.left.resize(wanted);
  performance.mix.right.resize(wanted);
  performance.stones.resize(wanted);
  return performance;
}

}  // namespace skip::songs
