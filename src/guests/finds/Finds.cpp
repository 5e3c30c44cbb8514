/*
 * Lays pebbles on stones of the road while a song plays and swaps the ball's skin when one is
 * landed on well. Begin resets the run, then OnFrame walks the road in order, has PebbleFor decide
 * once for a stone and lets Lay put the model on it. Take answers the judged landing by removing
 * entry and model. In songs where a pebble may be kept it also notes the id in DiscoverBallId,
 * which ShowFind passes to the result window.
 */
#include "guests/finds/Finds.h"

#include <algorithm>
#include <utility>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "engine/core/Engine.h"
#include "engine/core/Messages.h"
#include "engine/core/Prototype.h"
#include "engine/core/Random.h"
#include "engine/core/Registered.h"
#include "gameplay/SongEffects.h"
#include "gameplay/ball/BallCtrl.h"
#include "gameplay/road/BlockTrigger.h"
#include "gameplay/road/RunGameController.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/RunTuning.h"
#include "hub/GameFlow.h"
#include "hub/Popups.h"
#include "resources/loaders/WeaponModelLoader.h"
#include "services/analytics/AnalyticDataHelper.h"
#include "shell/FixedKeys.h"
#include "shell/MessageNames.h"
#include "shell/debug/Commands.h"
#include "shell/doors/Screens.h"
#include "ui/result/DiscoverBallWnd.h"
#include "ui/result/SettlementWndNew.h"

