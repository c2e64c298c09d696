#pragma once

#include <atomic>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <variant>

#include "engine/base/Signal.h"
#include "engine/base/Tracked.h"
#include "engine/files/LastingFile.h"
#include "engine/tasks/Task.h"

namespace engine {

// What the client remembers on this device: texts, whole numbers and floats by name, in one readable file that only
// its user may open; see LastingFile for how it survives damage. A change counts at once and reaches the file with
// Save, which also runs when the application is paused or quits. A file that somebody removes meanwhile is written
// again.
class Preferences : public Tracked {
 public:
  // An entry that is there after a start with a damaged file and a damaged copy: others are missing. Whoever has found
  // a way to do without them deletes it.
  static constexpr std::string_view lossMark = "preferences/lost";

  // The client's own store, in its data folder. It lives until the process ends.
  static Preferences& Current();

  explicit Preferences(std::string path);

  // Takes over what another client has saved meanwhile; own changes stay. False while the file is there but can't be
  // read: what the store answers then says nothing.
  bool Refresh();
  // Goes on without a file that can't be read; it is kept beside. False when that isn't possible either.
  bool SetFileAside();

  // A name that is absent, or that holds another kind, answers the default.
  std::string GetText(std::string_view key, std::string_view otherwise = "") const;
  int32_t GetInt(std::string_view key, int32_t otherwise = 0) const;
  float GetFloat(std::string_view key, float otherwise = 0) const;

  void SetText(std::string_view key, std::string_view value);
  void SetInt(std::string_view key, int32_t value);
  void SetFloat(std::string_view key, float value);

  bool Has(std::string_view key) const;
  void Delete(std::string_view key);
  void DeleteAll();

  // Writes the changes over what the file holds by now. False when it can't be written, or not be read before; the next
  // call tries again.
  bool Save();
  // The same while the game goes on: no frame waits for the disk.
  Task<> SaveBeside();

  std::string Folder() const { return file_.Path().substr(0, file_.Path().rfind('/')); }

 private:
  using Entry = std::variant<std::string, int32_t, float>;

  using Entries = std::map<std::string, Entry, std::less<>>;
  using Changes = std::map<std::string, std::optional<Entry>, std::less<>>; // nothing for what was deleted

  static Entries Read(const std::string& json);
  static std::string ToJson(const Entries& entries);
  static void Apply(const Changes& changes, Entries& entries);
  bool NeedsSaving() const;
  bool Merge(const Changes& changes, Entries& entries, int reads) const;
  bool NoteLoss();
  void Set(std::string_view key, Entry value);
  const Entry* Find(std::string_view key) const;

  LastingFile file_;
  Entries entries_;
  Changes changes_;            // not saved yet
  std::atomic<int> reads_ = 0; // of the file; what was begun beside the game before the last one is out of date
  Connection paused_;
  Connection quitting_;
};

} // namespace engine
