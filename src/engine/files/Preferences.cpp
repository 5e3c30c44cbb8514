#include "engine/files/Preferences.h"

#include <sqlite3.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>
#include <functional>
#include <limits>
#include <map>
#include <set>
#include <utility>
#include <variant>

#include "engine/core/Log.h"

namespace skip {

namespace fs = std::filesystem;

namespace {

using Value = std::variant<int, float, std::string>;

struct StoreError {
  int code;
  std::string text;
};

// The SQLite file, one row a key. Its errors come as StoreError.
class Store {
 public:
  Store(const std::string& file, int flags) {
    const int result = sqlite3_open_v2(file.c_str(), &handle, flags, nullptr);
    if (result != SQLITE_OK) {
      const StoreError error{result, handle ? sqlite3_errmsg(handle) : "out of memory"};
      sqlite3_close(handle);
      throw error;
    }
    sqlite3_busy_timeout(handle, 500);  // the last game may still be closing
  }
  Store(const Store&) = delete;
  ~Store() { sqlite3_close_v2(handle); }

  void Do(const char* sql) { Check(sqlite3_exec(handle, sql, nullptr, nullptr, nullptr)); }

  void Query(const char* sql, const std::function<void(sqlite3_stmt*)>& bind,
             const std::function<void(sqlite3_stmt*)>& onRow) {
    sqlite3_stmt* raw = nullptr;
    Check(sqlite3_prepare_v2(handle, sql, -1, &raw, nullptr));
    const std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> statement(raw, sqlite3_finalize);
    if (bind) bind(raw);
    int result;
    while ((result = sqlite3_step(raw)) == SQLITE_ROW)
      if (onRow) onRow(raw);
    if (result != SQLITE_DONE) Check(result);
  }

  void Undo() { sqlite3_exec(handle, "ROLLBACK", nullptr, nullptr, nullptr); }

 private:
  void Check(int result) const {
    if (result != SQLITE_OK) throw StoreError{result, sqlite3_errmsg(handle)};
  }
  sqlite3* handle = nullptr;
};

std::string TextOf(sqlite3_stmt* row, int column) {
  const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(row, column));
  return text ? std::string(text, static_cast<std::size_t>(sqlite3_column_bytes(row, column)))
              : std::string();
}

Value ValueOf(sqlite3_stmt* row, int column) {
  switch (sqlite3_column_type(row, column)) {
    case SQLITE_INTEGER:
      return sqlite3_column_int(row, column);
    case SQLITE_FLOAT:
      return static_cast<float>(sqlite3_column_double(row, column));
    case SQLITE_NULL:  // SQLite's way to keep a float that is no number
      return std::numeric_limits<float>::quiet_NaN();
    default:
      return TextOf(row, column);
  }
}

void BindText(sqlite3_stmt* statement, int place, const std::string& text) {
  sqlite3_bind_text(statement, place, text.data(), static_cast<int>(text.size()), SQLITE_STATIC);
}

void BindValue(sqlite3_stmt* statement, int place, const Value& value) {
  if (const int* number = std::get_if<int>(&value))
    sqlite3_bind_int(statement, place, *number);
  else if (const float* real = std::get_if<float>(&value))
    sqlite3_bind_double(statement, place, *real);
  else
    BindText(statement, place, std::get<std::string>(value));
}

// Opens a file without locks, and without making a log beside it, as a read-only folder demands.
// A log that a killed game has left there holds its newest values.
std::string ReadOnlyAddress(const std::string& file) {
  std::string address = "file:";
  for (const char c : file)
    if (c == '%' || c == '?' || c == '#')
      address += c == '%' ? "%25" : c == '?' ? "%3f" : "%23";
    else
      address += c;
  std::error_code none;
  const auto log = fs::file_size(file + "-wal", none);
  return address + (none || log == 0 ? "?immutable=1" : "?vfs=unix-none");
}

template <class Action>
std::optional<StoreError> Failure(Action action) {
  try {
    action();
    return {};
  } catch (const StoreError& error) {
    return error;
  } catch (const fs::filesystem_error& error) {
    return StoreError{SQLITE_CANTOPEN, error.what()};
  }
}

// An error without a name of its own comes from a header that makes no sense.
bool IsDamage(int code) {
  return code == SQLITE_CORRUPT || code == SQLITE_NOTADB || code == SQLITE_ERROR;
}

}  // namespace

