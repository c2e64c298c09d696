/*
 * Answers questions about battle packets and turns them into the values the battle works with.
 * Most packet functions look ahead in the hub: they start at a given packet, find the one that
 * ends the skill or phase, and search between the two for a message, often of one object. Convert
 * builds on this to tell whether a skill will land a critical hit. The rest maps plain data, such
 * as gauges, mission types and limits, and needs no hub.
 */
#include "battle/state/InGameActionsvPackGenExtension.h"

#include <algorithm>

#include "battle/state/InGameLogic.h"
#include "cards/CardUtility.h"

namespace {

using GameGen = ActionsvGameMsgPackGen;
using Condition = CommonMsgPackGen::BattleCondition;
constexpr auto Object = PacketOwnerType::Object;

// A maximum of 0 gives 0 instead of a division by zero. The result stays within 0 and 1: 50 of 200
// is 0.25, and 250 of 200 is 1.
float Rate(int32_t now, int32_t max) {
  return max == 0 ? 0 : std::clamp(float(now) / float(max), 0.0f, 1.0f);
}

// Looks one way only: a blocking condition that just the right side has goes unnoticed. How often
// a type occurs doesn't matter.
bool HasBlockThatIsMissingIn(const std::vector<Condition>& left, const std::vector<Condition>& right) {
  return std::ranges::any_of(left, [&](const Condition& one) {
    return InGameLogic::IsBattleConditionTypeBlockSkill(one.battle_condition) &&
           std::ranges::count(right, one.battle_condition, &Condition::battle_condition) == 0;
  });
}

// Passes null on, so a search without a result can directly serve as a missing end for the next
// one.
const Pelmo::IPacketData* DataOf(const Pelmo::Packet* packet) {
  return packet ? &packet->Data() : nullptr;
}

template <class Message>
const Message* FindData(const Pelmo::PacketHub& hub, std::optional<int32_t> ownerId, const Pelmo::IPacketData* after,
                        const Pelmo::IPacketData* end) {
  // The cast relies on INDEX belonging to Message alone, as the hub returns the packet's data by
  // its base type.
  return static_cast<const Message*>(DataOf(hub.Find(Message::INDEX, Object, ownerId, after, end, after)));
}

} // namespace

