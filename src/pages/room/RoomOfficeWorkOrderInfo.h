#pragma once

#include <span>
#include <vector>

#include "pages/room/OfficeOrderParts.h"
#include "ui/WidgetClasses.h"

// An order before anybody goes: what it brings, who would be good at it, and who has been chosen.
class RoomOfficeWorkOrderInfo : public engine::Component {
 public:
  OfficeOrderSummary summary;
  engine::Ref<SplitAlphaImage> img_OrderType;
  engine::Ref<engine::Text> txt_Description; // in the client's own words
  engine::Ref<engine::Text> txt_Money;
  engine::Ref<engine::Text> txt_Exp;
  engine::Ref<engine::Text> txt_Cp;
  engine::Ref<DynamicList> lst_RewardItemList;
  int32_t listFixedNum = 2;
  engine::Ref<DynamicElements> lst_SkillTags;
  engine::Ref<engine::RectTransform> rt_List; // the room that these have
  float baseElementSizeX = 30;                // of a tag without letters
  float elementFontSize = 13;
  float alphanumericElementFontSize = 7;
  float baseElementSpaceX = 5;
  float baseElementSpaceY = 5;
  float widthSpace = 0;
  OfficeSuccessRate rate;
  std::vector<EditCharaIcon> editCharaIcons;
  engine::Ref<ButtonEx> btn_StartOrder;
  engine::Ref<engine::SceneObject> go_DisableStartOrder;

  void SetUp(const proto::OfficeWorkOrderInfo& info, std::span<const int64_t> party);
  void SetupEditChara(std::span<const int64_t> party);

  COMPONENT_CLASS(RoomOfficeWorkOrderInfo, Component)

 private:
  void ShowSkillTags(const std::vector<std::string>& tags);

  cache::OfficeWorkOrderCache order_;
};