struct Preferences::State {
  std::string file;
  std::map<std::string, Value, std::less<>> values;
  std::set<std::string, std::less<>> changed;  // since the last commit
  bool cleared = false;                        // all older rows go with the next commit
  std::unique_ptr<Store> store;
  Found found = Found::Well;
  std::vector<std::string> faults;  // found at the start
  bool complete = true;             // all that was ever saved is in `values`
  bool told = false;                // that nothing can be written
  int commitsToSkip = 0;            // after one that failed: a full disk must not cost every frame

  void Open();
  void Note(const std::string& fault);
  void Connect();
  void BeginAnew();
  void ReadWithoutWriting();
  void Load(const std::string& part = "");
  void LoadWhatIsLeft();
  template <class T>
  void Set(std::string_view key, T value);
  template <class T>
  std::optional<T> Get(std::string_view key) const;
  void WriteChanges();
  void EmptyLog() { store->Do("PRAGMA wal_checkpoint(TRUNCATE)"); }  // into the file itself
};

void Preferences::State::Load(const std::string& part) {
  store->Query(("SELECT key, value FROM saved" + part).c_str(), nullptr,
               [this](sqlite3_stmt* row) { values[TextOf(row, 0)] = ValueOf(row, 1); });
}

// Each reading ends at the first damaged place: from both ends, all but what lies between two of
// them comes back. Most keys are digests, which say where else a reading can begin.
void Preferences::State::LoadWhatIsLeft() {
  // Else nothing of a file that was cut short is read.
  Failure([this] { store->Do("PRAGMA writable_schema = ON"); });
  const auto load = [this](const std::string& part) {
    for (const char* order : {" ORDER BY key", " ORDER BY key DESC"})
      Failure([&] { Load(part + order); });
  };
  load("");
  constexpr std::string_view kDigits = "0123456789abcdef";
  for (const char first : kDigits)
    for (const char second : kDigits)
      load(" WHERE key GLOB '" + std::string{first, second} + "*'");
}

// Makes the file if there is none.
void Preferences::State::Connect() {
  if (fs::exists(file) && !fs::is_regular_file(file))  // a pipe would make it wait for ever
    throw StoreError{SQLITE_CANTOPEN, file + " is no file"};
  store = std::make_unique<Store>(file, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE);
  // The log next to the file takes a commit without waiting for the disk, and
  // survives the end of the process. One game at a time owns both.
  store->Do(
      "PRAGMA locking_mode = EXCLUSIVE; PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL;"
      "PRAGMA wal_autocheckpoint = 2000; BEGIN IMMEDIATE;"
      "CREATE TABLE IF NOT EXISTS saved (key TEXT PRIMARY KEY, value) WITHOUT ROWID; COMMIT");
  std::string verdict;
  store->Query("PRAGMA quick_check(1)", nullptr,
               [&verdict](sqlite3_stmt* row) { verdict = TextOf(row, 0); });
  if (verdict != "ok") throw StoreError{SQLITE_CORRUPT, verdict};
}

void Preferences::State::BeginAnew() {
  if (store) LoadWhatIsLeft();
  store.reset();
  std::string target = file + ".damaged";
  for (int i = 2; fs::exists(target); ++i) target = file + ".damaged" + std::to_string(i);
  fs::rename(file, target);
  for (const char* beside : {"-wal", "-shm"})
    if (fs::exists(file + beside)) fs::rename(file + beside, target + beside);
  Note("The saved values were damaged and lie in " + target + ". " + std::to_string(values.size()) +
       " of them could be read.");
  found = values.empty() ? Found::Destroyed : Found::Mended;
  for (const auto& [key, value] : values) changed.insert(key);
  Connect();
}

// A read-only folder or a full disk may still hold values.
void Preferences::State::ReadWithoutWriting() {
  complete = !fs::exists(file);
  if (complete || !fs::is_regular_file(file)) return;
  store = std::make_unique<Store>(ReadOnlyAddress(file), SQLITE_OPEN_READONLY | SQLITE_OPEN_URI);
  store->Do("PRAGMA locking_mode = EXCLUSIVE");  // else the log needs an index beside it
  bool begun = false;
  store->Query("SELECT name FROM sqlite_master", nullptr, [&](sqlite3_stmt*) { begun = true; });
  if (begun) Load();
  complete = true;
}

void Preferences::State::Note(const std::string& fault) {
  faults.push_back(fault);
  Log::Error(fault);
}

void Preferences::State::Open() {
  std::error_code ignored;
  fs::create_directories(fs::path(file).parent_path(), ignored);
  auto failure = Failure([this] {
    Connect();
    Load();
  });
  if (failure && IsDamage(failure->code)) failure = Failure([this] { BeginAnew(); });
  if (!failure) return;
  Note("Saved values cannot be kept (" + failure->text + "); the game goes on without.");
  found = failure->code == SQLITE_BUSY ? Found::InUse : Found::Closed;
  complete = false;
  told = true;
  if (found == Found::Closed) Failure([this] { ReadWithoutWriting(); });
  store.reset();
}

