#pragma once

#include <cstdio>

#include "engine/host/Device.h"

namespace skip {

// A desktop's answers: from SDL, the environment and the user's own settings.
class DesktopDevice : public Device {
 public:
  ~DesktopDevice() override;
  int MemoryMb() const override;
  int ProcessorMhz() const override;
  std::string Model() const override;
  std::vector<std::string> Languages() const override;
  std::string Country() const override;
  std::chrono::seconds LocalOffset() const override;
  float DotsPerInch() const override;
  bool NetworkReachable() const override;
  void SetClipboard(const std::string& text) override;
  // Started with an argument list, never through a shell.
  bool OpenAddress(const std::string& url) override;
  std::string MusicFolder() const override;
  std::string UserPicture() const override;
  bool HasMusicPicker() const override;
  void PickMusic() override;
  std::string PickedMusic() override;
  std::unique_ptr<HostActivity> Activity() const override;

 private:
  std::FILE* picker = nullptr;  // the dialog that is open
  int dialog = 0;               // its process
  std::string picked;           // what it has told so far
};

}  // namespace skip
