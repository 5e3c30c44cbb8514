#pragma once

#include "engine/host/Device.h"

namespace skip {

// The same machine everywhere, so that a run repeats on any computer. It keeps
// what the game hands out, and opens nothing.
class TestDevice : public Device {
 public:
  bool online = true;
  std::string clipboard, openedAddress, musicFolder;

  int MemoryMb() const override { return 8192; }
  std::string Model() const override { return "Desktop"; }
  std::string SystemLanguage() const override { return "English"; }
  std::string Country() const override { return ""; }
  float DotsPerInch() const override { return 0; }
  bool NetworkReachable() const override { return online; }
  void SetClipboard(const std::string& text) override { clipboard = text; }
  bool OpenAddress(const std::string& url) override {
    openedAddress = url;
    return true;
  }
  std::string MusicFolder() const override { return musicFolder; }
  void KeepAwake(bool) override {}
};

}  // namespace skip
