#include "shell/prefs/SecurePrefs.h"

#include <map>
#include <stdexcept>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/files/Preferences.h"
#include "shell/GameSettings.h"
#include "shell/prefs/Cipher.h"
#include "shell/util/Numbers.h"

namespace skip {
namespace {

Cipher CipherOfSettings() {
  try {
    return {gameSettings().Text(SettingNames::CipherKey),
            gameSettings().Text(SettingNames::CipherIv)};
  } catch (const std::invalid_argument& error) {
    Log::Error(std::string("settings.json: ") + error.what() + "; the first ones count");
    return {kFirstCipherKey, kFirstCipherIv};
  }
}

// Digests and ciphers cost a microsecond, too much for values that are read in
// every frame: each key remembers its own, and the last text it has deciphered.
struct Entry {
  std::string digest;
  std::string code;  // as it stands in the store
  std::optional<std::string> text{""};
};

struct Vault {
  Cipher cipher = CipherOfSettings();
  std::map<std::string, Entry, std::less<>> entries;

  Entry& Of(std::string_view key) {
    const auto found = entries.find(key);
    return found != entries.end() ? found->second
                                  : entries.emplace(key, Entry{Digest(key), "", ""}).first->second;
  }

  std::optional<std::string> Read(std::string_view key) {
    Entry& entry = Of(key);
    auto code = engine().preferences->GetText(entry.digest);
    if (!code) return {};
    if (*code != entry.code) {
      entry.code = std::move(*code);
      entry.text = cipher.Decrypt(entry.code);
      if (!entry.text)
        Log::Error("The saved value of " + std::string(key) + " is damaged; its default counts.");
    }
    return entry.text;
  }
};

Vault& vault() { return engine().Own<Vault>(); }

}  // namespace

void SecurePrefs::SetInt(std::string_view key, int value) { SetString(key, NumberText(value)); }
void SecurePrefs::SetFloat(std::string_view key, float value) { SetString(key, NumberText(value)); }
void SecurePrefs::SetString(std::string_view key, std::string_view value) {
  engine().preferences->Set(vault().Of(key).digest,
                            std::string_view(vault().cipher.Encrypt(value)));
}

int SecurePrefs::GetInt(std::string_view key, int fallback) {
  const auto text = vault().Read(key);
  return text ? ParseInt(*text).value_or(0) : fallback;
}
float SecurePrefs::GetFloat(std::string_view key, float fallback) {
  const auto text = vault().Read(key);
  return text ? ParseFloat(*text).value_or(0) : fallback;
}
std::string SecurePrefs::GetString(std::string_view key, std::string_view fallback) {
  return vault().Read(key).value_or(std::string(fallback));
}

bool SecurePrefs::HasKey(std::string_view key) { return engine().preferences->Has(Digest(key)); }
void SecurePrefs::DeleteKey(std::string_view key) { engine().preferences->Delete(Digest(key)); }
void SecurePrefs::DeleteAll() { engine().preferences->DeleteAll(); }
void SecurePrefs::Save() { engine().preferences->Save(); }

}  // namespace skip
