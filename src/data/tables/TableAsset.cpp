#include "data/tables/TableAsset.h"

#include <map>

namespace {

std::map<std::string_view, const TableClassBase*>& Classes() {
  static std::map<std::string_view, const TableClassBase*> classes;
  return classes;
}

} // namespace

TableClassBase::TableClassBase(std::string_view tableName, const engine::Type& tableType, const engine::Type& rowsType,
                               bool repeats)
    : name(tableName), type(tableType), rows(rowsType), keysRepeat(repeats) {
  Classes()[name] = this;
}

const TableClassBase* TableClassBase::Find(std::string_view name) {
  const auto found = Classes().find(name);
  return found == Classes().end() ? nullptr : found->second;
}
