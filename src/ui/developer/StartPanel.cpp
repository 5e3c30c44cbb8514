/*
 * Lets a developer pick two speeds and a song, then starts that song with them. OnCreate reads the
 * last choice from a small text file into startData, and the sliders and song rows write straight
 * into that same struct. LoadScene saves it, hands the speeds to DebugSettings and starts the
 * song. The controls hold references into startData, so it has to live as long as they do.
 */
#include "ui/developer/StartPanel.h"

#include <cmath>

#include "data/state/SaveFileIO.h"
#include "data/tables/SongTable.h"
#include "engine/core/Text.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "hub/GameFlow.h"
#include "shell/debug/DebugSettings.h"
#include "shell/util/Numbers.h"
#include "ui/developer/DevRows.h"

namespace skip {

static const RegisteredWindow<StartPanel> registered{"StartPanel"};

namespace {
constexpr float kSliderScale = 120;  // the fastest
constexpr const char *kFile = "test-run.txt", *kKind = "test run";
}  // namespace

std::string PlayerStartData::Text() const {
  return FormatText("{0} {1} {2}", playerSpeedValue, groundSpeedValue, defaultMusicIndex);
}

// Defaults replace the whole text unless it has exactly three parts that all parse, so one bad
// number discards the two good ones as well. A file that can't be read arrives here as "" and
// gives 25, 10 and 0.
PlayerStartData PlayerStartData::Read(const std::string& text) {
  const auto parts = Split(text, " ");
  if (parts.size() != 3) return {};
  const auto player = ParseFloat(parts[0]), ground = ParseFloat(parts[1]);
  const auto music = ParseInt(parts[2]);
  return player && ground && music ? PlayerStartData{*player, *ground, *music} : PlayerStartData{};
}

void StartPanel::OnCreate() {
  startData =
      PlayerStartData::Read(SaveFileIO::ReadFileSerializable("", kFile, kKind).value_or(""));
  BindSpeed("playerSpeed", "Song", startData.playerSpeedValue);
  BindSpeed("groundSpeed", "Shore", startData.groundSpeedValue);
  ListSongs();
  OnClick("play", [this] { LoadScene(); });
  OnClick("reset", [this] {
    // The file has to go before the panel opens again, because OnCreate would otherwise read the
    // old values back.
    SaveFileIO::DeleteFile("", kFile);
    Close();
    GameFlow::OpenWnd<StartPanel>();
  });
  for (const char* control : {"close", "veil"}) OnClick(control, [this] { Close(); });
}

void StartPanel::BindSpeed(const char* control, const char* label, float& speed) {
  Slider& slider = *Need(control).Control("slider")->Get<Slider>();
  Text& told = *Need(control).Control("told")->Get<Text>();
  const auto show = [&told, &speed, label](float value) {
    speed = std::round(kSliderScale * value);
    told.SetText(FormatText("{0} {1}", label, speed));
  };
  slider.SetValue(speed / kSliderScale);
  // Called once by hand, since the listener is added only afterwards: it fills the label and
  // writes the rounded speed back. A stored 25 sets the slider to about 0.208, and 120 times that
  // rounds to 25 again.
  show(slider.Value());
  slider.changed.Add(Host(), show);
}

void StartPanel::ListSongs() {
  const SongList& songs = SongTable::Instance().GetAllItem();
  for (int i = 0; i < static_cast<int>(songs.size()); ++i)
    AddChoice(Need("songs"), songs[i]->Name, i == startData.defaultMusicIndex,
              [this, i] { startData.defaultMusicIndex = i; });
}

void StartPanel::LoadScene() {
  SaveFileIO::WriteToFileSerializable("", kFile, kKind, startData.Text());
  const SongList& songs = SongTable::Instance().GetAllItem();
  const int chosen = startData.defaultMusicIndex;
  // The index is a position in the song table and may come from a file saved when the table was
  // longer. The choice is already saved at this point, but the panel stays open and nothing
  // starts.
  if (chosen < 0 || chosen >= static_cast<int>(songs.size())) return;
  DebugSettings& debug = DebugSettings::Instance();
  debug.playerSpeed = startData.playerSpeedValue;
  // The slider counts in hundredths here: 10 on the panel becomes 0.1.
  debug.AddSpeed = startData.groundSpeedValue / 100;
  Close();
  GameFlow::QuickPlay(songs[chosen]->SongId);
}

}  // namespace skip
