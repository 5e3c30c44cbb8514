/*
 * Puts the saved-value store through real files and checks what a later opening of the same path
 * finds. Clean closing, sudden death, noise in the pages, a full disk, missing rights and a second
 * owner each get a test. Where a game has to die, the work is done in a forked child, so its
 * outcome comes back only through the file and the way the child ended. What a store says of its
 * own state is read from AsFound.
 */
#include <gmock/gmock.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <fstream>
#include <functional>
#include <optional>

#include "engine/FullDisk.h"
#include "engine/TemporaryFolder.h"
#include "engine/files/Preferences.h"

namespace skip {
namespace {

namespace fs = std::filesystem;

// Runs in a process of its own, which then ends without any clean-up.
void InKilledProcess(const std::function<void()>& action) {
  // The child works on a copy of the test's memory, so what the action changes there is lost to
  // the parent and only written files remain. SIGKILL cannot be caught, so no exit handler runs.
  const pid_t child = ::fork();
  if (child == 0) {
    action();
    ::kill(::getpid(), SIGKILL);
  }
  int status = 0;
  ASSERT_EQ(::waitpid(child, &status, 0), child);
  // An action that leaves through _exit ends normally instead of by a signal, which makes this
  // line fail the test. That is how a check inside the child reports its failure.
  ASSERT_TRUE(WIFSIGNALED(status));
}

class PreferencesTest : public testing::Test {
 protected:
  // Must stand before file, whose initializer uses it. The folder "player" does not exist yet, so
  // the store has to make it.
  TemporaryFolder folder;
  std::string file = folder / "player/saved.db";
};

TEST_F(PreferencesTest, KeepsEachKindOfValue) {
  {
    Preferences saved(file);
    saved.Set("gems", 7);
    saved.Set("speed", 0.1f);
    // The length is given because a plain literal would end at the zero byte and store only "a".
    saved.Set("name", std::string_view("a\0b", 3));
    saved.Set("gone", 1);
    saved.Delete("gone");
  }
  const Preferences saved(file);
  EXPECT_EQ(saved.GetInt("gems"), 7);
  EXPECT_EQ(saved.GetFloat("speed"), 0.1f);
  EXPECT_EQ(saved.GetText("name"), std::string("a\0b", 3));
  EXPECT_EQ(saved.GetText("gems"), std::nullopt) << "of another kind";
  EXPECT_FALSE(saved.Has("gone"));
}

TEST_F(PreferencesTest, AKilledGameLosesNothingCommittedAndKeepsNoHalfFrame) {
  InKilledProcess([this] {
    // Made with new and not deleted: a local store would be closed by its destructor when the
    // action returns, before the kill.
    Preferences& saved = *new Preferences(file);
    saved.Set("gems", 100);
    saved.Set("skin", "none");
    saved.Commit();
    // The deletion and the 50 share one commit. The reader has to see the effect of both: no skin,
    // and 50 gems instead of 100 or the uncommitted 0.
    saved.DeleteAll();
    saved.Set("gems", 50);
    saved.Commit();
    saved.Set("stars", 1);
    saved.Commit();
    saved.Set("gems", 0);  // the purchase had only begun
  });
  const Preferences saved(file);
  EXPECT_EQ(saved.GetInt("gems"), 50);
  EXPECT_FALSE(saved.Has("skin"));
}

TEST_F(PreferencesTest, SetsADamagedStoreAsideAndKeepsWhatCanBeRead) {
  // 300 values of 100 characters are 30000 bytes, more than seven pages of 4096, so the noise and
  // the cut hit pages that hold values.
  constexpr int kPage = 4096, kValues = 300;
  struct Damage {
    std::vector<int> pages;  // that hold noise
    int left;                // pages of the file
    int readable;            // values, at least
  };
  // The first case leaves only page 0 without noise, the second spoils three scattered pages, and
  // the third has no noise but is cut to seven pages.
  for (const Damage& damage :
       {Damage{{1, 2, 3, 4, 5, 6, 7, 8, 9, 10}, 11, 0}, {{3, 6, 9}, 11, 200}, {{}, 7, 100}}) {
    SCOPED_TRACE(damage.readable);
    // Clears the store and the ".damaged" copy of the case before.
    fs::remove_all(folder / "player");
    {
      Preferences saved(file);
      for (int i = 0; i < kValues; ++i) saved.Set(std::to_string(100 + i), std::string(100, 'x'));
    }
    // Opening for reading as well as writing keeps the old content, which opening for writing
    // alone would empty. Pages count from 0, so page 3 begins at byte 12288.
    for (const int page : damage.pages)
      std::fstream(file, std::ios::in | std::ios::out | std::ios::binary).seekp(page * kPage)
          << std::string(kPage, '\x7f');
    // Fixes the size exactly, 11 * 4096 = 45056 bytes for example, so that the copy set aside can
    // be compared with it below.
    fs::resize_file(file, damage.left * kPage);
    int readable = 0;
    {
      Preferences saved(file);
      for (int i = 0; i < kValues; ++i) readable += saved.Has(std::to_string(100 + i));
      EXPECT_GE(readable, damage.readable);
      // The state has to agree with what was really read: one rescued value is enough for Mended.
      // The numbers in the table are only lower bounds, so they cannot decide this.
      EXPECT_EQ(saved.AsFound(),
                readable > 0 ? Preferences::Found::Mended : Preferences::Found::Destroyed);
      EXPECT_EQ(fs::file_size(file + ".damaged"), damage.left * kPage);
      saved.Set("gems", 8);
    }
    // The repair has to last. A second opening finds a sound store with the new value in it and
    // does not mend again.
    const Preferences saved(file);
    EXPECT_EQ(saved.AsFound(), Preferences::Found::Well);
    EXPECT_EQ(saved.GetInt("gems"), 8);
    EXPECT_EQ(saved.Has("100"), readable > 0);
  }
}

TEST_F(PreferencesTest, PlaysOnWithoutSpaceAndWritesOnceThereIsSome) {
  InKilledProcess([this] {
    Preferences& saved = *new Preferences(file);
    saved.Set("level", 1);
    saved.Commit();
    constexpr int kRoom = 4096;
    // The optional lets the test end the shortage with reset and begin another with emplace.
    std::optional<FullDisk> full(kRoom);
    saved.Set("level", 2);
    saved.Set("name", std::string(100000, 'x'));
    int told = 0;
    // Commit and Save both meet the same shortage, yet the handler may be called only once for it.
    saved.stopped.Add(*new Mortal, [&] { ++told; });
    saved.Commit();
    saved.Save();
    // A failed expectation in the child would not reach the parent, so the check leaves through
    // _exit. The new level must be readable although it could not be written.
    if (saved.GetInt("level") != 2 || told != 1) ::_exit(1);
    full.reset();
    // With room again this Save has to succeed, and the next shortage then counts as a new one, so
    // told rises to 2.
    saved.Save();
    full.emplace(kRoom);
    // One character longer than the earlier name, so the size read at the end tells which of the
    // two was written last.
    saved.Set("name", std::string(100001, 'x'));
    saved.Save();
    if (told != 2) ::_exit(2);  // full again
    full.reset();
    saved.Save();
  });
  const Preferences saved(file);
  EXPECT_EQ(saved.GetInt("level"), 2);
  EXPECT_EQ(saved.GetText("name")->size(), 100001u);
}

TEST_F(PreferencesTest, ItsLogDoesNotFillTheDisk) {
  constexpr int kEvenings = 60;
  InKilledProcess([this] {
    Preferences& saved = *new Preferences(file);
    const FullDisk nearly(65536);
    // Sixty commits and not one Save. The reader finds 60 only if even the last commit could still
    // be written.
    for (int evening = 1; evening <= kEvenings; ++evening) {
      saved.Set("stars", evening);
      saved.Commit();
    }
  });
  EXPECT_EQ(Preferences(file).GetInt("stars"), kEvenings);
}

TEST_F(PreferencesTest, BeginsLateWhereNothingCouldBeWrittenAtFirst) {
  std::ofstream(folder / "player");  // in the place of the folder
  Preferences saved(file);
  EXPECT_EQ(saved.AsFound(), Preferences::Found::Closed);
  saved.Set("level", 1);
  saved.Save();
  fs::remove(folder / "player");
  fs::create_directory(folder / "player");
  // The store was closed when it was made, so this Save has to try the opening again and then
  // write what was set meanwhile.
  saved.Save();
  EXPECT_TRUE(fs::exists(file));
}

TEST_F(PreferencesTest, NeverWritesOverWhatItCouldNotRead) {
  { Preferences(file).Set("gems", 7); }
  // First a folder and then a pipe take the store's place while the real one waits under another
  // name. A plain opening of a pipe for reading would also wait until a writer came.
  for (const bool pipe : {false, true}) {
    fs::rename(file, folder / "newer");
    pipe ? ::mkfifo(file.c_str(), 0600) : ::mkdir(file.c_str(), 0700);
    Preferences saved(file);
    saved.Set("gems", 0);
    // The real store is back before Save. A store that merely tried its path again would now put 0
    // over the 7 it has not read.
    fs::remove(file);
    fs::rename(folder / "newer", file);
    saved.Save();
    EXPECT_EQ(Preferences(file).GetInt("gems"), 7);
  }
}

TEST_F(PreferencesTest, ReadsWhereItCannotWrite) {
  for (const bool killed : {false, true}) {
    // Hands the open store back, so that the round without a kill can close it properly with
    // delete.
    const auto play = [this] {
      Preferences& saved = *new Preferences(file);
      saved.Set("gems", 7);
      saved.Save();
      saved.Set("stars", 1);
      saved.Commit();  // stays in the log, if the game is killed
      return &saved;
    };
    if (killed)
      InKilledProcess(play);
    else
      delete play();
    for (const auto& beside : fs::directory_iterator(folder / "player"))
      fs::permissions(beside, fs::perms(0444));
    // Without write permission on the folder, no new file can be made beside the store either.
    fs::permissions(folder / "player", fs::perms(0555));
    // mkdtemp gives the folder to its owner alone, so the user taken on below could not even enter
    // it.
    fs::permissions(folder.path, fs::perms(0755));
    const bool root = ::geteuid() == 0;  // whom no permission stops
    // Only the effective user changes; the real one stays root, which allows the way back further
    // down.
    ASSERT_EQ(root ? ::seteuid(65534) : 0, 0);
    {
      Preferences saved(file);
      EXPECT_EQ(saved.GetInt("gems"), 7);
      EXPECT_EQ(saved.GetInt("stars"), 1);
      saved.Set("gems", 8);
      saved.Save();
      EXPECT_EQ(saved.GetInt("gems"), 8);
      ASSERT_EQ(root ? ::seteuid(0) : 0, 0);
      // The rights return while saved is still open. Its destructor runs at the closing brace, and
      // the next opening expects the 8 to be on the disk.
      for (const char* place : {"player", "player/saved.db", "player/saved.db-wal"})
        if (fs::exists(folder / place)) fs::permissions(folder / place, fs::perms(0755));
    }
    const Preferences saved(file);
    EXPECT_EQ(saved.GetInt("gems"), 8);
    EXPECT_EQ(saved.GetInt("stars"), 1);
    fs::remove_all(folder / "player");
  }
}

TEST_F(PreferencesTest, KnowsWhenAnotherGameHasTheStore) {
  int ready[2], done[2];
  // The single bar makes both calls run, and a -1 from either gives a result other than 0.
  ASSERT_EQ(::pipe(ready) | ::pipe(done), 0);
  char byte = 0;
  const pid_t other = ::fork();
  if (other == 0) {
    Preferences saved(file);
    saved.Set("gems", 7);
    saved.Commit();
    // The byte tells the parent that the store is open and filled. The child then waits in read,
    // still holding it, until the parent has looked.
    if (::write(ready[1], "1", 1) != 1 || ::read(done[0], &byte, 1) != 1) ::_exit(1);
    ::_exit(0);
  }
  ASSERT_EQ(::read(ready[0], &byte, 1), 1);
  EXPECT_EQ(Preferences(file).AsFound(), Preferences::Found::InUse);
  ASSERT_EQ(::write(done[1], "1", 1), 1);
  ::waitpid(other, nullptr, 0);
  // The child ended through _exit without closing its store, so its hold on the file has to end
  // with the process.
  const Preferences saved(file);
  EXPECT_EQ(saved.AsFound(), Preferences::Found::Well);
  EXPECT_EQ(saved.GetInt("gems"), 7);
}

}  // namespace
}  // namespace skip
