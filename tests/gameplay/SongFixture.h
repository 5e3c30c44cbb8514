#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "Common.h"
#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "engine/EngineFixture.h"
#include "engine/core/Input.h"
#include "engine/core/Messages.h"
#include "engine/core/Prototype.h"
#include "engine/host/DriveProbe.h"
#include "engine/host/Host.h"
#include "gameplay/ball/BallCtrl.h"
#include "gameplay/road/BlockTrigger.h"
#include "gameplay/road/RunGameController.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/PlayStats.h"
#include "shell/MessageNames.h"
#include "shell/core/Window.h"
#include "shell/doors/Resources.h"

namespace skip {

class InGameWnd;
class PrepareWnd;
class ReviveWnd;
class SettlementWndNew;

// Stands in for a screen and remembers whether it is open.
template <class W>
class ScreenStandIn : public WindowType, public IWindow {
 public:
  static ScreenStandIn& Get() {
    static ScreenStandIn one;
    return one;
  }
  void Open() override { open = true, ++opened; }
  void Close() override { open = false; }
  void Show() override {}
  void Hide() override {}
  bool Visible() const override { return open; }
  std::string PrefabName() const override { return {}; }
  bool open = false;
  int opened = 0;

 private:
  ScreenStandIn()
      : WindowType(
            &key<W>, "", []() -> IWindow& { return Get(); }, [] { return Get().open; }) {}
};

// What the song has asked of the music.
struct MusicStart {
  double clock;  // of the song
  float second;  // of the music
};
struct MusicEar : Resources {
  void PlayMusic(const std::string&, bool, float startTime) override {
    starts.push_back({GameScene::Instance()->mPassedTime, startTime});
    playing = true;
  }
  void StopMusic() override { playing = false; }
  void SetMusicSpeed(float factor) override { speed = factor; }
  void PlaySound(const std::string& name, std::function<void()>, float volume,
                 float wait) override {
    sounds.push_back(name);
    loudness.push_back(volume);
    if (const GameScene* song = GameScene::Instance()) heardAt.push_back(song->mPassedTime + wait);
  }
  static inline std::vector<MusicStart> starts;
  static inline std::vector<std::string> sounds;
  static inline std::vector<float> loudness;  // of each of them
  static inline std::vector<double> heardAt;  // by the song's clock
  static inline bool playing = false;
  static inline float speed = 1;
};

// A song with a chart made by the test, on the game's own road, and a finger
// that can play it. The test stands in for the screens around it.
class SongTest : public EngineTest {
 public:
  static ChartNote Note(float seconds, int line = 256, int kind = 0, float end = 0) {
    ChartNote note;
    note.StartTime = seconds * 1000;
    note.EndTime = end * 1000;
    note.Line = line;
    note.IsHit = kind;
    note.Init();
    return note;
  }

 protected:
  SongTest() {
    realResources = Door<Resources>::Put(
        []() -> std::unique_ptr<Resources> { return std::make_unique<MusicEar>(); });
    MusicEar::starts.clear();
    MusicEar::sounds.clear();
    ScreenStandIn<InGameWnd>::Get().open = false;
    ScreenStandIn<PrepareWnd>::Get().open = false;
    ScreenStandIn<ReviveWnd>::Get().open = false;
    ScreenStandIn<SettlementWndNew>::Get().open = false;

    std::filesystem::copy(ContentPath("templates"), package.path + "/templates",
                          std::filesystem::copy_options::recursive);
    // The log names whatever is missing, and would bury the line that says why a test fails.
    for (const char* looks :
         {"animations", "data", "materials", "models", "shaders", "sprites", "textures"})
      package.Link(looks, Host::PackageFolder() + "/" + looks);
    const std::pair<std::string, std::string> empty[] = {
        {"BGConfig", "ID"}, {"KuaiData", "Id"}, {"LevelExpData", "Level"}, {"ShopSkinData", "id"}};
    for (const auto& [table, key] : empty)
      package.Write("tables/" + table + ".txt", "no more than a row\n" + key + "\n0\n");
    JoinGroup("lake");
    package.Write("tables/WeaponData.txt", "pebbles\nId\tInfo\n4001\tPebble4001\n");
    package.Write("colors/lake.txt", "moods\nSky\ttop\t3\t0B1030\n");
    package.Write("tables/SceneData.txt",
                  "places\nId\tPerfectAreaRate\tBehindDistance\n2013\t-1\t2000\n");
    BeginAnew();
  }
  ~SongTest() override { Door<Resources>::Put(realResources); }

  // The game with all that the package holds now, an account, and a song that is chosen.
  void BeginAnew(std::vector<std::string> guests = {}) {
    Restart();
    fingerDown = false;
    engine().templates->guests = std::move(guests);
    gameState().mAccount = Held<PlayerAccount>::Make();
    gameState().playSong = Held<SongData>::Make();
    gameState().playSong->SongId = 1;
    gameState().playSong->UnlockNum = "0";
  }

  // From the next BeginAnew on.
  void JoinGroup(std::string_view testGroup) const {
    package.Write("tables/ChannelData.txt", "groups\nId\tName\tPercent\tPercentOldUser\n1\t" +
                                                std::string(testGroup) + "\t1\t1\n");
  }

  // Loaded, with the road laid.
  GameScene& Load(std::vector<ChartNote> notes, std::vector<ChartNote> hardNotes = {}) {
    GameScene& song = *engine().templates->Load("song/GameScene")->Instantiate().Get<GameScene>();
    song.normalNoteData = std::move(notes);
    song.hardNoteData = std::move(hardNotes);
    song.Initialize();
    song.ChooseDifficulty();
    engine().messages->Listen(MessageNames::LevelPopText, song,
                              [this](int, Landing landing) { judged.push_back(landing); });
    Frames(15);
    return song;
  }
  void Start() {
    engine().messages->Send(MessageNames::LevelStart);
    Frames(1);  // clock and music run from here on
  }

  void PlayFrame(double elapsed = 1.0 / 60) {
    for (DriveProbe* probe : DriveProbe::All())
      if (const auto place = steers ? probe->SteerTo(*steers) : std::nullopt) {
        using Kind = InputEvent::Kind;
        engine().input->Push({fingerDown ? Kind::Move : Kind::Down, 0, *place, {}});
        fingerDown = true;
      }
    Frames(1, elapsed);
  }
  void Play(double seconds) {
    for (int i = 0; i < seconds * 60; ++i) PlayFrame();
  }

  std::optional<DriveProbe::Steering> steers = DriveProbe::Steering::Land;
  std::vector<Landing> judged;

 private:
  Door<Resources>::Maker realResources;
  bool fingerDown = false;
};

}  // namespace skip
