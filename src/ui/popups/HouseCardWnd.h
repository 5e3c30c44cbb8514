#pragma once

#include "engine/core/Object.h"
#include "shell/core/Window.h"

namespace skip {

class Image;
class Text;

// The lake at rest, the seconds that are left, and a way out: what the player
// sees of a house card. It lies above everything else.
class HouseCardWnd : public IWindow {
 public:
  static HouseCardWnd& Instance();
  static bool Exist() { return static_cast<bool>(Instance().root); }

  void Open() override;
  void Close() override;
  void Show() override { root->SetActive(true); }
  void Hide() override { root->SetActive(false); }
  bool Visible() const override { return root && root->ActiveSelf(); }
  std::string PrefabName() const override { return "HouseCardWnd"; }

 private:
  Ref<Object> root;
};

// Moves the picture: rings on the water, and the count-down.
class HouseCardView : public Component {
 public:
  void OnCreated() override;
  void OnFrame() override;

  // --- authored
  Ref<Object> rings;    // each child spreads in its turn
  Ref<Image> timeLeft;  // full at first
  Ref<Text> seconds, words;
  Ref<Object> leave;
};

}  // namespace skip
