/*
 * Runs typed commands and lets a developer tune a run, unlock songs and make charts while the game
 * is going. Both windows hand their line to CarryOut, which runs what the registered commands
 * recognise and reports whether the window should stay, hide or close. The larger panel also lists
 * the words, filters them while one types, and takes a song's name where no command fits. Its
 * tuning fields write straight into the shared settings. While charts are being made, it can be
 * neither closed nor hidden.
 */
#include "ui/developer/DevPanelWnd.h"

#include "analysis/BatchChartGenerator.h"
#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/state/SaveFileIO.h"
#include "engine/files/Files.h"
#include "engine/ui/Button.h"
#include "engine/ui/Rect.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/TextInput.h"
#include "gameplay/song/RunTuning.h"
#include "hub/GameFlow.h"
#include "resources/audio/AudioManager.h"
#include "shell/GameSettings.h"
#include "shell/debug/Commands.h"
#include "shell/debug/DebugSettings.h"
#include "shell/prefs/SecurePrefs.h"
#include "shell/util/FileUtil.h"
#include "shell/util/StringUtil.h"
#include "ui/developer/TestComponent.h"
#include "ui/windows/UIRoot.h"

namespace skip {

class SongTableSwitchWnd;
class StartPanel;

static const RegisteredWindow<DevPanelWnd> registered{"DevPanelWnd"};
static const RegisteredWindow<DevCommandWnd> registeredLine{"DevCommandWnd"};

namespace {

constexpr const char* kDeveloperMode = "DeveloperMode";  // the second part has been opened

void ToggleLanguageSwitcher() {
  Object& top = UIRoot::Instance()->RootLayer(ECanvasLayer::Guide);
  if (Object* switcher = top.Find("UIHLX")) switcher->SetActive(!switcher->ActiveSelf());
}

// What has been done, for those who typed it; empty: nobody knows it.
std::string CarryOut(const std::string& text, RegisteredCommand::Panel& after) {
  // One text may call several commands, and all of them run. Of their wishes for the panel, the
  // one with the highest value in Panel wins, so callers have to begin with Stays. If nothing
  // matches, after keeps its value.
  std::string done;
  for (const auto& call : RegisteredCommand::In(text)) {
    call.action();
    done = text;
    after = std::max(after, call.after);
  }
  return done;
}

// The fields for the camera's shake wait until somebody wants them.
void ShowShake(bool wordsToo) {
  // The command can also be typed into the other window, so this one need not exist.
  const DevPanelWnd* panel = DevPanelWnd::GetWindow();
  if (!panel) return;
  for (const char* field : {"shakeTime", "shakeAmount", "shakeDecrease"})
    panel->SetShown(field, true);
  panel->SetShown("words", wordsToo);
}
const RegisteredCommand shake[] = {
    {69, "quake", [] { ShowShake(false); }, RegisteredCommand::Panel::Stays},
    {70, "aftershock", [] { ShowShake(true); }, RegisteredCommand::Panel::Stays}};

// "0.2,0.1" for the two kinds of shake.
bool ReadPair(const std::string& text, float& first, float& second) {
  const std::vector<float> values = StringUtil::ParseFloatList(text);
  // Checked before anything is written, so a wrong count such as "0.2" leaves both values alone. A
  // part that is no number still counts, as 0.
  if (values.size() != 2) return false;
  first = values[0], second = values[1];
  return true;
}

}  // namespace

void DevPanelWnd::OnCreate() {
  OnClick("run", [this] { RunCommand(); });
  Need<TextInput>("command").finished.Add(Host(), [this](const std::string&) { RunCommand(); });
  OnClick("close", [this] { HideAndClearRows(); });
  OnClick("languages", ToggleLanguageSwitcher);
  OnClick("songTable", [this] {
    GameFlow::OpenWnd<SongTableSwitchWnd>();
    Close();
  });
  OnClick("startPanel", [this] {
    GameFlow::OpenWnd<StartPanel>();
    Close();
  });
  OnClick("charts", [this] {
    // One run at a time: a second press must not replace the one that is still working.
    if (!making.Running()) making = Run(MakeCharts());
  });
  OnClick("rows", [this] {
    for (const char* part : {"songTools", "songs", "pebbles"})
      SetShown(part, !Need(part).ActiveSelf());
  });
  // The handler copies the pointer to the member, as it outlives this call. It looks for the rows
  // only when clicked, so the buttons may be bound before songRows exists.
  const auto all = [this](const char* button, void (SongInfo::*change)()) {
    OnClick(button, [this, change] {
      for (const Ref<SongInfo>& row : songRows->Items()) ((*row).*change)();
    });
  };
  all("unlockAll", &SongInfo::DoUnLock);
  all("starAll", &SongInfo::DoAddStar);
  all("crownAll", &SongInfo::DoAddCrown);
  BindTuning();
  SetShown("advanced", SecurePrefs::GetInt(kDeveloperMode, 0) == 1);

  ListWords();
  // Both lists must exist before BuildRows fills them. The songs also get the page they scroll in,
  // for ShowSong to roll.
  songRows.emplace(Need("songs"), &Need<ScrollArea>("page"));
  weaponRows.emplace(Need("pebbles"));
  BuildRows();
}

// Hiding throws the rows away, so each showing builds them anew. They are cleared first because
// those from OnCreate may still be there and would otherwise stand twice.
void DevPanelWnd::OnShow() {
  ClearRows();
  BuildRows();
}

// The table of the charts is written last.
void DevPanelWnd::OnClose() {
  // The running sequence also still speaks through this window.
  if (making.Running()) CancelClose();
}

void DevPanelWnd::Say(const std::string& what) const { Need<TestComponent>("said").Test(what); }

void DevPanelWnd::ListWords() {
  words.emplace(Need("words"));
  FillWords();
  Need<TextInput>("command").changed.Add(Host(),
                                         [this](const std::string& text) { FilterWords(text); });
}

void DevPanelWnd::FillWords() {
  words->Clear();
  for (const RegisteredCommand* command : RegisteredCommand::All())
    if (command->IsAwake() && !words->GetItem(command->word))  // some share one
      words->AddItem(command, std::string(command->word)).chosen = [this, command] {
        // The row belongs to the first command with this word, but choosing it goes through the
        // text line, so another command with the same word gets its turn too.
        Choose(*command);
      };
}

void DevPanelWnd::FilterWords(const std::string& typed) {
  const std::string word = typed.substr(0, typed.find(' '));
  if (word == filtered) return;
  // A longer word can only narrow the list: from "sp" to "spe" it is enough to remove rows. From
  // "spe" back to "sp", or to "cl", rows that are gone may fit again, so the list is filled
  // afresh.
  if (!word.starts_with(filtered)) FillWords();
  filtered = word;
  for (const RegisteredCommand* command : RegisteredCommand::All())
    if (command->word.find(word) == command->word.npos) words->Remove(command->word);
}

// What needs nothing more happens at once.
void DevPanelWnd::Choose(const RegisteredCommand& command) {
  auto& line = Need<TextInput>("command");
  // A command matched as a whole takes nothing more and runs. Others get a space after the word
  // and the cursor, so that the value can be typed.
  const bool whole = command.match == RegisteredCommand::Match::Whole;
  line.SetText(std::string(command.word) + (whole ? "" : " "));
  whole ? RunCommand() : line.Focus();
}

bool DevPanelWnd::ShowSong(const std::string& name) {
  const SongInfo* row = songRows->GetItem(name);
  if (!row) return false;
  songRows->Roll(*row, 0.3f);
  return true;
}

// The code that opens the advanced part is compared first and never reaches the commands. Without
// a code in the settings this step is skipped, or an empty line would match it.
void DevPanelWnd::RunCommand() {
  const std::string text = Need<TextInput>("command").GetText();
  const std::string& code = gameSettings().Text(SettingNames::DeveloperCode);
  if (!code.empty() && text == code) {
    SecurePrefs::SetInt(kDeveloperMode, 1);
    return SetShown("advanced", true);
  }
  auto after = RegisteredCommand::Panel::Stays;
  const std::string done = CarryOut(text, after);
  // A command may have closed this window, and then nothing in it may be touched any more.
  if (!WndObject()) return;
  if (after == RegisteredCommand::Panel::Closes) return Close();
  if (after == RegisteredCommand::Panel::Hides) return HideAndClearRows();
  // Commands come first; only text that none of them knew is tried as the name of a song.
  if (done.empty() && ShowSong(text)) return;
  Say(done.empty() ? "Nobody knows \"" + text + "\"" : done);
}

// Binds the button of one field. The function take is copied into the handler, since the parameter
// ends with this call. When it refuses the text, the panel stays and says so; otherwise it hides.
void DevPanelWnd::Apply(const char* field,
                        const std::function<bool(const std::string& text)>& take) {
  Object& line = Need(field);
  line.Find("apply")->Get<Button>()->clicked.Add(Host(), [this, &line, take] {
    const std::string text = line.Find("input")->Get<TextInput>()->GetText();
    take(text) ? HideAndClearRows() : Say("\"" + text + "\" is not what belongs here");
  });
}

void DevPanelWnd::BindTuning() {
  // Joins a parser that may come back empty with a setter. Text that cannot be read never reaches
  // the setter, so the old value stays.
  static const auto number = [](auto parse, auto set) {
    return [=](const std::string& text) {
      const auto value = parse(text);
      if (value) set(*value);
      return value.has_value();
    };
  };
  const auto tune = [this](const char* field, float RunTuning::*value) {
    Apply(field,
          number(ParseFloat, [value](float typed) { RunTuning::Instance().*value = typed; }));
  };
  tune("doubleHz", &RunTuning::DoubleHz);
  tune("hitPointScale", &RunTuning::HitPointScale);
  tune("tileAngle", &RunTuning::KuaiAngle);
  tune("cameraFollows", &RunTuning::MaxBoltTime);
  Apply("roadRises",
        number(ParseFloat, [](float value) { RunTuning::Instance().SetMinBoltTime(value); }));
  // Values below 1 are raised, not refused: "0.2" is accepted and becomes 1. The stones of the
  // spiral are held to at least 3 in the same way.
  Apply("roadSpeed", number(ParseFloat, [](float value) {
          RunTuning::Instance().PlayBoltTime = std::max(value, 1.0f);
        }));
  Apply("spiralStones",
        number(ParseInt, [](int value) { RunTuning::Instance().MorgeTime = std::max(value, 3); }));
  Apply("landingVolume",
        number(ParseFloat, [](float value) { AudioManager::Instance().hitSoundVolume = value; }));
  Apply("playerSpeed", number(ParseInt, [](int value) {
          RunTuning::Instance().SetPlayerSpeed(static_cast<float>(value));
        }));
  Apply("secondPebble",
        number(ParseInt, [](int value) { gameState().mAccount->SelectedWeaponId2 = value; }));

  DebugSettings& debug = DebugSettings::Instance();
  // The handlers keep references to the fields of the shared settings, so only things that outlive
  // the window may be passed here.
  const auto pair = [&](const char* field, float& first, float& second) {
    Apply(field, [&](const std::string& text) { return ReadPair(text, first, second); });
  };
  pair("shakeTime", debug.shakeTime, debug.shakeTime1);
  pair("shakeAmount", debug.shakeAmount, debug.shakeAmount1);
  pair("shakeDecrease", debug.shakeDecreaseFactor, debug.shakeDecreaseFactor1);

  OnClick("bigPrizeOn", [] { gameState().OpenBigPrize = true; });
  OnClick("bigPrizeOff", [] { gameState().OpenBigPrize = false; });
}

// Makes of the player's music folder one that can join the game's own songs: charts, music
// and table. The game stands still while it listens to a song, which takes a second or two.
Sequence DevPanelWnd::MakeCharts() {
  const std::string kMade = "made";
  // The list of songs is read only after the scan has ended.
  co_await GameFlow::ScanningSongs();
  const auto songs = GameFlow::SongsDIY();
  const std::string folder = engine().files->Folder() + '/' + kMade;
  BatchChartGenerator charts(folder, BatchChartGenerator::FirstFreeId(*engine().package));
  constexpr std::string_view kFailed = "failed.txt";
  // The list of failures from an earlier run goes first, so that it names only songs of this one.
  SaveFileIO::DeleteFile(kMade, kFailed);
  int made = 0;
  for (const auto& [name, path] : songs) {
    Say(name);
    // Make holds up the game, so without a frame in between the name would not be drawn before the
    // work on it begins.
    co_await NextFrame{};  // to be read
    // A song that fails is noted and passed over; the rest still get their charts.
    if (!Guarded(name, [&, path = path] { charts.Make(path); })) {
      SaveFileIO::WriteToFile(kMade, kFailed, name + '\n', false);
      continue;
    }
    made += 1;
    // The cut keeps the slash: "/music/a.mp3" yields "/a.mp3", which is put straight behind the
    // folder. The path therefore has to contain one.
    FileUtil::SafeCopyFile(path, folder + path.substr(path.rfind('/')));
  }
  Guarded(folder, [&] { charts.WriteRows(); });
  Say(FormatText("{0} charts in {1}", made, folder));
}

void DevPanelWnd::BuildRows() {
  SongList songs = SongTable::Instance().GetAllItem();
  std::ranges::sort(songs, SongTable::SortUnlock);
  // The name is the key under which ShowSong finds the row again.
  for (const SongRef& song : songs) songRows->AddItem(song, song->Name);
  for (const WeaponRef& pebble : WeaponTable::Instance().GetAllItem())
    if (pebble->CanBeTried()) weaponRows->AddItem(pebble);
}

void DevPanelWnd::ClearRows() {
  songRows->Clear();
  weaponRows->Clear();
}

void DevPanelWnd::HideAndClearRows() {
  // Every way of hiding the panel from this class comes through here, so the close button, an
  // applied field and a command that hides all wait for the charts.
  if (making.Running()) return;
  Hide();
  ClearRows();
}

void DevCommandWnd::OnCreate() {
  const auto run = [this] {
    auto after = RegisteredCommand::Panel::Stays;
    CarryOut(Need<TextInput>("command").GetText(), after);
    // Closes only hides this window, too. As in the panel, the window is looked for first, because
    // the command may have removed it.
    if (WndObject() && after != RegisteredCommand::Panel::Stays) Hide();
  };
  OnClick("run", run);
  Need<TextInput>("command").finished.Add(Host(), [run](const std::string&) { run(); });
  OnClick("close", [this] { Hide(); });
  OnClick("languages", ToggleLanguageSwitcher);
}

}  // namespace skip
