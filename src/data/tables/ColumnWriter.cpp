// How rows become columns.
#include <algorithm>
#include <map>
#include <stdexcept>

#include "data/tables/ColumnTables.h"
#include "engine/text/Utf.h"

using ContainerEncryption::Xor;
using engine::Field;
using engine::Kind;

namespace {

// Gathers texts into the two pools.
class TextPools {
 public:
  explicit TextPools(IntKeyColumnContainerBase& table) : table_(table) {}

  // A text's number is the count of different texts before it, so "a", "b", "a" give 0, 1, 0. It
  // is also its index in stringOffsets, because Add appends one offset for each new text.
  int32_t NumberOf(const std::string& text) {
    const auto [known, isNew] = numbers_.try_emplace(text, static_cast<int32_t>(numbers_.size()));
    if (isNew) Add(engine::ToUtf16(text));
    return known->second;
  }

  // The second pool counts from the end of the first one.
  void Finish() {
    // Runs once, after the last text, since stringToByte must have its final size. With 30 units
    // there, offset 4 of the second pool becomes 34; any offset from 30 on thus means the second
    // pool.
    for (size_t number : inSecond_) table_.stringOffsets[number] += static_cast<int32_t>(table_.stringToByte.size());
  }

 private:
  void Add(const std::u16string& text) {
    // Longer ones would be read in part only.
    const bool isShort = text.size() <= AsciiString::capacity;
    // Both limits count UTF-16 units, so a character outside the basic plane takes two. An empty
    // text lands here as a lone length.
    if (isShort && std::ranges::all_of(text, [](char16_t unit) { return unit <= 0xFF; })) {
      AddTo(table_.stringToByte, text);
    } else if (text.size() <= UINT16_MAX) {
      // Noted before AddTo appends the offset, so the present size is the number that this text is
      // about to get.
      inSecond_.push_back(table_.stringOffsets.size());
      AddTo(table_.stringToUInt16, text);
    } else {
      throw std::runtime_error("a text is too long");
    }
  }

  template <class Unit>
  void AddTo(std::vector<Unit>& pool, const std::u16string& text) {
    // The offset points at the length, which is stored ahead of the units and scrambled like them.
    // "Hi" added to a pool of 10 units gets offset 10 and fills 10 to 12.
    table_.stringOffsets.push_back(static_cast<int32_t>(pool.size()));
    pool.push_back(Xor(static_cast<Unit>(text.size()), table_.encryptionKey));
    for (char16_t unit : text) pool.push_back(Xor(static_cast<Unit>(unit), table_.encryptionKey));
  }

  IntKeyColumnContainerBase& table_;
  std::map<std::string, int32_t> numbers_;
  std::vector<size_t> inSecond_;
};

// Turns sorted rows into cells and collects the numbers that locate them. AddGroup must be called
// in the order of the group keys, then Finish once, which writes the collected blocks to
// constantArray.
class ColumnWriter {
 public:
  explicit ColumnWriter(IntKeyColumnContainerBase& table) : table_(table), texts_(table) {}

  // The keys of the rows go into the given list.
  void AddGroup(const engine::Type& list, const void* rows, std::vector<int32_t>& keys) {
    const std::span<const Field> fields = list.element->record().fields;
    rows_.clear();
    const std::span<const std::byte> all = list.Elements(rows);
    // Only pointers are kept, so the source rows must stay in place until the group is added.
    for (size_t at = 0; at < all.size(); at += list.element->size) rows_.push_back(&all[at]);
    const auto keyOf = [&](const std::byte* row) { return *static_cast<const int32_t*>(fields[0].In(row)); };
    // Rows with equal keys keep their order from the source.
    std::ranges::stable_sort(rows_, {}, keyOf);

    sizes_.push_back(static_cast<int32_t>(rows_.size()));
    // Taken before this group's keys are appended, so it is the place of the first one.
    firstKeys_.push_back(static_cast<int32_t>(keys.size()));
    for (const std::byte* row : rows_) keys.push_back(keyOf(row));
    // The key has no column, so field 1 becomes column 0, as the accessors count.
    for (const Field& field : fields.subspan(1)) AddColumn(field);
    // Two columns give head 0, head 1, tail 0, tail 1 for each group; StoredCell finds the tails
    // columnCount places after the heads.
    cuts_.insert(cuts_.end(), heads_.begin(), heads_.end());
    cuts_.insert(cuts_.end(), tails_.begin(), tails_.end());
    heads_.clear();
    tails_.clear();
  }

  void Finish(bool hasGroups) {
    texts_.Finish();
    // The order of the blocks is fixed, as readers step from one to the next with BlockAfter.
    AddBlock(starts_);
    if (hasGroups) {
      AddBlock(sizes_);
      AddBlock(firstKeys_);
    }
    AddBlock(cuts_);
  }

