/*
 * Plays short effects on the elements of the screens: scaling and fading halos, stars lit in turn,
 * a colour flash, delayed showing and hiding, and floating. The halo, the fading words and the
 * timed hiding start on enabling; the flash waits for the ChangeAnima event and the star row for a
 * call to Shine. Tweens and delayed calls do the timed work, while the flash and the floating
 * advance in OnFrame by the clock's frame time.
 */
#include "effects/screens/Flourishes.h"

#include "data/state/GameState.h"
#include "effects/colors/ColorController.h"
#include "engine/core/Engine.h"
#include "engine/core/Object.h"
#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"
#include "engine/render/Renderer.h"
#include "shell/core/EventBus.h"
#include "shell/util/FileUtil.h"

namespace skip {

static const Registered<StarHaloAnim> registeredHalo{
    "StarHaloAnim",
    {Field("star", &StarHaloAnim::star), Field("starHalo1", &StarHaloAnim::starHalo1),
     Field("starHalo2", &StarHaloAnim::starHalo2)}};
static const Registered<ShopStarsRoot> registeredRow{"ShopStarsRoot",
                                                     {Field("stars", &ShopStarsRoot::stars)}};
static const Registered<ColorTransitionAnim> registeredFlash{
    "ColorTransitionAnim",
    {Field("time", &ColorTransitionAnim::time),
     Field("startColor", &ColorTransitionAnim::startColor),
     Field("finishColor", &ColorTransitionAnim::finishColor),
     Field("ofMood", &ColorTransitionAnim::ofMood),
     Field("finishSize", &ColorTransitionAnim::finishSize)}};
static const Registered<TouchFade> registeredFade{"TouchFade"};
static const Registered<BubbleAutoActive> registeredBubble{
    "BubbleAutoActive", {Field("lifeTime", &BubbleAutoActive::lifeTime)}};
static const Registered<DelayEnableAnim> registeredDelay{
    "DelayEnableAnim",
    {Field("delay", &DelayEnableAnim::delay), Field("target", &DelayEnableAnim::target)}};
static const Registered<DiamonMoveAction> registeredFloat{
    "DiamonMoveAction",
    {Field("upper", &DiamonMoveAction::upper), Field("lower", &DiamonMoveAction::lower),
     Field("speed", &DiamonMoveAction::speed)}};
static const Registered<CardIconMove, DiamonMoveAction> registeredCard{"CardIconMove"};

namespace {
constexpr float kStep = 5.0f / 60;  // seconds, on which the halo is timed
constexpr float kStarPause = 0.8f, kStarDelay = 0.4f;
constexpr int kSmallChests[] = {20, 200};
constexpr float kLittleMemory = 2;  // gigabytes

// Both callbacks hold the image by reference, so the tween must not run on after the image is
// gone.
Tween FadeOut(Image& image, float seconds) {
  return Animate(
      image, [&image] { return image.GetColor().a; }, [&image](float now) { image.SetAlpha(now); },
      0, seconds);
}
}  // namespace

void StarHaloAnim::PlayAnimation() {
  if (!star || !starHalo1 || !starHalo2) return;
  star->object().SetLocalScale(0);
  for (const Ref<Image>& halo : {starHalo1, starHalo2}) {
    halo->object().SetLocalScale(1);
    halo->SetAlpha(0.5f);
  }
  // A replay must drop the sequence still under way, or its remaining steps would start tweens
  // over the fresh ones.
  StopSequences();
  Run(Halo());
}

// The awaits pass only a frame each, not the length of a tween, so the steps overlap. kStep is
// 1/12 second: the first halo grows for 0.58 seconds and fades over 0.83.
Sequence StarHaloAnim::Halo() {
  ScaleTo(star->object(), 1, 4 * kStep);
  co_await NextFrame{};
  ScaleTo(starHalo1->object(), 2.3f, 7 * kStep);
  co_await NextFrame{};
  FadeOut(*starHalo1, 10 * kStep);
  ScaleTo(starHalo2->object(), 1.6f, 5 * kStep);
  co_await NextFrame{};
  FadeOut(*starHalo2, 10 * kStep);
}

void ShopStarsRoot::Shine(int amout) {
  // One random delay serves the whole row, which keeps the gaps between its stars even.
  const float delay = Random(engine().renderer->NextSeed()).Between(0.0f, kStarDelay);
  if (amout == kSmallChests[0] || amout == kSmallChests[1]) {
    for (std::size_t i = 0; i < 3; ++i)
      ShowStarAfter(i, delay + kStarPause * static_cast<float>(i));
    return;
  }
  constexpr int kTurns[] = {0, 1, 2, 0, 1};  // of the stars from the fourth on
  // Stars at index 3 and 6 share a turn, as do 4 and 7; 5 comes alone, 1.6 seconds after the first
  // pair.
  for (std::size_t i = 0; i < std::size(kTurns); ++i)
    ShowStarAfter(3 + i, delay + kStarPause * static_cast<float>(kTurns[i]));
}

void ShopStarsRoot::ShowStarAfter(std::size_t number, float delay) {
  // A row with fewer stars simply leaves out the missing ones.
  if (number >= stars.size()) return;
  In(delay, [star = stars[number]] {
    if (star) star->SetActive(true);
  });
}

void ShopStarsRoot::StopShine() {
  for (const Ref<Object>& star : stars)
    if (star) star->SetActive(false);
}

void ColorTransitionAnim::OnCreated() {
  startSize = object().LocalScale();
  Show(false);
  EventBus::Subscribe(EventNames::ChangeAnima, *this, &ColorTransitionAnim::PlayAnim);
  EventBus::Subscribe(EventNames::GamePos, *this, &ColorTransitionAnim::ChangeGamePos);
}

void ColorTransitionAnim::ChangeGamePos() {
  gameState().gamesPos == PlayFlowPos::INGAME ? Open() : Close();
}

void ColorTransitionAnim::Show(bool shown) {
  if (auto* image = object().Get<Image>()) image->SetEnabled(shown);
}

void ColorTransitionAnim::PlayAnim(float) {
  if (gameState().GetMemoryLevel() <= kLittleMemory) return;
  elapsed = 0;
  Show(true);
  const ColorController* colors = ColorController::Instance();
  if (!ofMood || !colors) return;
  const Color accent = AppUtil::HexToColor(colors->GetCurColorRGBA());
  // The colours are overwritten but keep their alpha, so the next call can do the same with a new
  // accent.
  startColor = accent.WithAlpha(startColor.a);
  finishColor = accent.WithAlpha(finishColor.a);
}

void ColorTransitionAnim::Open() {
  elapsed = -1;
  Show(false);
  object().SetActive(true);
}

void ColorTransitionAnim::Close() {
  elapsed = -1;
  object().SetActive(false);
}

void ColorTransitionAnim::OnFrame() {
  auto* image = object().Get<Image>();
  if (elapsed < 0 || !image) return;
  // A time of 0 counts as finished, which avoids the division; with 0.25 of 0.5 seconds gone the
  // share is 0.5.
  const float share = time > 0 ? Clamp01(elapsed / time) : 1;
  image->SetColor(Lerp(startColor, finishColor, share));
  object().SetLocalScale(Lerp(startSize, finishSize, share));
  elapsed += engine().clock.FrameTime();
  if (elapsed <= time) return;
  elapsed = -1;
  Show(false);
}

void TouchFade::OnEnabled() {
  const Object* words = object().Find("words");
  auto* group = words ? words->Get<AlphaGroup>() : nullptr;
  if (!group) return;
  // When the screen opens again, the old tween would otherwise go on writing the same alpha. The
  // words are fully there after 0.5 + 1 seconds.
  fade.Kill();
  group->alpha = 0;
  fade = Animate(*group, group->alpha, 1, 1).Delay(0.5f);
}

void BubbleAutoActive::OnEnabled() {
  // Hiding cancels this call, so each showing gets its full lifeTime.
  In(lifeTime, [this] { object().SetActive(false); });
}

void DelayEnableAnim::OnCreated() {
  if (target) target->SetActive(false);
}

void DelayEnableAnim::OnStarted() {
  In(delay, [this] {
    if (target) target->SetActive(true);
  });
}

void DiamonMoveAction::OnFrame() {
  Rect& rect = object().EnsureRect();
  const float height = rect.AnchoredPosition().y;
  // The direction turns only at the limit it is heading for, so a start outside the range is
  // carried back into it.
  if (up ? height >= upper : height <= lower) up = !up;
  const float way = engine().clock.FrameTime() * speed * (up ? 1 : -1);
  rect.SetAnchoredPosition(rect.AnchoredPosition() + Vec2(0, way));
}

}  // namespace skip
