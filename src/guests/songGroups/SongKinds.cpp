// Cards that know one way into their song, for groups that never change.

#include "engine/core/Registered.h"
#include "ui/menu/UISongItem.h"

namespace skip {
namespace {

// The player's level opens it; until then it cannot be played.
class UISongItemStars : public UISongItem {
 protected:
  SongLockType Lock() const override { return SongLockType::OPEN; }
};
const Registered<UISongItemStars> stars{"UISongItemStars"};

// So many crowns, too.
class UISongItemCrowns : public UISongItem {
 protected:
  SongLockType Lock() const override { return SongLockType::Crowns; }
};
const Registered<UISongItemCrowns> crowns{"UISongItemCrowns"};

// It is sold, and lent for one play: by a tap anywhere.
class UISongItemTry : public UISongItem {
 public:
  void OnClickCard() override { Data()->IsOpen() ? UISongItem::OnClickCard() : OnClickTryEnter(); }

 protected:
  SongLockType Lock() const override { return SongLockType::Try; }
};
const Registered<UISongItemTry> trial{"UISongItemTry"};

}  // namespace
}  // namespace skip
