#pragma once

#include <vector>

#include "pages/recapture/RecaptureBattlePanel.h"
#include "records/data/GuildBattles.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/PageEvent.h"

class RecaptureBattleRateGauge;

// The panel over the whole map: the days of the event, how far the guild is and how it stands among others, the
// player's teams, and what the others did.
class RecaptureBattleTopUI : public RecaptureBattlePanel {
 public:
  using Words = engine::Ref<engine::Text>;
  using Part = engine::Ref<engine::SceneObject>;

  struct SchedualGroup {
    Part go_Obj;
    Words txt_Term, txt_Day, txt_RemainTime;
    DESCRIBED_IN_SOURCE(SchedualGroup)
  };
  struct RankGroup {
    Part go_Obj;
    Words txt_Rank;
    DESCRIBED_IN_SOURCE(RankGroup)
  };
  struct RateGroup {
    Part go_Obj;
    Words txt_NextRate;
    engine::Ref<RecaptureBattleRateGauge> Gauge;
    DESCRIBED_IN_SOURCE(RateGroup)
  };
  struct TeamGroup {
    Part go_Obj;
    Words txt_TeamNum;
    std::vector<engine::Color> clr_Nums; // while a team is left, and when none is
    std::vector<Part> go_lines, go_lamp01s, go_lamp02s, go_Overlays;
    DESCRIBED_IN_SOURCE(TeamGroup)
  };
  struct LogGroup {
    Part go_Obj;
    engine::Ref<DynamicList> lst_LogList;
    Part go_Blank;
    DESCRIBED_IN_SOURCE(LogGroup)
  };

  engine::Ref<ImageEx> img_Logo;
  SchedualGroup grp_Schedual;
  RankGroup grp_Rank;
  RateGroup grp_Rate;
  TeamGroup grp_Team;
  LogGroup grp_Log;
  Part go_RefreshButton, go_RecaptureBonusButton, go_GuildBadge, go_TotalRanking;
  Words txt_TotalRanking, txt_GroupRanking;
  Part go_LetsRanking, go_MissionBadge, go_MissionBadge2;
  Words txt_MissionBadgeNum, txt_EventPoint;

  void UpdateUI();
  void UpdateTeam() const;
  static void OpenDrinkInfo(); // what the rank brings; it leads to the guild

  void OnFrame() override;

  COMPONENT_CLASS(RecaptureBattleTopUI, RecaptureBattlePanel)

 private:
  void UpdateTime() const;
  void UpdateRank() const;
  void UpdateRankings() const;
  void UpdateLog() const;
};

// What somebody of the guild did, in a line.
class RecaptureBattleLogSimpleListItem : public FilledListItem {
 public:
  engine::Ref<engine::Text> txt_Message;
  engine::Ref<engine::Text> txt_Time;

  void Show(const proto::RecaptureBattleLogInfo& log);

  COMPONENT_CLASS(RecaptureBattleLogSimpleListItem, FilledListItem)
};
