#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "engine/describe/Description.h"

// A cursor over a comma-separated table that gives one field at a time and counts the lines from 1. Copies are
// cursors of their own over the same text. A field in double quotes may hold commas, line ends and doubled quotes.
class CsvReader {
 public:
  CsvReader() : CsvReader(std::string()) {}
  explicit CsvReader(std::string csvText) : text_(std::make_shared<const std::string>(std::move(csvText))) {}

  const std::string& csvText() const { return *text_; }
  int position() const { return static_cast<int>(position_); }
  int lineNumber() const { return line_; }
  bool isAllEnd() const { return position_ >= text_->size(); }
  bool isLineEnd() const { return isAllEnd() || IsLineBreak(); }

  void Reset() { SetPosition(0, 1); }
  void SetPosition(int position, int line);

  // Puts the field at the cursor in place of the text; false when the line has no more.
  bool Read(std::string& field);
  // Moves past the rest of the line; false when the text ends first.
  bool NextLine();

  // These read a field and give its value; false and the default when it is missing or empty.
  bool Pop(std::string& value, std::string_view byDefault = "");
  // The number that the field begins with, or 0 when it begins with none.
  bool Pop(int& value, int byDefault = 0);
  bool Pop(int64_t& value, int64_t byDefault = 0);
  // Throws std::invalid_argument when the field is no number.
  bool Pop(float& value, float byDefault = 0);
  // The field must be the exact name of a member; anything else counts as missing.
  template <class Enum>
  bool PopEnum(Enum& value, Enum byDefault = Enum());

 private:
  char Here() const { return (*text_)[position_]; }
  bool IsLineBreak() const { return Here() == '\r' || Here() == '\n'; }
  void ReadQuoted(std::string& field);

  std::shared_ptr<const std::string> text_;
  size_t position_ = 0;
  int line_ = 1;
};

// A field as a number; throws std::invalid_argument when it is none.
float ParseCsvFloat(std::string_view field);

template <class Enum>
bool PopEnumName(std::string_view name, Enum& value, Enum byDefault) {
  const auto member = engine::EnumValue<Enum>(name);
  value = member.value_or(byDefault);
  return member.has_value();
}

template <class Enum>
bool CsvReader::PopEnum(Enum& value, Enum byDefault) {
  std::string name;
  Pop(name);
  return PopEnumName(name, value, byDefault);
}