template <class T>
void Preferences::State::Set(std::string_view key, T value) {
  const auto found = values.find(key);
  if (found != values.end()) {
    if (const T* old = std::get_if<T>(&found->second); old && *old == value) return;
    found->second = std::move(value);
  } else {
    values.emplace(key, std::move(value));
  }
  changed.emplace(key);
}

template <class T>
std::optional<T> Preferences::State::Get(std::string_view key) const {
  const auto found = values.find(key);
  const T* value = found == values.end() ? nullptr : std::get_if<T>(&found->second);
  return value ? std::optional(*value) : std::nullopt;
}

void Preferences::State::WriteChanges() {
  store->Do("BEGIN IMMEDIATE");
  try {
    if (cleared) store->Do("DELETE FROM saved");
    for (const std::string& key : changed) {
      const auto found = values.find(key);
      if (found == values.end())
        store->Query(
            "DELETE FROM saved WHERE key = ?",
            [&](sqlite3_stmt* statement) { BindText(statement, 1, key); }, nullptr);
      else
        store->Query(
            "INSERT OR REPLACE INTO saved (key, value) VALUES (?, ?)",
            [&](sqlite3_stmt* statement) {
              BindText(statement, 1, key);
              BindValue(statement, 2, found->second);
            },
            nullptr);
    }
    store->Do("COMMIT");
  } catch (const StoreError&) {
    store->Undo();
    throw;
  }
  changed.clear();
  cleared = false;
}

Preferences::Preferences(const std::string& file) : state(std::make_unique<State>()) {
  state->file = file;
  if (!file.empty()) state->Open();
}

Preferences::~Preferences() { Save(); }

void Preferences::Set(std::string_view key, int value) { state->Set(key, value); }
void Preferences::Set(std::string_view key, float value) { state->Set(key, value); }
void Preferences::Set(std::string_view key, std::string_view value) {
  state->Set(key, std::string(value));
}

std::optional<int> Preferences::GetInt(std::string_view key) const { return state->Get<int>(key); }
std::optional<float> Preferences::GetFloat(std::string_view key) const {
  return state->Get<float>(key);
}
std::optional<std::string> Preferences::GetText(std::string_view key) const {
  return state->Get<std::string>(key);
}

bool Preferences::Has(std::string_view key) const { return state->values.contains(key); }

void Preferences::Delete(std::string_view key) {
  const auto found = state->values.find(key);
  if (found == state->values.end()) return;
  state->changed.insert(found->first);
  state->values.erase(found);
}

void Preferences::DeleteAll() {
  state->values.clear();
  state->changed.clear();
  state->cleared = true;
}

void Preferences::Commit() {
  State& s = *state;
  if ((s.changed.empty() && !s.cleared) || s.file.empty()) return;
  // What could not be read at the start must not be written over.
  if (!s.store && !s.complete) return;
  if (s.commitsToSkip > 0) {
    --s.commitsToSkip;
    return;
  }
  const bool anew = !s.store;
  auto failure = Failure([&] {
    if (anew) s.Connect();
    s.WriteChanges();
  });
  // The log grows with each commit. Emptied, it may leave a full disk enough room.
  if (failure && !anew)
    failure = Failure([&] {
      s.EmptyLog();
      s.WriteChanges();
    });
  if (!failure) return void(s.told = false);
  if (anew) s.store.reset();
  s.commitsToSkip = 300;
  Log::Error("Saved values wait in memory: " + failure->text);
  // At the start nobody listens yet.
  if (!stopped.Empty() && !std::exchange(s.told, true)) stopped.Tell();
}

void Preferences::Save() {
  state->commitsToSkip = 0;
  Commit();
  if (!state->store) return;
  if (const auto failure = Failure([&] { state->EmptyLog(); }))
    Log::Warning("Saved values have not reached the disk yet: " + failure->text);
}

Preferences::Found Preferences::AsFound() const { return state->found; }
const std::vector<std::string>& Preferences::FaultsFound() const { return state->faults; }

std::string Preferences::Barred() const {
  const std::string folder = fs::path(state->file).parent_path();
  for (const std::string& place : {folder, state->file})
    if (::access(place.c_str(), W_OK) != 0 && (place == folder || errno != ENOENT)) return place;
  return {};
}

}  // namespace skip
