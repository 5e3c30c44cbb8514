/*
 * Starts a song by making its controller from a template, handing it both sets of notes and
 * initialising it; where the place calls for a picture, the sky is set last. From then on an
 * EquipWeapon message reaches ChangeGameGun, which passes the new pebble to BallCtrl.
 */
#include "gameplay/loading/GameSceneSetup.h"

#include <utility>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/PlaceNumbers.h"
#include "data/tables/SongData.h"
#include "engine/core/Prototype.h"
#include "engine/render/Renderer.h"
#include "gameplay/ball/BallCtrl.h"
#include "gameplay/song/GameScene.h"
#include "resources/download/BundleCache.h"
#include "shell/MessageNames.h"
#include "shell/core/EventBus.h"

namespace skip {

bool GameSceneSetup::InitGameScene(const std::string& sceneName, std::vector<ChartNote> notes,
                                   std::vector<ChartNote> hardNotes) {
  const Template controller = engine().templates->Load("song/GameScene");
  // Up to here nothing is changed, neither the number of games played nor the scene's name.
  if (!controller) return false;
  gameState().GamePlayNum += 1;
  gameState().ScenceName = sceneName;

  GameScene& song = *controller->Instantiate().Get<GameScene>();
  song.mSceneName = sceneName;
  song.normalNoteData = std::move(notes);
  song.hardNoteData = std::move(hardNotes);
  song.Initialize();
  engine().messages->Listen(MessageNames::EquipWeapon, song, ChangeGameGun);
  if (HasPictureSky()) ShowPictureSky();
  return true;
}

bool GameSceneSetup::HasPictureSky() { return gameState().sceneId == PlaceNumbers::PictureSky; }

void GameSceneSetup::ShowPictureSky() {
  const PlayerAccount& account = *gameState().mAccount;
  // The player's own picture needs both the switch and a path; otherwise the song's is taken.
  const bool own = account.UserDIYBg && !account.DIYBgPath.Get().empty();
  const std::string picture = own ? account.DIYBgPath.Get() : gameState().playSong->SceneBg;
  const auto show = [](const SpriteRef& sky) { EventBus::Publish(EventNames::ChangeBg, sky, 0); };
  const SpriteRef known = engine().renderer->sprites.Find(picture);
  // A sprite already at hand is shown at once, otherwise the loader is given show to call.
  known ? show(known) : BundleCache::Instance().LoadTexture(picture, show);
}

void GameSceneSetup::ChangeGameGun(int weaponId) {
  if (BallCtrl* pebble = BallCtrl::Find()) pebble->ChangeSkin(weaponId);
}

}  // namespace skip
