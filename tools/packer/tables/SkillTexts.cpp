/*
 * Fills the descriptions of skills with numbers from a table of effects. Convert reads that table
 * first and then goes through the descriptions. For each record it gathers the effects of the
 * skill, and Fill replaces the places in braces one by one, with FillPlace looking up the number
 * for each. What Fill answers becomes the complaint about the record; an empty answer means that
 * nothing is wrong.
 */
#include <algorithm>

#include "data/tables/SkillDescriptions.h"
#include "data/tables/SkillTables.h"
#include "data/tables/TableBytes.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include "tools/packer/SourceKind.h"
#include "tools/packer/tables/TableSource.h"

// The descriptions of skills. Their sources hold words only, with places for the numbers of the skill's effects, which
// stand in another table; content/tables/README.md tells how they look.

namespace {

// Convert finds the files in the source under these same paths, so the kinds below have to name
// them as beside.
constexpr std::string_view skillEffects = "tables/skilleffect.csv", tensionEffects = "server/tensioneffect.csv";

// "2 turns" or "1 by %|much": a number of that effect, and what short texts say in place of a value.
template <class Effect>
bool FillPlace(std::string_view place, const std::vector<Effect>& effects, SkillFunctionText& function) {
  // The number before the space is the idx of an effect, not its position in the list.
  const size_t space = std::min(place.find(' '), place.size());
  const auto effect = std::ranges::find(effects, engine::ParseInt(place.substr(0, space)).value_or(0), &Effect::idx);
  if (effect == effects.end()) return false;
  const std::string_view words = engine::Trim(place.substr(space));
  if (words == "turns" || words == "hits") {
    function.funcDetailValueFormatType = SkillDescDetailValueFormatType::ForceFixed;
    function.baseValue = words == "turns" ? effect->keepTurn : effect->repeatNum;
    return function.baseValue > 0;
  }
  // Out of "by %|much" come the text "by {0}%" and the short text "much". The % has to stand
  // before the bar.
  const size_t value = words.find('%'), bar = words.find('|');
  if (value == std::string_view::npos || bar == std::string_view::npos || value > bar) return false;
  function.funcDetailTextFormat =
      std::string(words.substr(0, value)) + "{0}" + std::string(words.substr(value, bar - value));
  function.funcDetailValueFormatType = SkillDescDetailValueFormatType::Rate;
  function.funcSimpleText = words.substr(bar + 1);
  function.baseValue = effect->GetValue().base;
  function.rankupValue = effect->GetValue().rankup;
  // An effect whose value isn't above 0 is refused like one that isn't there.
  return function.baseValue > 0;
}

// Answers what is wrong.
template <class Effect>
std::string Fill(SkillDescription& description, const std::vector<Effect>& effects) {
  // Taken out first, as the new description is written into the same field.
  const std::string source = std::exchange(description.desc, "");
  size_t count = 0;
  for (size_t at = 0;;) {
    const size_t open = std::min(source.find('{', at), source.size());
    // A { that is never closed takes the rest of the text as its place.
    const size_t close = std::min(source.find('}', open), source.size());
    description.desc += source.substr(at, open - at);
    if (open == source.size()) return "";
    const std::string place = source.substr(open + 1, close - open - 1);
    if (count == std::size(description.functions)) return "the description has too many numbers";
    if (!FillPlace(place, effects, description.functions[count])) return "no effect of the skill has '" + place + "'";
    // Places are numbered as they come, and {0} belongs to functions[0]: "{2 by %|much} for {1
    // turns}" becomes "{0} for {1}".
    description.desc += "{" + std::to_string(count++) + "}";
    at = std::min(close + 1, source.size());
  }
}

// Puts the numbers of the effects in the other table into the descriptions of this one.
template <class Effects, class Description>
void Convert(const Source& source, std::string_view effectsPath, auto isOf, int32_t Description::*rank,
             Conversion& conversion) {
  const std::string_view name = effectsPath.substr(effectsPath.rfind('/') + 1);
  // A conversion of its own keeps the complaints about the other table out of this one, which is
  // told only that the table isn't readable.
  Conversion besides{std::string(effectsPath)};
  const std::string bytes =
      TableSource(name.substr(0, name.rfind('.')), source.files.at(std::string(effectsPath)), besides).Convert();
  if (bytes.empty()) return conversion.Complain(std::string(effectsPath) + " isn't readable");
  std::unique_ptr<TableAsset> table;
  TableFromBytes(bytes, table);
  // Effects has to be the type of the table at effectsPath, as the cast doesn't check it. The
  // reference points into table, which must live until the descriptions are converted.
  const auto& effects = static_cast<const Effects&>(*table);

  TableSource descriptions(source.name, source.Bytes(), conversion);
  descriptions.onRecord = [&](const std::string& skill, void* record) {
    auto& description = *static_cast<Description*>(record);
    const auto known = effects.Get(engine::ParseInt(skill).value_or(0));
    // A copy, as effects are removed from it while the table still serves other records. An
    // unknown skill has no effects, so a place in its text leads to a complaint.
    auto own = known ? known->container.items : decltype(known->container.items)();
    std::erase_if(own, [&](const auto& effect) { return !isOf(effect, description); });
    // A rank below 1 counts as 1.
    return Fill(description, SkillEffectsAt(std::move(own), std::max(description.*rank, 1)));
  };
  if (const std::string made = descriptions.Convert(); !made.empty()) {
    conversion.Add(AssetType::Table, source.name, made);
  }
}

void ConvertSkills(const Source& source, Conversion& conversion) {
  const auto isOf = [](const auto&, const auto&) { return true; };
  Convert<SkillEffectContainer>(source, skillEffects, isOf, &SkillDescriptionGen2::key, conversion);
}

void ConvertTensionSkills(const Source& source, Conversion& conversion) {
  // The effects of one skill may belong to different tensions, so a text takes only those with its
  // own tensionName.
  const auto isOf = [](const auto& effect, const auto& text) { return effect.tensionName == text.tensionName; };
  Convert<TensionEffectContainer>(source, tensionEffects, isOf, &SkillDescriptionTensionGen2::skillRank, conversion);
}

const SourceKind descriptions({.ending = "skilldescriptiongen2.csv",
                               .convert = ConvertSkills,
                               .folder = "tables",
                               .category = "xor/one/container",
                               .beside = skillEffects});
const SourceKind tensionDescriptions({.ending = "skilldescriptiontensiongen2.csv",
                                      .convert = ConvertTensionSkills,
                                      .folder = "tables",
                                      .category = "xor/one/container",
                                      .beside = tensionEffects});

} // namespace
