/*
 * Checks the small helpers: formatted text, the log and its error files, comparing days, copying
 * folders, and reading endings and colours. Tests of the log need a TestGame, since its engine
 * gives the files and its clock the date in their names. The file tests work in a temporary folder
 * of their own, and there each step builds on what the one before has left.
 */
#include <gmock/gmock.h>

#include "engine/FullDisk.h"
#include "engine/core/Object.h"
#include "shell/TestGame.h"
#include "shell/core/ExceptionLogHandler.h"
#include "shell/core/GameLog.h"
#include "shell/core/GameUtil.h"
#include "shell/util/FileUtil.h"

namespace skip {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Doubled braces stand for one, so {{{0}}} becomes {3}. A pattern with any mistake comes back
// whole, not half filled: {0} and {2} has no third value to take.
TEST(FormatTest, PutsValuesInTheirPlaces) {
  EXPECT_EQ(FormatText("{1} of {0}: {{{0}}}", 3, "two"), "two of 3: {3}");
  for (const char* text : {"{0} and {2}", "{0", "0}", "{x}", "{-1}"})
    EXPECT_EQ(FormatText(text, 1, 2), text);
}

TEST(GameLogTest, WritesWhatItsLevelLetsThrough) {
  TestGame game;
  std::vector<std::string> lines;
  const int listener =
      Log::Listen([&](LogKind, std::string_view text) { lines.emplace_back(text); });
  // The level is the lowest that gets through: 3 lets warnings pass but not Info, 0 lets Debug
  // pass, and 5 stops even errors.
  GameLog::SetDebugLevel(3);
  GameLog::Info("quiet");
  GameLog::Warn("{0}/{1}", 3, 7);
  GameLog::SetDebugLevel(0);
  GameLog::Debug("100 %: {0}");
  GameLog::SetDebugLevel(5);
  GameLog::Error("nobody hears this");
  Log::Forget(listener);
  EXPECT_THAT(lines, ElementsAre("[WARN]--3/7", "[DEBUG]--100 %: {0}"));
}

TEST(GameUtilTest, ComparesDaysAndWholeDays) {
  const DateTime evening = MakeDate(2024, 3, 1, 23, 59), night = MakeDate(2024, 3, 2, 0, 1);
  EXPECT_FALSE(GameUtil::IsNewerDay(evening, MakeDate(2024, 3, 1, 23)));
  // Two minutes apart are enough when midnight lies between them.
  EXPECT_TRUE(GameUtil::IsNewerDay(night, evening));
  EXPECT_FALSE(GameUtil::IsNewerDay(evening, night));
  EXPECT_TRUE(GameUtil::IsNewerHour(night, evening));
  EXPECT_FALSE(GameUtil::IsNewerHour(evening, evening - std::chrono::minutes(59)));
  EXPECT_FALSE(GameUtil::MoreThan24Hour(MakeDate(2024, 3, 2, 23, 58), evening));
  // Exactly 24 hours already count, in spite of the name; a minute less does not.
  EXPECT_TRUE(GameUtil::MoreThan24Hour(MakeDate(2024, 3, 2, 23, 59), evening));
  for (const int value : {0, 7, -7}) {
    EXPECT_NE(GameUtil::CodeIntData(value), value);
    EXPECT_EQ(GameUtil::DecodeIntData(GameUtil::CodeIntData(value)), value);
  }
}

TEST(ExceptionLogHandlerTest, KeepsTheErrorsOfADay) {
  TestGame game;
  for (int day = 1; day < 10; ++day)
    engine().files->Write("errors/2024-01-0" + std::to_string(day) + ".txt", "old");
  Object::Create("log").Add<ExceptionLogHandler>();
  game.Frame();
  // Of nine old files seven are left, the newest among them.
  EXPECT_EQ(engine().files->List("errors").size(), 7u);
  EXPECT_TRUE(engine().files->Exists("errors/2024-01-09.txt"));
  Log::Warning("not this");
  // The same error nine times over leaves a single line, and the warning before it leaves none.
  for (int frame = 0; frame < 9; ++frame) Log::Error("the lake is dry");
  EXPECT_EQ(engine().files->ReadText("errors/2024-03-15.txt"),
            "2024-03-15 12:00:00 the lake is dry\n");
}

TEST(ExceptionLogHandlerTest, KnowsWhatWasWrongBeforeItCame) {
  // The store is damaged before the engine first starts, so the error is logged before the handler
  // exists, and it must still reach the file.
  TestGame game({{"../player/saved.db", std::string(8000, '?')}});
  Object::Create("log").Add<ExceptionLogHandler>();
  game.Frame();
  EXPECT_THAT(engine().files->ReadText("errors/2024-03-15.txt").value_or(""),
              testing::HasSubstr("The saved values were damaged"));
}

TEST(FileUtilTest, ListsCopiesAndClearsFolders) {
  const TemporaryFolder folder;
  for (const char* name : {"in/a.MP3", "in/deep/b.mp3x", "in/deep/a.txt", "in/a.txt"})
    Files::WritePath(folder / name, name);
  // Endings are compared without regard to case and as a whole: MP3 matches, mp3x does not. The
  // true in the next call turns the choice round and gives the other three.
  EXPECT_THAT(FileUtil::GetSpecifyFilesInFolder(folder / "in", {".mp3"}),
              ElementsAre(folder / "in/a.MP3"));
  EXPECT_EQ(FileUtil::GetSpecifyFilesInFolder(folder / "in", {".mp3"}, true).size(), 3u);
  EXPECT_THAT(FileUtil::GetFilesLike(folder / "in", "a.t?t"),
              ElementsAre(folder / "in/a.txt", folder / "in/deep/a.txt"));
  EXPECT_THAT(FileUtil::GetAllDirsInFolder(folder / "in"), ElementsAre(folder / "in/deep"));

  Files::WritePath(folder / "out/old", "old");
  EXPECT_TRUE(FileUtil::SafeCopyPath(folder / "in", folder / "out"));
  EXPECT_EQ(FileUtil::GetSpecifyFilesInFolder(folder / "out").size(), 3u);
  EXPECT_FALSE(FileUtil::SafeCopyPath(folder / "gone", folder / "out"));
  {
    // A copy that fails halfway must leave the target as it was, with its three files.
    const FullDisk full;
    EXPECT_FALSE(FileUtil::SafeCopyPath(folder / "in/deep", folder / "out"));
  }
  EXPECT_EQ(FileUtil::GetSpecifyFilesInFolder(folder / "out").size(), 3u);
  // Onto itself, into a folder of its own or over its parent, a copy would destroy its source, so
  // it is refused.
  for (const char* target : {"in", "in/deep", "."})
    EXPECT_FALSE(FileUtil::SafeCopyPath(folder / "in", folder / target)) << target;
  EXPECT_EQ(FileUtil::GetSpecifyFilesInFolder(folder / "in").size(), 4u);

  std::filesystem::create_directory_symlink(folder / "out", folder / "link");
  // The link gives way to a folder with the two files, and the folder it pointed to keeps its
  // three.
  EXPECT_TRUE(FileUtil::SafeCopyPath(folder / "in/deep", folder / "link/"));
  EXPECT_EQ(FileUtil::GetSpecifyFilesInFolder(folder / "link").size(), 2u);
  EXPECT_EQ(FileUtil::GetSpecifyFilesInFolder(folder / "out").size(), 3u) << "emptied over a link";

  using enum std::filesystem::perms;
  // The source may only be read, but the copy must be writable, or the next copy over it would
  // fail.
  std::filesystem::permissions(folder / "in/a.txt", owner_read);
  EXPECT_TRUE(FileUtil::SafeCopyFile(folder / "in/a.txt", folder / "copy"));
  EXPECT_NE(std::filesystem::status(folder / "copy").permissions() & owner_write, none)
      << "it could not be copied over";

  EXPECT_TRUE(FileUtil::SafeClearDir(folder / "out"));
  // The folder itself stays; is_empty would throw if it were gone.
  EXPECT_TRUE(std::filesystem::is_empty(folder / "out"));
}

// Only the last ending is exchanged. A dot that begins a name or stands in a folder's name makes
// no ending.
TEST(AppUtilTest, ReadsEndings) {
  EXPECT_EQ(AppUtil::AddExtension("a.b.c", "d"), "a.b.d");
  for (const char* whole : {".hidden", "a.d/.hidden", "a.d/none"})
    EXPECT_EQ(AppUtil::RemoveExtension(whole), whole);
}

TEST(AppUtilTest, ReadsColours) {
  // Each digit of the short form is doubled, so 8 becomes 88, which is 136. Without a fourth part
  // the colour is opaque; 33 is 51 of 255, or 0.2. What is no colour gives zero in all four parts.
  EXPECT_EQ(AppUtil::HexToColor("f80"), (Color{1, 136 / 255.0f, 0, 1}));
  EXPECT_EQ(AppUtil::HexToColor("#FF000033"), (Color{1, 0, 0, 0.2f}));
  EXPECT_EQ(AppUtil::HexToColor("red"), (Color{0, 0, 0, 0}));
}

}  // namespace
}  // namespace skip
