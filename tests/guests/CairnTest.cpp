/*
 * Counts the pebble and its children named "piled" while skins are found, lives are lost and the
 * song is replayed.
 */
#include "gameplay/SongFixture.h"

namespace skip {
namespace {

TEST_F(SongTest, FoundPebblesPileUpAndALostLifeCostsTheLowest) {
  package.Write("tables/WeaponData.txt",
                "pebbles\nId\tInfo\n4001\tPebble4001\n4002\tPebble4002\n4003\tPebble4003\n");
  BeginAnew({"cairn"});
  Load({Note(1), Note(2), Note(3)});
  Start();
  BallCtrl& pebble = BallCtrl::Instance();
  const auto height = [&pebble] {
    int pebbles = 0;
    for (const Object* part : pebble.object().Children()) pebbles += part->Name() == "piled";
    return pebbles + 1;
  };
  pebble.ChangeSkin(4002);
  pebble.ChangeSkin(4003);
  pebble.ChangeSkin(4003);  // a second one of its kind
  EXPECT_EQ(height(), 4);
  for (int lives = 0; lives < 2; ++lives) engine().messages->Send(MessageNames::BuffMissToNormal);
  // A newly found pebble goes to the bottom and is the current skin: 4003, 4003, 4002, 4001 from
  // below. Two lost lives take both 4003s and leave 4002 on the road with 4001 above it.
  EXPECT_EQ(pebble.CurrenSkinId, 4002);
  EXPECT_EQ(height(), 2);
  for (int found = 0; found < 8; ++found) pebble.ChangeSkin(4002 + found % 2);
  EXPECT_EQ(height(), 4) << "higher ones would hide the road";
  engine().messages->Send(MessageNames::LevelRePlay, 0);  // with the player's own alone
  EXPECT_EQ(pebble.CurrenSkinId, 4001);
  EXPECT_EQ(height(), 1);
}

}  // namespace
}  // namespace skip
