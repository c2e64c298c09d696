/*
 * Builds the text of a skill at a rank, optionally with a preview of a higher one. GetItem picks
 * the description that holds at the rank, CreateFuncString makes the text of each function, and
 * Fill puts those into the places of the description. Normal and tension skills take the same path
 * through the shared helpers; tension skills are also matched by tension name. Charge factors come
 * from the loaded charge tables, even when the caller passes a description table of its own.
 */
#include "data/tables/SkillDescriptions.h"

#include <algorithm>
#include <array>

#include "engine/text/Format.h"

namespace {

const TableClass<SkillDescriptionGen2Container> descriptions("skilldescriptiongen2");
const TableClass<SkillDescriptionTensionGen2Container> tensionDescriptions("skilldescriptiontensiongen2");
const TableClass<SkillDescriptionChargeGenContainer> charges("skilldescriptionchargegen");
const TableClass<SkillDescriptionTensionChargeGenContainer> tensionCharges("skilldescriptiontensionchargegen");
const TableClass<SkillRankupParamContainer> rankupParams("skillrankupparam");
const TableClass<SkillRankupParamTensionContainer> tensionRankupParams("skillrankupparamtension");

// Also bounds the index into the charges of a charge entry, so both arrays must keep the same
// length.
constexpr int32_t functionCount = std::extent_v<decltype(SkillDescription::functions)>;

// Of the skill's entries that suit, the one with the highest rank up to the given one.
template <class Entry>
Found<Entry> FindEntry(const IntKeyContainerBase<GroupRow<int32_t, Entry>>* table, int32_t skillid, int32_t skillRank,
                       int32_t Entry::*rank, auto suits) {
  const auto skill = table ? table->Get(skillid) : nullptr;
  if (!skill) return nullptr;
  const Entry* found = nullptr;
  for (const Entry& entry : skill->container.items) {
    // Looks at all entries, since tension and charge entries have no key and are not sorted. With
    // entries from ranks 1, 5 and 10, rank 7 gets the one from 5. Of equal ranks the first one
    // stays.
    if (entry.*rank <= skillRank && suits(entry) && (!found || entry.*rank > found->*rank)) found = &entry;
  }
  return found;
}

// The value grows from `now` to `after`, or it stays.
template <class Number>
std::string ValueText(Number now, Number after) {
  // An `after` of 0 means that there is no preview. A value that would fall or stay equal is shown
  // as it is now.
  const bool grows = after != 0 && now < after;
  return engine::Format(grows ? "<color=#5FD881>{0}</color>" : "{0}", grows ? after : now);
}

// `rank` and `afterRank` are counted from 0 here.
std::string FunctionText(const SkillFunctionText& function, bool isDetail, int32_t rank, int32_t afterRank,
                         int32_t chargeFactor) {
  using Type = SkillDescDetailValueFormatType;
  const Type type = function.funcDetailValueFormatType;
  const bool isShort = !isDetail && !SkillDescriptionGen2ContainerEx::IsForceDetailView(type);
  const bool isFixed = type == Type::Fixed || type == Type::ForceFixed;
  const bool isRate = type == Type::Rate || type == Type::ForceRate;
  // Without details only the forced types show a value. Type None gives the simple text even with
  // details.
  if (isShort || (!isFixed && !isRate)) return function.funcSimpleText;

  // With a base of 100 and 10 for each rank, skill rank 5 comes in as 4 and gives 140; a preview
  // of rank 6 gives 150.
  const int32_t now = function.baseValue + function.rankupValue * rank;
  const int32_t after = rank < afterRank ? function.baseValue + function.rankupValue * afterRank : 0;
  // A factor of 0, also passed when no charge entry is found, must leave the value alone instead
  // of wiping it out.
  const int32_t factor = chargeFactor != 0 ? chargeFactor : 1;
  // Only fixed values are multiplied by the charge. Rates are divided as floating point to keep
  // the tenth: 125 becomes 12.5.
  const std::string value = isFixed ? ValueText(now * factor, after * factor) : ValueText(now / 10.0, after / 10.0);
  const std::string& format = function.funcDetailTextFormat;
  // The value is already text and may carry its colour tag, so in the default format the percent
  // sign stays outside the colour.
  return engine::Format(!format.empty() ? format : isFixed ? "{0}" : "{0}%", value);
}

// Ranks 0 and 1 both give 0. An afterSkillRank of 0 therefore never exceeds the current rank and
// shows no preview.
int32_t FromZero(int32_t skillRank) {
  return std::max(skillRank - 1, 0);
}

// Fills the places of a description with the texts of its functions.
std::string Fill(const SkillDescription& description, auto functionText) {
  std::array<engine::Value, functionCount> texts;
  // The text of every function is made, even if the description has no place for it.
  for (int32_t i = 0; i < functionCount; i++) texts[i] = functionText(i);
  return engine::Format(description.desc, std::span<const engine::Value>(texts));
}

} // namespace

