// What screens show of endless rounds.

#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "engine/core/Engine.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"
#include "engine/core/Tween.h"
#include "engine/render/Animator.h"
#include "engine/render/Camera.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rect.h"
#include "engine/ui/Text.h"
#include "gameplay/road/BlockTrigger.h"
#include "guests/endless/EndlessRounds.h"
#include "shell/MessageNames.h"
#include "shell/TextKeys.h"
#include "shell/util/Format.h"
#include "ui/text/LanguageManager.h"
#include "ui/widgets/UIWidget.h"

namespace skip {
namespace {

// Round and speed of the run, in place of a bar that would never be full.
class EndlessProgress : public Component {
 public:
  Ref<Object> look;
  Ref<Text> words;
  std::vector<Ref<Object>> instead;

  void OnFrame() override {
    const EndlessRounds* rounds = EndlessRounds::Running();
    look->SetActive(rounds);
    for (const Ref<Object>& bar : instead) bar->SetActive(!rounds);
    if (!rounds) return;
    const std::string text = Localization::Name(TextKeys::Round) + " " +
                             std::to_string(rounds->RoundNumber()) + "   ×" +
                             FormatText("{0}", rounds->Speed());
    if (text != words->GetText()) words->SetText(text);
  }
};
const Registered<EndlessProgress> registeredProgress{
    "EndlessProgress",
    {Field("look", &EndlessProgress::look), Field("words", &EndlessProgress::words),
     Field("instead", &EndlessProgress::instead)}};

// The number of a round over its first stone.
class EndlessRoundCountShow : public Component {
 public:
  Ref<Text> number;

  void OnFrame() override {
    const EndlessRounds* rounds = EndlessRounds::Running();
    const BlockTrigger* stone = rounds ? rounds->FirstStone() : nullptr;
    const Camera* camera = Camera::Main();
    number->object().SetActive(stone && camera);
    if (!stone || !camera) return;
    constexpr float kComes = 60, kStands = 45;  // ahead; at the horizon it would lie on the combo
    const Vec3 at = camera->WorldToScreen(stone->object().Position() + Vec3(0, 1.6f, 0));
    number->object().SetLocalPosition(Vec3(object().GetRect()->FromPixels({at.x, at.y}), 0));
    number->object().SetLocalScale(std::clamp(40 / at.z, 0.3f, 2.0f));
    number->SetAlpha(Clamp01((kComes - at.z) / (kComes - kStands)));
    const std::string round = std::to_string(rounds->NewestRound());
    if (round != number->GetText()) number->SetText(round);
  }
};
const Registered<EndlessRoundCountShow> registeredCount{
    "EndlessRoundCountShow", {Field("number", &EndlessRoundCountShow::number)}};

// "Again" after three stars: a sign that the song will not end this time, and, once for
// each player, what the sign means.
class EndlessAgain : public Component {
 public:
  Ref<Object> sign, hint;

  void OnCreated() override {
    Saved<int> Endless_tips2("Endless_tips2", 0);  // 2: the hint was shown
    const bool open = EndlessRounds::IsOpen(*gameState().playSong);
    sign->SetActive(open);
    hint->SetActive(open && Endless_tips2 == 0);
    if (open) Endless_tips2 = 2;
  }
};
const Registered<EndlessAgain> registeredAgain{
    "EndlessAgain", {Field("sign", &EndlessAgain::sign), Field("hint", &EndlessAgain::hint)}};

// The new speed comes up beside the road, shines, and flies off again.
class EndlessSpeendBannerMove : public Component {
 public:
  Ref<Object> banner;
  Ref<Text> m_SpeedText;
  Ref<Image> head;  // its shine

  void OnCreated() override {
    engine().messages->Listen(MessageNames::EndLessSpeedBannerMove, *this,
                              &EndlessSpeendBannerMove::OnSpeedMessage);
  }
  void OnFrame() override {
    const Camera* camera = Camera::Main();
    if (!banner->IsActive() || !camera) return;
    const Vec3 place = camera->object().Position();
    const Vec3 at = camera->WorldToScreen({place.x - kBeside, kHeight, place.z + ahead});
    banner->SetLocalPosition(Vec3(object().GetRect()->FromPixels({at.x, at.y}), 0));
    banner->SetLocalScale(kNear / ahead);
  }

 private:
  static constexpr float kHome = 200, kNear = 21;         // ahead of the camera
  static constexpr float kBeside = 7.2f, kHeight = 3.4f;  // of the middle, which stays free
  static constexpr float kSlideTime = 0.5f;               // seconds
  static constexpr float kShine = 0.5f;

  void OnSpeedMessage() {
    const EndlessRounds* rounds = EndlessRounds::Running();
    if (!rounds || !gameState().gameStart) return;
    m_SpeedText->SetText("×" + FormatText("{0}", rounds->Speed()));
    StopSequences();
    slide.Kill();
    ahead = kHome;
    Run(Fly());
  }
  Sequence Fly() {
    banner->SetActive(true);
    head->SetAlpha(kShine);
    slide = Animate(*this, ahead, kNear, kSlideTime);
    co_await Seconds{kSlideTime + 0.5f};
    slide = Animate(
        *head, [this] { return head->GetColor().a; }, [this](float now) { head->SetAlpha(now); }, 0,
        kSlideTime);
    co_await Seconds{2};
    slide = Animate(*this, ahead, kHome, kSlideTime);
    co_await Seconds{kSlideTime};
    banner->SetActive(false);
  }

  float ahead = kHome;  // of the camera
  Tween slide;
};
const Registered<EndlessSpeendBannerMove> registeredBanner{
    "EndlessSpeendBannerMove",
    {Field("banner", &EndlessSpeendBannerMove::banner),
     Field("m_SpeedText", &EndlessSpeendBannerMove::m_SpeedText),
     Field("head", &EndlessSpeendBannerMove::head)}};

// On the card of a song that goes on without end.
class EndlessTag : public Component {
 public:
  void OnCreated() override { card = object().GetAbove<DataWidget<Held<SongData>>>(); }
  void OnFrame() override {
    const SongData* song = card && card->Data() ? &*card->Data() : nullptr;
    if (!song || song->SongId == std::exchange(shown, song->SongId)) return;
    object().Child(0).SetActive(EndlessRounds::IsOpen(*song));
  }

 private:
  const DataWidget<Held<SongData>>* card = nullptr;
  int shown = 0;
};
const Registered<EndlessTag> registeredTag{"EndlessTag"};

}  // namespace
}  // namespace skip
