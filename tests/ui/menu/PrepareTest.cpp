/*
 * Checks the window in which a song is prepared: the mode it opens in, its hint, the ways out of
 * it and the pictures a player can bring. The fixture picks song 1002 and sets the state of a
 * later visit; each test then changes what it needs before Open(), since the window is expected to
 * show the state it finds at that moment. Files are written below data.path, and taps go through
 * the same controls a player would use.
 */
#include "data/tables/SongTable.h"
#include "engine/PngFile.h"
#include "engine/files/Files.h"
#include "engine/host/TestDevice.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Toggle.h"
#include "ui/UiFixture.h"
#include "ui/menu/PrepareWnd.h"
#include "ui/shop/ShopWnd.h"
#include "ui/windows/WindowManager.h"

namespace skip {
namespace {

class PrepareTest : public UiTest {
 protected:
  PrepareTest() {
    gameState().SetPlaySong(song);
    gameState().ShowPlayGameWndNum = 2;  // later than the first time, which has a guide
  }
  // Initialised before the constructor's body runs, which already uses it.
  SongRef song = SongTable::Instance().GetItem(1002);
};

TEST_F(PrepareTest, OpensInTheModeThatTheSongWasPlayedIn) {
  const struct {
    int stored;
    const char *on, *row;
  } cases[] = {{0, "mNormalToggle", "stars"},
               {1, "mHardToggle", "crowns"},
               {2, "mCrownModeToggle", "cups"},
               {5, "mHardToggle", "crowns"}};
  // The stored number is forced into a mode without a check, so 5 stands for a value that is no
  // known mode. It has to open like the hard mode.
  for (const auto& [stored, on, row] : cases) {
    song->IsHard() = static_cast<SongMode>(stored);
    PrepareWnd& window = PrepareWnd::Instance();
    window.Open();
    EXPECT_TRUE(window.Need<Toggle>(on).IsOn()) << stored;
    // A std::string, so that the comparison with row is one of text and not of pointers. Exactly
    // one of the three prizes may be active.
    for (const std::string prize : {"stars", "crowns", "cups"})
      EXPECT_EQ(window.Need(prize).ActiveSelf(), prize == row) << stored << prize;
    window.Close();
  }
}

TEST_F(PrepareTest, WhatACupRunIsIsSaidUntilOneHasBegun) {
  const auto said = [this](const char* mode) {
    Tap(mode);
    Wait(0.5);
    return PrepareWnd::Instance().Need<AlphaGroup>("cupHint").alpha;
  };
  for (const float expected : {1.0f, 0.0f}) {
    PrepareWnd::Instance().Open();
    Wait(0.5);
    // Choosing the hard mode first makes the cup mode a fresh choice in both rounds.
    EXPECT_EQ(said("mHardToggle"), 0);
    EXPECT_EQ(said("mCrownModeToggle"), expected);
    // The cup mode is still chosen here, so this begins a cup run, and the hint must be gone in
    // the second round.
    Tap("mStartArea");
  }
}

TEST_F(PrepareTest, TheWayHomeEndsTheLesson) {
  gameState().NeedTutorial = 2;
  gameState().IsFirstSong = true;
  PrepareWnd::Instance().Open();
  Frames(1);
  Tap("mBackButton");
  EXPECT_EQ(gameState().NeedTutorial, 0);
  EXPECT_EQ(Unreachable("playArea"), "");  // home
}

TEST_F(PrepareTest, OnlyItsOwnButtonLeadsFromTheShopBackToTheSong) {
  gameState().isUnLockShop = true;
  PrepareWnd::Instance().Open();
  // The round with the button comes first, as it leaves the window open for the next one.
  for (const bool goesBack : {true, false}) {
    Wait(0.5);
    Tap("mWeaponButton");
    Wait(0.5);
    // Behind the shop the window is hidden but still exists, which is what lets the button bring
    // it back.
    EXPECT_FALSE(PrepareWnd::Instance().Visible());
    if (goesBack)
      Tap("back");
    else
      WindowManager::ClearStage();  // the song goes, and all that was opened in it
    EXPECT_EQ(PrepareWnd::Exist(), goesBack);
    EXPECT_FALSE(ShopWnd::Exist());
  }
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(PrepareTest, ThePlayersOwnPictureIsSeenWhereThereIsOne) {
  static_cast<TestDevice&>(*engine().device).userPicture = data.path + "/face";
  // The path is set from the start, but the file appears only in the second round. Each opening
  // has to look for it again.
  for (const bool there : {false, true}) {
    if (there) data.Write("face", PngFile(1, 1, {90, 140, 60}));
    PrepareWnd::Instance().Open();
    EXPECT_EQ(PrepareWnd::Instance().Need("mAvatarImage").ActiveSelf(), there);
    PrepareWnd::Instance().Close();
  }
}

TEST_F(PrepareTest, APictureThatIsDroppedOnTheWindowBecomesTheSkyWhereOneIs) {
  const std::string file = data.path + "/tree.png";
  data.Write("tree.png", PngFile(1, 1, {90, 140, 60}));
  const PlayerAccount& account = *gameState().mAccount;
  const auto drop = [&](const std::string& path) {
    // A dropped file arrives as an input event that carries its path as text.
    engine().input->Push({InputEvent::Kind::File, 0, {}, path});
    Frames(2);
    return account.UserDIYBg.Get();
  };

  // The lake comes first because it must leave the setting off. The round with the sky ends with
  // it on, and the check with the missing file needs it off.
  for (const int place : {PlaceNumbers::Lake, PlaceNumbers::PictureSky}) {
    gameState().sceneId = place;
    PrepareWnd::Instance().Open();
    Frames(1);
    EXPECT_FALSE(drop(data.path + "/missing.png"));
    EXPECT_EQ(drop(file), place == PlaceNumbers::PictureSky);
    if (place == PlaceNumbers::PictureSky) {
      EXPECT_TRUE(engine().files->Exists(account.DIYBgPath.Get()));
      EXPECT_FALSE(PrepareWnd::Instance().Need("mBackgroundDot").ActiveSelf()) << "nothing new";
      Tap("mBackgroundButton");
      EXPECT_FALSE(account.UserDIYBg) << "the song's own comes back";
      // Switching back to the song's own sky must not lose the picture, so a second tap brings it
      // back without another drop.
      Tap("mBackgroundButton");
      EXPECT_TRUE(account.UserDIYBg);
    }
    PrepareWnd::Instance().Close();
  }
}

}  // namespace
}  // namespace skip
