#include "ui/sprites/SpriteManager.h"

#include "engine/core/Engine.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Image.h"
#include "resources/download/BundleCache.h"
#include "shell/core/GameLog.h"

namespace skip {

namespace {
SpriteRef Find(std::string_view name) { return engine().renderer->sprites.Find(name); }

// A copy of its own tells whether the image still waits for this picture.
BundleCache::OnLoad ShowLater(Image& image, const SpriteRef& meanwhile) {
  const SpriteRef shown = meanwhile ? std::make_shared<Sprite>(*meanwhile) : nullptr;
  image.SetSprite(shown);
  return [image = Ref(&image), shown](const SpriteRef& arrived) {
    if (image && image->GetSprite() == shown) image->SetSprite(arrived);
  };
}
}  // namespace

SpriteRef SpriteManager::GetSprite(std::string_view name) {
  if (const SpriteRef found = Find(name)) return found;
  if (!name.empty()) GameLog::Info("There is no picture {0}", name);
  return Find("defaultSprite");
}

SpriteRef SpriteManager::GetScene(std::string_view name) {
  const SpriteRef found = Find(name);
  return found ? found : Find("sceneFirstLight");
}

SpriteRef SpriteManager::GetCover(std::string_view name) {
  const SpriteRef found = Find(name);
  return found ? found : Find("defaultCover");
}

void SpriteManager::ShowCover(Image& image, const std::string& name) {
  if (const SpriteRef found = Find(name)) return image.SetSprite(found);
  BundleCache::Instance().LoadCover(name, ShowLater(image, GetCover({})));
}

void SpriteManager::ShowScene(Image& image, const std::string& name) {
  if (const SpriteRef found = Find(name)) return image.SetSprite(found);
  BundleCache::Instance().LoadTexture(name, ShowLater(image, GetScene({})));
}

}  // namespace skip
