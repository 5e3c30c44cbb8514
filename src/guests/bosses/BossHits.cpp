#include <string>

#include "engine/core/Engine.h"
#include "engine/core/Messages.h"
#include "engine/core/Pool.h"
#include "engine/core/Random.h"
#include "engine/core/Registered.h"
#include "engine/core/Tween.h"
#include "engine/render/Animator.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiTweens.h"
#include "shell/MessageNames.h"
#include "shell/util/VectorUtil.h"

namespace skip {
namespace {

// The number of taps floats up from where the pebble rides, the last one large and
// slow. Before the first a hint tells what to do.
class BossHits : public Component {
 public:
  Ref<Text> bossSurplusTimesTxt;
  Ref<Animator> hint;

  void OnCreated() override {
    engine().messages->Listen(MessageNames::LevelPopBossSurplusText, *this, &BossHits::Show);
  }

 private:
  void Show(const std::string& hits) {
    if (hits.empty()) return hint->Play("come");
    hint->CrossFade("rest", 0.2f);
    if (hits == "!") return;  // it has gone untapped
    const bool last = hits.back() == '!';
    const float seconds = last ? 1.8f : 0.6f;
    Random& random = engine().random;
    Object& copy =
        *engine().pool->Spawn(bossSurplusTimesTxt->object(), &object(),
                              Vec3(VectorUtil::RandomVector2(random, {-20, 0}, {20, 10}), 0));
    Text& text = *copy.Get<Text>();
    text.SetText("×" + hits.substr(0, hits.size() - last));
    text.SetAlpha(1);
    if (last) ScaleTo(copy, 1.7f, 0.25f).In(Ease::OutBack);
    FadeTo(text, 0, seconds);
    MoveYTo(copy, 260, seconds + 0.1f).Relative().OnComplete([gone = Ref(&copy)] {
      engine().pool->Recycle(gone.Get());
    });
  }
};
const Registered<BossHits> registered{
    "BossHits",
    {Field("bossSurplusTimesTxt", &BossHits::bossSurplusTimesTxt), Field("hint", &BossHits::hint)}};

}  // namespace
}  // namespace skip
