#include "data/state/GameState.h"
#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/PlayStats.h"
#include "guests/coinStage/CoinStage.h"
#include "ui/text/Amount.h"

namespace skip {
namespace {

// On the road of gems only these count, and the seconds. A way back stands where one
// pauses a song.
class CoinStageDisplay : public Component {
 public:
  Ref<Object> look, returnBtn;
  Ref<Text> BoundsTime, found;
  std::vector<Ref<Object>> instead;

  void OnCreated() override {
    returnBtn->Get<Button>()->clicked.Add(*this, [] {
      if (CoinStage* stage = Stage()) stage->Return();
    });
  }

  // After everybody else has said what is to be seen.
  void OnLateStep() override {
    const CoinStage* stage = Stage();
    for (const Ref<Object>& part : {look, returnBtn}) part->SetActive(stage);
    if (!stage) return;
    // On the way Escape pauses, as in any song: nobody throws away by it what was found.
    returnBtn->Get<Button>()->escape = !gameState().gameStart;
    for (const Ref<Object>& usual : instead) usual->SetActive(false);
    Show(*BoundsTime, std::to_string(CeilToInt(stage->SecondsLeft())));
    Show(*found, AmountText(PlayStats::Instance().DiamondGainCount));
  }

 private:
  static CoinStage* Stage() {
    const GameScene* song = GameScene::Instance();
    return CoinStage::IsHere() && song ? song->object().Get<CoinStage>() : nullptr;
  }
  static void Show(Text& where, const std::string& text) {
    if (text != where.GetText()) where.SetText(text);
  }
};
const Registered<CoinStageDisplay> registered{
    "CoinStageDisplay",
    {Field("look", &CoinStageDisplay::look), Field("returnBtn", &CoinStageDisplay::returnBtn),
     Field("BoundsTime", &CoinStageDisplay::BoundsTime), Field("found", &CoinStageDisplay::found),
     Field("instead", &CoinStageDisplay::instead)}};

}  // namespace
}  // namespace skip
