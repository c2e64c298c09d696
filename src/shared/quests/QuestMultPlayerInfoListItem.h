#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "engine/tasks/Task.h"
#include "ui/lists/DynamicListItemBase.h"

class StampBalloonPool;
class UserTitleIcon;
namespace proto {
struct CoopMemberInfo;
}

// One of those who fight together.
struct CoopMember {
  int32_t userid = 0; // 0 for nobody
  std::string name;
  int32_t rank = 0;
  int64_t power = 0;
  int32_t profileCardId = 0;
  std::vector<std::pair<int32_t, int32_t>> titles; // with their numbers

  static CoopMember Of(const proto::CoopMemberInfo& info);
};

// The place of one who hasn't come yet.
class QuestMultiEmpty : public engine::Component {
 public:
  enum class BackgroundColor : int32_t { Color1, Color2 };

  engine::Ref<engine::Text> txt_Matching;
  std::vector<engine::Ref<engine::SceneObject>> img_BackgroundImages; // one for each colour
  std::string matchingText;                                           // points come and go behind it
  int32_t matchingTextPeriodNum = 3;
  float matchingTextUpdateInterval = 0.3f;

  void SetBackgroundColor(BackgroundColor color);
  void OnFrame() override;

  COMPONENT_CLASS(QuestMultiEmpty, Component)

 private:
  float elapsed_ = 0;
  int32_t points_ = -1;
};

// Shows a member, or that a place is free.
class QuestMultPlayerInfoListItemView : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> go_Base;
  engine::Ref<engine::Text> player_name;
  engine::Ref<engine::Text> lv;
  engine::Ref<engine::Text> power;
  engine::Ref<SplitAlphaImage> img_PlayerIcon;
  engine::Ref<StampBalloonPool> cmp_StampBalloonPool;
  std::vector<engine::Ref<UserTitleIcon>> cmp_UserTitleIcon;
  engine::Ref<QuestMultiEmpty> cmp_QuestMultiEmpty;
  engine::Ref<ButtonEx> btn_UserProfile;

  void SetPlayer(const CoopMember& member);
  void SetEmpty() { SetPlayer({}); }
  int32_t userid() const { return userid_; }
  void PlayStamp(int32_t stampId);
  void SetActiveUserProfileButton(bool isActive);

  COMPONENT_CLASS(QuestMultPlayerInfoListItemView, Component)

 private:
  int32_t userid_ = 0;
};

// The same as a row of a list, and as a card that pages know by its name.
class QuestMultPlayerInfoListItem : public DynamicListItemBase {
 public:
  QuestMultPlayerInfoListItemView& view() const { return *Get<QuestMultPlayerInfoListItemView>(); }

  COMPONENT(QuestMultPlayerInfoListItem, DynamicListItemBase)
};
