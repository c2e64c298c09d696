#pragma once

#include <map>
#include <memory>
#include <vector>

#include "pages/room/OfficeOrderParts.h"
#include "ui/WidgetClasses.h"

class OfficeWorkSystemLog;
class RoomOfficeWorkDispatchResultCharaItem;
namespace proto {
struct FinishOfficeWorkReceiveData;
}

// What follows the results, in this order.
struct OfficeNotices {
  bool isRareQuest = false;
  bool isCpReward = false;
  bool isJVSupport = false;

  // The event of the first one that is left; after them the results are closed.
  std::string_view Next() const;
};

// What those had who gain by the works, before these are fetched: where it is full it grows no more.
struct OfficeExperience {
  std::map<int32_t, int32_t> ranks; // of characters
  std::map<int64_t, int32_t> cards; // by their unique ids
};

// How works went, one at a time: what they brought to the player, to those who worked and to who asked.
class RoomOfficeWorkDispatchResultInfo : public engine::Component {
 public:
  OfficeOrderSummary summary;
  engine::Ref<SplitAlphaImage> img_OrderType;
  engine::Ref<engine::SceneObject> go_Success;
  engine::Ref<engine::SceneObject> go_BigSuccess;
  engine::Ref<engine::SceneObject> go_SuperSuccess;
  engine::Ref<engine::Text> txt_Money;
  engine::Ref<engine::Text> txt_Exp;
  engine::Ref<engine::Text> txt_Cp;
  engine::Ref<DynamicList> lst_RewardItemList;
  int32_t listFixedNum = 3;
  std::vector<engine::Ref<RoomOfficeWorkDispatchResultCharaItem>> editCharaIcons;
  engine::Ref<engine::Image> img_CpGauge;
  engine::Ref<engine::Text> txt_CpLevel;
  engine::Ref<engine::Text> txt_AddCp;
  engine::Ref<engine::SceneObject> go_Favorability;
  engine::Ref<engine::Text> txt_LogTitle;
  engine::Ref<OfficeWorkSystemLog> cmp_OfficeWorkSystemLog;
  engine::Ref<ButtonEx> btn_Close;
  engine::Ref<SwitcherGroup> swt_Pagenations;
  std::vector<engine::Ref<engine::SceneObject>> pagenations;
  engine::Ref<engine::SceneObject> go_ListIndicator;
  engine::Ref<engine::SceneObject> go_Arrow;

  void SetUp(std::shared_ptr<const proto::FinishOfficeWorkReceiveData> results, const OfficeExperience& before,
             const OfficeNotices& notices);
  void ChangeResult(int32_t index); // beyond the ends it goes round
  int32_t rewardIndex() const { return rewardIndex_; }
  void DrawSystemLogBottom();

  COMPONENT_CLASS(RoomOfficeWorkDispatchResultInfo, Component)

 private:
  void SetupResultUI();
  void ShowGains(const proto::OfficeWorkWorkerResultInfo& result);
  void ShowFriendship(const proto::OfficeWorkWorkerResultInfo& result);

  std::shared_ptr<const proto::FinishOfficeWorkReceiveData> results_;
  OfficeExperience before_;
  int32_t rewardIndex_ = 0;
  std::vector<bool> isPlayedEffectMulti_; // which have told how it went
};
