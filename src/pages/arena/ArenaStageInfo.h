#pragma once

#include "ui/navigation/Page.h"

// Where the battles of this season take place, and by which rule.
class ArenaStageInfo : public Page {
 public:
  engine::Ref<DynamicList> lst_OfferList; // what may be asked of the player there
  engine::Ref<engine::Text> txt_StageName;
  engine::Ref<ImageEx> img_StageIcon;
  engine::Ref<engine::SceneObject> go_OfferList;
  engine::Ref<engine::SceneObject> go_EmptyOfferMessage;
  engine::Ref<engine::SceneObject> go_StageInfo;
  engine::Ref<engine::SceneObject> go_EmptyStageMessage;
  engine::Ref<engine::Text> txt_Regulation;

  engine::Task<> OnPretreat(PageEvent& ev) override;

  COMPONENT_CLASS(ArenaStageInfo, Page)

 private:
  void ShowOffers();
  void ShowPlace();
  void ShowRegulation();
};