namespace SkillDescriptionGen2ContainerEx {

Found<SkillDescriptionGen2> GetItem(const SkillDescriptionGen2Container* self, int32_t skillid, int32_t skillRank) {
  return FindEntry(self, skillid, skillRank, &SkillDescriptionGen2::key, [](const auto&) { return true; });
}

Found<SkillDescriptionChargeGen> GetItem(const SkillDescriptionChargeGenContainer* self, int32_t skillid,
                                         int32_t skillRank, int32_t skillChargeLv) {
  // The charge level has to match exactly, while the rank may be lower than the one asked for.
  return FindEntry(self, skillid, skillRank, &SkillDescriptionChargeGen::skill_rank,
                   [&](const SkillDescriptionChargeGen& entry) { return entry.chargeLv == skillChargeLv; });
}

std::string CreateSkillDescriptionString(const SkillDescriptionGen2Container* self, bool isDetail, int32_t skillid,
                                         int32_t skillRank, int32_t skillChargeLv, int32_t afterSkillRank) {
  // The description is chosen by the current rank alone; afterSkillRank changes only the values
  // inside it.
  const auto item = GetItem(self, skillid, skillRank);
  if (!item) return "";
  return Fill(*item, [&](int32_t index) {
    return CreateFuncString(item, skillid, isDetail, index, skillRank, skillChargeLv, afterSkillRank);
  });
}

std::string CreateFuncString(const SkillDescriptionGen2* item, int32_t skillid, bool isDetail, int32_t index,
                             int32_t skillRank, int32_t skillChargeLv, int32_t afterSkillRank) {
  // The index is checked here because callers can ask for a single function without going through
  // Fill.
  if (!item || index < 0 || index >= functionCount) return "";
  const int32_t rank = FromZero(skillRank);
  // Charge ranks count from 0, so the lowered rank is passed: skill rank 1 finds entries with
  // skill_rank 0. Passing skillRank itself could pick an entry one rank too early.
  const auto charge = GetItem(SkillDescriptionChargeGenContainer::instance(), skillid, rank, skillChargeLv);
  // The factor found for the current rank also multiplies the previewed value.
  return FunctionText(item->functions[index], isDetail, rank, FromZero(afterSkillRank),
                      charge ? charge->charges[index].factor : 0);
}

} // namespace SkillDescriptionGen2ContainerEx

namespace SkillDescriptionTensionGen2ContainerEx {

Found<SkillDescriptionTensionGen2> GetItem(const SkillDescriptionTensionGen2Container* self, int32_t skillid,
                                           std::string_view skillTensionName, int32_t skillRank) {
  // One skill can have entries for several tensions, so a higher rank under another name must not
  // win.
  return FindEntry(self, skillid, skillRank, &SkillDescriptionTensionGen2::skillRank,
                   [&](const SkillDescriptionTensionGen2& entry) { return entry.tensionName == skillTensionName; });
}

Found<SkillDescriptionTensionChargeGen> GetItem(const SkillDescriptionTensionChargeGenContainer* self, int32_t skillid,
                                                int32_t skillRank, std::string_view skillTensionName,
                                                int32_t skillChargeLv) {
  // The entry type is spelled out because skill_rank belongs to the base struct. Its member
  // pointer would make the compiler deduce the base, against the derived type of the table.
  return FindEntry<SkillDescriptionTensionChargeGen>(
      self, skillid, skillRank, &SkillDescriptionTensionChargeGen::skill_rank,
      [&](const SkillDescriptionTensionChargeGen& entry) {
        return entry.chargeLv == skillChargeLv && entry.tensionName == skillTensionName;
      });
}

std::string CreateSkillDescriptionTensionString(const SkillDescriptionTensionGen2Container* self, bool isDetail,
                                                int32_t skillid, std::string_view skillTensionName, int32_t skillRank,
                                                int32_t skillChargeLv, int32_t afterSkillRank) {
  // An unknown tension name ends here with an empty text, just like an unknown skill.
  const auto item = GetItem(self, skillid, skillTensionName, skillRank);
  if (!item) return "";
  return Fill(*item, [&](int32_t index) {
    return CreateFuncString(item, skillid, isDetail, index, skillRank, skillChargeLv, afterSkillRank);
  });
}

std::string CreateFuncString(const SkillDescriptionTensionGen2* item, int32_t skillid, bool isDetail, int32_t index,
                             int32_t skillRank, int32_t skillChargeLv, int32_t afterSkillRank) {
  if (!item || index < 0 || index >= functionCount) return "";
  const int32_t rank = FromZero(skillRank);
  // The tension name comes from the description entry, so the charge belongs to the same tension
  // as the text.
  const auto charge =
      GetItem(SkillDescriptionTensionChargeGenContainer::instance(), skillid, rank, item->tensionName, skillChargeLv);
  return FunctionText(item->functions[index], isDetail, rank, FromZero(afterSkillRank),
                      charge ? charge->charges[index].factor : 0);
}

} // namespace SkillDescriptionTensionGen2ContainerEx
