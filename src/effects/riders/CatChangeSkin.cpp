/*
 * Swaps the main texture of a rider's own material between its usual face, number 0, and the
 * others. Under a BallCtrl each jump point shows face 1; elsewhere a repeating call steps through
 * the others. Both ways lead back to face 0 through one delayed call, held in `back`.
 */
#include "effects/riders/CatChangeSkin.h"

#include "engine/core/Object.h"
#include "engine/core/Registered.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Renderer.h"
#include "gameplay/ball/BallCtrl.h"

namespace skip {

static const Registered<CatChangeSkin> registered{"CatChangeSkin",
                                                  {Field("skinarr", &CatChangeSkin::skinarr)}};

namespace {
constexpr float kStays = 0.3f, kBetweenBlinks = 5;  // seconds
}

void CatChangeSkin::OnCreated() {
  for (const std::string& face : skinarr)
    faces.push_back(engine().renderer->sprites.LoadTexture(face, /*repeat=*/false,
                                                           /*mipmaps=*/true));
}

void CatChangeSkin::OnEnabled() {
  Show(0);
  if (auto* pebble = object().GetAbove<BallCtrl>())
    pebble->OnJumpPointAction.Add(*this, [this] { ChangeSkin2(true); });  // off the next stone
  else
    Every(kBetweenBlinks, kBetweenBlinks, [this] {
      ChangeSkin();
      ShowFirstSoon();
    });
}

void CatChangeSkin::OnDisabled() {
  CancelCalls();
  if (auto* pebble = object().GetAbove<BallCtrl>()) pebble->OnJumpPointAction.Remove(*this);
}

void CatChangeSkin::ChangeSkin() {
  Show(next);
  // Wraps to 1, not 0, as 0 is the usual face: three faces give 1, 2, 1, 2. With a single face
  // `next` stays 1, which Show ignores.
  next = next + 1 < faces.size() ? next + 1 : 1;
}

void CatChangeSkin::ChangeSkin2(bool autoset) {
  Show(1);
  // A return still pending from the landing before would cut this face short.
  back.Cancel();
  if (autoset) ShowFirstSoon();
}

void CatChangeSkin::ShowFirstSoon() {
  back = In(kStays, [this] { ChangeSkin3(); });
}

void CatChangeSkin::Show(std::size_t face) {
  auto* look = object().Get<MeshRenderer>();
  if (look && face < faces.size()) look->OwnMaterial().Set("mainTexture", faces[face]);
}

}  // namespace skip
