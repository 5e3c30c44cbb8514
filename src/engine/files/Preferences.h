#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Listeners.h"

namespace skip {

// Small saved values by key. What one frame writes is committed together at
// its end, so a killed game loses nothing older than that frame and never keeps
// half a purchase. A damaged store is set aside, and a new one begins with what
// could be read of it. Where nothing can be written (a full disk, a read-only
// folder) the game plays on with the values in memory, and they are written as
// soon as that works again.
class Preferences {
 public:
  explicit Preferences(const std::string& file);  // empty: in memory only
  ~Preferences();

  void Set(std::string_view key, int value);
  void Set(std::string_view key, float value);
  void Set(std::string_view key, std::string_view value);
  // The value if there is one of that kind.
  std::optional<int> GetInt(std::string_view key) const;
  std::optional<float> GetFloat(std::string_view key) const;
  std::optional<std::string> GetText(std::string_view key) const;
  bool Has(std::string_view key) const;
  void Delete(std::string_view key);
  void DeleteAll();

  void Commit();  // at the end of a frame; costs nothing when it wrote nothing
  void Save();    // commits and waits for the disk: pause, quit, explicit saves

  // How the store was found. The game tells the player once.
  enum class Found {
    Well,
    InUse,      // another running game has it: what this one saves would be lost
    Closed,     // nothing can be written, perhaps not even read
    Mended,     // damaged, but most of the values are there
    Destroyed,  // damaged; all values are gone
  };
  Found AsFound() const;
  // The same as the log has it, a line for each fault: nobody hears the log so early.
  const std::vector<std::string>& FaultsFound() const;
  // The folder or file that the system lets nobody write to; empty when that is not the matter.
  std::string Barred() const;
  Listeners<> stopped;  // nothing can be written any more; told once, until it works again

 private:
  struct State;
  std::unique_ptr<State> state;
};

}  // namespace skip
