#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "game/items/ItemDetail.h"
#include "game/quests/ToPlay.h"
#include "pages/items/AcquisitionRoute.h"
#include "ui/navigation/Page.h"

class ItemIcon;

// All about an item: what it is for, and every way to get it. Whoever goes one of the ways finds it again afterwards.
class CommonItemDetails_2 : public Page {
 public:
  engine::Ref<ItemIcon> cmp_RewardIconM;
  engine::Ref<engine::Text> txt_ItemName;
  engine::Ref<engine::Text> txt_ItemComfirm; // what it is for
  engine::Ref<engine::Text> txt_ItemHaveNum;
  engine::Ref<DynamicList> lst_DynamicList;
  engine::Ref<engine::SceneObject> go_EmptyMessage;
  engine::Ref<engine::SceneObject> obj_SyntheticButton; // it can be made of others
  engine::Ref<engine::SceneObject> go_DisableSyntheticButton;

  const AcquisitionRoute* RouteAt(int32_t index) const; // null outside the list

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(CommonItemDetails_2, Page)

 private:
  void ShowItem();
  void SetHaveNum();
  void CreateList();

  bool ToStoryDetail(PageEvent& ev);
  bool ToCoopStoryDetail(PageEvent& ev);
  bool ToShop(PageEvent& ev);
  bool ToSynthetic(PageEvent& ev);
  bool Close(PageEvent& ev);
  void LeaveBy(const PageEvent& ev);
  void EndLook();
  void GetCoopList(int32_t routeIndex);
  std::shared_ptr<const IGrowCardRewardCondition> Condition() const;

  ItemDetail detail_;
  const ItemRow* item_ = nullptr;
  std::vector<AcquisitionRoute> routes_;
  bool isToGetTransform_ = false; // the player follows a way
  std::optional<ToPlay> before_;  // what the pages below are for, while a quest is looked at
  bool hasCoopList_ = false;
  bool isMaxNum_ = false;
};
