#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/BuffTable.h"
#include "data/tables/SongData.h"
#include "data/tables/WeaponTable.h"
#include "engine/core/Engine.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "engine/render/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rect.h"
#include "engine/ui/Text.h"
#include "guests/buffs/Buff.h"
#include "shell/MessageNames.h"
#include "ui/text/LanguageManager.h"

namespace skip {
namespace {

// Says how a pebble helps, in each of its ways: before a song the worn one, as far as that
// song lets it, and in the shop the one that stands there.
class BuffWords : public Component {
 public:
  bool inShop = false;
  Ref<Object> beside;  // a button that is as wide as its word, and may leave all the room

  void OnCreated() override {
    room = object().EnsureRect().Width();
    Messages& messages = *engine().messages;
    pebble = gameState().mAccount->SelectedWeaponId;
    messages.Listen(MessageNames::EquipWeapon, *this, &BuffWords::Show);
    if (inShop) {
      messages.Listen(MessageNames::LookAtPebble, *this, &BuffWords::Show);
      messages.Listen(MessageNames::UpdataShop, *this, [this](int, int id) { Show(id); });
    }
    LanguageManager::Instance().OnLanguageChange.Add(*this, [this] { Show(pebble); });
    Show(pebble);
  }
  void OnLateStep() override {
    constexpr float kGap = 18;
    if (!beside) return;
    Rect& place = *object().GetRect();
    const float taken = beside->ActiveSelf() ? beside->GetRect()->Width() + kGap : 0;
    place.SetSize({room - taken, place.Height()});
  }

 private:
  void Show(int id) {
    pebble = id;
    const WeaponRef shown = WeaponTable::Instance().GetItem(id);
    std::string words;
    for (int buff : shown ? shown->Buffs() : std::vector<int>()) {
      const auto row = Buff::RowOf(buff);
      if (!row || buff == shown->BonusBuff()) continue;
      if (inShop || Buff::HelpsIn(*gameState().playSong, buff))
        words += (words.empty() ? "" : inShop ? kDot : "\n") + Localization::Name(row->Name);
    }
    object().Get<Text>()->SetText(words);
  }
  static constexpr const char* kDot = "\u00A0· ";  // ends a line, and begins none
  int pebble = 0;
  float room = 0;
};
const Registered<BuffWords> registered{
    "BuffWords", {Field("inShop", &BuffWords::inShop), Field("beside", &BuffWords::beside)}};

// Beside a landing of which the pebble has made a better one: a spark for a "Perfect", a heart
// for a miss that it has forgiven.
class BuffSpark : public Component {
 public:
  void OnCreated() override {
    Messages& messages = *engine().messages;
    messages.Listen(MessageNames::BuffNormalToPerfect, *this, [this] { Pop("sparkle"); });
    messages.Listen(MessageNames::BuffNotMiss, *this, [this] { Pop("heart"); });
  }

 private:
  void Pop(const char* sprite) {
    object().Get<Image>()->SetSprite(sprite);
    object().Get<Animator>()->Play("pop");
  }
};
const Registered<BuffSpark> spark{"BuffSpark"};

}  // namespace
}  // namespace skip
