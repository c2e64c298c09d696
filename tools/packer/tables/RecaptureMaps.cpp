#include "data/tables/RecaptureTables.h"
#include "tools/packer/SourceKind.h"
#include "tools/packer/tables/TableSource.h"

namespace {

// The background of a map changes at the first thing of a difficulty, by its param2. A path has a place there.
std::string WrongPath(const RecaptureBattleMapObjectRow& row) {
  const bool isLayer = row.param2 == 2 || row.param2 == 3;
  if (row.objectType != RecaptureBattleObjectType::ROOT || !isLayer) return "";
  return "a path whose param2 is 2 or 3 changes the background: move its end a little";
}

void ConvertMaps(const Source& source, Conversion& conversion) {
  TableSource table(source.name, source.Bytes(), conversion);
  table.onRecord = [](const std::string&, void* record) {
    return WrongPath(*static_cast<const RecaptureBattleMapObjectRow*>(record));
  };
  if (const std::string made = table.Convert(); !made.empty()) conversion.Add(AssetType::Table, source.name, made);
}

const SourceKind maps({.ending = "recapturebattlemapobject.csv",
                       .convert = ConvertMaps,
                       .folder = "tables",
                       .category = "xor/one/container"});

} // namespace
