/*
 * Turns the lines of the .pictures.txt files into wanted pictures. All lines are read before a
 * rule is applied, so a rule may use lists and shared values that stand further down or in another
 * file. Each rule then runs over the rows of its table, which is read on first use and kept. An
 * error becomes a complaint and costs the rest of its file while reading, or the rest of its rule
 * while applying.
 */
#include "PictureRules.h"

#include <set>

#include "core/text/CsvReader.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include "tools/packer/texts/TextError.h"

namespace {

// "color+1", "key/100": takes the sum from the end of the name, and reckons with it.
class Sum {
 public:
  // Shortens the caller's view: "color+1" leaves "color" and keeps the +1 for Of. Only the first
  // sign counts, and without a number behind it the name stays whole.
  explicit Sum(std::string_view& name) {
    const size_t at = name.find_first_of("+-/");
    const std::optional<int64_t> number =
        at == name.npos ? std::nullopt : engine::ParseInt<int64_t>(name.substr(at + 1));
    if (!number) return;
    way_ = name[at];
    number_ = *number;
    name = name.substr(0, at);
  }

  // A value that is no number counts as 0, so an empty one with +1 gives 1. Division drops the
  // fraction, 1299/100 being 12, and by zero it gives 0.
  std::string Of(const std::string& value) const {
    if (!way_) return value;
    const int64_t from = engine::ParseInt<int64_t>(value).value_or(0);
    return std::to_string(way_ == '+'    ? from + number_
                          : way_ == '-'  ? from - number_
                          : number_ == 0 ? 0
                                         : from / number_);
  }

 private:
  char way_ = 0;
  int64_t number_ = 0;
};

} // namespace

void PictureRules::Table::Add(TextValues row) {
  // The index is taken before the row goes in. The first row with a key keeps it; later ones stay
  // in rows but can't be found by key.
  byKey.try_emplace(row["key"], rows.size());
  rows.push_back(std::move(row));
}

PictureRules::PictureRules(const ContentTexts& texts) : texts_(texts) {
  ReadLines(texts);
  std::set<std::string> known;
  for (const Rule& rule : rules_) {
    place_ = rule.place;
    try {
      Apply(rule);
    } catch (const TextError& error) {
      complaints.emplace_back(error.what());
    }
  }
  std::erase_if(pictures, [&](const WantedPicture& picture) { return !known.insert(picture.path).second; });
}

void PictureRules::ReadLines(const ContentTexts& texts) {
  Table* list = nullptr;
  std::vector<std::string> fields;
  for (const ContentTexts::File& file : texts.Find(".pictures.txt")) {
    try {
      for (TextLine& line : ReadTextLines(file.text, file.path)) {
        if (line.indent > 0) {
          if (!list) line.Fail("it is indented below no list");
          // The key is only peeked at, so it is also the first field: under "list money id sign"
          // the row "3 gold" has key 3, id 3 and sign gold.
          TextValues row{{"key", line.Peek().text}};
          for (const std::string& field : fields) row[field] = line.HasMore() ? line.TakeWord() : "";
          list->Add(std::move(row));
        } else if (line.Skips("list")) {
          // A list that is named again adds rows to the same table. Map elements don't move, so
          // the pointer holds while other lists come in.
          list = &tables_[line.TakeWord()];
          fields = line.TakeRest();
        } else if (line.Skips("values")) {
          const std::string name = line.TakeWord();
          shared_[name] = line.TakeRest();
        } else {
          rules_.push_back({line.place, line.TakeRest()});
        }
      }
    } catch (const TextError& error) {
      complaints.emplace_back(error.what());
    }
  }
}

void PictureRules::Apply(const Rule& written) {
  // Shared words go in before positions are counted, so they may bring conditions too, but a +
  // inside them isn't expanded.
  Rule rule{written.place, {}};
  for (const std::string& word : written.words) {
    if (word.starts_with('+')) {
      const auto shared = shared_.find(word.substr(1));
      if (shared == shared_.end()) throw TextError(rule.place, "there are no values '" + word.substr(1) + "'");
      rule.words.insert(rule.words.end(), shared->second.begin(), shared->second.end());
    } else {
      rule.words.push_back(word);
    }
  }
  if (rule.words.size() < 3) throw TextError(rule.place, "a picture has a table, a path and what it shows");
  // Without an "if" this is the count of words, and Meets then starts past the end and lets every
  // row through.
  const size_t conditions = size_t(std::ranges::find(rule.words, "if") - rule.words.begin());
  for (size_t i = 3; i < rule.words.size(); i++) {
    if (i != conditions && rule.words[i].find('=') == std::string::npos) {
      throw TextError(rule.place, "'" + rule.words[i] + "' means nothing here");
    }
  }

  for (const TextValues& row : TableOf(rule.words[0]).rows) {
    if (!Meets(rule, conditions + 1, row)) continue;
    WantedPicture wanted{.path = Fill(rule.words[1], row), .names = Fill(rule.words[2], row), .place = rule.place};
    for (size_t i = 3; i < conditions; i++) {
      const size_t equals = rule.words[i].find('=');
      std::string value = Fill(std::string_view(rule.words[i]).substr(equals + 1), row);
      // A pattern of ${{element}} gives ${} when the field is empty. Such a value is left out, so
      // that it doesn't hide the picture's own.
      if (!value.empty() && value != "${}") wanted.values[rule.words[i].substr(0, equals)] = std::move(value);
    }
    pictures.push_back(std::move(wanted));
  }
}

