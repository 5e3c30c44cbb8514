/*
 * Checks what happens when a game starts while another one holds the same data folder. The
 * newcomer sees the files of the first but writes and removes in a folder apart, which goes when
 * it ends. Folders left by a killed game are cleared at the next start.
 */
#include <filesystem>

#include "engine/EngineFixture.h"
#include "engine/FullDisk.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/files/SpareFolder.h"

namespace skip {
namespace {

namespace fs = std::filesystem;

TEST_F(EngineTest, ASecondGameLeavesTheFilesOfTheFirstAlone) {
  Files first(data.path);
  for (const char* file : {"settings.json", "downloads/music/Tide.zip", "own-songs/Tide.txt"})
    first.Write(file, "first");
  first.Write("downloads/music/Ebb.zip.part", "half");
  // The fixture's own game has to end first, so that saved can take the store and stand for the
  // first game.
  running.reset();
  const Preferences saved(data / "saved.db");
  {
    // The disk is full only during the start, so showing the first game's files must not depend on
    // room for copies.
    const FullDisk full;
    Restart();
  }
  Files& second = *engine().files;
  EXPECT_EQ(second.ReadText("settings.json"), "first");
  EXPECT_EQ(second.ReadText("downloads/music/Tide.zip"), "first");
  EXPECT_FALSE(second.Exists("downloads/music/Ebb.zip.part")) << "the first game still writes it";
  for (const char* file : {"settings.json", "downloads/music/Tide.zip", "own-songs/Tide.txt"}) {
    EXPECT_TRUE(second.Write(file, "second"));
    EXPECT_EQ(second.ReadText(file), "second");
    EXPECT_EQ(first.ReadText(file), "first");
  }
  EXPECT_TRUE(second.Remove("downloads"));
  EXPECT_TRUE(first.Exists("downloads/music/Tide.zip"));
  const std::string apart = second.Folder();
  running.reset();
  EXPECT_FALSE(fs::exists(apart));
}

TEST_F(EngineTest, WhatAKilledGameHasLeftGoesWhenTheNextOneStarts) {
  running.reset();
  // Stands for a game that still plays, so its folder has to outlast the clearing that takes
  // "second-killed".
  const SpareFolder playing(data.path);
  data.Write("second-killed/own-songs/Tide.txt", "its road");
  Restart();
  EXPECT_FALSE(fs::exists(data / "second-killed"));
  EXPECT_TRUE(fs::exists(playing.Path()));
}

}  // namespace
}  // namespace skip
