/*
 * Turns a table's source file into a TableAsset and keeps the result, so that a later request
 * converts it again only when the file's modification time differs.
 */
#include "Tables.h"

#include <stdexcept>

#include "data/tables/TableBytes.h"
#include "engine/files/Files.h"
#include "tools/packer/tables/TableSource.h"

namespace servers {

const TableAsset& Tables::Read(const TableClassBase& tableClass) const {
  const std::string file = std::string(tableClass.name) + ".csv";
  std::string path = folder_ + "/../tables/" + file;
  if (!engine::FileExists(path)) path = folder_ + "/" + file;
  std::error_code problem;
  const auto changed = std::filesystem::last_write_time(path, problem);
  if (problem) throw std::runtime_error(path + ": " + problem.message());

  Known& known = known_[tableClass.name];
  if (known.table && known.changed == changed) return *known.table;
  Conversion conversion(path);
  const std::string bytes = TableSource(tableClass.name, engine::ReadFile(path).value_or(""), conversion).Convert();
  // This throws before anything in known is touched, so the table and time from before stay, and
  // the next request tries the file again.
  if (!conversion.complaints.empty()) throw std::runtime_error(conversion.complaints[0]);
  known.former = std::move(known.table);
  TableFromBytes(bytes, known.table);
  known.changed = changed;
  return *known.table;
}

} // namespace servers
