#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "core/text/CsvReader.h"
#include "data/tables/TableAsset.h"
#include "tools/packer/Conversion.h"

// Reads a table out of its readable source; content/tables/README.md tells how that looks. Each row is defined as
// "userrank/12" or "string/remain/3", so that other tables can refer to it.
class TableSource {
 public:
  // Without an order that says another one, the class has the given name.
  TableSource(std::string_view className, std::string text, Conversion& conversion);

  // Finishes a row, or the entry of the row with that key, once its fields are set. Answers what is wrong with it.
  std::function<std::string(const std::string& group, void* record)> onRecord;

  // The bytes of the table; empty when it can't be made.
  std::string Convert();

 private:
  // "item/{reward_id}", only for rows whose field has that value; without a field for all.
  struct TableNeed {
    std::string name;
    std::string field;
    std::string value;
  };

  // A line being read: an entry of a group, or a row of its own.
  struct Line {
    std::string group; // its key
    void* record;
  };

  // Steps to the next line with fields; comments and orders are done on the way.
  bool FindLine();
  void Obey(std::string_view order);
  void ReadNeed(std::string_view need);
  bool FindClass();
  void ReadHeader();
  void ReadLine();
  std::string GroupOf(const std::string& cell) const;
  void* AddRecord(const std::string& group);

  void Define(const Line& line);
  // False for a need that no row of this table can have.
  bool Ask(const TableNeed& tableNeed, const Line& line);
  const engine::Field* FindNeeded(const std::string& field);
  void Complain(std::string_view problem) { conversion_.Complain(problem, csv_.lineNumber()); }

  std::string className_;
  CsvReader csv_;
  Conversion& conversion_;
  std::vector<TableNeed> needs_;

  const TableClassBase* class_ = nullptr;
  std::shared_ptr<void> rows_;
  const engine::Type* record_ = nullptr;     // what a line describes: a row, or an entry of one
  const engine::Field* container_ = nullptr; // of a row with entries
  const engine::Field* entries_ = nullptr;   // the list in it
  std::map<std::string, size_t> groups_;     // the places of these rows by their keys
  std::vector<std::string> columns_;
  std::set<std::string> defined_;
};
