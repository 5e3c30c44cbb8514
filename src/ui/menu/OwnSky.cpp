#include "ui/menu/OwnSky.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/files/Files.h"
#include "gameplay/loading/GameSceneSetup.h"
#include "hub/GameFlow.h"
#include "resources/audio/CoverPicture.h"
#include "resources/download/BundleCache.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/TextKeys.h"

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

void OwnSky::OnClickBackground() {
  Seen() = true;
  SetShown("mBackgroundDot", false);
  AnalyticHelper::QVFireEvent(AnalyticsEventId::btn_Custom_image);
  if (gameState().mAccount->DIYBgPath == "") return GameFlow::ShowToast(TextKeys::OwnSkyHint);
  Use(!gameState().mAccount->UserDIYBg);
}

void OwnSky::OnFrame() {
  if (const std::string& file = engine().input->DroppedFile(); !file.empty()) Take(file);
}

void OwnSky::Take(const std::string& file) {
  const auto content = Files::ReadPath(file);
  const std::string picture = content ? SkyPicture(*content) : "";
  if (picture.empty()) return GameFlow::ShowToast(TextKeys::OwnSkyHint);
  gameState().mAccount->DIYBgPath = BundleCache::Instance().KeepOwn(kNoSong, picture);
  Use(true);
}

void OwnSky::Use(bool own) {
  gameState().mAccount->UserDIYBg = own;
  GameSceneSetup::ShowPictureSky();
}

}  // namespace skip
