#pragma once

#include <cstdint>
#include <string>
#include <type_traits>
#include <vector>

#include "core/collections/ItemAt.h"
#include "data/tables/ContainerEncryption.h"
#include "data/tables/ContainerFinder.h"
#include "data/tables/KeyColumnContainerBase.h"
#include "data/tables/RowTables.h"

// Tables whose cells lie column by column: for long lists whose neighbouring rows are alike. Cells that repeat at the
// start and at the end of a column are stored once, and each text once in the whole table. A table takes a described
// struct for the rows of its source, an accessor with a line for each column in the same order, and its own line:
//
//   struct ModelSettingsAccess : ColumnAccess {
//     NUMBER_COLUMN(0, ModelPhysique, physique)
//   };
//   using ModelSettings = ColumnTable<ModelSettingsRow, ModelSettingsAccess>;
//
// The rows of a source with two levels are gathered in groups; see GroupedColumnTable.

// What lies in such a table.
class IntKeyColumnContainerBase : public KeyColumnContainerBase {
 public:
  std::vector<int32_t> keys;     // of the rows, or of the groups; ascending
  std::vector<int32_t> itemKeys; // of the rows, group by group; ascending in each
  std::vector<int32_t> intArray; // also enumerations, truth values and numbers of texts
  std::vector<int16_t> shortArray;
  std::vector<float> floatArray;
  // Blocks of numbers, each with its count before it: where the columns of each group start in these arrays; with
  // groups, their counts of rows and where their keys start in itemKeys; at last how many cells of each column are left
  // out at its start, followed by those at the end, again for each group. A table without groups is like a single one.
  std::vector<int32_t> constantArray;
  uint8_t encryptionKey = 0; // scrambles cells and texts; 0 leaves them plain

  int32_t GetItemIndex(int32_t key) const { return ContainerFinder::GetIndex<int32_t>(key, keys, 0, keys.size()); }
  int32_t Constant(int32_t place) const { return ItemAt(constantArray, place); }
  int32_t BlockAfter(int32_t block) const { return block + Constant(block) + 1; }

 protected:
  // Moves rows into the columns: a list of described records that begin with their key, or of groups of them.
  void TakeRows(const engine::Type& list, void* rows);
  void CheckBlocks(int32_t columnCount, bool hasGroups) const;
};

// One row of a column table: a place to read from, or to walk on from. Out of range it isn't valid.
class ColumnAccess {
 public:
  const IntKeyColumnContainerBase* table = nullptr;
  int32_t index = -1;
  int32_t length = 0;   // of the table, or of the group
  int32_t firstKey = 0; // of the group, in itemKeys
  int32_t columnCount = 0;
  int32_t containerOffset = 0; // where constantArray has the starts of its columns
  int32_t truncateOffset = 0;  // and what is left out of them

  bool isValid() const { return table && index >= 0 && index < length; }
  bool Next() {
    index++;
    return isValid();
  }

 protected:
  template <class T>
  T Number(int32_t column) const {
    if (!table) return T();
    if constexpr (std::is_same_v<T, float>) return Cell(table->floatArray, column);
    if constexpr (std::is_same_v<T, int16_t>) return Cell(table->shortArray, column);
    return static_cast<T>(Cell(table->intArray, column));
  }
  const std::string& Text(int32_t column) const {
    static const std::string none;
    return table ? table->GetString(StoredCell(table->intArray, column), table->encryptionKey) : none;
  }
  void Append(int32_t column, AsciiString& text) const {
    if (table) table->GetAsciiString(text, StoredCell(table->intArray, column), table->encryptionKey);
  }
  void Append(int32_t column, std::string& text) const {
    if (table) table->GetStringBuilder(text, StoredCell(table->intArray, column), table->encryptionKey);
  }

 private:
  template <class T>
  T Cell(const std::vector<T>& array, int32_t column) const {
    return ContainerEncryption::Xor(StoredCell(array, column), table->encryptionKey);
  }
  template <class T>
  T StoredCell(const std::vector<T>& array, int32_t column) const {
    const int32_t start = table->Constant(containerOffset + column);
    const int32_t head = table->Constant(truncateOffset + column);
    const int32_t tail = table->Constant(truncateOffset + columnCount + column);
    return ItemAt(array, start + ContainerFinder::GetTruncateIndex(index, length, head, tail));
  }
};

// How an accessor reads a column: as a number, enumeration or truth value; as a text; as a short name, which it
// appends. The functions that end in SB append the whole text.
#define NUMBER_COLUMN(column, Type, name) \
  Type name() const {                     \
    return Number<Type>(column);          \
  }
