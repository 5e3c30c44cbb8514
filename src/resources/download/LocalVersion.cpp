#include "resources/download/LocalVersion.h"

#include <algorithm>
#include <filesystem>

#include "engine/core/Engine.h"
#include "resources/download/FileDownloadHandler.h"
#include "resources/download/RemoteVersion.h"
#include "shell/GameConst.h"
#include "shell/core/GameLog.h"

namespace skip {
namespace {

constexpr const char* kPackaged = "resources/";

std::optional<FileList> PackagedList(const std::string& group) {
  const auto text = engine().package->Text(kPackaged + group + kListEnding);
  auto list = FileList::Read(text.value_or(""));
  if (!list) GameLog::Error("The package does not say which files of {0} it holds", group);
  return list;
}

// Also a recording, which no list names: the server's "music/Tune.zip" is "Tune.flac" here.
bool IsPackaged(const ResGroupList& list, const std::string& name) {
  return list.listfiles.contains(name) || engine().package->Exists(name.substr(0, name.rfind('.')));
}

// Whether a copy has its whole length. The noted one is that of a newer one, if there is any.
bool IsWhole(const ResFileEntry& entry) {
  const auto path = Files::Join(engine().files->Folder(), kDownloads + entry.Path());
  std::error_code error;
  const auto size = path ? std::filesystem::file_size(*path, error) : 0;
  return !error && size > 0 && (entry.needupdate || static_cast<int>(size) == entry.size);
}

// What was noted at earlier starts over what came with the game.
void Overlay(const std::string& group, const FileList& noted, ResGroupList& list) {
  // An older list comes from before the game itself was renewed.
  const bool older = noted.ver < list.listverid;
  for (const ListedFile& line : noted.files) {
    ResFileEntry entry(group, line);
    if (older && IsPackaged(list, line.name)) {
      engine().files->Remove(kDownloads + entry.Path());
      continue;
    }
    // Somebody may have tidied up the folder, or the disk has lost the end of a file.
    if (entry.state == ResState::UseDownloaded && !IsWhole(entry)) entry.Lost();
    const bool asPackaged = entry.state == ResState::UseLocal && !entry.needupdate;
    if (!asPackaged) list.listfiles.insert_or_assign(line.name, std::move(entry));
  }
  list.listverid = std::max(list.listverid, noted.ver);
}

}  // namespace

void LocalVersion::BeginInit(const std::vector<std::string>& groupNames) {
  const std::string version = kPackaged + std::string(GameConst::FILE_VERSION) + kListEnding;
  const auto packaged = VersionList::Read(engine().package->Text(version).value_or(""));
  if (!packaged) return GameLog::Error("The package does not say which files it holds");
  for (const ListedGroup& group : packaged->groups) {
    const auto files = PackagedList(group.name);
    if (!files || std::ranges::find(groupNames, group.name) == groupNames.end()) continue;
    ResGroupList& list = groups[group.name];
    list.listverid = files->ver;
    for (const ListedFile& file : files->files)
      list.listfiles.emplace(file.name, ResFileEntry(group.name, file));
    const auto noted = engine().files->ReadText(kDownloads + group.name + kListEnding);
    if (const auto known = FileList::Read(noted.value_or(""))) Overlay(group.name, *known, list);
  }
}

int LocalVersion::Merge(const RemoteVersion& remote) {
  int news = 0;
  for (const auto& [name, theirs] : remote.groups) {
    ResGroupList& ours = groups[name];
    ours.listverid = remote.ver;
    for (const ListedFile& file : theirs.files) {
      const auto known = ours.listfiles.find(file.name);
      const bool fresh = known == ours.listfiles.end();
      if (!fresh && known->second.hash == file.hash && known->second.size == file.size) continue;
      ResFileEntry entry(name, file);
      entry.state = fresh ? ResState::UseRemote : known->second.state;
      entry.needupdate = true;
      // The rest of a new file does not fit the beginning of an old one.
      engine().files->Remove(kDownloads + entry.Path() + FileDownloadHandler::kUnfinished);
      ours.listfiles.insert_or_assign(file.name, std::move(entry));
      ++news;
    }
  }
  return news;
}

void LocalVersion::SaveGroup(const std::string& group) const {
  const ResGroupList& list = groups.at(group);
  FileList text{list.listverid, {}};
  for (const auto& [name, entry] : list.listfiles) text.files.push_back(entry.Line());
  engine().files->Write(kDownloads + group + kListEnding, text.Write());
}

std::vector<const ResFileEntry*> LocalVersion::GetResInfoList(const std::string& path) const {
  std::vector<const ResFileEntry*> found;
  for (const auto& [group, list] : groups)
    for (const auto& [name, entry] : list.listfiles)
      if (entry.Path().starts_with(path + "/")) found.push_back(&entry);
  return found;
}

}  // namespace skip
