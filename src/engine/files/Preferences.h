#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <variant>

#include "engine/base/Signal.h"
#include "engine/base/Tracked.h"

namespace engine {

// What the client remembers on this device: texts, whole numbers and floats by name, in one readable file that only
// its user may open. A change counts at once and reaches the file with Save, which also runs when the application is
// paused or quits. A copy of the file takes its place when it is damaged; the damaged one is kept as "<name>.damaged".
// One that can't be read at the moment stays as it is.
class Preferences : public Tracked {
 public:
  // The client's own store, in its data folder. It lives until the process ends.
  static Preferences& Current();

  explicit Preferences(std::string path);

  // Takes over what another client has saved meanwhile; own changes stay. False while the file is there but can't be
  // read: what the store answers then says nothing.
  bool Refresh();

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

 private:
  using Entry = std::variant<std::string, int32_t, float>;

  using Entries = std::map<std::string, Entry, std::less<>>;

  static std::optional<Entries> Read(const std::string& json);
  std::optional<Entries> Repair(const std::string& damaged);
  std::string CopyPath() const { return path_ + ".copy"; }
  void Set(std::string_view key, Entry value);
  const Entry* Find(std::string_view key) const;

  std::string path_;
  Entries entries_;
  std::map<std::string, std::optional<Entry>, std::less<>> changes_; // not saved yet; nothing for what was deleted
  Connection paused_;
  Connection quitting_;
};

} // namespace engine