namespace InGameActionsvPackGenExtension {

// Colours follow the benefit and not the word in the name: clearing an enemy's debuff goes with
// the buffs in orange, while clearing an enemy's buff goes with the debuffs in blue. A type that
// isn't listed gets None.
BattleOfferColor ToColor(BattleOfferMissionType type) {
  using Type = BattleOfferMissionType;
  switch (type) {
    case Type::Damage:
    case Type::MaxDamage:
    case Type::WeakDamage:
    case Type::AttackCount:
    case Type::WeakAttackCount:
    case Type::CriticalCount:
    case Type::EnemyDeadCount:
    case Type::BossDamage:
    case Type::BossMaxDamage:
    case Type::BossWeakDamage:
    case Type::BossAttackCount:
    case Type::BossWeakAttackCount:
    case Type::BossHpPerUnder:
      return BattleOfferColor::Red;
    case Type::AllyBuffCount:
    case Type::AllyBuffParamAll:
    case Type::AllyBuffConditionAll:
    case Type::AllyResistCondition:
    case Type::AllyResistConditionCount:
    case Type::EnemyBuffCount:
    case Type::EnemyBuffCondition:
    case Type::EnemyBuffConditionAll:
    case Type::EnemyDebuffClear:
    case Type::BossBuffHaveNum:
    case Type::BossBuffCount:
    case Type::BossBuffCondition:
    case Type::BossDebuffClear:
      return BattleOfferColor::Orange;
    case Type::TimebackCount:
    case Type::EnemyBuffClear:
    case Type::EnemyBuffConditionClear:
    case Type::EnemyDebuffCount:
    case Type::EnemyDebuffParamAll:
    case Type::BossTimebackCount:
    case Type::BossBuffClear:
    case Type::BossBuffConditionClear:
    case Type::BossDebuffHaveNum:
    case Type::BossDebuffCount:
      return BattleOfferColor::Blue;
    case Type::AllyHpHeal:
    case Type::AllySpHeal:
    case Type::AllyTpHeal:
    case Type::AllyHpHealCount:
    case Type::AllyHpHealAllCount:
    case Type::AllySpHealCount:
    case Type::AllyTpHealCount:
      return BattleOfferColor::Green;
    default:
      return BattleOfferColor::None;
  }
}

bool IsGood(BattleConditionType type) {
  using Type = BattleConditionType;
  // Both ends are included. This depends on the order of the enum: a good condition placed outside
  // these three ranges would not count as good.
  const auto isIn = [type](Type begin, Type end) { return type >= begin && type <= end; };
  return isIn(Type::GoodBegin, Type::GoodEnd) || isIn(Type::UniqueGoodBegin, Type::UniqueGoodEnd) ||
         isIn(Type::HotBegin, Type::HotEnd);
}

bool IsLimitBreakMax(const CommonMsgPackGen::CardGrow& grow) {
  return CardUtility::IsLimitBreakMax(grow.limit_break_count);
}

bool IsChangedBlockSkill(const std::vector<Condition>& a, const std::vector<Condition>& b) {
  // Asked both ways to notice gains and losses. If a blocks nothing and b has one blocking
  // condition, the first call gives false and the second true.
  return HasBlockThatIsMissingIn(a, b) || HasBlockThatIsMissingIn(b, a);
}

float GetHpRate(const CardGen::CardParam& param) {
  return Rate(param.hp_now, param.hp_max);
}

float GetBreakRate(const CardGen::CardParam& param) {
  return Rate(param.bg_now, param.bg_max);
}

InGameCardImageLoadData GetImageLoadData(const ActionsvAssistCardMsgPackGen::AssistCard* card) {
  const auto row = card ? AssistCardContainer::Find(card->assist_cardid) : nullptr;
  // No card and a card without a row both end here, with default data.
  if (!row) return {};
  return {row->imageid, int32_t(row->rarity), IsLimitBreakMax(card->card_grow)};
}

// A negative count means no limit, while 0 is a limit. With ally 3, enemy 0 and the others -1, the
// loop takes Ally first, then overwrites it with Enemy and 0, and returns false because there were
// two. With no limit at all it returns true, with None and -1.
bool TryGetLimitActionTypeAndCount(const GameGen::UpdateLimitActionCount& data, InGame::LimitActionType& type,
                                   int32_t& count) {
  using Type = InGame::LimitActionType;
  type = Type::None;
  count = -1;
  bool isOnlyOne = true;
  const std::pair<Type, int32_t> counts[] = {{Type::All, data.all_count},
                                             {Type::Ally, data.ally_count},
                                             {Type::Enemy, data.enemy_count},
                                             {Type::EnemyBoss, data.enemy_boss_count}};
  for (const auto& [kind, limit] : counts) {
    if (limit < 0) continue;
    // True just for the first limit found, as type is no longer None after it.
    isOnlyOne = type == Type::None;
    type = kind;
    count = limit;
  }
  return isOnlyOne;
}

const Pelmo::IPacketData* FindSkillEndDataFromPacketQueue(const Pelmo::IPacketData& data, const Pelmo::PacketHub& hub) {
  // The order is one of preference and not of time: an EndAction that is found wins, even if one
  // of the other two comes sooner.
  for (uint32_t index : {GameGen::EndAction::INDEX, GameGen::ActionEndOffer::INDEX, GameGen::EndActionTrigger::INDEX}) {
    if (const auto* end = DataOf(hub.Find(index, {}, {}, nullptr, nullptr, &data))) return end;
  }
  return nullptr;
}

bool IsContainsCriticalDefenceFromPacketQueue(const Pelmo::IPacketData& data, const Pelmo::PacketHub& hub) {
  const Pelmo::IPacketData* end = FindSkillEndDataFromPacketQueue(data, hub);
  const Pelmo::IPacketData* after = &data;
  while (const auto* defence = FindData<CardGen::ActionDefence>(hub, {}, after, end)) {
    if (defence->is_critical != 0) return true;
    // Moves the start past the defence just read; otherwise the same one would be found again and
    // the loop would not end.
    after = defence;
  }
  return false;
}

bool TryGetActionDefencePacket(const Pelmo::PacketHub& hub, int32_t ownerId, const CardGen::ActionDefence*& defence) {
  // There is no packet to start from here, so neither the search for the defence nor that for its
  // end is tied to a position.
  defence = FindData<CardGen::ActionDefence>(hub, ownerId, nullptr, DataOf(hub.Find(GameGen::EndAction::INDEX)));
  return defence != nullptr;
}

bool IsContainsOtherDefenceFromPacketQueue(const Pelmo::IPacketData& data, const Pelmo::PacketHub& hub, int32_t objid) {
  const Pelmo::IPacketData* end = FindSkillEndDataFromPacketQueue(data, hub);
  // Damage from a condition arrives as a message of its own, so both kinds have to be asked for.
  return FindData<CardGen::ActionDefence>(hub, objid, &data, end) ||
         FindData<CardGen::ActionConditionDotDefence>(hub, objid, &data, end);
}

bool IsContainsBreakGaugeFromPacketQueue(const Pelmo::IPacketData& data, const Pelmo::PacketHub& hub, int32_t objid) {
  const Pelmo::Packet* end = hub.Find(GameGen::EndGamePlayState::INDEX, {}, {}, nullptr, nullptr, &data);
  // Without an end of the play state, the end of the offer bounds the search.
  if (!end) end = hub.Find(GameGen::ActionEndOffer::INDEX, {}, {}, nullptr, nullptr, &data);
  const auto* update = FindData<CardGen::UpdateBreakGauge>(hub, objid, &data, DataOf(end));
  // Judges the one update that was found: the gauge counts as broken at exactly 0, and without an
  // update the answer is false.
  return update && update->bg_now == 0;
}

bool IsContainsActionOfferFromPacketQueue(const Pelmo::IPacketData& data, const Pelmo::PacketHub& hub,
                                          const Pelmo::IPacketData* end) {
  return hub.Find(GameGen::ActionOffer::INDEX, {}, {}, nullptr, end, &data) != nullptr;
}

bool IsContainsComebackEndFromPacketQueue(const Pelmo::IPacketData& data, const Pelmo::PacketHub& hub) {
  const auto* end = DataOf(hub.Find(GameGen::EndComeback::INDEX, {}, {}, nullptr, nullptr, &data));
  // An end with no beginning before it means that the comeback was already under way at the given
  // packet. If a BeginComeback lies between, that end belongs to a later one.
  return end && !hub.Find(GameGen::BeginComeback::INDEX, {}, {}, nullptr, end, &data);
}

namespace {

template <class Message>
InGameCard::ActionSkill Convert(const Message& data, const Pelmo::PacketHub& hub) {
  InGameCard::ActionSkill skill{.skillid = data.skillid,
                                .skill_idx = data.skill_idx,
                                .target_objids = data.target_objids,
                                .is_tension = data.is_tension != 0,
                                .is_critical = IsContainsCriticalDefenceFromPacketQueue(data, hub)};
  // The messages differ in their fields. These checks are made at compile time for each type, and
  // a field that a message lacks keeps its default in the skill.
  if constexpr (requires { data.cover_party_objids; }) skill.cover_party_objids = data.cover_party_objids;
  if constexpr (requires { data.skilltag_name; }) skill.skilltag_name = data.skilltag_name;
  if constexpr (requires { data.assist_cardid; }) skill.assist_cardid = data.assist_cardid;
  return skill;
}

} // namespace

// The overloads give callers one name for each version of the message, while the template stays
// private to this file.
InGameCard::ActionSkill ToActionSkill(const CardGen::ActionSkill& data, const Pelmo::PacketHub& hub) {
  return Convert(data, hub);
}
InGameCard::ActionSkill ToActionSkill(const CardGen::ActionSkill2& data, const Pelmo::PacketHub& hub) {
  return Convert(data, hub);
}
InGameCard::ActionSkill ToActionSkill(const CardGen::ActionSkill3& data, const Pelmo::PacketHub& hub) {
  return Convert(data, hub);
}
InGameCard::ActionSkill ToActionSkill(const CardGen::ActionSpecial& data, const Pelmo::PacketHub& hub) {
  return Convert(data, hub);
}
InGameCard::ActionSkill ToActionSkill(const CardGen::ActionSpecial2& data, const Pelmo::PacketHub& hub) {
  return Convert(data, hub);
}

} // namespace InGameActionsvPackGenExtension
