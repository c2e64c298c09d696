#pragma once

#include <optional>
#include <set>
#include <vector>

#include "engine/base/Callback.h"
#include "records/data/Arena.h"
#include "ui/lists/DynamicListItemBase.h"

// What one member did in a battle of several.
class QuestMultiResultReportItem : public DynamicListItemBase {
 public:
  struct Told {
    const std::vector<proto::CoopHistoryMemberInfo>& members;
    const std::set<int32_t>& scouted;
  };
  engine::Callback<std::optional<Told>()> getMembers;

  bool isExistHistoryInfo = false; // tells the damage in place of the points
  engine::Ref<engine::SceneObject> go_AttackPt;
  engine::Ref<engine::Text> txt_AttackPt;
  engine::Ref<engine::SceneObject> go_AttackPt2;
  engine::Ref<engine::Text> txt_AttackPt2;
  engine::Ref<engine::Text> txt_OfferPt;
  engine::Ref<engine::SceneObject> go_AttackBadge;
  engine::Ref<engine::SceneObject> go_OfferBadge;
  engine::Ref<ButtonEx> btn_GuildButton;
  engine::Ref<Switcher> cmp_ScoutSwitcher; // who leads the guild asks; the others only tell of somebody

  void UpdateItem(int index, int x, int y) override;
  static bool IsLeading(); // the player may ask others to join the guild

  COMPONENT_CLASS(QuestMultiResultReportItem, DynamicListItemBase)
};
