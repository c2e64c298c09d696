#pragma once

#include <set>
#include <vector>

#include "records/data/Arena.h"
#include "ui/lists/FilledList.h"

// What one member did in a battle of several.
class QuestMultiResultReportItem : public FilledListItem {
 public:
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

  // One of them. Whom the player has introduced to the guild, or asked, isn't offered to them again.
  void Show(const std::vector<proto::CoopHistoryMemberInfo>& members, size_t place, const std::set<int32_t>& scouted);
  static bool IsLeading(); // the player may ask others to join the guild

  COMPONENT_CLASS(QuestMultiResultReportItem, FilledListItem)
};
