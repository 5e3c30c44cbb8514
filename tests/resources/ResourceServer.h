#pragma once

#include <zip.h>

#include <map>
#include <mutex>
#include <string>
#include <vector>

#include "engine/TemporaryFolder.h"
#include "engine/files/Files.h"
#include "engine/net/TestServer.h"
#include "resources/download/ResourceLists.h"
#include "shell/prefs/Cipher.h"

namespace skip {

// A bundle with one file.
inline std::string Zipped(const std::string& name, const std::string& content) {
  const TemporaryFolder folder;
  zip_t* archive = zip_open((folder / "a.zip").c_str(), ZIP_CREATE, nullptr);
  zip_file_add(archive, name.c_str(), zip_source_buffer(archive, content.data(), content.size(), 0),
               0);
  zip_close(archive);
  const Bytes bytes = Files::ReadPath(folder / "a.zip").value();
  return {bytes.begin(), bytes.end()};
}

// A server of resources as its owner would set it up, with all that can go
// wrong on the way to it.
class ResourceServer {
 public:
  enum class Way {
    Good,
    KnowsNoRanges,   // the whole file for a part of it
    HasNoSuchRange,  // 416
    WrongRange,      // another part than the one asked for
    CutInTheMiddle,  // of a whole file
    FallsSilent,     // in the middle of a whole file
    Silent,
    ErrorPage,  // that says it is fine
    OtherFile,  // as long as the right one
    NotFound,
  };

  // Its lists follow from its files, "songs/charts/Tune.txt". Returns the version.
  int Publish(std::map<std::string, std::string> now) {
    const std::lock_guard lock(mutex);
    files = std::move(now);
    std::map<std::string, FileList> groups{{"base", {++version, {}}}, {"songs", {version, {}}}};
    for (const auto& [path, content] : files) {
      const std::size_t end = path.find('/');
      groups[path.substr(0, end)].files.push_back(
          {path.substr(end + 1), FileHash(content), static_cast<int>(content.size())});
    }
    VersionList all{version, {}};
    for (const auto& [name, list] : groups) {
      files[name + ".txt"] = list.Write();
      all.groups.push_back({name, "", static_cast<int>(list.files.size())});
    }
    files["version_1.txt"] = all.Write();
    return version;
  }
  // Files whose path holds this text are served that way from now on.
  void Serve(const std::string& part, Way way) {
    const std::lock_guard lock(mutex);
    ways[part] = way;
  }
  void Put(const std::string& path, const std::string& content) {
    const std::lock_guard lock(mutex);
    files[path] = content;
  }

  std::string Address() const { return server / ""; }
  std::size_t SilentLines() { return server.SilentLines(); }
  // Paths that were asked for since the last call, with " from N" for a part.
  std::vector<std::string> TakeAsked() {
    const std::lock_guard lock(mutex);
    return std::exchange(asked, {});
  }
  std::size_t AskedCount() {
    const std::lock_guard lock(mutex);
    return asked.size();
  }

 private:
  static std::string Head(const std::string& status, std::size_t length,
                          const std::string& more = {}) {
    return "HTTP/1.1 " + status +
           "\r\nConnection: close\r\nContent-Length: " + std::to_string(length) + "\r\n" + more +
           "\r\n";
  }
  static std::string Rest(const std::string& content, std::size_t from) {
    return Head("206 Partial Content", content.size() - from,
                "Content-Range: bytes " + std::to_string(from) + "-" +
                    std::to_string(content.size() - 1) + "/" + std::to_string(content.size()) +
                    "\r\n") +
           content.substr(from);
  }

  std::string Answer(const std::string& request) {
    const std::lock_guard lock(mutex);
    const std::string path = request.substr(5, request.find(' ', 5) - 5);
    const std::size_t range = request.find("Range: bytes=");
    const std::size_t from = range == request.npos ? 0 : std::stoul(request.substr(range + 13));
    asked.push_back(path + (from > 0 ? " from " + std::to_string(from) : ""));

    Way way = Way::Good;
    for (const auto& [part, chosen] : ways)
      if (path.find(part) != path.npos) way = chosen;
    const auto file = files.find(path);
    if (way == Way::Silent) return "";
    if (way == Way::ErrorPage) return Head("200 OK", 26) + "<html>\n<p>Please\n<p>log in";
    if (way == Way::NotFound || file == files.end()) return Head("404 Not Found", 0);
    const std::string& content = file->second;
    if (from > 0 && from >= content.size()) return Head("416 Range Not Satisfiable", 0);
    if (way == Way::OtherFile)
      return Head("200 OK", content.size()) + std::string(content.size(), '?');
    const std::string whole = Head("200 OK", content.size()) + content;
    const std::string honest = from > 0 ? Rest(content, from) : whole;
    switch (way) {
      case Way::KnowsNoRanges:
        return whole;
      case Way::HasNoSuchRange:
        return from > 0 ? Head("416 Range Not Satisfiable", 0) : whole;
      case Way::WrongRange:
        return from > 0 ? Rest(content, from + 1) : whole;
      case Way::CutInTheMiddle:
        if (from > 0) return honest;
        return honest.substr(0, honest.size() - (content.size() - from) / 2);
      case Way::FallsSilent:
        if (from > 0) return honest;
        return honest.substr(0, honest.size() - (content.size() - from) / 2) +
               std::string(TestServer::kThenSilence);
      default:
        return honest;
    }
  }

  std::mutex mutex;
  std::map<std::string, std::string> files;
  std::map<std::string, Way> ways;
  std::vector<std::string> asked;
  int version = 1;
  TestServer server{[this](const std::string& request) { return Answer(request); }};
};

}  // namespace skip
