/*
 * Ties the columns of the song table to SongData and works out what a player may do with a song.
 * The row is only the starting point: locks, modes and results are saved under keys that begin
 * with SongId. Access combines the saved unlock, the player's level and crowns, the free song of
 * the day and the pass.
 */
#include "data/tables/SongData.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/SongTable.h"
#include "data/tables/SongWay.h"
#include "data/tables/TableParser.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "shell/util/Numbers.h"

namespace skip {

const std::vector<Column>& SongData::Columns() {
  static const std::vector<Column> columns{
      {"SongId", &SongData::SongId},
      {"SortId", &SongData::SortId},
      {"Name", &SongData::Name},
      {"Author", &SongData::Author},
      {"RightUpTag", &SongData::RightUpTag},
      {"Cover", &SongData::Cover},
      {"CoverIndex", &SongData::CoverIndex},
      {"CardType", &SongData::CardType},
      {"Level", &SongData::Level},
      {"Reward", &SongData::Reward},
      {"UnlockType", &SongData::UnlockType},
      {"UnlockNum", &SongData::UnlockNum},
      {"Theme", &SongData::Theme},
      {"Scene", &SongData::Scene},
      {"Note", &SongData::Note},
      {"File", &SongData::File},
      {"TryStart", &SongData::TryStart},
      {"TryEnd", &SongData::TryEnd},
      {"Volume", &SongData::Volume},
      {"Version", &SongData::Version},
      {"RunSpeed", &SongData::RunSpeed},
      {"Hard", &SongData::Hard},
      {"Snowflake", &SongData::Snowflake},
      {"EventUnlockNum", &SongData::EventUnlockNum},
      {"ExistHardLevel", &SongData::ExistHardLevel},
      {"BPM", &SongData::BPM},
      {"HP", &SongData::HP},
      {"SelfPlayAudio", &SongData::SelfPlayAudio},
      {"New", &SongData::New},
      {"InPos", &SongData::InPos},
      {"SceneBg", &SongData::SceneBg},
      {"LeaderBoardId", &SongData::LeaderBoardId},
      {"DoMove", &SongData::DoMove},
      {"TabType", &SongData::TabType},
      {"Recommend", &SongData::Recommend},
      {"FirstBPM", &SongData::FirstBPM},
      {"SceneTheme", &SongData::SceneTheme},
  };
  return columns;
}

// Needs a chosen song, as playSong is followed unchecked.
SongMode ChosenMode() { return gameState().playSong->IsHard(); }

// Song 2001 and "StarNum" give "2001_StarNum"; changing this would lose saved results.
std::string SongData::KeyOf(std::string_view value) const {
  return NumberText(SongId).append("_").append(value);
}

// The saved number is read directly at first, because IsUnLock() also says 1 under the pass. With
// the pass, a song that is free today is therefore still FreeToday, not Owned.
SongAccess SongData::Access() const {
  // The pass opens all songs for an evening; what is free without it stays so.
  if (SongId < 0 || Own("IsUnLock") == 1 || IsEarned()) return SongAccess::Owned;
  if (gameState().isDailyFreeSong(SongId)) return SongAccess::FreeToday;
  return IsUnLock() == 1 ? SongAccess::Owned : SongAccess::Closed;
}

// Only two locks can be earned. With the numbers 5 and 20, OPEN needs level 5, while Crowns needs
// level 5 and 20 crowns as well.
bool SongData::IsEarned() const {
  const SongLockType lock = LockType();
  if (lock != SongLockType::OPEN && lock != SongLockType::Crowns) return false;
  if (gameState().mAccount->GetUnlockStarOrCrownNum() < GetUnlockNum(0)) return false;
  return lock == SongLockType::OPEN || SongTable::Instance().CrownsWon() >= GetUnlockNum(1);
}

int SongData::IsUnLock() const {
  const bool open = SongId < 0 || gameState().hasUnlockAllSongs == 1;
  return open ? 1 : Own("IsUnLock").Get();
}
// Opening a song brings in the stars of its free days if they are more: 3 free and 1 kept become
// 3, but 1 free and 2 kept stay 2.
void SongData::SetIsUnLock(int value) {
  Own("IsUnLock") = value;
  if (value == 1 && FreeStars() > StarNum()) StarNum() = FreeStars();
}

// The conversion works on reading: a kept 5 comes out as Hard, and a song with nothing kept is
// Normal.
Saved<SongMode> SongData::IsHard() const {
  const auto known = [](SongMode kept) {
    return kept == SongMode::Normal || kept == SongMode::Cups ? kept : SongMode::Hard;
  };
  return Saved<SongMode>(KeyOf("IsHard"), SongMode::Normal, {.read = known});
}

// Scores and furthest stones are cleared for this Road alone, since their keys contain it.
// Unlocking and GemNum stay.
void SongData::Forget() const {
  StarNum() = 0;
  CrownNum() = 0;
  CupNum() = 0;
  for (const bool hard : {false, true}) HightPoint(hard) = 0;
  for (const std::string_view way : {std::string_view(), SongWay::kHard, SongWay::kCups}) {
    BestScore(std::string(way)) = 0;
    SongGrade(std::string(way)) = 0;
  }
  SongWay::Last(*this) = "";
  IsHard() = SongMode::Normal;
  Fevorite() = 0;
}

// An empty UnlockNum is logged, and the requirement is still asked for.
int SongData::GetUnlockNum(int index) const {
  if (UnlockNum.empty()) Log::Error("Song " + NumberText(SongId) + " has no UnlockNum");
  return ArrayParser::Requirement(UnlockNum, index);
}

// "2_5" draws between 2 and 5. Without a divider, "4" is both bounds, and a part that is no number
// counts as 0.
int SongData::SnowflakeNum() const {
  const std::size_t divider = Snowflake.find('_');
  const auto low = ParseInt(Snowflake.substr(0, divider));
  const auto high = divider == Snowflake.npos ? low : ParseInt(Snowflake.substr(divider + 1));
  return engine().random.Between(low.value_or(0), high.value_or(0));
}

// Grades below 2, negative ones too, are B, and all above 2 are S.
std::string SongData::SongGradeName(int grade) {
  return grade < 2 ? "gradeB" : grade == 2 ? "gradeA" : "gradeS";
}

}  // namespace skip
