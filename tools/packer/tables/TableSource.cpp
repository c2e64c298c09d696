/*
 * Turns the text of a CSV table into the bytes of a TableAsset, with the fields of its rows found
 * by name at run time. Convert leads the way: orders before the header may choose the class, then
 * the header names the columns, and then each line fills one record in rows_. Once a record is
 * filled, its name is defined and its needs are asked for through conversion_, which also takes
 * the complaints. The class must be known before the header is read, and the header before the
 * lines.
 */
#include "TableSource.h"

#include <algorithm>
#include <stdexcept>

#include "assets/files/AssetPath.h"
#include "data/tables/TableBytes.h"
#include "engine/describe/WholeNumber.h"
#include "engine/text/NumberFormat.h"
#include "engine/text/Numbers.h"
#include "tools/packer/NamedAssets.h"
#include "tools/packer/SourceKind.h"

using engine::Kind;
using engine::Type;

namespace {

constexpr std::string_view groupColumn = "group"; // the key of the row, where entries have keys of their own

bool SetWhole(const Type& type, void* field, std::optional<int64_t> number) {
  return number && engine::StoreWhole(type.kind, field, engine::WholeNumber::Of(*number));
}

// False when the text is no value of that type.
bool SetField(const Type& type, void* field, const std::string& text) {
  // The field is written even where the text is wrong for a Bool or a Float, so the answer, not
  // the field, tells whether the cell was good.
  switch (type.kind) {
    case Kind::Text:
      *static_cast<std::string*>(field) = text;
      return true;
    case Kind::Bool:
      *static_cast<bool*>(field) = text == "true" || text == "1";
      // Anything but "true" and "1" was stored as false, so a false field needs a second look at
      // the text: "0" is a value, "yes" is not.
      return *static_cast<bool*>(field) || text == "false" || text == "0";
    case Kind::Float: {
      const auto number = engine::ParseFloat(text);
      *static_cast<float*>(field) = number.value_or(0);
      return number.has_value();
    }
    case Kind::Enum: {
      // A member's name goes before a number, and an enumeration without names takes numbers only.
      // The number is stored as the underlying type, which is type.element.
      const auto named = type.names ? type.names().ValueOf(text) : std::nullopt;
      return SetWhole(*type.element, field, named ? named : engine::ParseInt<int64_t>(text));
    }
    default:
      return SetWhole(type, field, engine::ParseInt<int64_t>(text));
  }
}

// A text, or a number in a format.
std::string TextOf(const Type& type, const void* field, int64_t divisor = 1, std::string_view format = "") {
  // Divisor and format don't touch a text.
  if (type.kind == Kind::Text) return *static_cast<const std::string*>(field);
  const auto number = engine::LoadWhole(type.kind == Kind::Enum ? type.element->kind : type.kind, field);
  // The division is a whole one and comes before the format: 1234 by 100 is 12.
  return engine::FormatNumber(static_cast<int64_t>(number.bits) / divisor, format).value_or("");
}

// Members of enumerations by their numbers, as TextOf gives them; all else as it is.
std::string Numbered(const Type& type, const std::string& text) {
  // TextOf gives an enumeration as its number, so a name written in the source has to become one
  // too before the two are compared or used as a key.
  const auto member = type.names ? type.names().ValueOf(text) : std::nullopt;
  return member ? std::to_string(*member) : text;
}

// What stands before the mark and behind it.
std::pair<std::string_view, std::string_view> CutAt(std::string_view text, std::string_view mark) {
  // "item/5 if kind=2" cut at " if " gives "item/5" and "kind=2". Without the mark all of it is
  // the first part. Both are views, good as long as the text they were cut from.
  const size_t at = text.find(mark);
  if (at == std::string_view::npos) return {text, ""};
  return {text.substr(0, at), text.substr(at + mark.size())};
}

// Adds an element to a list and gives its place, which is good until the next one comes.
void* AddTo(const Type& list, void* field) {
  // Counted before the list grows, so this is the index of the new element: with 3 elements of 16
  // bytes it begins at byte 48.
  const size_t count = list.Count(field);
  return static_cast<std::byte*>(list.resize(field, count + 1)) + count * list.element->size;
}

} // namespace

TableSource::TableSource(std::string_view className, std::string text, Conversion& conversion)
    : className_(className), csv_(std::move(text)), conversion_(conversion) {
  constexpr std::string_view mark = "\xEF\xBB\xBF"; // some editors write it
  // Left in place, these three bytes would belong to the first line, and a '#', an '@' or the name
  // of the first column would not be recognised there.
  if (csv_.csvText().starts_with(mark)) csv_.SetPosition(mark.size(), 1);
}

std::string TableSource::Convert() {
  // This comes before FindClass because it obeys the orders above the header, and @table among
  // them changes className_. An @table below the header is too late to choose the class.
  const bool hasHeader = FindLine();
  if (!FindClass()) return "";
  // A source without a header has no lines either and goes on as a table without rows.
  if (hasHeader) ReadHeader();
  while (FindLine()) ReadLine();
  const std::unique_ptr<TableAsset> table = class_->Create();
  try {
    class_->Fill(*table, rows_.get());
  } catch (const std::runtime_error& error) {
    // A failing Fill gives no bytes at all, while complaints about single cells or rows let the
    // conversion go on.
    Complain(error.what());
    return "";
  }
  return TableToBytes(*class_, *table);
}

