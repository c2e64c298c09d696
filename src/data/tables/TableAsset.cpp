#include "data/tables/TableAsset.h"

#include <map>

namespace {

std::map<std::string_view, const TableClassBase*>& Classes() {
  static std::map<std::string_view, const TableClassBase*> classes;
  return classes;
}

class MissingData : public engine::NullReference {
 public:
  explicit MissingData(std::string problem) : problem_(std::move(problem)) {}
  const char* what() const noexcept override { return problem_.c_str(); }

 private:
  std::string problem_;
};

// A row of the table, or an entry in one.
bool IsPartOf(const TableClassBase& table, const engine::Description& thing) {
  const engine::Description& row = table.rows.element->record();
  const engine::Field* container = row.Find("container");
  return &thing == &row || (container && &thing == &container->type->record().Find("items")->type->element->record());
}

} // namespace

void ThrowMissing(const engine::Description& thing, int64_t key) {
  for (const auto& [name, table] : Classes()) {
    const std::string named = "the table '" + std::string(name) + "'";
    if (&thing == &table->type.record()) throw MissingData(named + " isn't loaded");
    if (!IsPartOf(*table, thing)) continue;
    throw MissingData(named + (key == Found<int>::NoNumber ? " lacks a row" : " has no key " + std::to_string(key)));
  }
  throw MissingData("there is no " + std::string(thing.name));
}

TableClassBase::TableClassBase(std::string_view tableName, const engine::Type& tableType, const engine::Type& rowsType,
                               bool repeats)
    : name(tableName), type(tableType), rows(rowsType), keysRepeat(repeats) {
  Classes()[name] = this;
}

const TableClassBase* TableClassBase::Find(std::string_view name) {
  const auto found = Classes().find(name);
  return found == Classes().end() ? nullptr : found->second;
}

const TableClassBase* TableClassBase::Find(const engine::Type& type) {
  for (const auto& [name, table] : Classes()) {
    if (&table->type == &type) return table;
  }
  return nullptr;
}
