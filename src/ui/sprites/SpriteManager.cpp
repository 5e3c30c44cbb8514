#include "ui/sprites/SpriteManager.h"

#include "engine/core/Engine.h"
#include "engine/render/Renderer.h"
#include "shell/core/GameLog.h"

namespace skip {

namespace {
SpriteRef Find(std::string_view name) { return engine().renderer->sprites.Find(name); }
}  // namespace

SpriteRef SpriteManager::GetDefaultSprite() { return Find("defaultSprite"); }
SpriteRef SpriteManager::GetDefaultCover() { return Find("defaultCover"); }

SpriteRef SpriteManager::GetSprite(std::string_view name) {
  if (const SpriteRef found = Find(name)) return found;
  if (!name.empty()) GameLog::Info("There is no picture {0}", name);
  return GetDefaultSprite();
}

SpriteRef SpriteManager::GetScene(std::string_view name) {
  const SpriteRef found = Find(name);
  return found ? found : Find("sceneFirstLight");
}

SpriteRef SpriteManager::GetCover(std::string_view name) {
  const SpriteRef found = Find(name);
  return found ? found : GetDefaultCover();
}

}  // namespace skip
