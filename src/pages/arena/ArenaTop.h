/*
 * Declares the arena page for single teams, which refers to four panels and overrides ArenaVisit's
 * methods to work on them.
 */
#pragma once

#include "pages/arena/ArenaVisit.h"

class ArenaOpponentInfo;
class ArenaPlayerDetail;
class ArenaPlayerRanking;
class ArenaPrizeMeter;

// The arena where one team fights another.
class ArenaTop : public ArenaVisit {
 public:
  engine::Ref<ArenaPlayerRanking> cmp_ArenaPlayerRanking;
  engine::Ref<ArenaPrizeMeter> cmp_ArenaPrizeMeter;
  engine::Ref<ArenaPlayerDetail> cmp_ArenaPlayerDetail;
  engine::Ref<ArenaOpponentInfo> cmp_ArenaOpponentInfo;

  void OnPageStart() override;

  COMPONENT_CLASS(ArenaTop, ArenaVisit)

 protected:
  void UpdateDisplay() override;
  // The smaller update, also run at the end of UpdateDisplay.
  void UpdateTimes() override;
  ArenaLamps Lamps() const override;
  void RollRank(bool isRolling) override;
  void OpenTeams() override;
};
