/*
 * Plays a score with Csound in memory and returns the samples: a stereo mix and, beside it, a
 * third channel for the stones. Perform sets up the callback and the options, then compiles the
 * orchestra, reads the score, starts and collects block after block. What Csound says meanwhile
 * gathers in `messages`, one for each thread, and RequireNoError searches it after each stage.
 */
#include "Performance.h"

#include <csound/csound.h>

#include <cstdarg>
#include <filesystem>
#include <memory>
#include <stdexcept>

#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/lsan_interface.h>
#endif

namespace skip::songs {

namespace {

// Csound talks a lot; its words matter only when something went wrong.
thread_local std::string messages;

void KeepMessage(CSOUND*, int, const char* format, va_list arguments) {
  // A longer message is cut to 1023 characters.
  char text[1024];
  std::vsnprintf(text, sizeof text, format, arguments);
  messages += text;
}

void RequireNoError(bool fine) {
  // Some troubles show up in the words only and not in a return code, so the text gathered since
  // the start is searched each time.
  bool complaint = messages.find("INIT ERROR") != std::string::npos ||
                   messages.find("PERF ERROR") != std::string::npos ||
                   messages.find("not found") != std::string::npos;
  if (!fine || complaint) throw std::runtime_error("Csound cannot play this:\n" + messages);
}

}  // namespace

Performance Perform(const Orchestra& orchestra, const std::string& score, double seconds) {
#ifdef __SANITIZE_ADDRESS__
  __lsan::ScopedDisabler disabler;  // Csound's plug-ins keep a few bytes for good
#endif
  // A complaint left from an earlier performance on this thread would fail this one.
  messages.clear();
  // Its own signal handlers would go on for ever where the build is interrupted.
  csoundInitialize(CSOUNDINIT_NO_SIGNAL_HANDLER);
  // The deleter also runs when one of the checks below throws.
  std::unique_ptr<CSOUND, void (*)(CSOUND*)> csound(csoundCreate(nullptr), csoundDestroy);
  csoundSetMessageCallback(csound.get(), KeepMessage);
  std::string text = orchestra.definitions;
  std::string folders = "--env:INCDIR=";  // where the files find each other
  for (const std::string& name : orchestra.files) {
    std::filesystem::path file = std::filesystem::absolute(name);
    // Included by bare name, which Csound looks up in the folders of INCDIR.
    text += "\n#include \"" + file.filename().string() + "\"\n";
    folders += file.parent_path().string() + ":";
  }
  // No sound output, no displays and few messages.
  for (const char* option : {"-n", "-d", "-m0", folders.c_str()})
    csoundSetOption(csound.get(), option);
  RequireNoError(csoundCompileOrc(csound.get(), text.c_str()) == 0);
  RequireNoError(csoundReadScore(csound.get(), score.c_str()) == 0);
  RequireNoError(csoundStart(csound.get()) == 0);

  Performance performance;
  size_t wanted = static_cast<size_t>(seconds * sampleRate);
  size_t block = csoundGetKsmps(csound.get());
  size_t channels = csoundGetNchnls(csound.get());
  // Ends with enough samples or when Csound reports the end of the score. The last block may run
  // over.
  while (performance.mix.left.size() < wanted && csoundPerformKsmps(csound.get()) == 0) {
    // The channels of a frame lie side by side, so the pointer moves on by `channels`.
    const MYFLT* samples = csoundGetSpout(csound.get());
    for (size_t i = 0; i < block; ++i, samples += channels) {
      performance.mix.left.push_back(static_cast<float>(samples[0]));
      performance.mix.right.push_back(static_cast<float>(samples[1]));
      performance.stones.push_back(channels > 2 ? static_cast<float>(samples[2]) : 0);
    }
  }
  // The loop cannot tell an error from the end of the score, but the messages can.
  RequireNoError(true);
  // Cuts what ran over, or fills up with silence if the score was shorter.
  performance.mix.left.resize(wanted);
  performance.mix.right.resize(wanted);
  performance.stones.resize(wanted);
  return performance;
}

}  // namespace skip::songs
