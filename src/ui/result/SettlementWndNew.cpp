/*
 * Fills the result page from an outcome that has already been settled and keeps it current while
 * it is open. OnCreate copies the outcome, writes the texts, wires the buttons and chooses the
 * next song. Once the call for an interstitial ad comes back, the picture of the road fades and
 * the reveal starts. Messages about songs or a new day later redo the next song, the advice or the
 * list.
 */
#include "ui/result/SettlementWndNew.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "engine/render/Animator.h"
#include "engine/render/Camera.h"
#include "engine/ui/Image.h"
#include "engine/ui/LastPicture.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "gameplay/song/PlayStats.h"
#include "hub/GameFlow.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/GameTuning.h"
#include "shell/MessageNames.h"
#include "shell/TextKeys.h"
#include "shell/core/UpdateDispatcher.h"
#include "shell/doors/Screens.h"
#include "ui/lists/UIRandomGroupScrollView.h"
#include "ui/menu/UISongItem.h"
#include "ui/result/NextSongs.h"
#include "ui/shop/PebbleDeals.h"
#include "ui/text/Amount.h"
#include "ui/text/LanguageManager.h"
#include "ui/widgets/EventTriggerListener.h"
#include "ui/windows/Backgrounds.h"

namespace skip {

static const RegisteredWindow<SettlementWndNew> registered{"SettlementWndNew"};

namespace {
// CountResult raises ShowSettlement before the page opens, so the first result counts as 1 and the
// fourth is the last with the hint.
constexpr int kResultsWithHint = 4;  // after which everybody knows of the songs below
constexpr float kLeaveRoad = 0.5f;   // seconds

// The other one of two buttons wears the accent now.
void SwapLooks(Object& one, Object& other) {
  // Sprite and material of the first button are copied before they are overwritten, or both
  // buttons would end up with the look of the second.
  Image &first = *one.Get<Image>(), &second = *other.Get<Image>();
  const SpriteRef sprite = first.GetSprite();
  const MaterialRef material = first.GetMaterial();
  first.SetSprite(second.GetSprite()), first.SetMaterial(second.GetMaterial());
  second.SetSprite(sprite), second.SetMaterial(material);
  // The words on them, and any sign beside those.
  const auto colorOf = [](const Object& button) {
    return button.Find("label")->Get<Text>()->GetColor();
  };
  const auto paint = [](const Object& button, const Color& color) {
    // Each direct child that can be drawn takes the colour of the other button's label, so icons
    // change along with the words.
    for (const Object* part : button.Children())
      if (auto* drawn = part->Get<Graphic>()) drawn->SetColor(color);
  };
  // The first label's colour is kept because painting the first button replaces it.
  const Color color = colorOf(one);
  paint(one, colorOf(other)), paint(other, color);
}
}  // namespace

void SettlementWndNew::OnCreate() {
  WinStyle = WinStyle + WindowStyle::Background + WindowStyle::ShowResources;
  HoldTouches();
  // This is a copy, so settling a later run does not change what an open page shows.
  outcome = SongOutcome::Last();
  if (outcome.newLevel > 0) NameLevel();
  BackgroundExtWnd::Setbg(nullptr);
  ShowSong();
  ShowCounts();
  ShowWaysOut();
  // The next song must be known before RefreshSongs, which decides by it whether the lock is
  // shown.
  ChooseNextSong();
  Messages& messages = *engine().messages;
  messages.Listen(MessageNames::RefreshSettlementSongData, Host(), [this] { RefreshSongs(); });
  messages.Listen(MessageNames::FirstGoNext, Host(), [this] { FirstGoNext(); });
  messages.Listen(MessageNames::NewDay, Host(), [this] {
    // The songs that are free change with the day, so the choice, the lock and the list are made
    // anew.
    ChooseNextSong();
    ShowAdvice();  // where a quiet pause is offered again
    RefreshSongs();
  });
  RefreshSongs();
  GameFlow::ShowIntersAd([self = Ref(this)] {  // perhaps after a while
    // The page may have been closed by the time this is called, so both the reference and its
    // window object are checked.
    if (!self || !self->WndObject()) return;
    self->Run(self->LeaveRoad());
    self->In(0.1f, [self] { self->ShowResultTexts(); });
  });
}

// The evening goes over from the road's to that of the menus.
Sequence SettlementWndNew::LeaveRoad() {
  co_await NextFrame{};  // this one has the whole screen to make
  auto& road = Need<RawImage>("road");
  // The camera's last picture has to be on the image before the camera goes off, since that
  // picture is what fades out.
  co_await KeepPicture(Camera::Main(), &road);
  ShowRoad(false);
  BackgroundExtWnd::FadeVisiable(road.object(), kLeaveRoad);
}

// Without the road's camera the calm lake is seen.
void SettlementWndNew::ShowRoad(bool shown) {
  if (Camera* camera = Camera::Main()) camera->SetEnabled(shown);
}

void SettlementWndNew::ShowSong() {
  SetText("songName", outcome.song->Name);
  SetText("author", outcome.song->Author);
  SetWords("bestScore", outcome.isNewBest ? TextKeys::NewBest : TextKeys::BestScore,
           AmountText(outcome.best));

  // Stars, or what the harder modes bring. Those the song had before are lit from the start.
  constexpr std::pair<const char*, const char*> kModes[] = {
      {"starBig", "stars"}, {"crownBig", "crowns"}, {"cupBig", "cups"}};
  // The mode's number picks the row, so the rows must keep the order of SongMode, and a new mode
  // needs a row of its own.
  const auto& [icons, words] = kModes[static_cast<int>(outcome.mode)];
  const std::string sprite = icons;
  SetWords("starsLabel", words);
  // With 3 stars of which 1 is new, two are lit now and the reveal lights the third. When a run
  // brings fewer than before, say 1 star against 3, newStars is -2 and this gives 3, which is why
  // the loop also stops at the stars of this run. In the harder modes all that were won are lit at
  // once, and the reveal skips them.
  const int before =
      outcome.mode == SongMode::Normal ? outcome.stars - outcome.newStars : outcome.stars;
  for (int i = 0; i < 3; ++i) {
    Object& icon = Need("star" + std::to_string(i));
    icon.Get<Image>()->SetSprite(sprite + "Off");
    icon.Find("lit")->Get<Image>()->SetSprite(sprite);
    if (i < outcome.stars && i < before) icon.Get<Animator>()->Play("lit");
  }
}

void SettlementWndNew::ShowCounts() {
  const PlayStats& run = PlayStats::Instance();
  const auto points = [](int score) { return "+" + AmountText(score); };
  SetText("perfectCount", AmountText(run.PrefectCount));
  SetText("perfectScore", points(run.PrefectScoreCount));
  SetText("goodCount", AmountText(run.GoodCount));
  SetText("goodScore", points(run.GoodScoreCount));
  SetText("starCount", AmountText(run.StarCount));
  SetText("starScore", points(run.StarCount * GameTuning::HitStarScore));
  SetText("gems", AmountText(outcome.gems));
  SetText("tripleGems", points(SongOutcome::TripleReward()));

  Need<Image>("SongGrade").SetSprite(SongData::SongGradeName(outcome.grade));
  // The percentage is cut, not rounded: 0.999 of the road reads as 99.
  const float way = run.RoadProgress();
  Need<Slider>("processBar").SetValue(way);
  SetText("progress", PercentText(static_cast<int>(way * 100)));
  // The points start at zero because the reveal counts them up from there.
  ShowScore(0);
}

// And what it opens: songs, and pebbles that wait in the shop.
void SettlementWndNew::NameLevel() {
  // Called only when the run has raised the level. Songs and pebbles are listed if their number is
  // exactly the new level, joined by dots, and the whole box is hidden if there are none.
  SetWords("newLevel", TextKeys::UnlockAtLevel, outcome.newLevel);
  std::string names;
  const auto add = [&names](const std::string& name) {
    names += (names.empty() ? "" : " · ") + name;
  };
  for (const SongRef& other : SongTable::Instance().GetAllItem())
    if (other->IsEarned() && other->GetUnlockNum(0) == outcome.newLevel) add(other->Name);
  for (const WeaponRef& pebble : WeaponTable::Instance().GetAllItem())
    if (StateOf(*pebble) == PebbleState::AtLevel && pebble->GetUnlockNum(0) == outcome.newLevel)
      add(Localization::Name(pebble->Name));
  SetText("openedSongs", names);
  SetShown("opened", !names.empty());
}

void SettlementWndNew::ShowWaysOut() {
  // A tap on the page itself only skips the reveal and leads nowhere.
  EventTriggerListener::Get(Need("page")).onPointerClick = [this](const PointerEvent&) {
    if (!revealOver) FinishReveal();
  };
  OnClick("next", [this] { OnClickNextLevel(); });
  OnClick("replay", [this] { OnClickReplay(0); });
  OnClick("endlessButton", [this] {
    AnalyticHelper::QVFireEvent(AnalyticsEventId::gt_button_play,
                                {{"window", screens().ActiveWindowName()}, {"source", "cup"}});
    OnClickReplay(2);
  });
  OnClick("home", [this] { OnClickHome(); });
  OnClick("seeMore", [this] { OnClickSeeMore(); });
  OnClick("favorite", [this] { OnClickFavorite(); });
  OnClick("triple", [this] { OnClickTripleReward(); });
  OnClick("share", [] {
    GameFlow::DoShareAppStore(Localization::Name(TextKeys::ShareText));
    AnalyticHelper::QVFireEvent(AnalyticsEventId::btn_result_share);
  });

  // Replay gets the accent only after a run without stars on a song that has never brought all
  // three in this mode. Otherwise it stays on the next song.
  if (outcome.mostStars < 3 && outcome.stars == 0)
    SwapLooks(Need("next"), Need("replay"));  // as the advice above them says
  // This has to come before ShowAdvice, which shows its line only while the triple button is
  // inactive.
  SetShown("triple", SongOutcome::TripleReward() > 0);
  ShowAdvice();
  SetShown("moreHint", gameState().mAccount->ShowSettlement <= kResultsWithHint);
  SetShown("endlessButton", outcome.stars == 3);
  // Songs with an id of 0 or below have no heart.
  SetShown("favorite", outcome.song->SongId > 0);
  ShowFavorite();
}

void SettlementWndNew::ChooseNextSong() {
  nextSong = NextSongs::GetNextSongData(*outcome.song);
  if (nextSong) NextSongs::Predown(*nextSong);
}

// It stands where no quiet pause is offered, or none any more.
void SettlementWndNew::ShowAdvice() {
  SetShown("starsMissed", outcome.mostStars < 3 && !Need("triple").ActiveSelf());
}

void SettlementWndNew::ShowFavorite() {
  Need<Image>("favoriteIcon").SetSprite(outcome.song->Fevorite() < 1 ? "heartOff" : "heart");
}

void SettlementWndNew::RefreshSongs() {
  if (!Visible()) return;  // home lies over it, and it will not come back
  // Without a next song there is no lock either.
  SetShown("nextLock", nextSong && !nextSong->IsOpen());
  // Once the page is laid out: then only those cards are made that can be seen.
  UpdateDispatcher::Attach(WndObject())->DoOnNextFrame([this] { ShowSonglist(); }, 1);
}

void SettlementWndNew::ShowSonglist() {
  const SongList songs = NextSongs::GetRecommendedSongList3();
  auto& list = Need<UIRandomGroupScrollView>("list");
  // The rows keep their own copy of the songs, as they may be filled after this method has
  // returned.
  list.Init([songs](Object& row, int index) {
    row.GetBelow<UISongItem>(true)->SetData(songs.at(index));
  });
  list.ShowList(static_cast<int>(songs.size()));
}

}  // namespace skip
