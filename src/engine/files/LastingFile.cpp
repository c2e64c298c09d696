/*
 * Stores one text with its checksum in two files and answers reading from whichever is whole.
 * Write fills the main file, then the copy. Read judges both through WholeText and can mend one
 * that is missing, stale or damaged from the other, so reading may write too.
 */
#include "engine/files/LastingFile.h"

#include <cstdio>

#include <zlib.h>

#include "engine/base/Log.h"
#include "engine/files/Files.h"

namespace engine {
namespace {

constexpr WriteOptions forUser{.userOnly = true};
constexpr std::string_view sumMark = "\n// sum ";
constexpr size_t sumLength = sumMark.size() + 8 + 1; // digits and a line's end

std::string SumLine(std::string_view text) {
  char digits[16];
  const auto* bytes = reinterpret_cast<const Bytef*>(text.data());
  snprintf(digits, sizeof digits, "%08lx\n", crc32_z(0, bytes, text.size()));
  return std::string(sumMark) + digits;
}

} // namespace

// Nothing for a damaged one.
std::optional<std::string> LastingFile::WholeText(const std::optional<std::string>& bytes) const {
  if (!bytes) return std::nullopt;
  // The last 17 bytes are the sum line: 8 for the mark, 8 digits and a line's end. A file of 100
  // bytes thus has its text in the first 83. One shorter than that line is compared from its
  // start.
  const size_t end = bytes->size() < sumLength ? 0 : bytes->size() - sumLength;
  if (bytes->compare(end, sumMark.size(), sumMark) != 0) return looksWhole_(*bytes) ? bytes : std::nullopt;
  std::string text = bytes->substr(0, end);
  const bool isWhole = bytes->compare(end, sumLength, SumLine(text)) == 0 && looksWhole_(text);
  return isWhole ? std::optional(std::move(text)) : std::nullopt;
}

LastingFile::Content LastingFile::Read() const {
  const std::optional<std::string> stored = ReadFile(path_);
  const std::optional<std::string> text = WholeText(stored), copy = WholeText(ReadFile(CopyPath()));
  if (!stored && !FileIsMissing(path_)) return {copy ? State::Whole : State::Unreadable, copy.value_or("")};
  if (text) {
    if (copy != text) WriteFile(CopyPath(), *text + SumLine(*text), forUser);
    return {State::Whole, *text};
  }
  if (!copy) return {stored || !FileIsMissing(CopyPath()) ? State::Damaged : State::Missing, ""};

  LogError("files", path_ + (stored ? " is damaged" : " is missing") + "; its copy takes its place");
  // The damaged bytes are put aside before they are overwritten. If that fails the file stays as
  // it is, and the copy's text is still answered.
  if (!stored || KeepDamaged()) WriteFile(path_, *copy + SumLine(*copy), forUser);
  return {State::Whole, *copy};
}

bool LastingFile::Write(std::string_view text) const {
  const std::string bytes = std::string(text) + SumLine(text);
  // When this fails the copy still holds the earlier text. A failure of the copy alone isn't
  // reported: the next Read sees the difference and writes it again.
  if (!WriteFile(path_, bytes, forUser)) return false;
  WriteFile(CopyPath(), bytes, forUser);
  return true;
}

bool LastingFile::KeepDamaged() const {
  const std::optional<std::string> stored = ReadFile(path_);
  return stored ? WriteFile(DamagedPath(), *stored, forUser) : FileIsMissing(path_);
}

void LastingFile::Delete() const {
  DeleteFile(CopyPath()); // first, else it would take the place
  DeleteFile(path_);
}

bool LastingFile::SetAside() const {
  const auto moved = [](const std::string& from, const std::string& to) {
    return FileIsMissing(from) || MoveFile(from, to);
  };
  return moved(path_, DamagedPath()) && moved(CopyPath(), DamagedPath() + ".copy");
}

} // namespace engine
