/*
 * Checks the texts in which the server and the game keep their lists of files. FileList and
 * VersionList either read a text or give nothing, and ResFileEntry turns the code at the end of a
 * line into a state and back into a code.
 */
#include <gtest/gtest.h>

#include "resources/download/ResFileEntry.h"
#include "shell/prefs/Cipher.h"

namespace skip {
namespace {

TEST(ResourceListsTest, AreReadWholeOrNotAtAll) {
  const struct {
    const char* text;
    int files;  // -1: it is no list
  } cases[] = {{"ver:3 files:2\na.txt|h|10\nb/c.txt|h|20\n", 2},
               {"\xEF\xBB\xBFver:3 files:2\r\na.txt@h|10\r\nb/c.txt|h@20|18\r\n", 2},
               {"a.txt|h|10\nver:3 files:1", 1},
               {"ver:3 files:0\n", 0},
               {"ver:3 files:2\na.txt|h|10\n", -1},
               {"ver:3 files:1\na.txt|h|ten\n", -1},
               {"ver:3 files:1\na.txt|h|-1\n", -1},
               {"ver:3 files:1\na.txt\n", -1},
               {"a.txt|h|10\n", -1},
               {"<html>\n<p>Please log in\n</html>\n", -1},
               {"", -1}};
  // A byte order mark, "\r\n", "@" in place of "|" and a head line that comes last are all
  // accepted. Too few lines for the announced count, or a size that is negative or no number,
  // refuse the whole list.
  for (const auto& [text, files] : cases) {
    const auto list = FileList::Read(text);
    EXPECT_EQ(list ? static_cast<int>(list->files.size()) : -1, files) << text;
  }
  EXPECT_FALSE(VersionList::Read("<html>\n<p>Please log in\n</html>\n"));
  EXPECT_EQ(VersionList::Read("base|h|1\nver:12\nsongs|h|2\n")->groups.size(), 2u);
}

TEST(ResourceListsTest, ALineKeepsTheStateOfAFile) {
  const struct {
    int code;
    ResState state;
    bool needupdate;
  } cases[] = {{1, ResState::UseLocal, false},
               {2, ResState::UseDownloaded, false},
               {18, ResState::UseDownloaded, true},
               {19, ResState::UseRemote, true}};
  for (const auto& [code, state, needupdate] : cases) {
    // The list is written and read again before the entry is made, so the code has to survive the
    // text as well.
    const FileList list{7, {{"charts/Tune.txt", "hash", 5, code}}};
    const ResFileEntry entry("songs", FileList::Read(list.Write())->files[0]);
    EXPECT_EQ(entry.state, state);
    EXPECT_EQ(entry.needupdate, needupdate);
    EXPECT_EQ(entry.Line().code, code);
  }
}

TEST(ResourceListsTest, AFileThatIsRenewedBeforeTheOldOneArrivesIsStillToCome) {
  ResFileEntry entry("songs", {"charts/Tune.txt", FileHash("new"), 3, 19});
  // The entry waits for the hash of "new". When "old" arrives it is used as a download, but the
  // awaited hash stays and needupdate with it, until the right content comes.
  for (const std::string content : {"old", "new"}) {
    entry.Arrived({content.begin(), content.end()});
    EXPECT_EQ(entry.state, ResState::UseDownloaded);
    EXPECT_EQ(entry.needupdate, content == "old");
    EXPECT_EQ(entry.hash, FileHash("new"));
  }
}

}  // namespace
}  // namespace skip
