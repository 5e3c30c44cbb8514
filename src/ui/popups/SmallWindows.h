#pragma once

#include "ui/widgets/CommonWidgets.h"
#include "ui/windows/Window.h"

// Windows that say one thing and go at a tap.

namespace skip {

class SongData;

// Why a song stays closed that wants a level, or crowns.
class LockedSongInfoWnd : public WindowBase<LockedSongInfoWnd> {
 public:
  void InitData(const SongData& song);
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::Guide; }
  bool CloseByClickBackground() const override { return true; }

 protected:
  void OnCreate() override;
};

// A song could not come because the machine is offline.
class NoNetworkWnd : public WindowBase<NoNetworkWnd> {
 public:
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::Guide; }
  bool CanBeActiveWindow() const override { return false; }

 protected:
  void OnCreate() override;
};

// Some words with one button; both texts can be changed.
class TextTipWnd : public WindowBase<TextTipWnd> {
 public:
  void SetTitle(std::string_view text) const { SetText("title", text); }
  void SetBtnCancleContent(std::string_view text) const { SetText("cancelLabel", text); }
  void XFadeClose() { FadeClose(); }
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::Popup; }

 protected:
  void OnCreate() override;
};

// Three pages of the menu to try things on; only developers see them.
class ActivityWnd : public WindowBase<ActivityWnd> {
 protected:
  void OnCreate() override;
};
class PlainMenuWnd : public WindowBase<PlainMenuWnd>, public IReturnClickHandler {
 public:
  void OnReturnClick() override { Close(); }

 protected:
  void OnCreate() override;
};
class HomeModelWnd : public WindowBase<HomeModelWnd>, public IReturnClickHandler {
 public:
  void OnReturnClick() override { Close(); }

 protected:
  void OnCreate() override;
};

}  // namespace skip
