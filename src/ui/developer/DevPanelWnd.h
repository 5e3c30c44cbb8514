#pragma once

#include <optional>

#include "ui/developer/DevRows.h"
#include "ui/lists/UIScrollView.h"
#include "ui/windows/Window.h"

namespace skip {

// For those who try things out: words typed here do what their commands say, and
// each song and each pebble on trial has a row with which its record is changed. Of
// all words those stay in sight that go with what is typed; a song's name leads to its row.
// Eight taps on the stars open it, if settings.json says so. What is worth more
// care waits in a second part until the access code has been typed once.
class DevPanelWnd : public WindowBase<DevPanelWnd> {
 public:
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::Guide; }
  void Say(const std::string& what) const;  // under the command line

 protected:
  void OnCreate() override;
  void OnShow() override;
  void OnClose() override;

 private:
  void ListWords();
  void FillWords();
  void FilterWords(const std::string& typed);
  void Choose(const RegisteredCommand& command);
  void RunCommand();
  bool ShowSong(const std::string& name);
  void BindTuning();
  void Apply(const char* field, const std::function<bool(const std::string& text)>& take);
  Sequence MakeCharts();
  void BuildRows();
  void ClearRows();
  void HideAndClearRows();

  SequenceHandle making;  // of charts
  std::optional<UIScrollView<CommandWord>> words;
  std::string filtered;  // what the words go with
  std::optional<UIScrollView<SongInfo>> songRows;
  std::optional<UIScrollView<EquipInfo>> weaponRows;
};

// The command line alone.
class DevCommandWnd : public WindowBase<DevCommandWnd> {
 public:
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::Guide; }

 protected:
  void OnCreate() override;
};

}  // namespace skip
