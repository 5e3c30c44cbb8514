/*
 * Lays the pebbles of the weapon table and then a fixed list of stones and markers out on a grid,
 * captions them and saves the picture. SaveSheet sets the picture size and the song before it
 * builds the Sheet, since captions are placed by the screen size and camera of that moment and are
 * not moved later. The Sheet makes its own camera, canvas and evening; from then on one running
 * cell number decides where the next thing stands. More frames run before the picture is taken.
 */
#include "Sheet.h"

#include "data/state/GameState.h"
#include "data/tables/SongTable.h"
#include "data/tables/WeaponTable.h"
#include "engine/core/Engine.h"
#include "engine/core/Prototype.h"
#include "engine/host/TestHost.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rect.h"
#include "engine/ui/Text.h"
#include "gameplay/SongEffects.h"
#include "gameplay/notes/NotePoint.h"
#include "gameplay/song/RunTuning.h"

namespace skip {

namespace {

constexpr float kWidth = 9, kDepth = 8;  // of the room that each thing gets
constexpr int kAcross = 8;

struct Stone {
  const char* name;
  // Null leaves the cell empty.
  const char* original;
  // Below zero it is no stone: the thing is enlarged, but no note is laid on it.
  int kind;
  bool decoy = false;
};
constexpr Stone kStones[] = {{"plain", "stones/DefaultKuai", StoneKind::Plain},
                             {"half", "stones/HalfKuai", StoneKind::Half},
                             {"accent", "stones/SmallLongKuai", StoneKind::Accent},
                             {"decoy", "stones/DefaultKuai7", StoneKind::Decoys, true},
                             {"long: head", "stones/LongHead", StoneKind::LongHead},
                             {"long: body", "stones/LongBody", StoneKind::LongBody},
                             {"long: tail", "stones/LongTail", StoneKind::LongTail},
                             {"", nullptr, 0},
                             {"wide", "stones/LongKuai", StoneKind::Wide},
                             {"", nullptr, 0},
                             {"", nullptr, 0},
                             {"gems", "stones/LongKuai", StoneKind::GemBar},
                             {"", nullptr, 0},
                             {"star", "markers/StarPoint", -1},
                             {"furthest yet", "markers/HightPoint", -1},
                             {"this way", "markers/JianTou", -1}};

class Sheet {
 public:
  // The middles of the outer columns are (8 - 1) * 9 = 63 apart, so the camera stands at 31.5.
  // Whoever changes kWidth or kAcross has to move it too.
  Sheet()
      : camera(*Make(R"({ "name": "camera", "at": [31.5, 84, -72], "turn": [57, 0, 0],
                          "Camera": { "main": true, "fieldOfView": 27, "nearest": 1,
                                      "farthest": 3000, "clear": "depth" } })")
                    .Get<Camera>()),
        captions(Make(R"({ "name": "captions", "Canvas": {} })")) {
    Make(R"({ "use": "lake/Evening" })");
  }

  // Takes the cell before it looks for the template, so a missing one leaves a gap without a
  // caption and gives null. With count at 10 the thing stands at x 18, z -8: third column, second
  // row.
  Object* Put(const std::string& name, const std::string& original) {
    const Vec3 at{static_cast<float>(count % kAcross) * kWidth, 0,
                  static_cast<float>(-(count / kAcross)) * kDepth};
    ++count;
    const Template found = engine().templates->Load("song/" + original);
    if (!found) return nullptr;
    Caption(name, at - Vec3(0, 0, 3.6f));
    return &found->Instantiate(nullptr, at, {1, 0, 0, 0});
  }
  void Skip() { ++count; }
  // Rounds up to a whole row: 13 becomes 16, but 16 stays 16, so that no empty row comes between.
  void BeginRow() { count = (count + kAcross - 1) / kAcross * kAcross; }

 private:
  static Object& Make(const char* json) { return Prototype::Read(json, "sheet")->Instantiate(); }

  void Caption(const std::string& text, const Vec3& at) {
    Object& caption = Prototype::Read(R"({ "name": "caption", "size": [300, 40],
        "Text": { "size": 22, "align": "center", "glow": 8, "glowColor": "#0B1030" } })",
                                      "caption")
                          ->Instantiate(&captions);
    caption.Get<Text>()->SetText(text);
    const Vec2 middle = Vec2(engine().Width(), engine().Height()) / 2.0f;
    // From pixels to canvas units, counted from the middle of the screen.
    caption.GetRect()->SetAnchoredPosition((Vec2(camera.WorldToScreen(at)) - middle) /
                                           captions.Get<Canvas>()->Scale());
  }

  Camera& camera;
  Object& captions;
  int count = 0;
};

}  // namespace

bool SaveSheet(TestHost& host, const std::string& file) {
  host.Resize(1600, 860);
  host.Frames(2);
  gameState().playSong = SongRef::Make();  // a star looks as its mode says
  Sheet sheet;
  for (const WeaponRef& pebble : WeaponTable::Instance().GetAllItem())
    if (Object* made = sheet.Put(std::to_string(pebble->Id), "balls/" + pebble->Model()))
      made->SetLocalScale(2.6f);
  sheet.BeginRow();
  for (const Stone& stone : kStones) {
    Object* made = stone.original ? sheet.Put(stone.name, stone.original) : nullptr;
    if (!stone.original) sheet.Skip();
    if (!made) continue;
    if (stone.kind < 0) {
      made->SetLocalScale(made->LocalScale() * 1.8f);
      continue;
    }
    // Replaces the template's own scale, while the markers above multiply theirs.
    made->SetLocalScale(RunTuning::KuaiScale);
    NotePoint note;
    note.Type = stone.kind;
    std::vector<HitLook*> looks;
    made->CollectBelow(looks);
    for (HitLook* look : looks) look->Lay(note, stone.decoy);
    std::vector<Pickup*> gems;
    made->CollectBelow(gems);
    // The wide stone and the gem bar share one template; the gems on it show for the bar alone.
    for (Pickup* gem : gems) gem->object().SetActive(stone.kind == StoneKind::GemBar);
  }
  host.Frames(30);
  return host.SavePicture(file);
}

}  // namespace skip
