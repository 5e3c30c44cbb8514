#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace skip {

// What the game may ask of the machine it runs on. Everything answers at once.
class Device {
 public:
  virtual ~Device() = default;
  virtual int MemoryMb() const;
  virtual std::string Model() const;
  virtual std::string SystemLanguage() const;  // English name; unknown: "English"
  virtual std::string Country() const;         // two letters of the system's region, or empty
  virtual float DotsPerInch() const;           // 0: not known
  virtual bool NetworkReachable() const;
  virtual void SetClipboard(const std::string& text);
  // http(s) only; started with an argument list, never through a shell.
  virtual bool OpenAddress(const std::string& url);
  virtual std::string MusicFolder() const;
  virtual void KeepAwake(bool awake);
};

}  // namespace skip
