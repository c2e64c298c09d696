#pragma once

#include <cstdint>
#include <optional>
#include <utility>
#include <vector>

#include "battle/state/InGame.h"
#include "battle/state/InGameSignals.h"
#include "battle/state/InGameSkillOrder.h"

class InGameCard;
class InGameManager;
class InGamePlayer;

// How a card gets its skill: the server lets it choose for a while, the player does, and the server answers. In battles
// of several players a skill may be chosen ahead of the card's turn. Also foretells what others will do. A part of
// InGameCard.
class InGameCardSelection {
 public:
  using SkillTargetInfo = CommonMsgPackGen::SkillTargetInfo;
  using ChangeSelectCard = InGameSignals::ChangeSelectCard;

  InGameCardSelection(InGameCard& card, InGamePlayer& player, InGameManager& manager);

  InGameSkillOrder skillOrder;         // what the player is choosing
  InGameSkillOrder skillReservedMulti; // what was chosen ahead of the card's turn
  int32_t selectEndTime = 0;           // in game time; 0 while no selection is timed
  bool isRequestingUseSkill = false;   // the server has not answered yet
  bool isUsedSkillManual = false;
  bool isUsedSkillManualCache = false; // as it was when the action began
  int32_t predictSkillIconIdCache = 0;
  std::pair<int32_t, bool> predictSkillComebackEnemy{0, false}; // skill and tension, until the screen asks for them

  bool isActiveTurn() const { return skillOrder.skillTargetSelects() != nullptr; }
  bool isReservedSkillMulti() const;
  bool isOverSelectTime() const;
  bool needsUpdateSelectTime() const;
  std::pair<bool, int32_t> GetSelectTime() const; // whether it runs, and the seconds left
  InGame::SkillSelectState GetSkillSelectState() const;
  bool CanUseSkill() const { return GetSkillSelectState() == InGame::SkillSelectState::CanSelect; }
  bool CanUseSkillCommon() const;
  bool NeedsReserveSkillMulti() const;

  void UseSkill();
  void CloseActiveCharacter();
  void OnCancelSelectTimeBack();
  void ResetSelectionSkillOrder(bool includeReserve);
  void ResetSkillTargetSelects();
  void OnChangeSelectCard(ChangeSelectCard state);
  void OnChangeActionCard(bool isActive);
  void OnStartGamePlayStateAfter();

  // The icon of the skill that the card will use; 0 for none.
  void SetupPredictSkill(int32_t iconid);
  void OnComebackPredictSkillBossHeader();

  void OnRecvActionCanSelectSkillTarget(const std::vector<SkillTargetInfo>& skills,
                                        const std::vector<SkillTargetInfo>& tension);
  void OnRecvActionCanSelect();
  void OnRecvActionSelectTime(int32_t select_end_time);
  void OnRecvActionSelectTimeOver();
  void OnRecvActionSelectExec(bool is_exec);
  void OnRecvUseSkillRes(bool isSuccess);
  void OnRecvPredictSkill(int32_t skillid, bool is_tension);
  void OnRecvPredictSkill2(int32_t skillid, bool is_tension, const CommonMsgPackGen::SkillTarget* target);

 private:
  using Choice = InGameSignals::Choice;
  struct Reservation {
    int32_t skillid;
    bool isTension;
    CommonMsgPackGen::SkillTarget target;
  };

  void Tell(Choice choice);
  void Reserve(); // what was just chosen
  void OnUseSkillSuccess();
  void ShowPrediction(int32_t skillid, bool is_tension);
  void ResolvePredictSkillComebackEnemy();

  InGameCard& card_;
  InGamePlayer& player_;
  InGameManager& manager_;
  std::optional<Reservation> toldReservation_; // until the server says what the skills may be aimed at
};
