#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "assets/ISingletonAsset.h"
#include "data/tables/Found.h"
#include "engine/describe/Description.h"
#include "engine/objects/Asset.h"

// A table of master data: made by the packer out of a readable source, loaded once, read by the whole game, and never
// changed. The asset cache owns it.
class TableAsset : public engine::Asset, public ISingletonAsset {
 public:
  bool isDebug = false; // such a table never becomes the instance of its class

  // Called when its fields are read, on any thread: makes the look-ups ready. Throws std::runtime_error with the reason
  // when the table is damaged.
  virtual void Prepare() = 0;

  // Counts how often a table came or went: what was worked out from tables before is out of date.
  static inline uint32_t changes = 0;
};

// The instance of a table class: the table that the game reads, null while none is loaded.
template <class T>
class TableOf : public TableAsset {
 public:
  ~TableOf() override { Clear(); }

  static Found<T> instance() { return instance_; }

  void _SetInstance() override {
    if (isDebug) return;
    instance_ = static_cast<const T*>(this);
    TableAsset::changes++;
  }
  void _ClearInstance() override { Clear(); }

 private:
  void Clear() {
    if (instance_ != this) return;
    instance_ = nullptr;
    TableAsset::changes++;
  }

  static inline const T* instance_ = nullptr;
};

// What the packer, the reader of assets and the loader know of a table class.
class TableClassBase {
 public:
  const std::string_view name; // of its asset and its source: "userrank"
  const engine::Type& type;    // with the stored fields
  const engine::Type& rows;    // the list of rows that a source gives
  const bool keysRepeat;       // several rows may have the same key

  virtual std::unique_ptr<TableAsset> Create() const = 0;
  virtual void* FieldsOf(TableAsset& table) const = 0;
  // An empty list of `rows`; Fill moves them, in any order, into a table. Throws std::runtime_error when they don't
  // fit.
  virtual std::shared_ptr<void> MakeRows() const = 0;
  virtual void Fill(TableAsset& table, void* rows) const = 0;
  virtual bool IsLoaded() const = 0;

  // Null when no class has that name.
  static const TableClassBase* Find(std::string_view name);
  // The class of tables with these stored fields.
  static const TableClassBase* Find(const engine::Type& type);

 protected:
  TableClassBase(std::string_view tableName, const engine::Type& tableType, const engine::Type& rowsType, bool repeats);
  ~TableClassBase() = default;
};

// Names a table class once, in a .cpp file: const TableClass<UserRankContainer> userRank("userrank");
template <class T>
class TableClass final : public TableClassBase {
 public:
  using Row = typename T::Row;

  explicit TableClass(std::string_view tableName)
      : TableClassBase(
            tableName, engine::typeOf<T>, engine::typeOf<std::vector<Row>>, requires { Row::keysRepeat; }) {}

  std::unique_ptr<TableAsset> Create() const override { return std::make_unique<T>(); }
  void* FieldsOf(TableAsset& table) const override { return static_cast<T*>(&table); }
  std::shared_ptr<void> MakeRows() const override { return std::make_shared<std::vector<Row>>(); }
  void Fill(TableAsset& table, void* rows) const override {
    static_cast<T&>(table).Fill(std::move(*static_cast<std::vector<Row>*>(rows)));
  }
  bool IsLoaded() const override { return T::instance() != nullptr; }
};
