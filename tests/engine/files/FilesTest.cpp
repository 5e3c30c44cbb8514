/*
 * Checks reading and writing below a folder, using real temporary ones. Files joins each name to
 * its folder, refuses names that could lead outside, and replaces a file by way of an unfinished
 * neighbour, so that a failure leaves the old content. Package finds resources by name without
 * their ending.
 */
#include <gmock/gmock.h>
#include <sys/stat.h>

#include <filesystem>
#include <fstream>

#include "engine/TemporaryFolder.h"
#include "engine/files/Files.h"

namespace skip {
namespace {

using testing::ElementsAre;
namespace fs = std::filesystem;

TEST(FilesTest, JoinsOnlyNamesThatStayBelowTheFolder) {
  // Dots within a name are allowed; only a part that is exactly "." or ".." is refused.
  EXPECT_EQ(Files::Join("/data", "charts/First Light..txt"), "/data/charts/First Light..txt");
  for (const char* name :
       {"", "/etc/passwd", "..", "../x", "a/../../x", "a/..", ".", "a\nb", "a\x7f"})
    EXPECT_EQ(Files::Join("/data", name), std::nullopt) << name;
  // With an empty folder the joined path would start at the root of the disk.
  EXPECT_EQ(Files::Join("", "etc/passwd"), std::nullopt);
}

TEST(FilesTest, ReplacesAFileWholeOrNotAtAll) {
  const TemporaryFolder folder;
  Files files(folder.path);
  ASSERT_TRUE(files.Write("charts/a.txt", "old"));
  // The place of the unfinished file is taken, as a disk error would have it.
  fs::create_directories(folder / "charts/a.txt.new~/x");
  // A folder that is not empty stands where the new content would be written first. The write must
  // fail before it touches the old file.
  EXPECT_FALSE(files.Write("charts/a.txt", "new"));
  EXPECT_EQ(files.ReadText("charts/a.txt"), "old");

  fs::remove_all(folder / "charts/a.txt.new~");
  // A leftover from an interrupted write must neither appear in the list nor hinder the next
  // write.
  std::ofstream(folder / "charts/a.txt.new~") << "cut off by a cra";
  EXPECT_THAT(files.List("charts"), ElementsAre("a.txt"));
  EXPECT_TRUE(files.Write("charts/a.txt", "new"));
  EXPECT_EQ(files.ReadText("charts/a.txt"), "new");
  struct stat facts {};
  ASSERT_EQ(::stat((folder / "charts/a.txt").c_str(), &facts), 0);
  // The mask drops the bits for the kind of file. Only the owner may read and write it.
  EXPECT_EQ(facts.st_mode & 0777, 0600u);
}

TEST(FilesTest, RemovesAFolderButNotWhatItsLinksPointTo) {
  const TemporaryFolder folder, outside;
  std::ofstream(outside / "precious") << "1";
  Files files(folder.path);
  files.Write("songs/mine", "1");
  // Removal must delete the link itself and not follow it into the other folder.
  fs::create_directory_symlink(outside.path, folder / "songs/link");
  EXPECT_TRUE(files.Remove("songs"));
  EXPECT_FALSE(files.Exists("songs"));
  EXPECT_TRUE(fs::exists(outside / "precious"));
}

TEST(FilesTest, ReadsOnlyRegularFiles) {
  const TemporaryFolder folder;
  ASSERT_EQ(::mkfifo((folder / "pipe").c_str(), 0600), 0);
  const Files files(folder.path);
  // Opening a FIFO for reading normally waits for a writer, and there is none here, so a plain
  // open would hang the test.
  EXPECT_EQ(files.Read("pipe"), std::nullopt);
  EXPECT_EQ(files.Read("."), std::nullopt);
  EXPECT_EQ(files.Read("missing"), std::nullopt);
}

TEST(PackageTest, FindsResourcesByNameWithoutEnding) {
  const TemporaryFolder folder;
  Files writer(folder.path);
  for (const char* name : {"charts/A.txt", "charts/A-2.txt", "charts/deep/B.txt",
                           "shaders/lake.vert", "shaders/lake.frag"})
    writer.Write(name, name);
  const Package package(folder.path);
  // Each file was written with its own name as content, so the text tells which one was found.
  EXPECT_EQ(package.Text("charts/A"), "charts/A.txt");
  EXPECT_EQ(package.Text("shaders/lake.vert"), "shaders/lake.vert");
  // Upper and lower case are told apart.
  EXPECT_EQ(package.Text("charts/a"), std::nullopt);
  // Folders below are left out. The order is that of the bare names: with endings, "A-2.txt" would
  // sort before "A.txt".
  EXPECT_THAT(package.List("charts"), ElementsAre("A", "A-2"));
  EXPECT_EQ(package.Path("charts/C"), "");
}

}  // namespace
}  // namespace skip
