#pragma once

#include "guests/cards/PrizeCard.h"
#include "shell/doors/Adverts.h"
#include "ui/windows/Window.h"

namespace skip {

// A whole prize card is turned over. Three more lie below it: a house card turns
// them over, too. What a card holds is the player's before it is seen.
class CardRewardWnd : public WindowBase<CardRewardWnd>, public AdRewardReceiver {
 public:
  // One of these, right after opening.
  void onClickOpenCard();
  void ShowBigPrize(const WeaponRef& pebble);  // a gift: one card, and nothing else

  void OnAdRewarded() override;
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::MessageBox; }

 protected:
  void OnCreate() override;
  void OnClose() override;

 private:
  using Prizes = std::vector<RewardCardData>;

  PrizeCard& Card(int number) const;  // 0: the large one
  void TurnOver(PrizeCard& card, const RewardCardData& prize);
  void OpenAll();
  Sequence ShowOthers(Prizes prizes);
  void OnClickCardButton(PrizeCard& card);
  void ShowSongCards(SongList songs);
  Sequence SlideIn(Ref<Object> rows);
  void FlyGems(PrizeCard& card);
  // A house card, and what it brings. One at a time.
  void AskFor(RewardAdType purpose, std::function<void()> reward);

  std::function<void()> promised;
  SongList won;
  bool isGift = false;
};

}  // namespace skip
