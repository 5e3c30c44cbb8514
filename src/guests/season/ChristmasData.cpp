/*
 * Keeps the winter season: its end, the snowflakes and the tasks of the day. The constructor first
 * settles lastWinter, because the end of the season is reckoned from it, and then loads or draws
 * the tasks. Steps towards a task come in through TryFinishDailyTask and are written to the file
 * at once; a received reward goes through SetSnowNum, which tells the listeners.
 */
#include "guests/season/ChristmasData.h"

#include <algorithm>
#include <array>
#include <cstdio>
#include <nlohmann/json.hpp>

#include "data/state/GameState.h"
#include "data/state/SaveFileIO.h"
#include "data/tables/SongData.h"
#include "guests/season/SeasonTables.h"
#include "hub/GameFlow.h"
#include "shell/GameTuning.h"
#include "shell/core/GameLog.h"
#include "shell/core/GameUtil.h"
#include "shell/doors/Adverts.h"

namespace skip {

// The names are the keys in the saved file, and reading throws when one is missing, so a new field
// makes the file of an earlier build unreadable. The enums are stored as numbers, so their values
// must stay.
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(TaskBase, Id, Type, pscType, Info, FinishCount, NowCount,
                                   IsFinished, RewardType, RewardNum, RewardReceived)

namespace {

constexpr std::string_view kFile = "tasks", kKind = "daily tasks";

constexpr std::string_view kEnd = "Remote.Xmas_Over_Time";
DateTime FirstMorning(int year) { return MakeDate(year, 12, 1); }
DateTime LastEvening(int year) { return MakeDate(year, 1, 6, 23, 59, 59); }

// The number is stored coded, so the default has to be a coded 0 as well.
Saved<int> CodedSnow() { return Saved<int>("SnowNum", GameUtil::CodeIntData(0)); }

}  // namespace

// Starting from a blank task clears the progress and the marks of whatever stood here before.
void TaskBase::SetData(const TaskConfigData& row) {
  *this = TaskBase();
  Id = row.Id;
  Type = static_cast<TaskType>(row.Type);
  Info = row.Info;
  FinishCount = row.TargetCount;
  RewardType = row.RewardType;
  RewardNum = row.RewardNum;
}

// With a FinishCount of 3 the third call finishes the task, and later ones change nothing.
void TaskBase::TryFinish(TaskType type) {
  if (type != Type || IsFinished) return;
  NowCount += 1;
  if (NowCount < FinishCount) return;
  IsFinished = true;
  NowCount = FinishCount;
}

// Does not ask whether the task is finished: the caller offers it only then. The mark is set
// before the payment and saved after it, so a second call pays nothing.
void TaskBase::Receive() {
  if (RewardReceived) return;
  RewardReceived = true;
  ChristmasData& tasks = ChristmasData::Instance();
  if (RewardType == 0) tasks.SetSnowNum(tasks.SnowNum() + RewardNum);
  tasks.DailyTaskPersistence();
}

std::string TaskBase::ToString() const {
  return FormatText("{0}: {1}/{2}", Id, NowCount, FinishCount);
}

ChristmasData::ChristmasData() {
  const DateTime now = Now();
  const int year = static_cast<int>(CalendarDay(now).year());
  // On 10 December 2024 a lastWinter of 2024 becomes 2025, and on 3 January 2025 it stays so. In
  // July a year already set is kept, while a first start in July 2024 takes 2025.
  const bool isWinter = now <= LastEvening(year) || now >= FirstMorning(year);
  // The first one begins when the season is woken, each other one in December.
  if (lastWinter == 0 || (isWinter && now > LastEvening(lastWinter)))
    lastWinter = now <= LastEvening(year) ? year : year + 1;
  gameState().FestivalsType = DuringChristmas() ? 1 : 0;
  InitDailyTask();
}

DateTime ChristmasData::XmasOverTime() const {
  const std::string text = SecurePrefs::GetString(kEnd, "");
  if (text.empty()) return LastEvening(lastWinter);
  // Six numbers from afar, "2024_12_31_23_59_59". In UTC: it is the same moment for all players.
  std::array<int, 6> n{};
  std::array<char, 64> date{};
  std::sscanf(text.c_str(), "%d_%d_%d_%d_%d_%d", &n[0], &n[1], &n[2], &n[3], &n[4], &n[5]);
  std::snprintf(date.data(), date.size(), "%04d-%02d-%02d %02d:%02d:%02d", n[0], n[1], n[2], n[3],
                n[4], n[5]);
  // The difference between the two clocks turns the end into local time: two hours ahead of UTC,
  // 23:59:59 becomes 01:59:59 on the next day.
  const Clock& clock = engine().clock;
  if (const auto end = ParseDate(date.data()))
    return *end + std::chrono::round<std::chrono::seconds>(clock.Local() - clock.Utc());
  GameLog::Error("The end of the winter season is no date: {0}", text);
  return LastEvening(lastWinter);
}

bool ChristmasData::AreOver() const { return GameUtil::IsNewerDay(Now(), LastDailyTaskCreateTime); }

void ChristmasData::InitDailyTask() {
  // This ends all pointers into the list, such as those held by the rows of DailyTaskWnd, so rows
  // must be built anew afterwards. It also means that a file that is absent or cannot be read
  // leaves no tasks.
  taskList.clear();
  if (AreOver()) {
    TailyTaskChestReceived = 0;
    ShouldPopUpTask = true;
    LastDailyTaskCreateTime = Now();
    DrawTasks();
    return DailyTaskPersistence();
  }
  const auto text = SaveFileIO::ReadFileSerializable(GameTuning::dataDirPath, kFile, kKind);
  if (!text) return;
  try {
    taskList = nlohmann::json::parse(*text).get<std::vector<TaskBase>>();
  } catch (const nlohmann::json::exception& error) {
    GameLog::Error("The tasks of the day cannot be read: {0}", error.what());
  }
}

// A handful of the table each day, the next ones on the next day.
void ChristmasData::DrawTasks() {
  constexpr std::size_t kADay = 3;
  const auto rows = TaskTable::Instance().GetAllItem();
  // With 10 rows, day 5 starts at 15 and takes rows 5, 6 and 7; day 6 takes 8, 9 and 0. A task to
  // watch adverts is left out when none are offered and nothing replaces it, so a day may have
  // fewer than three. An empty table never reaches the modulo.
  const std::size_t first = static_cast<std::size_t>(DayOfYear(Now())) * kADay;
  for (std::size_t i = 0; i < std::min(kADay, rows.size()); ++i) {
    const auto& row = rows[(first + i) % rows.size()];
    if (static_cast<TaskType>(row->Type) != TaskType::WatchAd || adverts().AreOffered())
      taskList.emplace_back().SetData(*row);
  }
}

void ChristmasData::DailyTaskPersistence() const {
  SaveFileIO::WriteToFileSerializable(GameTuning::dataDirPath, kFile, kKind,
                                      nlohmann::json(taskList).dump());
}

void ChristmasData::TryFinishDailyTask(TaskType type) {
  if (AreOver()) InitDailyTask();  // it counts for the new day
  for (TaskBase& task : taskList) {
    // TryFinish would turn these down too, but here it saves a needless writing of the file.
    if (task.Type != type || task.IsFinished) continue;
    task.TryFinish(type);
    GameLog::Debug("A task of today, {0}", task.ToString());
    DailyTaskPersistence();
  }
}

std::optional<int> ChristmasData::OnlyZeroOrOne(int assigned) {
  return assigned == 0 || assigned == 1 ? std::optional(assigned) : std::nullopt;
}

int ChristmasData::SnowNum() const { return GameUtil::DecodeIntData(CodedSnow()); }

void ChristmasData::SetSnowNum(int value) {
  if (!DuringChristmas()) return;
  // Only a changed number is reported as a score, while the listeners are told in either case.
  if (value != SnowNum())
    GameFlow::ReportScore(std::string(GameTuning::Rank_String_Android), value);
  CodedSnow() = GameUtil::CodeIntData(value);
  const auto now = changes;  // a listener may leave meanwhile
  for (const Change& change : now)
    if (change.owner) change.listener->OnSnowflakeNumChange();
}

bool ChristmasData::WaitsForSnow(const SongData& song) const {
  // A negative EventUnlockNum means that snowflakes do not open the song.
  return song.EventUnlockNum >= 0 && !song.IsOpen() && DuringChristmas();
}
bool ChristmasData::IsEarned(const SongData& song) const {
  return WaitsForSnow(song) && SnowNum() >= song.EventUnlockNum;
}

// Entries whose owner is gone are swept out along the way, and since adding a listener calls this
// first, they do not pile up.
void ChristmasData::RemoveSnowflakeNumListener(const ISnowflakeNumListener& listener) {
  std::erase_if(
      changes, [&](const Change& change) { return !change.owner || change.listener == &listener; });
}

}  // namespace skip
