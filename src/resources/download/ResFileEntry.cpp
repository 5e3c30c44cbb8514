#include "resources/download/ResFileEntry.h"

#include "engine/core/Engine.h"
#include "shell/prefs/Cipher.h"

namespace skip {

namespace {
constexpr int kNeedUpdate = 16;  // added to the state in a line of a list
}

ResFileEntry::ResFileEntry(std::string group, const ListedFile& line)
    : group(std::move(group)),
      name(line.name),
      hash(line.hash),
      size(line.size),
      state(static_cast<ResState>(line.code % kNeedUpdate)),
      needupdate(line.code >= kNeedUpdate) {}

ListedFile ResFileEntry::Line() const {
  return {name, hash, size, static_cast<int>(state) + (needupdate ? kNeedUpdate : 0)};
}

std::optional<Bytes> ResFileEntry::Read() {
  std::optional<Bytes> content;
  if (state == ResState::UseLocal) content = engine().package->Data(name);
  if (state == ResState::UseDownloaded) {
    content = engine().files->Read(kDownloads + Path());
    // The noted hash is that of a newer one, if there is any.
    if (content && !needupdate && FileHash(std::span(*content)) != hash) {
      engine().files->Remove(kDownloads + Path());  // so that the next start misses it, too
      content.reset();
    }
  }
  if (content && !content->empty()) return content;
  Lost();
  return {};
}

void ResFileEntry::Lost() {
  state = engine().package->Exists(name) ? ResState::UseLocal : ResState::UseRemote;
  needupdate = true;
}

void ResFileEntry::Arrived(const Bytes& content) {
  state = ResState::UseDownloaded;
  const std::string come = FileHash(std::span(content));
  needupdate = !hash.empty() && hash != come;  // a newer one was listed in the last moment
  if (needupdate) return;
  hash = come;
  size = static_cast<int>(content.size());
}

}  // namespace skip
