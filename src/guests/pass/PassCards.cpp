// What only the evening pass opens: its card leads there. For developers, "passsong 1002"
// and "passpebble 4002" make something such a thing.

#include "data/tables/SongTable.h"
#include "data/tables/WeaponTable.h"
#include "guests/pass/SubscriptionWnd.h"
#include "shell/debug/Commands.h"
#include "ui/menu/MainUIWnd.h"
#include "ui/menu/UISongItem.h"
#include "ui/shop/UIEquItem.h"

namespace skip {
namespace {

// On the card of a song that only the pass opens: the way there.
class PassSong : public Component {
 public:
  void OnCreated() override {
    card = object().Get<UISongItem>();
    card->OnClick("mBtnVIPEnter", [] { SubscriptionWnd::OpenFrom("btn_main_vipsongs"); });
    card->drawn.Add(*this, [this] {
      const SongData& song = *card->Data();
      card->SetShown("mBtnVIPEnter", song.LockType() == SongLockType::VIP && !song.IsOpen());
    });
  }

 private:
  Ref<UISongItem> card;
};
const Registered<PassSong> passSong{"PassSong"};
const RegisteredCommand toPass{91, "passsong", [](int id) {
                                 if (const SongRef song = SongTable::Instance().GetItem(id)) {
                                   song->LockType() = SongLockType::VIP;
                                   song->SetIsUnLock(0);
                                   MainUIWnd::UpdateAllSong();
                                 }
                               }};

// The same for a pebble on the shelf.
class PassPebble : public Component {
 public:
  void OnCreated() override {
    card = object().Get<UIEquItem>();
    card->OnClick("vipWeaponButton", [] { SubscriptionWnd::OpenFrom("btn_main_vipgun"); });
    card->drawn.Add(*this, [this] {
      const WeaponData& pebble = *card->Pebble();
      card->SetShown("vipWeaponButton",
                     pebble.Opens() == ItemLockType::VIP && pebble.IsUnlock() != 1);
    });
  }

 private:
  Ref<UIEquItem> card;
};
const Registered<PassPebble> passPebble{"PassPebble"};
const RegisteredCommand pebbleToPass{
    92, "passpebble", [](int id) {
      if (const WeaponRef pebble = WeaponTable::Instance().GetItem(id))
        pebble->UnlockType = static_cast<int>(ItemLockType::VIP);
    }};

}  // namespace
}  // namespace skip
