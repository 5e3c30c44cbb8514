#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "engine/core/Registered.h"
#include "engine/render/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Groups.h"
#include "guests/endless/EndlessRounds.h"
#include "services/analytics/AnalyticDataHelper.h"
#include "ui/menu/PrepareWnd.h"
#include "ui/text/LocalizationText.h"

namespace skip {
namespace {

constexpr const char* kNeedsStars = "endless_needs_stars";
constexpr const char* kTip = "endless_tip";

// The switch before a song. With fewer than three stars it only says what is missing; before the
// first song that will not end it tells so.
class EndlessSwitch : public Component {
 public:
  Ref<Object> mEndlessOnMark, mEndlessOffMark;
  Ref<LocalizationText> mEndlessHintText;
  Ref<Animator> mEndlessHint;

  void OnStarted() override {
    object().Get<Button>()->clicked.Add(*this, [this] { OnClickEndless(); });
    Saved<int> Endless_tips3("Endless_tips3", 0);  // 2: the tip was shown
    if (Endless_tips3 == 2 || !EndlessRounds::IsOpen(*gameState().playSong)) return;
    Endless_tips3 = 2;
    Say(kTip);
  }
  void OnFrame() override {
    const SongData& song = *gameState().playSong;
    const bool on = EndlessRounds::IsOpen(song);
    mEndlessOnMark->SetActive(on);
    mEndlessOffMark->SetActive(!on);
    // The cups have rounds of their own.
    object().Get<AlphaGroup>()->alpha = ChosenMode() == SongMode::Cups ? 0.0f : 1.0f;
  }

 private:
  void OnClickEndless() {
    if (!EndlessRounds::HasEarned(*gameState().playSong)) return Say(kNeedsStars);
    EndlessRounds::endlessmode_open() = EndlessRounds::endlessmode_open() >= 1 ? -1 : 1;
    mEndlessHint->CrossFade("rest", 0.2f);  // it spoke of what has just changed
    if (auto* prepare = PrepareWnd::GetWindow()) prepare->ShowBest();
    AnalyticDataHelper::Track("endless_switch", {{"on", EndlessRounds::endlessmode_open() >= 1}});
  }
  void Say(const char* key) {
    mEndlessHintText->ChangeKey(key);
    mEndlessHint->Play("pass");
  }
};
const Registered<EndlessSwitch> registered{
    "EndlessSwitch",
    {Field("mEndlessOnMark", &EndlessSwitch::mEndlessOnMark),
     Field("mEndlessOffMark", &EndlessSwitch::mEndlessOffMark),
     Field("mEndlessHintText", &EndlessSwitch::mEndlessHintText),
     Field("mEndlessHint", &EndlessSwitch::mEndlessHint)}};

}  // namespace
}  // namespace skip
