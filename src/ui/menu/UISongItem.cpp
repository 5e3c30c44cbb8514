/*
 * Draws a song's card, open or closed, and passes its taps on. OnUpdate does the whole drawing:
 * texts and cover, then ShowLock for the ways in and the tags, OnSongBehavior for the music and
 * the edge, then the listeners of drawn, and last the widths. Lock() feeds both ShowWaysIn and
 * Background, so a subclass that overrides it changes the two together. Data() may be null;
 * OnUpdate and OnSongBehavior return then, and ShowLock, ShowWaysIn and SetBackground count on
 * that check.
 */
#include "ui/menu/UISongItem.h"

#include "data/state/GameState.h"
#include "engine/core/Schedule.h"
#include "engine/render/ParticleSystem.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Text.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/MessageNames.h"
#include "shell/TextKeys.h"
#include "shell/core/EventBus.h"
#include "shell/util/MathUtil.h"
#include "ui/menu/CardType.h"
#include "ui/menu/EnterSong.h"
#include "ui/menu/TryPlaySong.h"
#include "ui/menu/UIStarList.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/text/Amount.h"
#include "ui/text/LanguageManager.h"

namespace skip {

static const Registered<UISongItem> registered{"UISongItem"};
static const Registered<UISongItemAD> registeredAD{"UISongItemAD"};

namespace {

constexpr float kClosed = 0.88f;  // how much of a closed song is seen

// A higher level has opened it, and it has not been played yet.
bool IsReward(const SongData& song) {
  // A first unlock number of 0 or 1 is no reward, since no higher level was needed. The lookup
  // must answer below zero as well, so the reward ends once the song is found there.
  return song.IsEarned() && song.GetUnlockNum(0) > 1 &&
         gameState().GetUnlockAndPlayedSongID(song.SongId) < 0;
}

bool IsNews(const SongData& song) { return IsReward(song) || (song.InPos == 1 && !song.IsOpen()); }

}  // namespace

void UISongItem::Initialize() {
  OnClick("blockCast", [this] { OnClickCard(); });
  OnClick("mBtnEnter", [this] { EnterSong(Data()); });
  OnClick("mBtnCostEnter", [this] { OnClickCostEnter(); });
  OnClick("mBtnAdEnter", [this] { OnClickAdEnter(); });
  OnClick("mBtnTryEnter", [this] { OnClickTryEnter(); });
  OnClick("mBtnTryPlay", [this] { TryPlaySong::Instance().Listen(Data()); });
  OnClick("mLoadProgress", [this] { TryPlaySong::Instance().Listen(Data()); });
  OnClick("mBtnTryPause", [this] {
    TryPlaySong::Instance().EndListening();
    AnalyticHelper::QVSongEvent(AnalyticsEventId::btn_listen_stop, GetSongId());
  });
  // GameFlow gets a bare pointer here, so OnDestroyed must take it back before the card is gone.
  GameFlow::AddISong(this);
  engine().messages->Listen(MessageNames::LanguagleChangeUI, *this, &UISongItem::KeepWordsClear);
  engine().messages->Listen(MessageNames::NewDay, *this, &UISongItem::Refresh);
  EventBus::Subscribe(EventNames::LevelUpTryPlay, *this, &UISongItem::LevelUpTryPlay);
}

void UISongItem::OnDestroyed() {
  GameFlow::RemoveISong(this);
  DataWidget::OnDestroyed();
}

void UISongItem::OnUpdate() {
  const SongRef& song = Data();
  if (!song) return;
  SetText("mSongName", song->Name);
  SetText("mSongAuthor", song->Author);
  SetShown("mSongAuthor", !song->Author.empty());
  const CardType type(*song);
  SetWords("CardTyteText", type.key);
  Need<Text>("CardTyteText").SetColor(type.color);
  SpriteManager::ShowCover(Need<Image>("mSongCover"), song->Cover);
  if (Object* number = Control("mSongIndex")) {  // an event's songs have one
    number->Parent()->SetActive(song->CoverIndex != 0);
    SetText("mSongIndex", std::to_string(song->CoverIndex));
  }
  ShowGrade(Need("SongGrade"), song->SongGrade());

  auto& sparkle = Need<ParticleSystem>("mUnlockEffect");
  // A card may be given another song while sparks still fly, so they are cleared first. This must
  // stay above Shine below, or a new shine would be wiped at once.
  sparkle.Stop(), sparkle.Clear();
  // A song that opens by the player's level does so the moment one sees it.
  if (Data()->IsUnLock() != 1 && Data()->IsEarned()) {
    // Set before ShowLock reads the song. With the flag at 1 the next drawing passes this branch
    // by, so the card shines once and not at each Refresh.
    Data()->SetIsUnLock(1);
    Shine();
  }
  ShowLock();
  OnSongBehavior();
  drawn.Tell();
  // Last, because ShowLock and the listeners of drawn may change the ways in, whose width is
  // measured here.
  KeepWordsClear();
}

SongLockType UISongItem::Lock() const { return Data()->LockType(); }

void UISongItem::ShowWaysIn(const SongStyle& style) {
  const SongData& song = *Data();
  SetShown("mBtnAdEnter", style.Contains(SongStyle::adUnlock));
  SetShown("mBtnCostEnter", style.Contains(SongStyle::gemUnlock));
  const bool lent = style.Contains(SongStyle::tryPlayUnlock | SongStyle::snowUnlock);
  SetShown("mBtnTryEnter", lent);
  SetShown("once", lent);
  // The first unlock number is a price here, but a level for stars and crowns below; the second
  // counts crowns.
  if (style.Contains(SongStyle::gemUnlock)) SetText("price", AmountText(song.GetUnlockNum(0)));

  const bool waits = style.Contains(SongStyle::starsUnlock | SongStyle::crownsUnlock);
  SetShown("condition", waits);
  if (waits) SetWords("mUnlockStateText3", TextKeys::UnlockAtLevel, song.GetUnlockNum(0));
  const int crowns = style.Contains(SongStyle::crownsUnlock) ? song.GetUnlockNum(1) : 0;
  SetShown("crownsNeeded", crowns > 0);
  SetText("mUnlockCrown", AmountText(crowns));
}

// Two ways in, or one with long words, reach over the half of the card. The name slides then,
// and the word for the road stands only where there is room for it.
void UISongItem::KeepWordsClear() {
  constexpr float kName = 214, kWidest = 500, kAside = 46;  // where it begins; beside the ways
  const Object* ways = Control("ways");
  Object* texts = Control("texts");
  if (!ways || !texts) return;
  // A card 1000 wide with ways of 300 leaves 1000 - 214 - 46 - 300 = 440 for the texts; with ways
  // of 200 it would be 540, which kWidest cuts to 500.
  const float room =
      std::min(kWidest, object().GetRect()->Width() - kName - kAside - WishOf(*ways, 0).preferred);
  texts->GetRect()->SetSize({room, texts->GetRect()->Height()});
  const bool known = Data() && Data()->SongId > 0;  // nobody knows of the player's own
  SetShown("CardTyteText", known);                  // what is hidden asks for no room
  // The word must be shown before origin is measured, or its width would be missing and the check
  // would pass too easily.
  if (known) SetShown("CardTyteText", WishOf(Need("origin"), 0).preferred <= room);
}

void UISongItem::ShowLock() {
  const SongData& song = *Data();
  const bool free = song.Access() == SongAccess::FreeToday, open = song.IsOpen();
  ShowWaysIn(open ? SongStyle() : SongStyle::Of(Lock()));
  SetShown("mBtnEnter", open);
  SetShown("mLockIcon", !open);
  Need<AlphaGroup>("about").alpha = open ? 1 : kClosed;
  Need<UIStarList>("stars").SetNum(song.StarsWon());
  SetShown("mPassInfo", open && song.Reward > 0);
  SetText("mGemNum", AmountText(song.GemNum()) + "/" + AmountText(song.Reward));
  SetShown("mStarListGo", open && !free);

  const bool fresh = !free && IsNews(song);
  SetShown("mNewTag", fresh);
  SetShown("mHotTag", !open && !fresh && song.RightUpTag == 1);
  SetShown("mDailyFreeTag", free);
  SetShown("DailyFree", free);
  // Each drawing starts the countdown afresh. Without this, a Refresh of a free song would add one
  // more call a second, and a card that now shows another song would go on counting.
  CancelCalls();
  if (!free) return;
  ShowTimeLeft();
  Every(1, 1, [this] { ShowTimeLeft(); });
}

void UISongItem::ShowTimeLeft() {
  // The end of the day of the stored time: for 15:30 floor gives 0:00 of that day, and one day
  // more gives the next midnight. At 22:00 that leaves 7200 seconds.
  const DateTime midnight =
      std::chrono::floor<std::chrono::days>(gameState().DailyFreeSongTime.Get()) +
      std::chrono::days(1);
  const std::chrono::seconds left = midnight - Now();
  SetText("dailyfreecountdowntxt", MathUtil::ToHour(static_cast<int>(left.count())));
}

void UISongItem::UnLockSongUI() {
  // OnUpdate clears the sparks, so Shine has to follow it.
  Refresh();
  Shine();
}

void UISongItem::ShowMoreHotSongsItem() {
  const bool closed = Data() && Data()->IsUnLock() != 1;
  SetShown("mHotTag", closed);
  if (closed) SetShown("mNewTag", false);  // they stand at one place
}

void UISongItem::ShowReward() {
  if (Data() && IsReward(*Data())) Shine();
}

void UISongItem::Shine() { Need<ParticleSystem>("mUnlockEffect").Play(); }

// Several cards may show the song: the first one does it for all.
void UISongItem::LevelUpTryPlay(int id) {
  if (GetSongId() == id && !gameState().IsAuditioned(id)) TryPlaySong::Instance().Listen(Data());
}

void UISongItem::OnSongBehavior() {
  if (!Data()) return;
  const int id = GetSongId(), heard = gameState().mAuditionId;
  const bool previews = heard == id;
  const bool plays = previews || (GameFlow::notes().IsPlayBackMusic && gameState().IsMusicOn == 1 &&
                                  gameState().mBackgroundId() == id);
  const bool fetching = gameState().fetchedAuditionId == id;
  // If song 12 is heard, its card has the pause button; if it is being fetched, the progress
  // stands there instead; other cards offer to play.
  SetShown("mBtnTryPlay", !previews && !fetching);
  SetShown("mBtnTryPause", previews);
  SetShown("mLoadProgress", fetching);
  SetShown("musicNote", plays);
  SetBackground(plays);
}

std::string_view UISongItem::Background() const {
  // Asks Lock() and not the song: UISongItemAD answers ADUnlock, which has no edge of its own and
  // ends at BgNormal.
  switch (Lock()) {
    case SongLockType::Try:
      return "BgTry";
    case SongLockType::Activity:
      return "BgEvent";
    case SongLockType::VIP:
      return "BgVIP";
    default:
      return "BgNormal";
  }
}

void UISongItem::SetBackground(bool plays) {
  const SongData& song = *Data();
  // The first that holds wins, so a new song that plays has the edge BgPlaying, and what keeps it
  // closed is told only if nothing else applies.
  const std::string_view index = song.Access() == SongAccess::FreeToday ? "BgDailyFree"
                                 : plays                                ? "BgPlaying"
                                 : IsNews(song)                         ? "BgNew"
                                                                        : Background();
  for (Object* edge : Need("mCardBackGround").Children()) edge->SetActive(edge->Name() == index);
}

}  // namespace skip
