#include "engine/audio/Ffmpeg.h"

#include <asfproperties.h>
#include <fileref.h>
#include <mpegproperties.h>
#include <spawn.h>
#include <sys/mman.h>
#include <sys/socket.h>
#include <sys/time.h>
#include <sys/wait.h>
#include <tfilestream.h>
#include <unistd.h>

#include <csignal>
#include <stdexcept>
#include <utility>

#include "engine/files/Files.h"

namespace skip {

namespace {

constexpr timeval kPatience{10, 0};  // a busy machine answers sooner
// What music really comes in. Others, such as playlists, would have FFmpeg open further files.
constexpr const char* kFormats =
    "aac,ac3,aiff,amr,ape,asf,au,avi,caf,dsf,dts,eac3,flac,flv,loas,matroska,mov,mp3,mpc,mpc8,mpeg,"
    "mpegts,ogg,tak,tta,w64,wav,wv";

// TagLib would believe in the ending ".mp3", and search all of a damaged file for its tag.
struct Unnamed : TagLib::FileStream {
  using FileStream::FileStream;
  TagLib::FileName name() const override { return ""; }
};

// -1 where not all of the file can be read.
int Copy(const std::string& path) {
  const auto content = Files::ReadPath(path);
  if (!content) return -1;
  const int copy = ::memfd_create("music", MFD_CLOEXEC);
  if (::write(copy, content->data(), content->size()) == std::ssize(*content)) return copy;
  ::close(copy);
  return -1;
}

}  // namespace

Ffmpeg::Ffmpeg(const std::string& path, int seconds) {
  Unnamed stream(path.c_str(), /*openReadOnly=*/true);
  const TagLib::FileRef file(&stream);
  const TagLib::AudioProperties* const told = file.isNull() ? nullptr : file.audioProperties();
  // It would read noise without a complaint, where other files that are locked fail.
  const auto* const wma = dynamic_cast<const TagLib::ASF::Properties*>(told);
  if (wma && wma->isEncrypted()) return;
  if (told) length = static_cast<float>(told->lengthInMilliseconds()) / 1000;
  // Of an MP3 that is only a guess.
  if (length > seconds && !dynamic_cast<const TagLib::MPEG::Properties*>(told))
    throw std::length_error("it is too long to be played");
  const int copy = Copy(path);
  if (copy < 0) return;

  int ends[2];
  if (::socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0) return;
  output = ends[0];
  ::setsockopt(output, SOL_SOCKET, SO_RCVTIMEO, &kPatience, sizeof kPatience);
  // The file's own words, which may be a whole book, would come before the sound.
  const char* const arguments[] = {"ffmpeg",
                                   "-v",
                                   "quiet",
                                   "-nostdin",
                                   "-format_whitelist",
                                   kFormats,
                                   "-i",
                                   "file:/dev/stdin",
                                   "-map_metadata",
                                   "-1",
                                   "-f",
                                   "wav",
                                   "-",
                                   nullptr};
  posix_spawn_file_actions_t actions;
  ::posix_spawn_file_actions_init(&actions);
  ::posix_spawn_file_actions_adddup2(&actions, copy, STDIN_FILENO);
  ::posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
  if (::posix_spawnp(&process, arguments[0], &actions, nullptr, const_cast<char**>(arguments),
                     environ) != 0)
    process = 0;
  ::posix_spawn_file_actions_destroy(&actions);
  ::close(ends[1]);
  ::close(copy);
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
