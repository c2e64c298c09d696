#pragma once

#include <memory>
#include <vector>

#include "records/data/Shops.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

struct PurchaseLineup;

// What it is opened with: the pass as the shop sells it.
struct MissionPassDetail {
  std::shared_ptr<PurchaseLineup> pass;
};

// The missions of a daily pass, and what they give.
class PurchaseShopMissionPassDetail : public Page {
 public:
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<DynamicList> lst_DetailList;
  engine::Ref<engine::SceneObject> go_MissionNoneMessage;

  engine::Task<> OnPretreat(PageEvent& ev) override;

  COMPONENT_CLASS(PurchaseShopMissionPassDetail, Page)
};

class PurchaseShopMissionPassDetailListItem : public FilledListItem {
 public:
  engine::Ref<engine::Text> txt_Text;
  engine::Ref<DynamicList> lst_RewardList;

  void ShowMission(const proto::MissionPassMissionOneInfo& mission);

  COMPONENT_CLASS(PurchaseShopMissionPassDetailListItem, FilledListItem)
};
