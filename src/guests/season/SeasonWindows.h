#pragma once

#include <functional>

#include "guests/season/ChristmasData.h"
#include "ui/windows/Window.h"

namespace skip {

// What the season is about.
class ChristmasInfoWnd : public WindowBase<ChristmasInfoWnd> {
 public:
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::MessageBox; }

 protected:
  void OnCreate() override;
};

// The snowflakes of this winter and, where there is a ranking, the way to it.
class ChrisRankWnd : public WindowBase<ChrisRankWnd> {
 public:
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::MessageBox; }

 protected:
  void OnCreate() override;
};

// Gifts for those who have enough snowflakes. None are spent.
class XmasGiftWnd : public WindowBase<XmasGiftWnd>, public ISnowflakeNumListener {
 public:
  void OnSnowflakeNumChange() override;
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::MessageBox; }

 protected:
  void OnCreate() override;
  void OnClose() override;

 private:
  void OnClickGift();
};

// What the player has just received.
class ReceivedTipWnd : public WindowBase<ReceivedTipWnd> {
 public:
  static void Show(const std::string& content, std::string_view spriteName);
  std::function<void()> OnClickedOk;  // once

  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::MessageBox; }
  bool CanBeActiveWindow() const override { return false; }

 protected:
  void OnCreate() override;

 private:
  using Window::Show;
};

}  // namespace skip
