/*
 * Lets a picture of the player's stand in for the sky of a song. OnFrame hands each dropped file
 * that isn't music to Take, which reads it beside the game and stores the outcome in the account.
 * A tap asks for a picture while none is stored, and otherwise switches between it and the song's
 * own. Both ways end in Use, which sets the account's flag and has the sky shown anew.
 */
#include "ui/menu/OwnSky.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "engine/core/Beside.h"
#include "engine/core/Input.h"
#include "engine/files/Files.h"
#include "gameplay/loading/GameSceneSetup.h"
#include "hub/GameFlow.h"
#include "resources/audio/CoverPicture.h"
#include "resources/audio/MusicFile.h"
#include "resources/download/BundleCache.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/TextKeys.h"
#include "ui/popups/SmallWindows.h"
#include "ui/text/LanguageManager.h"

namespace skip {

static const Registered<OwnSky> registered{"OwnSky"};

namespace {
constexpr int kNoSong = 0;  // the picture lies among the covers of the player's songs
Saved<bool> Seen() { return Saved<bool>("OwnSky.Seen", false); }
}  // namespace

void OwnSky::OnCreated() {
  object().SetActive(GameSceneSetup::HasPictureSky());
  SetShown("mBackgroundDot", !Seen());
  OnClick("mBackgroundButton", [this] { OnClickBackground(); });
}

void OwnSky::MarkSeen() {
  Seen() = true;
  SetShown("mBackgroundDot", false);
}

void OwnSky::OnClickBackground() {
  MarkSeen();
  AnalyticHelper::QVFireEvent(AnalyticsEventId::btn_Custom_image);
  // An empty path means that no picture was kept yet, so there is nothing to switch to. Once there
  // is one, each tap turns the flag round and the path stays.
  if (gameState().mAccount->DIYBgPath == "") return AskForPicture();
  Use(!gameState().mAccount->UserDIYBg);
}

// The notice stays while the player looks for one.
void OwnSky::AskForPicture() {
  GameFlow::OpenWnd<TextTipWnd>([] {
    const TextTipWnd& notice = TextTipWnd::Instance();
    notice.SetTitle(Localization::Name(TextKeys::OwnSkyHint));
    notice.SetBtnCancleContent(Localization::Name(TextKeys::Cancel));
  });
}

void OwnSky::OnFrame() {
  // Files dropped together each start a Take of their own, and the one that finishes last sets the
  // picture.
  for (const std::string& file : engine().input->DroppedFiles())
    if (!MusicFile::IsMusic(file)) Run(Take(file));  // which becomes a song later
}

// The name comes by value because the sequence goes on after the loop in OnFrame has moved past
// its string.
Sequence OwnSky::Take(std::string file) {
  auto read = Beside([file] {
    // A file that can't be read and one that gives no picture both end as an empty string, so one
    // check below covers them.
    const auto content = Files::ReadPath(file);
    return content ? SkyPicture(*content) : "";
  });
  co_await Until{[&read] { return HasCome(read); }};
  const std::string picture = read.get();
  if (picture.empty()) co_return GameFlow::ShowToast(TextKeys::SongUnreadable);
  if (auto* tip = TextTipWnd::GetWindow()) tip->XFadeClose();
  MarkSeen();
  // The path is stored before Use, so that it is in place when the sky is shown.
  gameState().mAccount->DIYBgPath = BundleCache::Instance().KeepOwn(kNoSong, picture);
  Use(true);
}

void OwnSky::Use(bool own) {
  gameState().mAccount->UserDIYBg = own;
  GameSceneSetup::ShowPictureSky();
}

}  // namespace skip
