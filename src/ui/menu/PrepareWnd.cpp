/*
 * Readies the chosen song and starts it at the first touch. OnCreate fills in the song's results,
 * then binds the three modes and switches one on, which runs ChooseMode and with it the best
 * score, the row of prizes and the scene's difficulty. Every later change of mode takes the same
 * path. The song itself is read from gameState().playSong, which has to be set before the window
 * opens. Beside this run the showcase of pebbles, the side of the gun and the ways to the shop and
 * home.
 */
#include "ui/menu/PrepareWnd.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "effects/riders/GunController.h"
#include "engine/core/Messages.h"
#include "engine/files/Files.h"
#include "engine/host/Device.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rect.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/UiTweens.h"
#include "gameplay/ball/BallCtrl.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/PlayStats.h"
#include "hub/GameFlow.h"
#include "hub/PebbleFlow.h"
#include "resources/audio/CoverPicture.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/MessageNames.h"
#include "shell/TextKeys.h"
#include "shell/core/EventBus.h"
#include "shell/doors/Leaderboards.h"
#include "ui/ingame/SongStart.h"
#include "ui/menu/UIStarList.h"
#include "ui/parts/Settle.h"
#include "ui/parts/UI3DItem.h"
#include "ui/shop/ShopWnd.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/text/Amount.h"
#include "ui/text/LanguageManager.h"
#include "ui/widgets/EventTriggerListener.h"

