#pragma once

#include <vector>

#include "data/tables/WeaponTable.h"
#include "engine/core/Component.h"

namespace skip {

struct NotePoint;
enum class Landing;

// Here and there somebody has left a pebble on a stone. Who lands there goes on with
// it for the rest of the song, and in every third one may keep the last when the result stands.
class Finds : public Component {
 public:
  // Developers may want bare stones, or a pebble that stays as it is.
  struct Switches {
    bool skinon = true, offskin = false;
  };
  static Switches& switches();
  int DiscoverBallId = 0;  // the last one that is not the player's yet; 0: none

  void OnCreated() override;
  void OnFrame() override;

 private:
  void Begin();
  WeaponRef PebbleFor(const NotePoint& note);
  static WeaponRef PickRandomSkin();
  struct Find {
    const NotePoint* note;
    WeaponRef pebble;
  };
  static void Lay(const Find& find);
  void Take(const NotePoint& note, Landing landing);
  void ShowFind();

  std::vector<Find> finds;    // those that nobody has taken
  int next = 0;               // stone that has not been looked at
  int decided = 0;            // so many stones have one or have none, also after a fall
  int middle = 0;             // note of the first lap after which the unknown one lies
  int nextSkinNoteIndex = 0;  // note of the lap after which the next one may lie
  bool midSongItemPlaced = false;
  bool mayKeep = false;
};

}  // namespace skip
