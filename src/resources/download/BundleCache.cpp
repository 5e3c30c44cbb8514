#include "resources/download/BundleCache.h"

#include <exception>
#include <utility>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "resources/download/ResManager.h"
#include "shell/GameConst.h"

namespace skip {

namespace {

constexpr std::string_view kEnding = ".tex", kOwn = "own-covers/";

SpriteRef Decode(const std::string& path, const std::optional<Bytes>& content) {
  if (!content) {
    Log::Error("the picture " + path + " did not come");
    return nullptr;
  }
  try {
    auto sprite = std::make_shared<Sprite>();
    sprite->name = path;
    sprite->texture = Texture::Read(*content);
    sprite->size = {sprite->texture->Width(), sprite->texture->Height()};
    return sprite;
  } catch (const std::exception& error) {
    Log::Error("the picture " + path + " cannot be read: " + error.what());
    return nullptr;
  }
}

}  // namespace

std::string BundleCache::PathOf(const std::string& folder, const std::string& file) {
  return file.empty() || file.ends_with(kEnding) ? file : folder + file + std::string(kEnding);
}

std::string BundleCache::KeepOwn(int songId, const std::string& content) {
  const std::string path = std::string(kOwn) + std::to_string(songId) + std::string(kEnding);
  spriteCache.erase(path);  // of another file of that name
  if (!content.empty() && engine().files->Write(path, content)) return path;
  engine().files->Remove(path);
  return "";
}

bool BundleCache::IsOwn(std::string_view name) { return name.starts_with(kOwn); }

void BundleCache::ForgetOwn(const std::string& name) {
  if (!IsOwn(name)) return;
  spriteCache.erase(name);
  engine().files->Remove(name);
}

void BundleCache::Load(const std::string& path, OnLoad onload) {
  if (path.empty()) return;
  if (const auto known = spriteCache.find(path); known != spriteCache.end())
    return onload(known->second);
  if (IsOwn(path)) {
    if (const SpriteRef own = Decode(path, engine().files->Read(path)))
      onload(spriteCache[path] = own);
    return;
  }
  std::vector<OnLoad>& callers = waiting[path];
  callers.push_back(std::move(onload));
  if (callers.size() > 1) return;
  ResManager::Instance().LoadAsync(std::string(GameConst::RES_GROUP1), path,
                                   [this, path](const std::optional<Bytes>& content) {
                                     const auto callers = waiting.extract(path);
                                     const SpriteRef sprite = Decode(path, content);
                                     if (!sprite) return;
                                     spriteCache[path] = sprite;
                                     if (callers)
                                       for (const OnLoad& caller : callers.mapped()) caller(sprite);
                                   },
                                   {});
}

}  // namespace skip
