/*
 * Walks a cursor through shared table text. Read takes a field together with the comma behind it
 * and stops in front of a line break, NextLine drops the rest of the line and steps over the
 * break, and the Pop overloads turn fields into values. After Read gives false at a line's end,
 * only NextLine gets the cursor further.
 */
#include "core/text/CsvReader.h"

#include <algorithm>
#include <stdexcept>

#include "core/text/Extension.h"
#include "engine/text/Numbers.h"

void CsvReader::SetPosition(int position, int line) {
  position_ = static_cast<size_t>(std::max(position, 0));
  line_ = line;
}

bool CsvReader::Read(std::string& field) {
  field.clear();
  if (isLineEnd()) return false;
  if (Here() == '"') {
    position_++;
    ReadQuoted(field);
    return true;
  }
  const size_t end = std::min(text_->find_first_of(",\r\n", position_), text_->size());
  field.assign(*text_, position_, end - position_);
  position_ = end;
  // The comma goes with the field before it: "a,,b" gives "a", an empty field and "b", but "a,"
  // gives just "a".
  if (!isAllEnd() && Here() == ',') position_++;
  return true;
}

void CsvReader::ReadQuoted(std::string& field) {
  while (!isAllEnd()) {
    const char c = Here();
    position_++;
    // A quote closes the field only before a comma or a line end. Otherwise the character behind
    // it is kept in its place, so a doubled quote gives one.
    if (c == '"') {
      if (isLineEnd()) return;
      const char next = Here();
      position_++;
      if (next == ',') return;
      field += next;
    } else if (c == '\n') {
      field += c;
      line_++;
    } else if (c != '\r') {
      field += c;
    }
  }
}

bool CsvReader::NextLine() {
  // Going field by field, not straight to the next break, keeps a break inside quotes from ending
  // the line.
  for (std::string skipped; Read(skipped);) {
  }
  if (isAllEnd()) return false;
  const bool isCarriageReturn = Here() == '\r';
  position_++;
  if (isCarriageReturn) {
    if (isAllEnd()) return false;
    if (Here() == '\n') position_++;
  }
  line_++;
  return true;
}

bool CsvReader::Pop(std::string& value, std::string_view byDefault) {
  if (Read(value) && !value.empty()) return true;
  value = byDefault;
  return false;
}

bool CsvReader::Pop(int& value, int byDefault) {
  std::string field;
  const bool isGiven = Pop(field);
  value = isGiven ? Extension::ParseInt(field) : byDefault;
  return isGiven;
}

bool CsvReader::Pop(int64_t& value, int64_t byDefault) {
  std::string field;
  const bool isGiven = Pop(field);
  value = isGiven ? Extension::ParseLong(field) : byDefault;
  return isGiven;
}

bool CsvReader::Pop(float& value, float byDefault) {
  std::string field;
  const bool isGiven = Pop(field);
  value = isGiven ? ParseCsvFloat(field) : byDefault;
  return isGiven;
}

float ParseCsvFloat(std::string_view field) {
  const auto number = engine::ParseFloat(field);
  if (!number) throw std::invalid_argument("Not a number in a table: " + std::string(field));
  return *number;
}
