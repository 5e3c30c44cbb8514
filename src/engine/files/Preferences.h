#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace skip {

// Small saved values by key. What one frame writes is committed together at
// its end, so a killed game loses nothing older than that frame and never keeps
// half a purchase. A damaged store is set aside and a new one begun. Where
// nothing can be written (a full disk, a read-only folder) the game plays on
// with the values in memory, and they are written as soon as that works again.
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

  // Where a damaged store went; empty when all was well. The game tells the player once.
  const std::string& SetAside() const;
  // Another running game has the store: what this one saves would be lost.
  bool InUse() const;

 private:
  struct State;
  std::unique_ptr<State> state;
};

}  // namespace skip
