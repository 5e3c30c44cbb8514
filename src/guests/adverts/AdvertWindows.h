#pragma once

#include <functional>

#include "ui/windows/Window.h"

namespace skip {

// Announces an advert: a ring runs empty, then it comes.
class InterCountdownWnd : public WindowBase<InterCountdownWnd> {
 public:
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::Guide; }
  bool CanBeActiveWindow() const override { return false; }

 protected:
  void OnCreate() override;
};

// Gems for another advert, when nothing else could be found. It accepts by
// itself after three seconds. Who has asked hears how it ended.
class InterRewardOfferWnd : public WindowBase<InterRewardOfferWnd> {
 public:
  static void Offer(std::function<void(bool earned)> ended);
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::MessageBox; }

 protected:
  void OnCreate() override;
  void OnClose() override;

 private:
  void Accept();
  std::function<void(bool)> ended;
};

// The strip at the foot of a screen.
class BannerBgWnd : public WindowBase<BannerBgWnd> {
 public:
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::Guide; }
  bool CanBeActiveWindow() const override { return false; }

 protected:
  void OnCreate() override;
};

}  // namespace skip
