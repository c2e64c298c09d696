/*
 * Maps the columns of a table to the names that the caller asks for. ReadHeader notes for each
 * column which name it serves, ReadLine puts a row's fields into the slots of those names, and Pop
 * hands the slots out in order. Each ReadLine starts again at the first name and overwrites slots,
 * so pointers from Pop show the former row only until then.
 */
#include "core/text/NamedColumnCsvReader.h"

#include "core/text/Extension.h"
#include "engine/text/Strings.h"

NamedColumnCsvReader::NamedColumnCsvReader(std::string csvText, std::string_view valueNameTable, int valueNameLineNum,
                                           int valueReadLineNum) {
  Initialize(std::move(csvText), valueNameTable, valueNameLineNum, valueReadLineNum);
}

void NamedColumnCsvReader::Initialize(std::string csvText, std::string_view valueNameTable, int valueNameLineNum,
                                      int valueReadLineNum) {
  csv_ = CsvReader(std::move(csvText));
  readIndex_ = 0;
  while (csv_.lineNumber() < valueNameLineNum && csv_.NextLine()) {
  }
  ReadHeader(valueNameTable);
  while (csv_.lineNumber() < valueReadLineNum - 1 && csv_.NextLine()) {
  }
}

void NamedColumnCsvReader::ReadHeader(std::string_view valueNameTable) {
  const auto names = engine::Split(valueNameTable, ',');
  fields_.assign(names.size(), "");
  places_.clear();
  std::vector<bool> claimed(names.size());
  for (std::string column; csv_.Read(column);) {
    // Columns that nobody asked for get an empty place too, so that places_ can be indexed by
    // column.
    auto& place = places_.emplace_back();
    for (size_t i = 0; i < names.size() && !place && !column.empty(); i++) {
      // A claimed name is passed over, so a name asked for twice takes the first two columns of
      // that name in turn.
      if (claimed[i] || names[i] != column) continue;
      claimed[i] = true;
      place = i;
    }
  }
}

bool NamedColumnCsvReader::ReadLine() {
  readIndex_ = 0;
  if (!csv_.NextLine()) return false;
  std::string field;
  size_t column = 0;
  for (; column < places_.size() && csv_.Read(field); column++) {
    if (places_[column]) std::swap(fields_[*places_[column]], field);
  }
  // A blank line has no field and gives false, which ends a reading loop there like the end of the
  // table.
  return column > 0;
}

const std::string* NamedColumnCsvReader::Pop() {
  if (readIndex_ >= fields_.size()) return nullptr;
  // The index moves on for an empty field too, which keeps later calls in step with the names.
  const std::string& field = fields_[readIndex_++];
  return field.empty() ? nullptr : &field;
}

bool NamedColumnCsvReader::Pop(std::string& value, std::string_view byDefault) {
  const std::string* field = Pop();
  value = field ? std::string_view(*field) : byDefault;
  return field;
}

bool NamedColumnCsvReader::Pop(int& value, int byDefault) {
  const std::string* field = Pop();
  value = field ? Extension::ParseInt(*field) : byDefault;
  return field;
}

bool NamedColumnCsvReader::Pop(float& value, float byDefault) {
  const std::string* field = Pop();
  value = field ? ParseCsvFloat(*field) : byDefault;
  return field;
}
