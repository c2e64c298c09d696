#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "records/data/Common.h"
#include "ui/WidgetClasses.h"

// Whom the player can fight. While their cards fight it shows that, and out of season when the next one begins.
class ArenaOpponentInfo : public engine::Component {
 public:
  enum class ScreenInfoType : int32_t { TargetList, BattleInfo, ScheduleInfo };
  enum class ScheduleType : int32_t { Aggregating, Outside, Empty };

  engine::Ref<ButtonEx> btn_MatchingBtn;
  engine::Ref<DynamicList> lst_OpponentList;
  engine::Ref<Switcher> swt_Overlay;  // by ScreenInfoType
  engine::Ref<Switcher> swt_Schedule; // by ScheduleType
  // The player, the opponent
  std::vector<engine::Ref<engine::Image>> img_Rankings;
  std::vector<engine::Ref<engine::Text>> txt_Ranks;
  std::vector<engine::Ref<engine::Text>> txt_VSNames;
  std::vector<engine::Ref<TemplateLinker>> lnk_PlayerNickNames;
  std::vector<engine::Ref<TemplateLinker>> lnk_EnemyNickNames;
  std::vector<engine::Ref<engine::Sprite>> rankingLabels; // of the first three places and of all others

  void UpdateOpponentList();
  void UpdateOverlay();
  void UpdateMatchingButton();

  COMPONENT_CLASS(ArenaOpponentInfo, Component)
};

// Two who fight at the moment, as both arenas show them.
struct ArenaDuel {
  const std::vector<engine::Ref<engine::Image>>& plates;
  const std::vector<engine::Ref<engine::Text>>& ranks;
  const std::vector<engine::Ref<engine::Text>>& names;
  const std::vector<engine::Ref<engine::Sprite>>& rankingLabels;

  void Show() const;
};
