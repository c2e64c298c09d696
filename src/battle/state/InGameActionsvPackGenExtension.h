#pragma once

#include <cstdint>

#include "battle/state/InGame.h"
#include "battle/state/InGameCard.h"
#include "battle/state/InGameCardImageLoadData.h"
#include "data/tables/BattleTables.h"
#include "data/tables/CardTables.h"
#include "net/action/PacketHub.h"
#include "net/action/messages/ActionsvGameMsgPackGen.h"

// What the values and messages of the action server mean to the battle.
namespace InGameActionsvPackGenExtension {

using CardGen = ActionsvCardMsgPackGen;

// A command is the index of its skill among those of the card.
constexpr int32_t ToIndex(GameCardSelectSkill command) {
  return int32_t(command);
}
constexpr GameCardSelectSkill ToSelectSkill(int32_t skill_idx) {
  return GameCardSelectSkill(skill_idx);
}
constexpr bool IsValid(GameCardSelectSkill command) {
  return uint32_t(command) < uint32_t(GameCardSelectSkill::SizeofGameCardSelectSkill);
}
constexpr bool IsInvalid(GameCardSelectSkill command) {
  return !IsValid(command);
}

constexpr GameSide Reverse(GameSide side) {
  return side == GameSide::A ? GameSide::B : side == GameSide::B ? GameSide::A : GameSide::None;
}
constexpr GameSide ToRelative(GameSide side, InGame::RelativeSide relative) {
  return relative == InGame::RelativeSide::Opponent ? Reverse(side)
         : relative == InGame::RelativeSide::Myside ? side
                                                    : GameSide::None;
}

// Of a mission that has none of its own.
BattleOfferColor ToColor(BattleOfferMissionType type);
bool IsGood(BattleConditionType type);
bool IsLimitBreakMax(const CommonMsgPackGen::CardGrow& grow);
// One list has a kind of condition that keeps a card from its skills, the other has not.
bool IsChangedBlockSkill(const std::vector<CommonMsgPackGen::BattleCondition>& a,
                         const std::vector<CommonMsgPackGen::BattleCondition>& b);

// From 0 to 1.
float GetHpRate(const CardGen::CardParam& param);
float GetBreakRate(const CardGen::CardParam& param);
InGameCardImageLoadData GetImageLoadData(const ActionsvAssistCardMsgPackGen::AssistCard* card);

// False when several counts are limits. None of them is one: the kind is None and the count -1.
bool TryGetLimitActionTypeAndCount(const ActionsvGameMsgPackGen::UpdateLimitActionCount& data,
                                   InGame::LimitActionType& type, int32_t& count);

// These look ahead in the hub's queue, from a message that waits there on. What belongs to one action lies before its
// end; that has always arrived.
const Pelmo::IPacketData* FindSkillEndDataFromPacketQueue(const Pelmo::IPacketData& data, const Pelmo::PacketHub& hub);
bool IsContainsCriticalDefenceFromPacketQueue(const Pelmo::IPacketData& data, const Pelmo::PacketHub& hub);
// The first blow at that card in the first action that waits.
bool TryGetActionDefencePacket(const Pelmo::PacketHub& hub, int32_t ownerId, const CardGen::ActionDefence*& defence);
// The same card is hit again in this action.
bool IsContainsOtherDefenceFromPacketQueue(const Pelmo::IPacketData& data, const Pelmo::PacketHub& hub, int32_t objid);
// Its break gauge is emptied.
bool IsContainsBreakGaugeFromPacketQueue(const Pelmo::IPacketData& data, const Pelmo::PacketHub& hub, int32_t objid);
bool IsContainsActionOfferFromPacketQueue(const Pelmo::IPacketData& data, const Pelmo::PacketHub& hub,
                                          const Pelmo::IPacketData* end);
// The message is one of those that the server repeats for somebody who comes back.
bool IsContainsComebackEndFromPacketQueue(const Pelmo::IPacketData& data, const Pelmo::PacketHub& hub);

InGameCard::ActionSkill ToActionSkill(const CardGen::ActionSkill& data, const Pelmo::PacketHub& hub);
InGameCard::ActionSkill ToActionSkill(const CardGen::ActionSkill2& data, const Pelmo::PacketHub& hub);
InGameCard::ActionSkill ToActionSkill(const CardGen::ActionSkill3& data, const Pelmo::PacketHub& hub);
InGameCard::ActionSkill ToActionSkill(const CardGen::ActionSpecial& data, const Pelmo::PacketHub& hub);
InGameCard::ActionSkill ToActionSkill(const CardGen::ActionSpecial2& data, const Pelmo::PacketHub& hub);

} // namespace InGameActionsvPackGenExtension
