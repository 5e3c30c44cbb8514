#include "engine/audio/Ffmpeg.h"

#include <asfproperties.h>
#include <fileref.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/time.h>
#include <sys/wait.h>
#include <tfilestream.h>
#include <unistd.h>

#include <csignal>
#include <utility>

namespace skip {

namespace {

constexpr timeval kPatience{10, 0};  // a sleeping disk answers sooner

// TagLib would believe in the ending ".mp3", and search all of a damaged file for its tag.
struct Unnamed : TagLib::FileStream {
  using FileStream::FileStream;
  TagLib::FileName name() const override { return ""; }
};

}  // namespace

Ffmpeg::Ffmpeg(const std::string& path) {
  Unnamed stream(path.c_str(), /*openReadOnly=*/true);
  const TagLib::FileRef file(&stream);
  const TagLib::AudioProperties* const told = file.isNull() ? nullptr : file.audioProperties();
  // It would read noise without a complaint, where other files that are locked fail.
  const auto* const wma = dynamic_cast<const TagLib::ASF::Properties*>(told);
  if (wma && wma->isEncrypted()) return;
  if (told) length = static_cast<float>(told->lengthInMilliseconds()) / 1000;

  int ends[2];
  if (::socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0) return;
  output = ends[0];
  ::setsockopt(output, SOL_SOCKET, SO_RCVTIMEO, &kPatience, sizeof kPatience);
  const std::string source = "file:" + path;
  const char* const arguments[] = {"ffmpeg",       "-v", "quiet", "-nostdin", "-i",
                                   source.c_str(), "-f", "wav",   "-",        nullptr};
  posix_spawn_file_actions_t actions;
  ::posix_spawn_file_actions_init(&actions);
  ::posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
  if (::posix_spawnp(&process, arguments[0], &actions, nullptr, const_cast<char**>(arguments),
                     environ) != 0)
    process = 0;
  ::posix_spawn_file_actions_destroy(&actions);
  ::close(ends[1]);
}

Ffmpeg::~Ffmpeg() {
  if (process) {
    ::kill(process, SIGKILL);
    ::waitpid(process, nullptr, 0);
  }
  if (output >= 0) ::close(output);
}

bool Ffmpeg::HasReadAll() {
  char more;
  int status = 0;  // also where the system doesn't tell it
  if (!process || ::recv(output, &more, 1, MSG_DONTWAIT) != 0) return false;
  ::waitpid(std::exchange(process, 0), &status, 0);
  return status == 0;
}

}  // namespace skip