// "type=a,b" is met by each of them, "type!=a" by all others.
bool PictureRules::Meets(const Rule& rule, size_t firstCondition, const TextValues& row) {
  for (size_t i = firstCondition; i < rule.words.size(); i++) {
    const std::string& word = rule.words[i];
    const size_t equals = word.find('=');
    const bool isExcept = equals > 0 && word[equals - 1] == '!';
    const std::string value = FieldOf(std::string_view(word).substr(0, equals - isExcept), row);
    const std::vector<std::string> wanted = SplitWords(std::string_view(word).substr(equals + 1), ',');
    const bool isThere = wanted.empty() ? value.empty() : std::ranges::find(wanted, value) != wanted.end();
    if (isThere == isExcept) return false;
  }
  return true;
}

const PictureRules::Table& PictureRules::TableOf(const std::string& name) {
  // Lists were put here while reading, so a list hides a content table of its name.
  if (const auto known = tables_.find(name); known != tables_.end()) return known->second;
  Table table = ReadTable(name);
  // Reading may call back here for joined tables. Callers may hold references to other tables
  // meanwhile, which std::map leaves valid.
  return tables_[name] = std::move(table);
}

PictureRules::Table PictureRules::ReadTable(const std::string& name) {
  Table table;
  if (name.find(',') != std::string::npos) {
    for (const std::string& part : SplitWords(name, ',')) {
      for (const TextValues& row : TableOf(part).rows) table.Add(row);
    }
    return table;
  }
  if (const size_t dots = name.find(".."); dots != name.npos) {
    const auto first = engine::ParseInt(name.substr(0, dots)), last = engine::ParseInt(name.substr(dots + 2));
    if (!first || !last || *last - *first > 10000) {
      throw TextError(std::string(place_), "'" + name + "' should be numbers, 1..13");
    }
    for (int n = *first; n <= *last; n++) table.Add({{"n", std::to_string(n)}, {"key", std::to_string(n)}});
    return table;
  }

  CsvReader reader(texts_.Table(name));
  if (reader.isAllEnd()) throw TextError(std::string(place_), "there is no table or list '" + name + "'");
  std::vector<std::string> columns;
  do {
    std::vector<std::string> cells;
    for (std::string cell; reader.Read(cell);) cells.push_back(cell);
    // Comments and orders for the packer.
    if (cells.empty() || cells[0].starts_with('#') || cells[0].starts_with('@')) continue;
    // The first line that isn't skipped names the columns; continue still moves to the next line,
    // in the loop's condition.
    if (columns.empty()) {
      columns = std::move(cells);
      continue;
    }
    TextValues row;
    for (size_t i = 0; i < columns.size(); i++) row[columns[i]] = i < cells.size() ? cells[i] : "";
    table.Add(std::move(row));
  } while (reader.NextLine());
  return table;
}

std::string PictureRules::Fill(std::string_view text, const TextValues& row) {
  std::string filled;
  for (size_t i = 0; i < text.size(); i++) {
    const size_t close = text.find('}', i);
    // ${...} is for the look.
    if (text[i] != '{' || (i > 0 && text[i - 1] == '$') || close == text.npos) {
      filled += text[i];
      continue;
    }
    filled += FieldOf(text.substr(i + 1, close - i - 1), row);
    i = close;
  }
  return filled;
}

std::string PictureRules::FieldOf(std::string_view text, const TextValues& row) {
  const size_t colon = std::min(text.find(':'), text.size());
  const std::string_view form = text.substr(std::min(colon + 1, text.size()));
  std::string value;
  for (const std::string& choice : SplitWords(text.substr(0, colon), '|')) {
    const std::vector<std::string> steps = SplitWords(choice, '>');
    if (steps.empty()) continue;
    std::string_view name = steps[0];
    const Sum sum(name);
    const auto field = row.find(name);
    // A plain word stands for itself, such as the last of {face|Smile}.
    value = sum.Of(field == row.end() ? std::string(name) : field->second);
    for (size_t i = 1; i < steps.size(); i++) { // "table.field"
      std::string_view other = steps[i];
      const Sum later(other);
      const size_t dot = std::min(other.find('.'), other.size());
      // "charaid>chara.name" with charaid 7 takes the row of chara whose key is 7 and goes on with
      // its name, which would be the key for a further step.
      const Table& table = TableOf(std::string(other.substr(0, dot)));
      const auto found = table.byKey.find(value);
      value.clear();
      // No such row leaves the value empty, so the next choice can get its turn, while a missing
      // field is an error.
      if (found == table.byKey.end()) continue;
      const TextValues& there = table.rows[found->second];
      const auto wanted = there.find(other.substr(std::min(dot + 1, other.size())));
      if (wanted == there.end()) throw TextError(std::string(place_), "there is no field '" + steps[i] + "'");
      value = later.Of(wanted->second);
    }
    // With imageid 0 and key 12, {imageid|key} gives 12. When no choice passes, the value of the
    // last one stays, even a 0.
    if (!value.empty() && value != "0") break;
  }
  if (form == "lower") return engine::ToLower(value);
  if (form.starts_with('D')) {
    const size_t digits = size_t(engine::ParseInt<uint8_t>(form.substr(1)).value_or(0));
    if (value.size() < digits) value.insert(0, digits - value.size(), '0');
  }
  return value;
}
