#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/BuffTable.h"
#include "data/tables/WeaponTable.h"
#include "engine/core/Engine.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "engine/render/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "guests/buffs/Buff.h"
#include "shell/MessageNames.h"
#include "ui/text/LanguageManager.h"

namespace skip {
namespace {

// Says before a song how the worn pebble will help, a line for each way.
class BuffWords : public Component {
 public:
  void OnCreated() override {
    engine().messages->Listen(MessageNames::EquipWeapon, *this, [this](int) { Refresh(); });
    LanguageManager::Instance().OnLanguageChange.Add(*this, [this] { Refresh(); });
    Refresh();
  }

 private:
  void Refresh() {
    const WeaponRef pebble =
        WeaponTable::Instance().GetItem(gameState().mAccount->SelectedWeaponId);
    std::string words;
    for (int id : pebble ? pebble->Buffs() : std::vector<int>())
      if (const auto buff = Buff::RowOf(id); buff && id != pebble->BonusBuff())
        words += (words.empty() ? "" : "\n") + Localization::Name(buff->Name);
    object().Get<Text>()->SetText(words);
  }
};
const Registered<BuffWords> registered{"BuffWords"};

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
