/*
 * Puts a script named zenity first in PATH, so that the device starts it as its file dialog. A
 * named pipe holds the script back until the test lets it choose.
 */
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <sys/wait.h>

#include <chrono>
#include <fstream>
#include <thread>

#include "engine/TemporaryFolder.h"
#include "engine/host/DesktopDevice.h"

namespace skip {
namespace {

TEST(MusicPicker, TellsWhatWasChosenOnceItHasClosed) {
  const TemporaryFolder folder;
  // The script notes its second argument in a file, waits for a line from the pipe and then prints
  // the chosen path.
  folder.Write("zenity",
               "#!/bin/sh\necho \"$2\" > \"$0.kinds\"\nread wait < \"$0.pipe\"\n"
               "echo '/home/zoë/a song.mp3'\n");
  const std::string dialog = folder / "zenity", pipe = dialog + ".pipe";
  ::chmod(dialog.c_str(), 0700);
  ::mkfifo(pipe.c_str(), 0600);
  ::setenv("PATH", (folder.path + ":" + std::getenv("PATH")).c_str(), 1);
  DesktopDevice device;
  ASSERT_TRUE(device.HasMusicPicker());
  EXPECT_EQ(device.PickedMusic(), "");
  device.PickMusic();
  EXPECT_EQ(device.PickedMusic(), "") << "the player still looks for it";
  // Opening the pipe for writing waits until the script has opened it for reading, so the test
  // cannot run ahead of it.
  std::FILE* choose = std::fopen(pipe.c_str(), "w");
  std::fputs("\n", choose);
  std::fclose(choose);
  std::string chosen;
  // The answer comes from another process, so it is asked for until it is there.
  while (chosen.empty()) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    chosen = device.PickedMusic();
  }
  EXPECT_EQ(chosen, "/home/zoë/a song.mp3");
  std::string kinds;
  std::getline(std::ifstream(dialog + ".kinds"), kinds);
  EXPECT_NE(kinds.find("*.opus *.OPUS"), kinds.npos) << "all that can be played can be chosen";

  // The device is destroyed at the end of this statement, while its script still waits at the
  // pipe.
  std::make_unique<DesktopDevice>()->PickMusic();  // the game closes while the player looks for it
  // Waits for whichever child is left. The first dialog has to be collected by now, or its normal
  // end would be found here.
  int status = 0;
  ::waitpid(-1, &status, 0);
  EXPECT_TRUE(WIFSIGNALED(status)) << "a dialog that nobody listens to goes, too";
}

}  // namespace
}  // namespace skip
