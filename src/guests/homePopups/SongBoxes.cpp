/*
 * Two boxes that list closed songs handed to them by initWnd, both sized by ShowSongs.
 * GlodFillPopWnd keeps its gem count current and reports purchases by listening to messages.
 * SongRecommendWnd keeps its list, because the reward of its advert opens all of those songs at
 * once and may arrive after the window has closed. Both end the listening to a song on closing.
 */
#include "guests/homePopups/SongBoxes.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "engine/core/Messages.h"
#include "engine/ui/Rect.h"
#include "engine/ui/ScrollArea.h"
#include "hub/GameFlow.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/GameConst.h"
#include "shell/MessageNames.h"
#include "shell/TextKeys.h"
#include "ui/menu/MainUIWnd.h"
#include "ui/menu/TryPlaySong.h"
#include "ui/menu/UISongItem.h"
#include "ui/menu/UISongList.h"
#include "ui/text/Amount.h"

namespace skip {

static const RegisteredWindow<GlodFillPopWnd> registeredGems{"GlodFillPopWnd"};
static const RegisteredWindow<SongRecommendWnd> registeredMore{"SongRecommendWnd"};

namespace {

// The box is as high as its songs, up to what was authored. Where all are in view nobody pulls
// them.
void ShowSongs(const Window& window, const SongList& songs) {
  auto& list = window.Need<UISongList>("list");
  list.SetData(UISongList::Rows(songs));
  auto& area = *list.object().Get<ScrollArea>();
  // The rows must be set before this is measured. A view of 600 with content of 400 spares 200, so
  // the box shrinks by 200 and does not spring. Content of 800 gives -200: the box keeps its
  // height and springs.
  const float spare = area.Viewport().GetRect()->Height() - area.Content()->GetRect()->Height();
  Rect& box = *window.Need("box").GetRect();
  box.SetSize({box.Width(), box.Height() - std::max(spare, 0.0f)});
  area.spring = spare < 0;
  list.ShowUp();
}

}  // namespace

void GlodFillPopWnd::OnCreate() {
  WinStyle = WindowStyle::KeepOriginal;
  for (const char* control : {"close", "veil"}) OnClick(control, [this] { Close(); });
  Messages& messages = *engine().messages;
  messages.Listen(MessageNames::UpdateResource, Host(), [this] { ShowGems(); });
  messages.Listen(MessageNames::SetInsertEquipActive, Host(), [this] { Close(); });
  messages.Listen(MessageNames::UnlockSongUI, Host(), [](const std::string& song) {
    // The message carries a name but the report needs the id; a name that the table does not know
    // is left out.
    if (const SongRef bought = SongTable::Instance().GetSongByName(song))
      AnalyticHelper::QVSongEvent(AnalyticsEventId::btn_coinsonglist_unlock, bought->SongId);
  });
  // UpdateResource reports later changes only, so the first amount is set here.
  ShowGems();
  GameFlow::PlaySound(GameConst::Sound_LevelUp);
}

void GlodFillPopWnd::OnClose() { TryPlaySong::Instance().EndListening(); }

void GlodFillPopWnd::ShowGems() { SetText("value", AmountText(gameState().mAccount->Gem)); }

void GlodFillPopWnd::initWnd(const SongList& songs) {
  AnalyticHelper::QVFireEvent(AnalyticsEventId::show_coinsonglist,
                              {{"new", int{gameState().IsNewUser == 0}}});
  if (songs.size() == 1) SetWords("headline", TextKeys::SongHeadline);
  ShowSongs(*this, songs);
  GameFlow::PlaySound(GameConst::Sound_Unlock);
}

void SongRecommendWnd::OnCreate() {
  WinStyle = WindowStyle::Background | WindowStyle::HideResources;
  for (const char* control : {"close", "veil"}) OnClick(control, [this] { Close(); });
  OnClick("openAll", [this] { OnClickWatchAd(); });
  GameFlow::PlaySound(GameConst::Sound_LevelUp);
}

void SongRecommendWnd::initWnd(const SongList& recommended) {
  songs = recommended;
  ShowSongs(*this, songs);
  std::vector<UISongItem*> cards;
  Need("list").CollectBelow(cards);
  for (UISongItem* card : cards) {
    card->ShowMoreHotSongsItem();
    // A card that is drawn again needs this look again, so it is tied to the drawing as well as
    // set once above.
    card->drawn.Add(Host(), [card] { card->ShowMoreHotSongsItem(); });
  }
  GameFlow::PlaySound(GameConst::Sound_Unlock);
}

void SongRecommendWnd::OnClickWatchAd() {
  AnalyticHelper::QVFireEvent(AnalyticsEventId::btn_ad_songrecommend);
  GameFlow::ShowRewardAd(RewardAdType::UnlockSong, {}, this, "song_recommend");
}

void SongRecommendWnd::OnAdRewarded() {
  AnalyticHelper::QVFireEvent(AnalyticsEventId::btn_ad_songrecommend_success);
  for (const SongRef& song : songs) {
    // A song opened in the meantime is passed over, so it is not put among the dirty ones again.
    if (song->IsUnLock() == 1) continue;
    gameState().dirtySongs.push_back(song->SongId);
    song->SetIsUnLock(1);
    // Opening the song does not depend on the window; only the card needs one that still stands.
    if (WndObject()) Need<UISongList>("list").UnlockSongsUI(song->Name);
  }
  if (!WndObject()) return;  // it was closed meanwhile
  // Now each can be played from here.
  SetShown("cover", false);
  SetShown("openAll", false);
}

void SongRecommendWnd::OnClose() {
  TryPlaySong::Instance().EndListening();
  // Songs may have been opened here, so the list at home is brought up to date.
  MainUIWnd::UpdateAllSong();
}

}  // namespace skip
