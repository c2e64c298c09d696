#include "data/tables/TableBytes.h"

#include <algorithm>
#include <cstddef>
#include <exception>
#include <stdexcept>
#include <vector>

#include "assets/files/AssetReader.h"
#include "engine/describe/MessagePack.h"

using engine::Kind;
using engine::Type;

namespace {

// The record that a field holds, or a list of them; null for all else.
const engine::Description* RecordIn(const Type& type) {
  if (type.kind == Kind::List) return RecordIn(*type.element);
  return type.kind == Kind::Record ? &type.record() : nullptr;
}

// A record's fields, each as its name and the list of fields inside.
void WriteNames(const engine::Description* record, engine::MessagePackWriter& writer) {
  if (!record) return writer.WriteListHead(0);
  writer.WriteListHead(static_cast<uint32_t>(record->fields.size() * 2));
  for (const engine::Field& field : record->fields) {
    writer.WriteBytes(field.name);
    WriteNames(RecordIn(*field.type), writer);
  }
}

class Reader {
 public:
  explicit Reader(std::string_view bytes) : reader_(bytes), size_(bytes.size()) {}

  void ReadTable(std::unique_ptr<TableAsset>& table) {
    std::string_view name;
    if (!reader_.ReadBytes(name)) Fail();
    const TableClassBase* tableClass = TableClassBase::Find(name);
    if (!tableClass) throw std::runtime_error("there is no class for tables named '" + std::string(name) + "'");
    table = tableClass->Create();
    const StoredField stored{nullptr, ReadNames(&tableClass->type.record())};
    if (!ReadField(stored, tableClass->type, tableClass->FieldsOf(*table)) || !reader_.AtEnd()) Fail();
    table->Prepare();
  }

 private:
  struct StoredField;
  using StoredFields = std::vector<StoredField>;
  struct StoredField {
    const engine::Field* field; // null when the class has none of that name
    StoredFields inner;         // none also where all lies as the class has it: reader_ does the rest, and faster
  };

  static constexpr int maxDepth = 10;
  static constexpr size_t maxMemory = size_t(256) << 20;

  [[noreturn]] void Fail() {
    const bool isWellFormed = reader_.WhatFailed() == engine::MessagePackReader::Problem::None;
    throw std::runtime_error(path_.Tell(isWellFormed ? "it holds something else than it says" : reader_.Error()));
  }

  StoredFields ReadNames(const engine::Description* record, int depth = 0) {
    uint32_t count;
    if (!reader_.ReadListHead(count) || depth > maxDepth) Fail();
    StoredFields fields;
    for (; count >= 2; count -= 2) {
      std::string_view name;
      if (!reader_.ReadBytes(name)) Fail();
      const engine::Field* field = record ? record->Find(name) : nullptr;
      fields.push_back({field, ReadNames(field ? RecordIn(*field->type) : nullptr, depth + 1)});
    }
    if (record && AreAsDeclared(fields, *record)) fields.clear();
    return fields;
  }

  static bool AreAsDeclared(const StoredFields& fields, const engine::Description& record) {
    return std::ranges::equal(fields, record.fields, [](const StoredField& stored, const engine::Field& field) {
      return stored.field == &field && stored.inner.empty();
    });
  }

  bool ReadRecord(const StoredFields& fields, void* record) {
    uint32_t count;
    if (!reader_.ReadListHead(count) || count != fields.size()) return false;
    for (const StoredField& stored : fields) {
      if (!stored.field) {
        if (!reader_.Skip()) return false;
      } else if (!ReadField(stored, *stored.field->type, stored.field->In(record))) {
        return path_.In(stored.field->name);
      }
    }
    return true;
  }

  bool ReadField(const StoredField& stored, const Type& type, void* field) {
    if (stored.inner.empty() || !RecordIn(type)) return reader_.Read(type, field);
    return type.kind == Kind::List ? ReadList(stored, type, field) : ReadRecord(stored.inner, field);
  }

  bool ReadList(const StoredField& stored, const Type& type, void* field) {
    uint32_t count;
    if (!reader_.ReadListHead(count)) return false;
    // A damaged count must not take all memory; each element takes a byte at least.
    memory_ += count * size_t(type.element->size);
    if (count > size_ - reader_.Position() || memory_ > maxMemory) return false;
    auto* element = static_cast<std::byte*>(type.resize(field, count));
    for (uint32_t i = 0; i < count; i++, element += type.element->size) {
      if (!ReadField(stored, *type.element, element)) return path_.In(i);
    }
    return true;
  }

  engine::MessagePackReader reader_;
  size_t size_;
  engine::FieldPath path_;
  size_t memory_ = 0;
};

// The rows are read beside the game.
AssetMaker ReadTable(const std::string&, SharedBytes bytes) {
  auto table = std::make_shared<std::unique_ptr<TableAsset>>();
  std::exception_ptr damage;
  try {
    TableFromBytes(bytes.View(), *table);
  } catch (...) {
    damage = std::current_exception();
  }
  return [table, damage](AssetReferences&) {
    if (damage) std::rethrow_exception(damage);
    return std::move(*table);
  };
}

const AssetReading reading(AssetType::Table, ReadTable);

} // namespace

std::string TableToBytes(const TableClassBase& tableClass, TableAsset& table) {
  std::string bytes;
  engine::MessagePackWriter writer(bytes);
  writer.WriteBytes(tableClass.name);
  WriteNames(&tableClass.type.record(), writer);
  writer.Write(tableClass.type, tableClass.FieldsOf(table));
  return bytes;
}

void TableFromBytes(std::string_view bytes, std::unique_ptr<TableAsset>& table) {
  Reader(bytes).ReadTable(table);
}
