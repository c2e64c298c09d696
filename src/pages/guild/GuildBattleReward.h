#pragma once

#include "pages/guild/GuildStarts.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

namespace proto {
struct BattleBonusCountRuleInfo;
}

// What felling the boss brings to everybody in the guild, and what makes their cards stronger against it.
class GuildBattleReward : public Page {
 public:
  engine::Ref<SplitAlphaImage> img_BossIcon;
  engine::Ref<engine::Text> txt_BossName;
  engine::Ref<engine::Text> txt_BossLevel;
  engine::Ref<DynamicList> lst_RewardList;
  engine::Ref<DynamicList> lst_BonusList;   // by the number of battles today
  engine::Ref<DynamicList> lst_ElementList; // by that of cards of an element
  engine::Ref<ImageEx> img_Element;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(GuildBattleReward, Page)
};

class GuildBattleBonusListItem : public FilledListItem {
 public:
  engine::Ref<engine::Text> txt_Count;
  engine::Ref<engine::Text> txt_Description;
  engine::Ref<engine::SceneObject> go_Now; // it is reached

  void Setup(const std::string& count, const proto::BattleBonusCountRuleInfo& rule, bool isReached);

  COMPONENT_CLASS(GuildBattleBonusListItem, FilledListItem)
};
