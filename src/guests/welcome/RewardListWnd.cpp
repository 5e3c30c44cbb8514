/*
 * Offers three gifts, of which the player picks one for nothing or gets all for an advert. ShowWnd
 * opens the window and has Fill choose a pebble, a song and a currency, each with an icon that
 * pays itself out. An icon reports back through onTaken, and OnPicked then shuts the other ones.
 * WelldoneOrNewbiesReward is set by a pick as well as by closing, and Welcome makes no further
 * offer once it is set.
 */
#include "guests/welcome/RewardListWnd.h"

#include "data/state/GameState.h"
#include "data/tables/SmallTables.h"
#include "data/tables/WeaponTable.h"
#include "guests/welcome/UIRewardIcon.h"
#include "hub/GameFlow.h"
#include "hub/PebbleFlow.h"
#include "hub/SongFlow.h"
#include "shell/GameConst.h"
#include "shell/GameTuning.h"
#include "shell/core/Reports.h"
#include "shell/debug/Commands.h"

namespace skip {

static const RegisteredWindow<RewardListWnd> registered{"RewardListWnd"};
using enum AnalyticsEventId;

// These two open the window without asking whether the player has had the gifts.
static const RegisteredCommand newcomer{48, "newcomer", [] { RewardListWnd::ShowWnd(false); }};
static const RegisteredCommand wellDone{49, "welldone", [] { RewardListWnd::ShowWnd(true); }};

namespace {
enum Reward { kSong = 1, kPebble = 2, kCoins = 3, kGems = 4 };  // in a RewardData

// A null reference counts as not missing, so an id without an entry falls through to the next
// candidate.
bool IsMissing(const WeaponRef& pebble) { return pebble && pebble->IsUnlock() != 1; }
bool IsMissing(const SongRef& song) { return song && !song->IsOpen(); }

// The pebble or song meant for it, or the next that the player lacks. Who lacks none can always
// use gems.
RewardData MissingPebble(int meant) {
  const WeaponTable& pebbles = WeaponTable::Instance();
  // If the meant pebble is owned, the next locked one takes its place; if that is not to be had
  // either, the gift turns into gems. MissingSong goes the same way.
  for (const int id : {meant, GameFlow::GetNextUnlockWeaponId(WeaponData::kFirst)})
    if (IsMissing(pebbles.GetItem(id))) return {1, kPebble, id, 1};
  return {1, kGems, 0, GameTuning::Welldone_Reward_Diamond_Num};
}
RewardData MissingSong(int meant) {
  const SongTable& songs = SongTable::Instance();
  for (const SongRef& song : {songs.GetItem(meant), GameFlow::GetNextNotUnlockMusicById(0)})
    if (IsMissing(song)) return {2, kSong, song->SongId, 1};
  return {2, kGems, 0, GameTuning::Welldone_Reward_Diamond_Num};
}
}  // namespace

void RewardListWnd::ShowWnd(bool isWelldone) {
  GameFlow::OpenWnd<RewardListWnd>([&] { Instance().Fill(isWelldone); });
}

void RewardListWnd::OnCreate() {
  WinStyle = WindowStyle::ShowResources | WindowStyle::HideProfile;
  GameFlow::PlaySound(GameConst::Sound_LevelUp);
  ScaleShow();
  OnClick("close", [this] { Close(); });
  // They come only once: who taps "Home" again has not declined them.
  OnClick("later", [this] {
    // OnPicked hides "chooseOne", so this closes the window only after a pick. The "close" control
    // works at any time.
    if (!Need("chooseOne").ActiveSelf()) Close();
  });
  // The window stays open during the advert; the gifts are handed out in OnAdRewarded.
  OnClick("getAll", [this] {
    Reports::Event(btn_ad_originalreward_all);
    GameFlow::ShowRewardAd(RewardAdType::RewardGetAll, {}, this, "reward_list");
  });
  if (gameState().IsFirstSong) Reports::Event(show_firstsong_originalreward);
}

void RewardListWnd::Fill(bool isWelldone) {
  using Tuning = GameTuning;
  // Kept for OnPicked, which names it in its report.
  kind = isWelldone ? "well_done" : "newcomer";
  SetWords("headline", isWelldone ? "well_done_title" : "welcome_title");
  Reports::Event(isWelldone ? show_welldonereward : show_newbiesreward, {{"kind", kind}});
  SetIconData(0, MissingPebble(isWelldone ? Tuning::Welldone_Reward_Weapon_Id
                                          : Tuning::Newbies_Reward_Weapon_Id));
  SetIconData(1, MissingSong(isWelldone ? Tuning::Welldone_Reward_Song_Id
                                        : Tuning::Newbies_Reward_Song_Id));
  SetIconData(2, isWelldone ? RewardData{3, kGems, 0, Tuning::Welldone_Reward_Diamond_Num}
                            : RewardData{3, kCoins, 0, Tuning::Newbies_Reward_ReviveCoin_Num});
}

void RewardListWnd::SetIconData(std::size_t index, const RewardData& reward) {
  constexpr RewardIconType kTypes[] = {RewardIconType::Song, RewardIconType::Weapon,
                                       RewardIconType::ReviveCoin, RewardIconType::Diamond};
  // Reward counts from 1 and the table from 0: kGems is 4 and finds Diamond at index 3. The table
  // has to keep the order of the enum.
  const RewardIconType type = kTypes[reward.Reward - 1];
  UIRewardIcon& icon = UIWidget::Create<UIRewardIcon>(&Need("rewards"));
  icon.SetData(RewardIconData(type, reward.RewardID, reward.Amount));
  // The icon calls this after it has paid out, so nothing is given here.
  icon.onTaken = [this, &icon] { OnPicked(icon); };
  icons.at(index) = &icon;
}

// One is chosen: the others are not to be had that way any more.
void RewardListWnd::OnPicked(const UIRewardIcon& picked) {
  gameState().WelldoneOrNewbiesReward = 1;  // also if the game ends now
  Reports::Event(btn_originalreward_pick, {{"kind", kind}, {"reward", picked.Data().mName}});
  if (gameState().IsFirstSong) Reports::Event(btn_firstsong_originalreward_pick);
  // The picked icon is in this loop too, but it is already marked as taken and so stays bright.
  // The others turn pale and lose their claim button.
  for (const auto& other : icons) other->SetUsable(false);
  // The advert's reward can get here too, when the window's object may be gone.
  if (WndObject()) SetShown("chooseOne", false);
}

void RewardListWnd::OnAdRewarded() {
  // Takes each gift as a tap would, even those an earlier pick has shut, since OnClickIcon asks
  // only whether it was taken. One picked before is not paid twice. OnPicked runs for each new
  // one.
  for (const auto& icon : icons)
    if (icon) icon->OnClickIcon();
  Reports::Event(btn_ad_originalreward_all_success);
  if (WndObject()) SetShown("getAll", false);
}

// Closing without a pick counts as well: the gifts are not offered again.
void RewardListWnd::OnClose() { gameState().WelldoneOrNewbiesReward = 1; }

}  // namespace skip