#define TEXT_COLUMN(column, name)          \
  const std::string& name() const {        \
    return Text(column);                   \
  }                                        \
  void name##SB(std::string& text) const { \
    Append(column, text);                  \
  }
#define ASCII_COLUMN(column, name)         \
  void name(AsciiString& text) const {     \
    Append(column, text);                  \
  }                                        \
  void name##SB(std::string& text) const { \
    Append(column, text);                  \
  }

// What both kinds of column tables have. T is the class of the table.
template <class T, class RowType>
class ColumnTableOf : public TableOf<T>, public IntKeyColumnContainerBase {
 public:
  using Row = RowType;

  int32_t length() const { return static_cast<int32_t>(keys.size()); } // in rows, or in groups

  void Fill(std::vector<Row> rows) { TakeRows(engine::typeOf<std::vector<Row>>, &rows); }
};

template <class RowType, class AccessType>
class ColumnTable final : public ColumnTableOf<ColumnTable<RowType, AccessType>, RowType> {
 public:
  struct Access : AccessType {
    int32_t container_key() const { return ItemAt(this->table->keys, this->index); }
  };

  Access GetTop() const { return At(0); }
  Access Get(int32_t key) const { return At(this->GetItemIndex(key)); }
  Access At(int32_t index) const {
    Access row;
    row.table = this;
    row.index = index;
    row.length = this->length();
    row.columnCount = ColumnCount();
    row.containerOffset = 1;
    row.truncateOffset = ColumnCount() + 2;
    return row;
  }

  void Prepare() override { this->CheckBlocks(ColumnCount(), false); }

  DESCRIBE(ColumnTable, keys, intArray, shortArray, floatArray, constantArray, stringToByte, stringToUInt16,
           stringOffsets)

 private:
  static int32_t ColumnCount() { return static_cast<int32_t>(RowType::Describe().fields.size()) - 1; }
};

// A column table whose rows are gathered in groups, each with a key of its own.
template <class EntryType, class AccessType>
class GroupedColumnTable final
    : public ColumnTableOf<GroupedColumnTable<EntryType, AccessType>, GroupRow<int32_t, EntryType>> {
 public:
  struct Access : AccessType {
    int32_t key() const { return ItemAt(this->table->itemKeys, this->firstKey + this->index); }
  };

  // One group.
  struct ContainerAccess {
    const GroupedColumnTable* container = nullptr;
    int32_t containerIndex = -1;

    bool isValid() const { return container && containerIndex >= 0 && containerIndex < container->length(); }
    bool Next() {
      containerIndex++;
      return isValid();
    }
    int32_t container_key() const { return ItemAt(container->keys, containerIndex); }
    int32_t length() const { return container->Constant(container->constantSizeOffset() + containerIndex + 1); }

    Access GetTop() const { return At(0); }
    Access Get(int32_t key) const {
      const int32_t found = ContainerFinder::GetIndex<int32_t>(key, container->itemKeys, FirstKey(), length());
      return At(found < 0 ? -1 : found - FirstKey());
    }
    Access At(int32_t index) const {
      Access row;
      if (!isValid()) return row;
      row.table = container;
      row.index = index;
      row.length = length();
      row.firstKey = FirstKey();
      row.columnCount = ColumnCount();
      row.containerOffset = containerIndex * ColumnCount() + 1;
      row.truncateOffset = container->constantTruncateOffset() + containerIndex * 2 * ColumnCount() + 1;
      return row;
    }

   private:
    int32_t FirstKey() const { return container->Constant(container->constantKeyOffset() + containerIndex + 1); }
  };

  ContainerAccess GetTop() const { return {this, 0}; }
  ContainerAccess Get(int32_t key) const { return {this, this->GetItemIndex(key)}; }
  void AllStringCache() const { this->AllCache(this->encryptionKey); }

  int32_t constantSizeOffset() const { return this->BlockAfter(0); }
  int32_t constantKeyOffset() const { return this->BlockAfter(constantSizeOffset()); }
  int32_t constantTruncateOffset() const { return this->BlockAfter(constantKeyOffset()); }

  void Fill(std::vector<GroupRow<int32_t, EntryType>> rows) {
    this->encryptionKey = 0xA7;
    GroupedColumnTable::ColumnTableOf::Fill(std::move(rows));
  }
  void Prepare() override { this->CheckBlocks(ColumnCount(), true); }

  DESCRIBE(GroupedColumnTable, keys, itemKeys, intArray, shortArray, floatArray, constantArray, encryptionKey,
           stringToByte, stringToUInt16, stringOffsets)

 private:
  static int32_t ColumnCount() { return static_cast<int32_t>(EntryType::Describe().fields.size()) - 1; }
};
