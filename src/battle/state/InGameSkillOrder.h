#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "battle/state/InGameCardImageLoadData.h"
#include "battle/state/InGameSkillTargets.h"
#include "data/tables/CardTables.h"
#include "net/action/messages/ActionsvCardMsgPackGen.h"

class InGameObjectInterface;
struct SkillRow;

// What a card is to do: the command, whether it is fired as the tension skill, and whom it is aimed at. The server says
// at the card's turn what each command may be aimed at.
//
// The static operations tell what lies behind the commands of any card. They answer 0, null or false for a missing card
// and, unless said otherwise, for an enemy, whose skills nobody chooses.
class InGameSkillOrder {
 public:
  using SkillTargetInfo = CommonMsgPackGen::SkillTargetInfo;
  using SkillTargetSelect = CommonMsgPackGen::SkillTargetSelect;
  using SkillParam = CommonMsgPackGen::SkillParam;
  using CardParam = ActionsvCardMsgPackGen::CardParam;
  using AssistCard = ActionsvAssistCardMsgPackGen::AssistCard;

  static constexpr std::array Commands{GameCardSelectSkill::Attack, GameCardSelectSkill::Assist1,
                                       GameCardSelectSkill::Assist2, GameCardSelectSkill::Special};

  explicit InGameSkillOrder(InGameCard& owner) : owner(owner) {}

  InGameCard& owner;
  GameCardSelectSkill command = GameCardSelectSkill::Unknown;
  bool trigger = false; // fired as the tension skill
  InGameSkillTargets targets;

  void ResetSelection();
  void ClearTargets() { targets.Clear(); }

  // What the skills may be aimed at this turn; none while it is not the card's turn. A card that acts unasked has an
  // empty list.
  const std::vector<SkillTargetInfo>* skillTargetSelects() const { return selects_ ? &*selects_ : nullptr; }
  void SetSkillTargetSelects(const std::vector<SkillTargetInfo>& skills, const std::vector<SkillTargetInfo>& tension);
  void ResetSkillTargetSelects() { selects_.reset(); }

  // What the player chose last for a side.
  void CacheChooseTarget(SkillTargetSide side, const InGameObjectInterface* target);
  InGameCard* GetChooseTargetCacheCard(SkillTargetSide side) const;
  InGamePlayer* GetChooseTargetCachePlayer(SkillTargetSide side) const;
  void ClearChooseTargetCache();

  std::string& AppendTo(std::string& text) const; // for developers; nothing without a command

  void CopyTo(InGameSkillOrder& other) const;
  bool IsSameChoice(const InGameSkillOrder& other) const;

  bool IsActiveSkillFromCommand(GameCardSelectSkill command) const;
  // The entry for the tension skill falls back to that of the skill.
  const SkillTargetInfo* GetSkillTargetInfoFromCommand(GameCardSelectSkill command, bool isTension) const;
  // Whether the chosen targets still fit; `error` where the server named none.
  bool IsValidSkillTargetChoose(bool error) const;
  // Aims the command at what it can only be aimed at, or at what was chosen last. False when it can't be used now.
  bool SetupSkillTarget();
  // Takes over what the server says that the card will do.
  bool SetupSkillTarget(int32_t skillid, bool isTension, const CommonMsgPackGen::SkillTarget* prediction);

  // Also of enemies.
  static int32_t GetSkillIdFromSkillIndex(const InGameCard* card, int32_t skill_idx);
  static int32_t GetSkillIdFromCommand(const InGameCard* card, GameCardSelectSkill command);
  static int32_t GetSkillRankFromCommand(const InGameCard* card, GameCardSelectSkill command);
  static SkillType GetSkillTensionTypeFromCommand(const InGameCard* card, GameCardSelectSkill command);
  static std::string GetSkillTensionNameFromCommand(const InGameCard* card, GameCardSelectSkill command);
  // Only of the own player's cards.
  static const SkillParam* GetSkillParamFromCommand(const InGameCard* card, GameCardSelectSkill command);
  static const SkillTargetInfo* GetSkillTargetInfoFromCommand(const InGameCard* card);
  static const SkillTargetInfo* GetSkillTargetInfoFromCommand(const InGameCard* card, GameCardSelectSkill command,
                                                              bool isTension);
  // Where there is something to choose, that; else the first one.
  static const SkillTargetSelect* FindSelect(const SkillTargetInfo* info);

  static const AssistCard* GetAssistCardFromCommand(const InGameCard* card, GameCardSelectSkill command);
  static GameCardSelectSkill GetCommandFromAssistCardId(const InGameCard* card, int32_t assist_cardid);
  static constexpr int32_t ToAssistCardsIndexFromCommand(GameCardSelectSkill command) {
    return command == GameCardSelectSkill::Assist1 ? 0 : command == GameCardSelectSkill::Assist2 ? 1 : -1;
  }
  static constexpr GameCardSelectSkill ToCommandFromAssistCardIndex(int32_t index) {
    return index == 0   ? GameCardSelectSkill::Assist1
           : index == 1 ? GameCardSelectSkill::Assist2
                        : GameCardSelectSkill::Unknown;
  }
  static InGameCardImageLoadData GetImageLoadDataFromCommand(const InGameCard* card, int32_t skill_idx);
  static bool TryGetCommandFromSkillId(const InGameCard* card, int32_t skillid, GameCardSelectSkill& command);

  // Why a skill can be used, or not; the buttons show each reason.
  struct CanUse {
    bool canUseSp;
    bool remainTurn;  // it has cooled down
    bool remainCount; // it can be used once more
    bool unSeal;
    bool unParalysis;

    explicit operator bool() const { return canUseSp && remainTurn && remainCount && unSeal && unParalysis; }
  };
  static CanUse GetCanUseSkill(GameCardSelectSkill command, const SkillParam& skill, const CardParam& card,
                               const SkillRow& row);
  static bool IsActiveSkillFromCommand(const InGameCard* card, GameCardSelectSkill command);
  static constexpr BattleConditionType GetSealConditionFromCommand(GameCardSelectSkill command) {
    return command == GameCardSelectSkill::Special ? BattleConditionType::Seal : BattleConditionType::None;
  }
  static bool HasConditionTo(const CardParam& card, BattleConditionType type);

  static bool TryGetTensionSkillCommand(const InGameCard* card, bool isCheckTp, GameCardSelectSkill& command);
  static bool CanUseTrigger(const InGameCard* card);
  static int32_t GetUseTp(const InGameCard* card);

  // Whether a card can be the target of a command, or of any command that the card can use now.
  static bool IsMatchTargetSideFromSkillTargetSelect(const InGameCard& card, const SkillTargetSelect& select,
                                                     const InGameCard& target);
  static bool IsMatchTargetSideFromCommand(const InGameCard& card, GameCardSelectSkill command, bool isTension,
                                           const InGameCard& target);
  static bool IsMatchTargetSide(const InGameCard& card, const InGameCard& target);

 private:
  bool IsActive(GameCardSelectSkill command, bool isTension) const;
  void SetupObjects(const SkillTargetSelect& select);
  void SetupParties(const SkillTargetSelect& select);

  std::optional<std::vector<SkillTargetInfo>> selects_; // those of the skills, then those of the tension skills
};
