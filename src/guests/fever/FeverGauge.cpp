#include "engine/core/Engine.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "engine/render/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiTweens.h"
#include "gameplay/song/GameScene.h"
#include "shell/MessageNames.h"

namespace skip {
namespace {

// A ring that fills with perfect landings and runs out while the lake glows. As long
// as that lasts, the score pulses with every point, and a hint says how much the last
// landing has brought.
class FeverGauge : public Component {
 public:
  Ref<Image> ferverImg;
  Ref<Animator> glow, score, doubleScoreTips, word;

  void OnCreated() override {
    Messages& messages = *engine().messages;
    messages.Listen(MessageNames::LevelFeverRate, *this, [this](float percent) {
      filling.Kill();
      if (glow->IsIn("glow") && percent > 0) return ferverImg->SetFillAmount(percent / 100);
      filling = FillTo(*ferverImg, percent / 100, 0.2f);
      if (percent > 0) return;
      glow->Play("rest");
      doubleScoreTips->Play("rest");
      word->Play("rest");
    });
    messages.Listen(MessageNames::LevelFeverPop, *this, [this] {
      glow->Play("glow");
      doubleScoreTips->Play("float");
      word->Play("say");
    });
    messages.Listen(MessageNames::BuffAddScore, *this, [this](int points) {
      doubleScoreTips->object().Get<Text>()->SetText("+" + std::to_string(points));
    });
    // It is there once the pebble is on its way.
    object().SetActive(false);
    messages.Listen(MessageNames::LevelActiveFeverIcon, *this,
                    [this] { object().SetActive(true); });
    messages.Listen(MessageNames::LevelCountDown, *this, [this](int left) {
      if (left == 0) object().SetActive(true);  // who looked away as it set out comes in here
    });
    messages.Listen(MessageNames::LevelUpdateText, *this, [this](int) {
      if (glow->IsIn("glow")) score->Play("pulse");
    });
  }

  // In a pause all of it stands still.
  void OnFrame() override {
    const GameScene* song = GameScene::Instance();
    glow->speed = doubleScoreTips->speed = word->speed = song && song->IsPlaying() ? 1 : 0;
  }

 private:
  Tween filling;
};
const Registered<FeverGauge> registered{
    "FeverGauge",
    {Field("ferverImg", &FeverGauge::ferverImg), Field("glow", &FeverGauge::glow),
     Field("score", &FeverGauge::score), Field("doubleScoreTips", &FeverGauge::doubleScoreTips),
     Field("word", &FeverGauge::word)}};

}  // namespace
}  // namespace skip