// Stops at the beginning of the line it finds, without reading it. Orders take effect as they are
// passed, so @needs holds only for the rows below it.
bool TableSource::FindLine() {
  while (!csv_.isAllEnd()) {
    const std::string_view rest = std::string_view(csv_.csvText()).substr(csv_.position());
    const std::string_view line = engine::Trim(rest.substr(0, rest.find('\n')));
    if (!line.empty() && line[0] != '#' && line[0] != '@') return true;
    if (line.starts_with('@')) Obey(line.substr(1));
    // The last line may lack its line break. For "#ab" at the end, min(npos, 2) + 1 is 3, just
    // what is left; for "#a\nb" it is 2 + 1, which takes the line break along.
    const size_t length = std::min(rest.find('\n'), rest.size() - 1) + 1;
    csv_.SetPosition(csv_.position() + static_cast<int>(length), csv_.lineNumber() + 1);
  }
  return false;
}

void TableSource::Obey(std::string_view order) {
  const std::string_view verb = order.substr(0, order.find(' '));
  const std::string_view what = engine::Trim(order.substr(verb.size()));
  if (verb == "table") {
    className_ = what;
  } else if (verb == "needs") {
    ReadNeed(what);
  } else {
    Complain("the orders are @table and @needs, not @" + std::string(verb));
  }
}

void TableSource::ReadNeed(std::string_view need) {
  // "item/{reward_id} if reward_type=2" becomes the name "item/{reward_id}", the field
  // "reward_type" and the value "2". Without " if " the field stays empty, and the need holds for
  // every row.
  const auto [name, condition] = CutAt(need, " if ");
  const auto [field, value] = CutAt(condition, "=");
  needs_.push_back({std::string(name), std::string(field), std::string(value)});
}

bool TableSource::FindClass() {
  class_ = TableClassBase::Find(className_);
  if (!class_) {
    Complain("there is no class for tables named '" + className_ + "'");
    return false;
  }
  rows_ = class_->MakeRows();
  record_ = class_->rows.element;
  // Where rows have a container, a line describes an element of its "items" and not the row
  // itself, so record_ moves on to the type of these elements.
  container_ = record_->record().Find("container");
  if (container_) {
    entries_ = container_->type->record().Find("items");
    record_ = entries_->type->element;
  }
  return true;
}

void TableSource::ReadHeader() {
  for (std::string name; csv_.Read(name);) {
    const bool isKnown = (container_ && name == groupColumn) || record_->record().Find(name);
    if (!isKnown) Complain("a row has no field '" + name + "'");
    // An unknown column keeps its place under an empty name; left out, it would shift all cells
    // behind it to the wrong fields.
    columns_.push_back(isKnown ? name : "");
  }
  csv_.NextLine();
}

void TableSource::ReadLine() {
  std::vector<std::string> cells;
  for (std::string cell; csv_.Read(cell);) cells.push_back(std::move(cell));
  if (cells.size() > columns_.size()) Complain("there are more fields than names in the header");
  // A short line is filled up with empty cells, and surplus ones are dropped after the complaint.
  // From here on, cells and columns_ have the same size.
  cells.resize(columns_.size());

  Line line{};
  // Without such a column this is columns_.size(), which the next check turns down, and the group
  // stays empty.
  const size_t group = std::ranges::find(columns_, groupColumn) - columns_.begin();
  if (container_ && group < cells.size()) line.group = GroupOf(cells[group]);
  // The pointer holds only until the next record is added, so all that needs it happens within
  // this call.
  line.record = AddRecord(line.group);
  for (size_t i = 0; i < cells.size(); i++) {
    const engine::Field* field = record_->record().Find(columns_[i]);
    // An empty cell leaves the field as it was when the record was added.
    if (!field || cells[i].empty()) continue;
    if (!SetField(*field->type, field->In(line.record), cells[i])) {
      Complain(columns_[i] + ": '" + cells[i] + "' is none of its values");
    }
    if (const std::string path = PathOfNamedAsset(cells[i]); !path.empty()) {
      conversion_.Ask(Need::Kind::AtHand, path, csv_.lineNumber(), AssetType::Any, columns_[i]);
    }
  }
  // Runs after all cells and before Define and Ask, so that names and needs are made of the
  // finished values.
  const std::string problem = onRecord ? onRecord(line.group, line.record) : "";
  if (!problem.empty()) Complain(problem);
  Define(line);
  // A need with an unknown field is dropped at its first complaint; otherwise each further row
  // would repeat it.
  std::erase_if(needs_, [&](const TableNeed& need) { return !Ask(need, line); });
  csv_.NextLine();
}

std::string TableSource::GroupOf(const std::string& cell) const {
  // A group may be written as a member's name in one line and as its number in another; both must
  // lead to the same row.
  return Numbered(*class_->rows.element->record().Find("key")->type, cell);
}

