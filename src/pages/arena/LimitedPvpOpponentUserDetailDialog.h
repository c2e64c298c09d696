#pragma once

#include <vector>

#include "records/data/Users.h"
#include "ui/navigation/Page.h"

class CharaIcon;
namespace proto {
struct EventLimitedPvpBattleUser;
}

// A battle card of somebody's team, with those who assist it.
class LimitedPvpCommonDeckMember : public engine::Component {
 public:
  engine::Ref<SplitAlphaImage> img_BattleChara;
  engine::Ref<engine::SceneObject> go_BaseBattleChara;
  engine::Ref<engine::SceneObject> go_EmptyBattleChara;
  engine::Ref<engine::SceneObject> go_BattleCharaLimitBreakBase;
  std::vector<engine::Ref<SplitAlphaImage>> battleCharaLimitBreaks;
  std::vector<engine::Ref<CharaIcon>> cmp_AssistChara;
  std::vector<engine::Ref<engine::SceneObject>> go_EmptyAssistChara;
  engine::Ref<SplitAlphaImage> img_Element;

  void Setup(const cache::BattleDeckCardCache* member); // null for an empty place

  COMPONENT_CLASS(LimitedPvpCommonDeckMember, Component)

 private:
  void ShowAssists(const std::vector<cache::UserAssistCard>& cards);
};

// Whom LimitedPvpOpponentUserDetailDialog is about, by the place in the group. Without it that is the chosen opponent.
struct LimitedPvpUserDetail {
  int32_t index = 0;
};

// One of the cup's group, with the whole defence team.
class LimitedPvpOpponentUserDetailDialog : public Page {
 public:
  engine::Ref<SplitAlphaRawImage> img_UserBase;
  engine::Ref<SplitAlphaImage> img_UserIcon;
  engine::Ref<engine::Text> txt_UserName;
  engine::Ref<engine::Text> txt_UserLv;
  std::vector<engine::Ref<TemplateLinker>> lnk_NickName;
  std::vector<engine::Ref<LimitedPvpCommonDeckMember>> limitedPvpCommonDeckMembers;
  engine::Ref<engine::Text> txt_TeamPower;
  engine::Ref<engine::Text> txt_Rank;
  engine::Ref<SplitAlphaImage> img_Base;
  engine::Ref<engine::Text> txt_ClassPoint;
  std::vector<engine::Color> rankBaseColors; // from the first place on

  engine::Task<> OnPretreat(PageEvent& ev) override;

  COMPONENT_CLASS(LimitedPvpOpponentUserDetailDialog, Page)

 private:
  void Setup(const proto::EventLimitedPvpBattleUser& user);
  void ShowPortrait(int32_t cardId);
};
