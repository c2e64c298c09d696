/*
 * Keeps the entries in memory and joins them with a file that other clients may write as well.
 * Setters alter entries_ and note the same step in changes_; Refresh replaces entries_ by what a
 * whole file holds and lays changes_ over it. Save does this and writes under one lock, while
 * SaveBeside lets Merge do it with copies on another thread and takes the result over if no
 * Refresh came between.
 */
#include "engine/files/Preferences.h"

#include <cmath>

#include <simdjson.h>

#include "engine/base/Log.h"
#include "engine/describe/Json.h"
#include "engine/device/Application.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/tasks/BackgroundWork.h"
#include "engine/text/Numbers.h"

namespace engine {
namespace {

void AppendJson(std::string& json, const std::string& text) {
  AppendJsonText(json, text);
}

void AppendJson(std::string& json, int32_t number) {
  json += std::to_string(number);
}

// Always recognisable as a float.
void AppendJson(std::string& json, float number) {
  std::string digits = ToText(number);
  json += digits;
  // A float whose digits are "3" is written as 3.0; from a plain 3, Read would make an int32_t and
  // GetFloat would answer its default.
  if (digits.find_first_of(".eE") == std::string::npos) json += ".0";
}

bool IsObject(const std::string& json) {
  simdjson::dom::parser parser;
  return parser.parse(json).is_object();
}

} // namespace

Preferences& Preferences::Current() {
  static Preferences own(DataFolder() + "/preferences.json");
  return own;
}

Preferences::Preferences(std::string path) : file_(std::move(path), IsObject) {
  Refresh();
  Application& application = Application::Current();
  paused_ = application.Paused.Connect({this, [this](bool paused) {
                                          if (paused) Save();
                                        }});
  quitting_ = application.Quitting.Connect({this, [this] { Save(); }});
}

bool Preferences::Refresh() {
  const FolderLock lock(Folder());
  // Counted under the lock and before the outcome is known. Merge compares this number under the
  // same lock, so one that was begun earlier gives up.
  reads_++;
  const LastingFile::Content stored = file_.Read();
  switch (stored.state) {
    case LastingFile::State::Unreadable:
      return false;
    case LastingFile::State::Missing:
      // The entries stay, so NeedsSaving finds them without a file and Save writes them again.
      return true;
    case LastingFile::State::Damaged:
      return !entries_.empty() || NoteLoss();
    case LastingFile::State::Whole:
      break;
  }
  entries_ = Read(stored.text);
  Apply(changes_, entries_);
  return true;
}

void Preferences::Apply(const Changes& changes, Entries& entries) {
  for (const auto& [key, value] : changes) {
    if (value) {
      entries[key] = *value;
    } else {
      entries.erase(key);
    }
  }
}

bool Preferences::NoteLoss() {
  // If the damaged bytes can't be kept, nothing is marked and Refresh answers false, which stops
  // Save from writing over them.
  if (!file_.KeepDamaged()) return false;
  LogError("preferences", file_.Path() + " is damaged and has no copy; what it held is beside it");
  SetInt(lossMark, 1);
  return true;
}

bool Preferences::SetFileAside() {
  const FolderLock lock(Folder());
  return file_.SetAside();
}

Preferences::Entries Preferences::Read(const std::string& json) {
  simdjson::dom::parser parser;
  const simdjson::dom::object stored = parser.parse(json); // the loop alone wouldn't keep it
  Entries entries;
  for (auto [key, value] : stored) {
    // Whole numbers beyond int32_t become floats: 3000000000 changes in the cast, fails the
    // comparison and is taken as 3e9.
    if (value.is_string()) {
      entries[std::string(key)] = std::string(value.get_string().value_unsafe());
    } else if (int64_t whole; value.get(whole) == simdjson::SUCCESS && whole == int32_t(whole)) {
      entries[std::string(key)] = int32_t(whole);
    } else if (double number; value.get(number) == simdjson::SUCCESS) {
      entries[std::string(key)] = float(number);
    } else {
      LogWarning("preferences", "left out '" + std::string(key) + "': neither text nor number");
    }
  }
  return entries;
}

std::string Preferences::GetText(std::string_view key, std::string_view otherwise) const {
  const auto* text = std::get_if<std::string>(Find(key));
  return text ? *text : std::string(otherwise);
}

int32_t Preferences::GetInt(std::string_view key, int32_t otherwise) const {
  const auto* number = std::get_if<int32_t>(Find(key));
  return number ? *number : otherwise;
}

float Preferences::GetFloat(std::string_view key, float otherwise) const {
  const auto* number = std::get_if<float>(Find(key));
  return number ? *number : otherwise;
}

void Preferences::SetText(std::string_view key, std::string_view value) {
  Set(key, std::string(value));
}
void Preferences::SetInt(std::string_view key, int32_t value) {
  Set(key, value);
}
void Preferences::SetFloat(std::string_view key, float value) {
  Set(key, value);
}

const Preferences::Entry* Preferences::Find(std::string_view key) const {
  auto found = entries_.find(key);
  return found == entries_.end() ? nullptr : &found->second;
}

void Preferences::Set(std::string_view key, Entry value) {
  const Entry* held = Find(key);
  // The kind counts too: 1 and 1.0 differ. An equal value leaves changes_ alone and so causes no
  // write.
  if (held && *held == value) return;
  changes_.insert_or_assign(std::string(key), value);
  entries_.insert_or_assign(std::string(key), std::move(value));
}

bool Preferences::Has(std::string_view key) const {
  return entries_.contains(key);
}

void Preferences::Delete(std::string_view key) {
  auto found = entries_.find(key);
  if (found == entries_.end()) return;
  changes_.insert_or_assign(found->first, std::nullopt);
  entries_.erase(found);
}

// Goes through Delete so that each name leaves its mark in changes_; with entries_ merely cleared,
// the next Refresh would bring them back from the file.
void Preferences::DeleteAll() {
  while (!entries_.empty()) Delete(std::string(entries_.begin()->first));
}

bool Preferences::NeedsSaving() const {
  const bool isRemoved = !entries_.empty() && FileIsMissing(file_.Path());
  return !changes_.empty() || isRemoved;
}

std::string Preferences::ToJson(const Entries& entries) {
  std::string json = "{";
  for (const auto& [key, value] : entries) {
    const auto* number = std::get_if<float>(&value);
    if (number && !std::isfinite(*number)) continue; // JSON has no word for it
    // Judged by the text so far, since a skipped number may have been the first entry: anything
    // beyond "{" needs a comma after it.
    json += json.size() > 1 ? ",\n  " : "\n  ";
    AppendJson(json, key);
    json += ": ";
    std::visit([&](const auto& content) { AppendJson(json, content); }, value);
  }
  return json + "\n}\n";
}

bool Preferences::Save() {
  if (!NeedsSaving()) return true;
  // Held from reading to writing: an entry that another client saved between the two would be
  // overwritten.
  const FolderLock lock(Folder());
  if (!Refresh() || !file_.Write(ToJson(entries_))) return false;
  changes_.clear();
  return true;
}

Task<> Preferences::SaveBeside() {
  if (!NeedsSaving()) co_return;
  // The thread works on copies, since the game may change the members while it writes. These
  // locals live in the coroutine until the work is done.
  const Changes changes = changes_;
  Entries entries = entries_;
  const int reads = reads_;
  bool isSaved = false;
  {
    const BackgroundWork writing([&] { isSaved = Merge(changes, entries, reads); });
    co_await Until([&] { return writing.IsDone(); });
  }
  // A Refresh ran meanwhile, so the merged copy may be older than entries_ and is dropped;
  // changes_ keeps what isn't known to be saved.
  if (reads != reads_) co_return;
  if (!isSaved) {
    Save(); // which finds a way on, or tells what is wrong
    co_return;
  }
  // A value that was set again during the writing stays a change: with 3 saved and 4 set since,
  // the 4 remains and is laid over the merged entries below.
  std::erase_if(changes_, [&](const auto& change) {
    const auto saved = changes.find(change.first);
    return saved != changes.end() && saved->second == change.second;
  });
  entries_ = std::move(entries);
  Apply(changes_, entries_);
}

// On another thread: touches nothing but the file.
bool Preferences::Merge(const Changes& changes, Entries& entries, int reads) const {
  using State = LastingFile::State;
  const FolderLock lock(Folder());
  if (reads != reads_) return false;
  const LastingFile::Content stored = file_.Read();
  if (stored.state == State::Damaged || stored.state == State::Unreadable) return false;
  if (stored.state == State::Whole) entries = Read(stored.text);
  Apply(changes, entries);
  return file_.Write(ToJson(entries));
}

} // namespace engine
