/*
 * Changes the painted sky with the mood. The ChangeColor event brings the new mood's index:
 * outside a song both sprites are set at once, while during one a coroutine opens the mask and
 * then exchanges the two sprites. That works because BG2 already holds the coming sky, made ready
 * by the change before.
 */
#include "effects/places/BGChange.h"

#include "data/tables/ThemeColorTable.h"
#include "effects/colors/ColorController.h"
#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"
#include "engine/core/Tween.h"
#include "engine/render/Renderer.h"
#include "gameplay/song/GameScene.h"
#include "shell/core/EventBus.h"
#include "shell/core/GameLog.h"

namespace skip {

static const Registered<BGChange> registered{
    "BGChange",
    {Field("SpriteMask", &BGChange::SpriteMask), Field("BG1", &BGChange::BG1),
     Field("BG2", &BGChange::BG2), Field("Kuang", &BGChange::Kuang)}};

namespace {
constexpr float kOpen = 6.5f, kSeconds = 0.5f;
}

void BGChange::OnCreated() {
  EventBus::Subscribe(EventNames::ChangeColor, *this, &BGChange::SetColor);
}

void BGChange::Show(SpriteRenderer& on, int index) {
  const auto& colors = ThemeColorTable::Instance().SceneThemeColors;
  if (index < 0 || index >= static_cast<int>(colors.size())) return;
  SetBGSpriteRenderer(on, std::to_string(index + 1), colors[static_cast<std::size_t>(index)].ID);
}

// Tries the theme's own number, then no number, then each theme of the table, and takes the first
// hit: name 1 with theme 9002 tries sky9002-1, then sky-1. Without a hit the image keeps its
// sprite.
void SetBGSpriteRenderer(SpriteRenderer& image, const std::string& name, int theme) {
  std::vector<std::string> atlases;
  if (theme >= 0) atlases.push_back(std::to_string(theme));
  atlases.emplace_back();  // of no theme
  for (const auto& other : ThemeColorTable::Instance().GetAllItem())
    atlases.push_back(std::to_string(other->ID));
  for (const std::string& atlas : atlases)
    if (const SpriteRef sky = engine().renderer->sprites.Find("sky" + atlas + "-" + name)) {
      image.sprite = sky;
      return;
    }
  GameLog::Debug("There is no sky {0}", name);
}

void BGChange::SetColor(int index) {
  const ColorController* colors = ColorController::Instance();
  if (index >= static_cast<int>(ThemeColorTable::Instance().SceneThemeColors.size()))
    return GameLog::Error("There is no sky for mood {0}", index);
  if (!colors || !BG1 || !BG2) return;
  const int next = colors->GetNextIndex(index);
  if (GameScene::Plays()) {
    Run(Reveal(next));
    return;
  }
  Show(*BG1, index);
  Show(*BG2, next);
}

// If sky 0 is present and sky 1 waits, a change to mood 1 passes the index after it, say 2: the
// swap makes 1 present, then BG2 takes 2.
Sequence BGChange::Reveal(int next) {
  if (Kuang) Kuang->Play();
  if (SpriteMask) {
    const Tween opening = ScaleTo(*SpriteMask, kOpen, kSeconds).In(Ease::Linear);
    co_await Until{[&opening] { return !opening.Running(); }};
    // No wait lies between closing the mask and the swap, so the old sky is not seen again.
    SpriteMask->SetLocalScale(0);
  }
  std::swap(BG1->sprite, BG2->sprite);
  Show(*BG2, next);
}

// The shader of the next one leaves out what the mask does not cover.
void BGChange::OnFrame() {
  if (BG2 && SpriteMask) BG2->OwnMaterial().Set("open", SpriteMask->LocalScale().x / kOpen);
}

}  // namespace skip
