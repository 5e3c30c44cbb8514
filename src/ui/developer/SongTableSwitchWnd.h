#pragma once

#include "ui/windows/Window.h"

namespace skip {

// Plays from another song table, of the package or the server, from now on.
class SongTableSwitchWnd : public WindowBase<SongTableSwitchWnd> {
 public:
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::Guide; }

 protected:
  void OnCreate() override;

 private:
  void Confirm();
  std::vector<std::string> tables;
  std::string chosenTable;
};

}  // namespace skip
