/*
 * Runs the window in which prize cards are turned over: it draws and grants the prizes, offers
 * three more cards for a rewarded ad and lists the songs of a pack by author. Prizes are granted
 * before any card moves, so the player's gain does not hang on the animation. What an ad is to
 * bring waits in promised until OnAdRewarded() runs it, and the songs gathered in won are
 * announced when the window closes.
 */
#include "guests/cards/CardRewardWnd.h"

#include <algorithm>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "engine/core/Messages.h"
#include "engine/ui/Rect.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiTweens.h"
#include "guests/cards/CardFragments.h"
#include "hub/GameFlow.h"
#include "hub/SongFlow.h"
#include "services/analytics/AnalyticDataHelper.h"
#include "shell/FixedKeys.h"
#include "shell/MessageNames.h"
#include "shell/core/Reports.h"
#include "ui/flights/TrackMoverManager.h"
#include "ui/lists/UIRandomGroupScrollView.h"
#include "ui/menu/EnterSong.h"
#include "ui/menu/TryPlaySong.h"
#include "ui/menu/UISongItem.h"

namespace skip {

static const RegisteredWindow<CardRewardWnd> registered{"CardRewardWnd"};

namespace {
constexpr int kOthers = 3;
constexpr float kMargin = 24;     // of a panel around its songs
constexpr int kGemsInFlight = 8;  // however many were won
constexpr int kTimes = 5;         // so many times the gems for a house card
}  // namespace

void CardRewardWnd::OnCreate() {
  WinStyle = WindowStyle::ShowResources | WindowStyle::HideProfile | WindowStyle::BackgroundBlur;
  Reports::Event("cards_show", {{"count", std::to_string(CardRecord().OpenCardPanelCount)}});
  // The button and the backs of the closed cards both lead here. The visible button doubles as the
  // flag: ShowOthers() and ShowBigPrize() hide it, after which a tap on a back asks for no ad.
  const auto openAll = [this] {
    if (!Need("openAll").ActiveSelf()) return;  // they turn already
    AskFor(RewardAdType::RewardGetAll, [this] { OpenAll(); });
  };
  for (int number = 0; number <= kOthers; ++number) {
    PrizeCard& card = Card(number);
    card.onButton = [this, &card] { OnClickCardButton(card); };
    card.onBack = openAll;
  }
  OnClick("openAll", openAll);
  OnClick("done", [this] {
    Reports::Event(isGift ? "cards_gift_close" : "cards_close");
    Close();
  });
  OnClick("tips", [this] { SetShown("tipsPanel", true); });
  OnClick("closeSongs", [this] {
    Reports::Event("cards_songs_close");
    TryPlaySong::Instance().EndListening();
    SetShown("songsPanel", false);
    SetShown("done", true);
  });
}

PrizeCard& CardRewardWnd::Card(int number) const {
  return UIWidget::Attach<PrizeCard>(Need("card" + std::to_string(number)));
}

void CardRewardWnd::onClickOpenCard() {
  // The saved sum is capped at one whole card, so spending a card sets it to 0 and not down by
  // kWhole.
  CardRecord().cardFragment = 0;
  AnalyticDataHelper::SetAddTotalCar(1);
  const RewardCardData prize = RewardCardData::Draw();
  prize.Grant();
  TurnOver(Card(0), prize);
}

// A gift does not go through Draw(): the caller names the pebble, and its rank sets the quality,
// which in turn picks the light, the sound and the rays. A rank other than S or A stays Normal.
void CardRewardWnd::ShowBigPrize(const WeaponRef& pebble) {
  isGift = true;
  RewardCardData prize;
  prize.skinData = pebble;
  if (pebble->SkinRank == SharedTexts::RankS) prize.cardQuality = CardQuality::High;
  if (pebble->SkinRank == SharedTexts::RankA) prize.cardQuality = CardQuality::Middle;
  prize.Grant();
  for (const char* part : {"others", "openAll", "tips", "done"}) SetShown(part, false);
  SetShown("headline", true);
  for (const char* part : {"card0", "shine"}) Need(part).GetRect()->SetAnchoredPosition({0, 90});
  TurnOver(Card(0), prize);
  // The longest show in PrizeCard::Reveal() takes 0.3 + 0.4 + 0.6 = 1.3 seconds, so the way out
  // comes after the card's own button.
  In(1.4f, [this] { SetShown("done", true); });
}

void CardRewardWnd::TurnOver(PrizeCard& card, const RewardCardData& prize) {
  // Gathered over all cards of this window, for the messages in OnClose() and for the song that an
  // equipped pebble starts with.
  won.insert(won.end(), prize.songs.begin(), prize.songs.end());
  card.TurnOver(prize);
  if (prize.DiamonCount > 0) WhenInFront([this, &card] { FlyGems(card); }, 1);
}

// They are the player's at once, the turning over only shows them.
void CardRewardWnd::OpenAll() {
  Prizes prizes;
  for (int i = 0; i < kOthers; ++i) {
    prizes.push_back(RewardCardData::Draw());
    prizes.back().Grant();
  }
  // The prizes were granted above, so if the window has no object any more, only the show is left
  // out.
  if (WndObject()) Run(ShowOthers(std::move(prizes)));
}

// Takes the prizes by value because the sequence outlives OpenAll(): a reference to its local list
// would dangle after the first wait. kPlaces holds one place for each card from 0 to kOthers, so a
// further card needs a further place.
Sequence CardRewardWnd::ShowOthers(Prizes prizes) {
  constexpr Vec2 kPlaces[] = {{-232, 352}, {232, 352}, {-232, -294}, {232, -294}};
  constexpr float kSize = 0.96f, kMove = 0.45f;
  SetShown("openAll", false);
  for (int number = 0; number <= kOthers; ++number) {
    Object& card = Card(number).object();
    SlideTo(card, kPlaces[number], kMove).In(Ease::OutBack);
    ScaleTo(card, kSize, kMove).In(Ease::OutBack);
  }
  co_await Seconds{kMove};
  for (int i = 0; i < kOthers; ++i) {
    // Card 0 lies open already, so prize 0 goes to card 1.
    TurnOver(Card(i + 1), prizes[static_cast<std::size_t>(i)]);
    co_await Seconds{0.3f};
  }
}

void CardRewardWnd::OnClickCardButton(PrizeCard& card) {
  const RewardCardData& prize = card.Prize();
  switch (prize.Button()) {
    case BtnType::Video: {
      // This comes on top of what Grant() has credited: a card with 20 gems brings 100 more, 120
      // in all.
      const int gems = prize.DiamonCount * kTimes;
      // The card is held as a Ref since it may be gone when the ad ends. The gems are credited
      // before that is checked; only the hidden button and the flight need the card.
      return AskFor(RewardAdType::DoubleReward, [this, gems, card = Ref(&card)] {
        gameState().mAccount->Gem += gems;
        if (!card) return;
        card->ShowButton(false);
        FlyGems(*card);
      });
    }
    case BtnType::Equip: {
      gameState().mAccount->SelectedWeaponId = prize.skinData->Id;
      Reports::Event("cards_equip", {{"pebble", std::to_string(prize.skinData->Id)}});
      // A song won on any card of this window goes first, even if it did not come with this
      // pebble.
      if (!won.empty()) return EnterSong(won.front());
      return EnterSong(isGift ? GameFlow::GetNextUnlockMusic2()
                              : GameFlow::GetNextUnlockMusic(gameState().playSong));
    }
    case BtnType::Open:
      return ShowSongCards(prize.songs);
    case BtnType::Play:
      return EnterSong(prize.songs.front());
  }
}

// By who plays them, each on a panel of their own.
void CardRewardWnd::ShowSongCards(SongList songs) {
  enum Cell { kSong, kHeading };
  // The loop below opens a new group whenever the author changes, so songs by one author must
  // stand together or they would get several panels. The stable sort keeps their order within an
  // author.
  std::ranges::stable_sort(songs, {}, [](const SongRef& song) { return song->Author; });
  std::vector<std::pair<Cell, SongRef>> rows;
  std::vector<ScrollGroupInfo> groups;
  for (const SongRef& song : songs) {
    if (rows.empty() || rows.back().second->Author != song->Author) {
      groups.push_back({.startMemberId = static_cast<int>(rows.size()),
                        .spacing = kMargin,
                        .spriteName = "panelDark"});
      rows.emplace_back(kHeading, song);
    }
    // Moves on with each song, so the end is the index of the group's last row. Songs by A, A and
    // B give heading, song, song, heading, song, with groups 0 to 2 and 3 to 4.
    groups.back().endMemberId = static_cast<int>(rows.size());
    rows.emplace_back(kSong, song);
  }
  std::vector<int> templates;
  for (const auto& [cell, song] : rows) templates.push_back(cell);

  Reports::Event("cards_songs");
  SetShown("songsPanel", true);
  SetShown("done", false);  // the panel has a way out of its own there
  auto& list = Need<UIRandomGroupScrollView>("list");
  // Captures a copy of rows, so the function still works after this method has returned.
  const auto fill = [rows](Object& row, int index) {
    const auto& [cell, song] = rows.at(index);
    if (cell == kHeading)
      row.GetBelow<Text>(true)->SetText(song->Author);
    else
      row.GetBelow<UISongItem>(true)->SetData(song);
  };
  list.Init(fill, {}, std::move(groups));
  list.ShowList(static_cast<int>(templates.size()), templates);
  Run(SlideIn(list.object().Get<ScrollArea>()->Content()));
}

// One after the other, from the left.
Sequence CardRewardWnd::SlideIn(Ref<Object> rows) {
  constexpr float kSlide = 0.5f, kApart = 0.2f, kOutside = 1080;
  std::vector<std::pair<Ref<Object>, Vec2>> songs;
  // All song rows are moved out before the first wait, each with its place remembered as the goal
  // of its slide. Headings and inactive rows stay where they are.
  for (Object* row : rows->Children()) {
    if (!row->IsActive() || !row->GetBelow<UISongItem>(true)) continue;
    const Vec2 place = row->GetRect()->AnchoredPosition();
    songs.emplace_back(row, place);
    row->GetRect()->SetAnchoredPosition(place - Vec2(kOutside, 0));
  }
  for (const auto& [row, place] : songs) {
    co_await Seconds{kApart};
    if (row) SlideTo(*row, place, kSlide);
  }
}

// Only for show: the gems have been added to the account before.
void CardRewardWnd::FlyGems(PrizeCard& card) {
  TrackMoverManager::Instance().CreateDiamondOrReviveCoinTrackMover(
      TrackMoverManager::kGems, kGemsInFlight, card.Need("picture").Position());
}

void CardRewardWnd::AskFor(RewardAdType purpose, std::function<void()> reward) {
  // One request at a time, whichever card it is for: another is dropped until a refusal or
  // OnAdRewarded() empties promised.
  if (promised) return;
  promised = std::move(reward);
  const auto refused = [self = Ref(this)] {
    if (self) self->promised = {};
  };
  GameFlow::ShowRewardAd(purpose, refused, this, "prize_card");
}

void CardRewardWnd::OnAdRewarded() {
  // Emptied before the call, so a second call finds nothing to pay out and the reward itself may
  // ask for another ad.
  if (const auto reward = std::exchange(promised, {})) reward();
}

// What was won shines where the player goes on.
void CardRewardWnd::OnClose() {
  TryPlaySong::Instance().EndListening();
  Messages& messages = *engine().messages;
  for (const SongRef& song : won) messages.Send(MessageNames::UnlockSongUI, song->Name);
  messages.Send(MessageNames::RefreshSettlementSongData);
  messages.Send(MessageNames::RefreshCardFragmentCount);
  GameFlow::NotifyResourcesChanged();  // gems that had no time to fly
}

}  // namespace skip