void* TableSource::AddRecord(const std::string& group) {
  if (!container_) return AddTo(class_->rows, rows_.get());
  // A new group gets the number of groups so far, which is the index of the row added for it
  // below: 0, then 1, then 2. Lines of one group needn't stand together.
  const auto [known, isNew] = groups_.try_emplace(group, groups_.size());
  if (isNew) {
    void* row = AddTo(class_->rows, rows_.get());
    const engine::Field& key = *class_->rows.element->record().Find("key");
    if (!SetField(*key.type, key.In(row), group)) Complain("group: '" + group + "' is no key of this table");
  }
  // Worked out anew from the index each time, since the rows may move when their list grows.
  std::byte* row = class_->rows.elements(rows_.get()).data() + known->second * class_->rows.element->size;
  return AddTo(*entries_->type, entries_->In(container_->In(row)));
}

void TableSource::Define(const Line& line) {
  std::string name = className_;
  if (container_) {
    name += "/" + line.group;
    // Many lines share a group, so its own name, such as "string/remain", is defined only with the
    // first of them.
    if (defined_.insert(name).second) conversion_.Define(name);
  }
  const engine::Field* key = record_->record().Find("key");
  if (!key) return;
  name += "/" + TextOf(*key->type, key->In(line.record));
  if (defined_.insert(name).second) {
    conversion_.Define(name);
  } else if (!class_->keysRepeat) {
    Complain(name + " stands here twice");
  }
}

const engine::Field* TableSource::FindNeeded(const std::string& field) {
  const engine::Field* found = record_->record().Find(field);
  if (!found) Complain("a row has no field '" + field + "' for @needs");
  return found;
}

// The answer says whether to keep the need for later rows, not whether anything was asked: a row
// that doesn't meet the condition, or refers to nothing, answers true as well.
bool TableSource::Ask(const TableNeed& tableNeed, const Line& line) {
  if (!tableNeed.field.empty()) {
    const engine::Field* field = FindNeeded(tableNeed.field);
    if (!field) return false;
    if (TextOf(*field->type, field->In(line.record)) != Numbered(*field->type, tableNeed.value)) return true;
  }
  const std::string& need = tableNeed.name;
  std::string name, fieldName;
  for (size_t at = 0; at < need.size();) {
    // Both fall back to the end of the text. In "item/{reward_id}" open is 5 and close 15, so
    // "item/" is copied and at becomes 16, the end.
    const size_t open = std::min(need.find('{', at), need.size()), close = std::min(need.find('}', open), need.size());
    name += need.substr(at, open - at);
    at = close + 1;
    if (open == need.size()) break;

    // "key/100:D4": a field, what it is divided by, a format
    const std::string place = need.substr(open + 1, close - open - 1);
    // In "key/100:D4" slash is 3 and colon 7, which gives the field "key", the divisor 100 and the
    // format "D4". A slash behind the colon belongs to the format.
    const size_t colon = std::min(place.find(':'), place.size()), slash = std::min(place.find('/'), colon);
    fieldName = place.substr(0, slash);
    if (container_ && fieldName == groupColumn) {
      name += line.group;
      continue;
    }
    const engine::Field* field = FindNeeded(fieldName);
    if (!field) return false;
    const std::string text = TextOf(*field->type, field->In(line.record));
    // Judged by the number before it is divided. One such field is enough to drop the whole need
    // for this row.
    const bool refersToNothing = text.empty() || text == "0" || text.starts_with('-');
    if (refersToNothing) return true;
    const int64_t divisor =
        slash < colon ? engine::ParseInt(place.substr(slash + 1, colon - slash - 1)).value_or(1) : 1;
    const std::string format = colon < place.size() ? place.substr(colon + 1) : "";
    // A divisor below 1 counts as 1, so there is no division by zero.
    name += TextOf(*field->type, field->In(line.record), std::max<int64_t>(divisor, 1), format);
  }
  // The part before the first slash decides: one of encryptNames makes it the path of an asset,
  // anything else a name that some source has to define.
  const bool isAsset = std::ranges::count(AssetPath::encryptNames, name.substr(0, name.find('/'))) > 0;
  const Need::Kind kind = isAsset ? Need::Kind::AtHand : Need::Kind::Defined;
  conversion_.Ask(kind, name, csv_.lineNumber(), AssetType::Any, fieldName);
  return true;
}

namespace {

void ConvertTable(const Source& source, Conversion& conversion) {
  const std::string bytes = TableSource(source.name, source.Bytes(), conversion).Convert();
  // The asset keeps the name of its source, even where @table chose another class.
  if (!bytes.empty()) conversion.Add(AssetType::Table, source.name, bytes);
}

// Those of the whole game lie in a folder of their own, those of one character or event among the other assets.
const SourceKind tables(
    {.ending = ".csv", .convert = ConvertTable, .folder = "tables", .category = "xor/one/container"});
const SourceKind otherTables({.ending = ".table.csv", .convert = ConvertTable});

} // namespace
