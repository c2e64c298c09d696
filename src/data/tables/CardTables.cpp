/*
 * Names the card tables and answers questions about a single card row. Battle and assist cards
 * share the templates for statuses and skill tags, and both take their names from the character
 * table through CharaOf. The tension skill functions build on each other: the type is compared
 * first, then the rows it needs are looked up, and only then is anything read from them. Some
 * index lookups fall back to 0 or an empty string, others throw.
 */
#include "data/tables/CardTables.h"

#include "data/tables/CharaTables.h"
#include "data/tables/SkillTables.h"

namespace {

const TableClass<BattleCardContainer> battleCards("battlecard");
const TableClass<AssistCardContainer> assistCards("assistcard");
const TableClass<CardSkilltagContainer> cardSkilltags("cardskilltag");

// Returned by reference, so it has to outlive the call; a temporary would leave the caller with a
// dangling reference.
const std::string none;

const CharaRow& CharaOf(int32_t charaid) {
  // Static for the same reason: the name functions return references into this row when the
  // character is missing.
  static const CharaRow nobody;
  const auto chara = CharaContainer::Find(charaid);
  return chara ? *chara : nobody;
}

// A template because the two row types have no common base, only fields of the same names.
template <class Card>
int64_t StatusOf(const Card& card, StatusType type) {
  switch (type) {
    case StatusType::Hp:
      return card.hp;
    case StatusType::Atk:
      return card.atk;
    case StatusType::Support:
      return card.support;
    case StatusType::Def:
      return card.def;
    case StatusType::Agi:
      return card.agi;
    default:
      return 0;
  }
}

template <class Card>
const std::string& SkillTagOf(const Card& card, int32_t index) {
  const std::string* names[] = {&card.skilltagName1, &card.skilltagName2, &card.skilltagName3,
                                &card.skilltagName4, &card.skilltagName5, &card.skilltagName6};
  // The cast turns negative indexes into huge ones, so one comparison checks both ends: -1 becomes
  // 4294967295 and gives the empty string, as 6 does.
  return static_cast<uint32_t>(index) < std::size(names) ? *names[index] : none;
}

} // namespace

namespace BattleCardContainerEx {

const std::string& name(const BattleCardRow& card) {
  return CharaOf(card.charaid).name;
}
const std::string& kana(const BattleCardRow& card) {
  return CharaOf(card.charaid).kana;
}
const std::string& shortName(const BattleCardRow& card) {
  // The pointer is never null, since CharaOf falls back to its empty row.
  return CharaContainerEx::GetName(&CharaOf(card.charaid));
}

int64_t GetStatus(const BattleCardRow& self, StatusType type) {
  return StatusOf(self, type);
}

std::array<ItemRuneShapeType, 5> GetRuneShapeTypes(const BattleCardRow& card) {
  return {card.runeSlotShape1, card.runeSlotShape2, card.runeSlotShape3, card.runeSlotShape4, card.runeSlotShape5};
}
ItemRuneShapeType runeShapeType(const BattleCardRow& card, int32_t idx) {
  // at() throws std::out_of_range for an index outside 0 to 4, unlike activeSkillID, which answers
  // 0.
  return GetRuneShapeTypes(card).at(idx);
}

int32_t activeSkillID(const BattleCardRow& card, int32_t skill_idx) {
  const int32_t skills[] = {card.attackSkillid, card.skillid1, card.skillid2, card.skillid3,
                            card.skillid4,      card.skillid5, card.skillid6};
  // Indexes below 0 or above 6 give 0.
  return static_cast<uint32_t>(skill_idx) < std::size(skills) ? skills[skill_idx] : 0;
}
std::array<int32_t, 2> GetSkillIds(const BattleCardRow& self) {
  // The order must match BattleCardSkillCategory, whose values serve as indexes: Normal is 0,
  // Special is 1.
  return {self.attackSkillid, self.skillid1};
}
int32_t GetSkillId(const BattleCardRow& self, BattleCardSkillCategory skillCategory) {
  // Max is 2 and lies past the end, so at() throws for it.
  return GetSkillIds(self).at(static_cast<size_t>(skillCategory));
}

const std::string& GetSkillTagByIndex(const BattleCardRow& self, int32_t index) {
  return SkillTagOf(self, index);
}

bool IsValidSkillTension(const BattleCardRow* self) {
  if (!self) return false;
  const bool extendsAttack = HaveSkillTension(*self, SkillType::Normal);
  // A card whose type is neither of the two has no tension skill, and the tables needn't be asked.
  if (!extendsAttack && !HaveSkillTension(*self, SkillType::Special)) return false;
  const auto tensions = SkillTensionContainer::instance();
  const auto skills = SkillContainer::instance();
  // Both rows must exist: the tension skill by its name, and the skill it extends, which is
  // attackSkillid for Normal and skillid1 for Special.
  return tensions && tensions->Get(self->skillTensionName) && skills &&
         skills->Get(extendsAttack ? self->attackSkillid : self->skillid1);
}

bool HaveSkillTension(const BattleCardRow& self, SkillType type) {
  return self.skillTensionType == type;
}

int32_t GetSkillTensionUseTp(const BattleCardRow* self, int32_t error) {
  if (!IsValidSkillTension(self)) return error;
  // Dereferences without checks of its own; it relies on IsValidSkillTension having just found the
  // table and the row.
  return SkillTensionContainer::instance()->Get(self->skillTensionName)->useTp;
}

GameCardSelectSkill GetSkillTensionCommand(const BattleCardRow* self, GameCardSelectSkill error) {
  if (!IsValidSkillTension(self)) return error;
  // A valid tension skill is either Normal or Special, so whatever isn't Normal here must be
  // Special.
  return HaveSkillTension(*self, SkillType::Normal) ? GameCardSelectSkill::Attack : GameCardSelectSkill::Special;
}

} // namespace BattleCardContainerEx

namespace AssistCardContainerEx {

const std::string& name(const AssistCardRow& card) {
  return CharaOf(card.charaid).name;
}
const std::string& kana(const AssistCardRow& card) {
  return CharaOf(card.charaid).kana;
}
const std::string& shortName(const AssistCardRow& card) {
  return CharaContainerEx::GetName(&CharaOf(card.charaid));
}

int64_t GetStatus(const AssistCardRow& self, StatusType type) {
  return StatusOf(self, type);
}

std::array<int32_t, 1> GetSkillIds(const AssistCardRow& self) {
  // Special is 0 for assist cards but 1 for battle cards, so a number from one category enum must
  // not be used with the other.
  return {self.skillid1};
}
int32_t GetSkillId(const AssistCardRow& self, AssistCardSkillCategory skillCategory) {
  return GetSkillIds(self).at(static_cast<size_t>(skillCategory));
}

const std::string& GetSkillTagByIndex(const AssistCardRow& self, int32_t index) {
  return SkillTagOf(self, index);
}

} // namespace AssistCardContainerEx