 private:
  void AddColumn(const Field& field) {
    switch (field.type->kind) {
      case Kind::Float:
        return AddCells(field, table_.floatArray, [](const void* cell) { return *static_cast<const float*>(cell); });
      case Kind::Int16:
        return AddCells(field, table_.shortArray, [](const void* cell) { return *static_cast<const int16_t*>(cell); });
      case Kind::Text:
        return AddCells(field, table_.intArray,
                        [this](const void* cell) { return texts_.NumberOf(*static_cast<const std::string*>(cell)); });
      case Kind::Bool:
        return AddCells(field, table_.intArray,
                        [](const void* cell) -> int32_t { return *static_cast<const bool*>(cell); });
      default:
        // Enumerations come here and are copied as int32_t, so one with a narrower base type is
        // refused.
        if (field.type->size != sizeof(int32_t)) throw std::runtime_error(std::string(field.name) + " fits no column");
        return AddCells(field, table_.intArray, [](const void* cell) { return *static_cast<const int32_t*>(cell); });
    }
  }

  // Cells 5 5 5 7 8 8 give head 2 and tail 1, and 5 7 8 are stored: one cell of each run stays to
  // stand for the rest. If all are alike, the head takes all but the last and the tail is 0.
  template <class T>
  void AddCells(const Field& field, std::vector<T>& array, auto valueOf) {
    std::vector<T> cells;
    for (const std::byte* row : rows_) cells.push_back(Xor(T(valueOf(field.In(row))), table_.encryptionKey));
    // Without the test for an empty group, size() - 1 would wrap round to a huge number.
    const size_t last = cells.empty() ? 0 : cells.size() - 1;
    size_t head = 0, tail = 0;
    while (head < last && cells[head + 1] == cells[0]) head++;
    while (head + tail < last && cells[last - tail - 1] == cells[last]) tail++;

    starts_.push_back(static_cast<int32_t>(array.size()));
    heads_.push_back(static_cast<int32_t>(head));
    tails_.push_back(static_cast<int32_t>(tail));
    array.insert(array.end(), cells.begin() + head, cells.end() - tail);
  }

  void AddBlock(const std::vector<int32_t>& numbers) {
    table_.constantArray.push_back(static_cast<int32_t>(numbers.size()));
    table_.constantArray.insert(table_.constantArray.end(), numbers.begin(), numbers.end());
  }

  IntKeyColumnContainerBase& table_;
  TextPools texts_;
  std::vector<const std::byte*> rows_; // of the group being added, by their keys
  std::vector<int32_t> heads_, tails_; // of its columns
  std::vector<int32_t> starts_, sizes_, firstKeys_, cuts_;
};

} // namespace

// Expects an empty table, because text numbers start at 0 and must match places in stringOffsets.
// A field named "container" in the row type marks a source with groups.
void IntKeyColumnContainerBase::TakeRows(const engine::Type& list, void* rows) {
  ColumnWriter writer(*this);
  const engine::Description& record = list.element->record();
  const Field* container = record.Find("container");
  if (!container) {
    writer.AddGroup(list, rows, keys);
  } else {
    const Field& entries = *container->type->record().Find("items");
    const std::span<std::byte> groups = list.elements(rows);
    std::map<int32_t, const void*> sorted;
    for (size_t at = 0; at < groups.size(); at += list.element->size) {
      // The map puts the groups in ascending order; where two share a key, the later one replaces
      // the earlier.
      sorted[*static_cast<int32_t*>(record.fields[0].In(&groups[at]))] = entries.In(container->In(&groups[at]));
    }
    for (const auto& [key, entriesOfGroup] : sorted) {
      // Both lists grow in step: the group at place i of keys owns the i-th entries in every
      // block.
      keys.push_back(key);
      writer.AddGroup(*entries.type, entriesOfGroup, itemKeys);
    }
  }
  writer.Finish(container != nullptr);
}

void IntKeyColumnContainerBase::CheckBlocks(int32_t columnCount, bool hasGroups) const {
  const int32_t groups = hasGroups ? static_cast<int32_t>(keys.size()) : 1;
  // Without groups only starts and cuts exist, so the second block is already the cuts.
  const int32_t sizes = BlockAfter(0), firstKeys = BlockAfter(sizes), cuts = hasGroups ? BlockAfter(firstKeys) : sizes;
  // Two groups of three columns need 6 starts and 12 cuts, and the last block must end exactly
  // where constantArray does.
  bool isSound = std::ranges::is_sorted(keys) && Constant(0) == groups * columnCount &&
                 Constant(cuts) == groups * 2 * columnCount &&
                 BlockAfter(cuts) == static_cast<int32_t>(constantArray.size());
  int64_t rows = 0;
  for (int32_t group = 1; hasGroups && isSound && group <= groups; group++) {
    // Each group's keys must begin where the previous ones end: sizes 3 and 2 require first keys 0
    // and 3, and 5 itemKeys in all.
    isSound = Constant(firstKeys + group) == rows && Constant(sizes + group) >= 0;
    rows += Constant(sizes + group);
  }
  // Without groups rows stays 0, so itemKeys must be empty; the row keys are then in keys.
  if (!isSound || rows != static_cast<int64_t>(itemKeys.size())) {
    throw std::runtime_error("its columns are not where they should be");
  }
}