namespace skip {

static const Registered<Finds> registered{"Finds"};
static const RegisteredCommand commands[] = {
    {7, "unchanged", [] { Finds::switches().offskin = true; }},
    {10, "swept", [] { Finds::switches().skinon = false; }},
    {11, "strewn", [] { Finds::switches().skinon = true; }}};

namespace {

constexpr int kFirst = 14, kApart = 20;  // notes
constexpr int kEveryThirdSong = 3;
constexpr float kSize = 1.5f, kAbove = 0.5f;
constexpr float kUntilShown = 0.1f;  // seconds after the points begin to count

bool Carries(const NotePoint& note) {
  return note.Type == StoneKind::Plain || note.Type == StoneKind::Wide ||
         note.Type == StoneKind::Decoys;
}

}  // namespace

Finds::Switches& Finds::switches() { return engine().Own<Switches>(); }

void Finds::OnCreated() {
  // True for play counts 2, 5, 8 and so on; 0 and 1 leave a negative remainder and so give false.
  // Begin does not touch it, so once ShowFind has cleared it, a restart does not bring it back.
  mayKeep = (gameState().GamePlayNum - 2) % kEveryThirdSong == 0;
  Messages& messages = *engine().messages;
  messages.Listen(MessageNames::LevelStart, *this, &Finds::Begin);
  // From the pebble on the road may lie anew.
  messages.Listen(MessageNames::LevelRevive, *this,
                  [this] { next = object().Get<GameScene>()->mRoadGame->jumpIndex; });
  messages.Listen(MessageNames::LevelJudging, *this,
                  [this](const NotePoint& note, Landing& landing) { Take(note, landing); });
  messages.Listen(MessageNames::ShowExpText, *this,
                  [this] { In(kUntilShown, [this] { ShowFind(); }); });
}

// Whoever is new here has enough to look at.
void Finds::Begin() {
  const auto& road = object().Get<GameScene>()->mRoadGame->listObstasclePos;
  const auto inFirstLap = [](const NotePoint& note) { return note.noteId > 0; };
  middle = static_cast<int>(std::ranges::count_if(road, inFirstLap)) / 2;
  finds.clear();
  DiscoverBallId = next = decided = 0;
  midSongItemPlaced = false;
  nextSkinNoteIndex = kFirst;
  SetEnabled(switches().skinon && gameState().ShowSettlementWndCount > 0);
}

void Finds::OnFrame() {
  const GameScene& song = *object().Get<GameScene>();
  if (!song.IsPlaying()) return;
  const auto& road = song.mRoadGame->listObstasclePos;
  for (; next < static_cast<int>(road.size()); ++next) {
    const NotePoint& note = road[next];
    // The walk stops at the first stone without an object and resumes there in the next frame.
    // Screw stones may lack one, but Carries turns them down, so Lay never gets them.
    if (!note.mObject && note.Type != StoneKind::Screw) return;  // yet to be laid
    // After a revive next falls back but decided stays. With decided at 40 and a return to 25,
    // stones 25 to 39 only get their old pebble laid again, and new ones are drawn from 40 on.
    if (next == decided) {
      ++decided;
      if (next > 0 && note.row < road[next - 1].row) nextSkinNoteIndex = kFirst;  // another lap
      if (const WeaponRef pebble = PebbleFor(note)) finds.push_back({&note, pebble});
    }
    const auto find = std::ranges::find(finds, &note, &Find::note);
    if (find != finds.end()) Lay(*find);
  }
}

WeaponRef Finds::PebbleFor(const NotePoint& note) {
  if (!Carries(note)) return {};
  // The first stone past the middle that can carry uses up the flag, even if nothing may be kept
  // or no unknown pebble is left; then the usual spacing decides. An unknown one leaves the
  // spacing untouched.
  if (note.noteId > middle && !std::exchange(midSongItemPlaced, true) && mayKeep)
    if (const WeaponRef unknown = WeaponTable::Instance().GetNextWenHaoItem()) return unknown;
  if (note.row <= nextSkinNoteIndex || note.mType == NodeType::Star) return {};
  // A pebble at row 15, the first allowed, sets this to 15 - 1 + 20 = 34, so the next lies at row
  // 35 at the earliest.
  nextSkinNoteIndex = note.row - 1 + kApart;
  return PickRandomSkin();
}

// As rare as when chance brings them elsewhere: the most precious ones are earned.
WeaponRef Finds::PickRandomSkin() {
  // Each pebble goes in as often as its weight: with weights 3 and 1 the first is drawn three
  // times in four. A weight of 0 or less keeps it out, as does being the selected or current skin.
  std::vector<WeaponRef> pebbles;
  for (const WeaponRef& pebble : WeaponTable::Instance().GetAllItem())
    if (pebble->Id > WeaponData::kFirst && pebble->Id != gameState().mAccount->SelectedWeaponId &&
        pebble->Id != BallCtrl::Instance().CurrenSkinId)
      pebbles.insert(pebbles.end(), static_cast<std::size_t>(std::max(pebble->Weight, 0)), pebble);
  return pebbles.empty() ? WeaponRef()
                         : pebbles[engine().random.Below(static_cast<int>(pebbles.size()))];
}

void Finds::Lay(const Find& find) {
  BlockTrigger& stone = *find.note->mObject;
  const Template model = ModelOf(*find.pebble);
  // Stones that still hold their pebble are met again after a revive; this check keeps a second
  // model off them.
  if (!model || stone.find) return;
  Object& lying = model->Instantiate(&stone.object(), {0, kAbove, 0}, {1, 0, 0, 0});
  lying.SetLocalScale(Vec3(kSize) / RunTuning::KuaiScale);
  if (Object* trail = lying.Control(SharedTexts::BallTrail)) trail->SetActive(false);
  stone.find = &lying;
}

void Finds::Take(const NotePoint& note, Landing landing) {
  const auto found = std::ranges::find(finds, &note, &Find::note);
  if (found == finds.end() || (landing != Landing::Perfect && landing != Landing::Good)) return;
  // Copied first, because erase makes found invalid.
  const WeaponRef pebble = found->pebble;
  finds.erase(found);
  BlockTrigger& stone = *note.mObject;
  if (!stone.find) return;  // its model is missing
  stone.TakeOff(stone.find);
  hitEffects().PlayEffect(HitEffectType::ChangeSkin, nullptr, stone.object().Position());
  if (!switches().offskin) BallCtrl::Instance().ChangeSkin(pebble->Id);
  if (mayKeep && pebble->IsUnlock() != 1) DiscoverBallId = pebble->Id;
}

void Finds::ShowFind() {
  auto* result = SettlementWndNew::GetWindow();
  // Moving the id into the callback leaves 0 behind, so a second message queues no second window.
  if (DiscoverBallId == 0 || !result) return;
  mayKeep = false;  // whoever plays the song again has had it
  // The player has earned it, so it does not wait for its turn; the gifts of others do.
  result->WhenInFront([pebble = std::exchange(DiscoverBallId, 0)] {
    GameFlow::HasPoppedUp();
    SettlementWndNew::Instance().FinishReveal();
    AnalyticDataHelper::Track("pebble_found_shown",
                              {{"window", screens().ActiveWindowName()}, {"pebble", pebble}});
    GameFlow::OpenWnd<DiscoverBallWnd>(
        [&] { DiscoverBallWnd::Instance().Init(WeaponTable::Instance().GetItem(pebble)); });
  });
}

}  // namespace skip
