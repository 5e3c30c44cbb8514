#include "resources/download/RemoteVersion.h"

#include <algorithm>

#include "resources/download/LocalVersion.h"
#include "resources/download/ResManager.h"
#include "shell/GameConst.h"
#include "shell/core/GameLog.h"

namespace skip {

void RemoteVersion::BeginInit(const std::vector<std::string>& groupNames, const LocalVersion& local,
                              std::function<void()> done) {
  onload = std::move(done);
  groups.clear();
  const auto isOld = [&local](const std::string& group, int newest) {
    const auto known = local.groups.find(group);
    return known == local.groups.end() || known->second.listverid < newest;
  };
  ResManager::Instance().LoadText(
      std::string(GameConst::FILE_VERSION), [this, groupNames, isOld](const std::string& text) {
        const auto version = VersionList::Read(text);
        if (!version) GameLog::Warn("The server of resources does not tell its version");
        ver = version ? version->ver : 0;
        std::vector<std::string> newer;
        if (version)
          for (const ListedGroup& group : version->groups)
            if (std::ranges::find(groupNames, group.name) != groupNames.end() &&
                isOld(group.name, ver))
              newer.push_back(group.name);
        groupcount = static_cast<int>(newer.size());
        if (newer.empty()) onload();
        for (const std::string& group : newer) FetchList(group);
      });
}

void RemoteVersion::FetchList(const std::string& group) {
  ResManager::Instance().LoadText(group, [this, group](const std::string& text) {
    // What cannot be read is left for the next time, and so is a list from before the
    // version: a store on the way may still have it, or the new one is just being uploaded.
    if (auto list = FileList::Read(text); list && list->ver >= ver)
      groups.emplace(group, std::move(*list));
    else
      GameLog::Warn("The server's list of {0} cannot be read, or is an old one", group);
    if (--groupcount == 0) onload();
  });
}

}  // namespace skip
