#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/text/CsvReader.h"

// Reads a table whose header names its columns and gives the fields of each row in the order of the names asked for:
//   NamedColumnCsvReader reader(text, "name,price");
//   while (reader.ReadLine()) {
//     reader.Pop(name);
//     reader.Pop(price);
//   }
// A row that ends early keeps the former row's fields for the rest.
class NamedColumnCsvReader {
 public:
  NamedColumnCsvReader() = default;
  NamedColumnCsvReader(std::string csvText, std::string_view valueNameTable, int valueNameLineNum = 1,
                       int valueReadLineNum = 2);

  // The names are separated by commas; the header's line and that of the first row count from 1.
  void Initialize(std::string csvText, std::string_view valueNameTable, int valueNameLineNum = 1,
                  int valueReadLineNum = 2);

  bool ReadLine();

  // The field of the next name; null when it is empty, its column missing or no name left.
  const std::string* Pop();
  // The same as a value; false and the default when there is none.
  bool Pop(std::string& value, std::string_view byDefault = "");
  bool Pop(int& value, int byDefault = 0);
  bool Pop(float& value, float byDefault = 0); // throws std::invalid_argument when the field is no number
  template <class Enum>
  bool PopEnum(Enum& value, Enum byDefault = Enum()) {
    const std::string* field = Pop();
    return PopEnumName(field ? *field : "", value, byDefault);
  }

 private:
  void ReadHeader(std::string_view valueNameTable);

  CsvReader csv_;
  std::vector<std::string> fields_;           // one for each name
  std::vector<std::optional<size_t>> places_; // where the field of each column goes
  size_t readIndex_ = 0;
};