namespace skip {

// A declaration is enough for these, since OpenWnd gets them only as a type and no member of
// theirs is used here.
class GuideWnd;
class MainUIWnd;
class SensitiveWnd;

static const RegisteredWindow<PrepareWnd> registered{"PrepareWnd"};

namespace {

// By SongMode.
constexpr struct {
  // The toggles and rows are names of objects in the window, so they have to change together with
  // its layout.
  std::string_view toggle, row;  // the row shows what can be won in it
  AnalyticsEventId report;
} kModes[] = {{"mNormalToggle", "stars", AnalyticsEventId::btn_gamebegin_normal},
              {"mHardToggle", "crowns", AnalyticsEventId::btn_gamebegin_hard1},
              {"mCrownModeToggle", "cups", AnalyticsEventId::btn_gamebegin_hard1}};
constexpr Color kCups{1, 0.72f, 0.86f};  // of the way to the ranking, while cups are played for
constexpr float kSway = 48;              // of the sign that shows how to steer

}  // namespace

void PrepareWnd::OnCreate() {
  GameState& state = gameState();
  WinStyle = WinStyle + WindowStyle::HideResources;
  // From here on playSong is used without a check for null.
  state.SetUnlockAndPlayedSongID(state.playSong->SongId);
  state.ReplayTime += 1;
  GameFlow::SetLowResolution(80);
  GameFlow::TryWeaponOver();
  BallCtrl::Instance().ShowTuoWei(false);
  AnalyticHelper::QVFireEvent(AnalyticsEventId::show_PrepareWnd,
                              {{"new", state.IsNewUser == 0}, {"song", state.playSong->SongId}});
  ShowSong();
  BindModes();
  OnClick("mBackButton", [this] { OnClickHome(); });
  // The finger that starts the song goes on steering, so it counts from its first touch.
  EventTriggerListener::Get(Need("mStartArea")).onPointerDown = [this](const PointerEvent&) {
    OnTapToStart();
  };

  if (state.isUnLockShop) StartWeaponShowcase();
  OnClick("mSensitivityButton", [] { GameFlow::OpenWnd<SensitiveWnd>(); });

  OnClick("mGunSideButton", [this] { OnClickGunSide(); });
  engine().messages->Listen(MessageNames::UpdataShop, Host(), [this] {
    In(0, [this] { ShowGunSide(); });  // the pebble has changed by then
  });
  // Called once by hand, as the message above comes only with later changes.
  ShowGunSide();

  Settle(Need("song"), {0, 60});
  Settle(Need("modes"), {0, 60}, 0.06f);
  SlideTo(Need("arrow"), Need("arrow").GetRect()->AnchoredPosition() + Vec2(kSway, 0), 1.2f)
      .In(Ease::InOutSine)
      .Loop(0, true);

  state.ShowPlayGameWndNum += 1;
  // The count has gone up already: at the first opening it is 1 and the guide opens, from the
  // second on it is 2 or more and the song stays ready.
  if (state.ShowPlayGameWndNum < 2) GameFlow::OpenWnd<GuideWnd>();  // which closes this one
}

void PrepareWnd::BindModes() {
  // The index picks the line of kModes and is cast to SongMode as well, so both must keep the same
  // order. The listeners are added before SetOn below, or the first choice would pass unheard.
  for (int mode = 0; mode < 3; ++mode)
    Need<Toggle>(kModes[mode].toggle).changed.Add(Host(), [this, mode](bool on) {
      if (on) ChooseMode(static_cast<SongMode>(mode));
    });
  // The one that comes on lays the road.
  Need<Toggle>(kModes[static_cast<int>(ChosenMode())].toggle).SetOn(true);
}

void PrepareWnd::ShowSong() {
  const SongData& song = *gameState().playSong;
  SpriteManager::ShowCover(Need<Image>("cover"), song.Cover);
  SetText("mSongNameText", song.Name);
  SetText("author", song.Author);
  // The ranking may have been out of reach when it was won.
  if (song.ScoreNum() > 0) GameFlow::ReportScore(song.LeaderBoardId, song.ScoreNum());
  SetShown("mLeaderboardImage", leaderboards().Available() && !song.LeaderBoardId.empty());
  // The id is copied into the handler, because song is only a reference to what is played now.
  OnClick("mLeaderboardImage",
          [board = song.LeaderBoardId] { GameFlow::ShowTotalLeaderboard(board); });
  SetHighthead();
  Need<UIStarList>("stars").SetNum(song.StarsWon());
  Need<UIStarList>("crowns").SetNum(song.CrownNum());
  Need<UIStarList>("cups").SetNum(song.CupNum());
}

void PrepareWnd::ShowBest() {
  const SongData& song = *gameState().playSong;
  const std::string way = PlayStats::WayToPlay();
  int best = song.BestScore(way);
  // Only the way with the empty name also counts LocaHightScore: with 120 from BestScore and 150
  // there, 150 is shown. A best of 0 hides the text.
  if (way.empty()) best = std::max<int>(best, song.LocaHightScore());
  SetWords("mScoreText", TextKeys::BestScore, AmountText(best));
  SetShown("mScoreText", best > 0);
}

// The player's own picture stands beside the best score.
void PrepareWnd::SetHighthead() {
  // A reference into the account, so a picture that was read once is there at the next opening
  // too.
  std::shared_ptr<Texture>& head = gameState().mAccount->HightHead;
  const std::string file = engine().device->UserPicture();
  // The file is read only while there is no head yet and the device names one. If reading or
  // converting fails, head stays null, the image is hidden, and the next opening tries again.
  const auto content = head || file.empty() ? std::nullopt : Files::ReadPath(file);
  if (const std::string picture = content ? CoverPicture(*content) : ""; !picture.empty())
    head = Texture::Read({reinterpret_cast<const std::uint8_t*>(picture.data()), picture.size()});
  SetShown("mAvatarImage", head != nullptr);
  if (head) Need<RawImage>("mAvatarImage").SetTexture(head);
}

void PrepareWnd::ChooseMode(SongMode mode) {
  // IsHard() holds the whole mode, not just yes or no. It is written first, so that the score and
  // the scene below go by the new choice.
  gameState().playSong->IsHard() = mode;
  const auto& chosen = kModes[static_cast<int>(mode)];
  // Leaves one row in sight: the hard mode shows "crowns" and hides "stars" and "cups".
  for (const auto& [toggle, row, report] : kModes) SetShown(row, row == chosen.row);
  ShowBest();
  // Until the player has begun with it once.
  const bool cups = mode == SongMode::Cups;
  FadeTo(Need<AlphaGroup>("cupHint"), cups && !cupsPlayed ? 1 : 0, 0.3f);
  Need<Image>("mLeaderboardImage").SetColor(cups ? kCups : Color());
  // Without a scene the choice is still kept in the song.
  if (GameScene* song = GameScene::Instance()) song->ChooseDifficulty();
  AnalyticHelper::QVFireEvent(chosen.report);
}

void PrepareWnd::OnTapToStart() {
  GameFlow::TryWeaponOver();
  // Set at the start and not at the choice, so that a player who only looks at the cups sees the
  // hint again.
  if (ChosenMode() == SongMode::Cups) cupsPlayed = true;
  StartSong();
  Close();
}

void PrepareWnd::ShowGunSide() {
  SetShown("mGunSideButton", BallCtrl::Instance().object().GetBelow<GunController>());
}

void PrepareWnd::OnClickGunSide() {
  // A reference to the saved value, so the new side is stored before the event tells others to
  // look. 0 becomes 1, and any other value becomes 0.
  Saved<int>& side = gameState().mAccount->PlayerDir;
  side = side == 0 ? 1 : 0;
  EventBus::Publish(EventNames::ChangeGunPosDir);
}

void PrepareWnd::StartWeaponShowcase() {
  // Goes before the dot is drawn, which reads InGameWeaponRedPointAppear.
  GameFlow::InitInGameWeaponRedPoint();
  SetShown("mWeaponButton", true);
  SetShown("weaponDot", gameState().InGameWeaponRedPointAppear);
  OnClick("mWeaponButton", [this] { OnClickWeapon(); });
  Host().Every(0, 2, [this] { ShowNextWeapon(); });
}

void PrepareWnd::ShowNextWeapon() {
  const WeaponTable& pebbles = WeaponTable::Instance();
  // Where the table has no such item, the showcase keeps the last pebble, and the index moves on
  // all the same.
  if (const WeaponRef pebble = pebbles.GetItem(nextWeapon))
    Need<UI3DItem>("showcase").SetObject(*pebble);
  nextWeapon = pebbles.GetNextlockedItem(nextWeapon);
}

void PrepareWnd::OnClickWeapon() {
  GameFlow::pebbleDays().InGameRedPoint = Now();
  SetShown("weaponDot", false);
  AnalyticHelper::QVFireEvent(AnalyticsEventId::show_gameplay_weapon);
  GameFlow::OpenWnd<ShopWnd>([] { ShopWnd::Instance().ShowWayBack(); });
}

void PrepareWnd::OnClickHome() {
  // Who goes home in the middle of the tutorial has it behind them, as the need for it is cleared
  // before home opens.
  if (gameState().InTutorial()) gameState().NeedTutorial = 0;
  GameFlow::OpenWnd<MainUIWnd>();
  AnalyticHelper::QVFireEvent(AnalyticsEventId::guide_back);
}

}  // namespace skip
