/*
 * Keeps the tasks of the day and the number of snowflakes. Tasks are read back from their file on
 * the same day and dropped on a new one; playing counts them up, and receiving a reward writes the
 * list again. Snow is stored in coded form, and each accepted change is told to the listeners.
 */
#include "data/account/ChristmasData.h"

#include <nlohmann/json.hpp>

#include "data/state/GameState.h"
#include "data/state/SaveFileIO.h"
#include "data/tables/SmallTables.h"
#include "shell/GameTuning.h"
#include "shell/core/GameLog.h"
#include "shell/core/GameUtil.h"

namespace skip {

// These names are the keys in the saved file. Reading throws when one is missing, which
// InitDailyTask catches, so a renamed member makes older files unreadable.
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(TaskBase, Id, Type, pscType, Info, FinishCount, NowCount,
                                   IsFinished, RewardType, RewardNum, RewardReceived)

namespace {

constexpr std::string_view kFile = "tasks", kKind = "daily tasks";

// The default is coded as well, because SnowNum decodes whatever it finds.
Saved<int> CodedSnow() { return Saved<int>("SnowNum", GameUtil::CodeIntData(0)); }

}  // namespace

// Starting from an empty task clears the count and the marks of the one that was here before.
void TaskBase::SetData(const TaskConfigData& row) {
  *this = TaskBase();
  Id = row.Id;
  Type = static_cast<TaskType>(row.Type);
  Info = row.Info;
  FinishCount = row.TargetCount;
  RewardType = row.RewardType;
  RewardNum = row.RewardNum;
}

// With a FinishCount of 3, the third call finishes the task; a fourth counts to 4 and is set back
// to 3. The second argument makes no difference.
void TaskBase::TryFinish(TaskType type, TaskSubType) {
  if (type != Type) return;
  NowCount += 1;
  if (NowCount < FinishCount) return;
  IsFinished = true;
  NowCount = FinishCount;
}

void TaskBase::Receive() {
  if (RewardReceived) return;
  // Marked before the list is written, so that the file already knows of it and the reward is not
  // given again after loading.
  RewardReceived = true;
  ChristmasData& tasks = *gameState().mChristmasData;
  if (RewardType == 0) tasks.SetSnowNum(tasks.SnowNum() + RewardNum);
  tasks.DailyTaskPersistence();
}

std::string TaskBase::ToString() const {
  return FormatText("{0}: {1}/{2}", Id, NowCount, FinishCount);
}

void ChristmasData::InitDailyTask() {
  taskList.clear();
  // On a new day the file is not read at all: yesterday's tasks must not return, and the list
  // stays empty here.
  if (GameUtil::IsNewerDay(Now(), LastDailyTaskCreateTime)) {
    TailyTaskChestReceived = 0;
    LastDailyTaskCreateTime = Now();
    return;
  }
  const auto text = SaveFileIO::ReadFileSerializable(GameTuning::dataDirPath, kFile, kKind);
  if (!text) return;
  try {
    // The list is assigned only after all of it was read, so a broken file leaves it empty rather
    // than half filled.
    taskList = nlohmann::json::parse(*text).get<std::vector<TaskBase>>();
  } catch (const nlohmann::json::exception& error) {
    GameLog::Error("The tasks of the day cannot be read: {0}", error.what());
  }
}

void ChristmasData::DailyTaskPersistence() const {
  SaveFileIO::WriteToFileSerializable(GameTuning::dataDirPath, kFile, kKind,
                                      nlohmann::json(taskList).dump());
}

void ChristmasData::TryFinishDailyTask(TaskType type) {
  for (TaskBase& task : taskList) task.TryFinish(type, TaskSubType::Normal);
}

// Answers none for any other number, such as 2 or -1.
std::optional<int> ChristmasData::OnlyZeroOrOne(int assigned) {
  return assigned == 0 || assigned == 1 ? std::optional(assigned) : std::nullopt;
}

int ChristmasData::SnowNum() const { return GameUtil::DecodeIntData(CodedSnow()); }

void ChristmasData::SetSnowNum(int value) {
  // Outside the season nothing is stored and no listener is called.
  if (!DuringChristmas) return;
  CodedSnow() = GameUtil::CodeIntData(value);
  const auto now = changes;  // a listener may leave meanwhile
  for (const Change& change : now)
    if (change.owner) change.listener->OnSnowflakeNumChange();
}

void ChristmasData::RemoveSnowflakeNumListener(const ISnowflakeNumListener& listener) {
  // Entries whose owner is gone are swept out on the same occasion.
  std::erase_if(
      changes, [&](const Change& change) { return !change.owner || change.listener == &listener; });
}

}  // namespace skip
