#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/math/Color.h"
#include "records/data/EventGachas.h"
#include "shared/dialogs/CountStepper.h"
#include "ui/navigation/Page.h"

class DungeonStageClear;
namespace proto {
struct EventTopCacheInfo;
}

// The box of an event, from which its points draw. The id of the event that opens the page is that of the event's top.
class EventPointGachaTop : public Page {
 public:
  engine::Ref<SplitAlphaImage> img_EventBanner;
  engine::Ref<engine::Text> txt_EventSchedule;
  engine::Ref<engine::Text> txt_PointBefore, txt_PointAfter; // the draws
  engine::Ref<SliderEx> cmp_PlayNumSlider;
  engine::Ref<engine::Text> txt_NowSliderValue, txt_PlayNumBtn, txt_PlayCostBtn;
  engine::Ref<DungeonStageClear> cmp_ScoutPlayEffect;
  engine::Ref<ButtonEx> btn_PlusPlayBtn, btn_MinusPlayBtn;
  engine::Ref<engine::SceneObject> go_PlayBtnDisable, go_PlusPlayBtnDisable, go_MinusPlayBtnDisable;
  engine::Ref<SplitAlphaImage> img_PointImage, img_PointImageBtn;
  std::vector<engine::Color> textColors; // of what is left: enough, and too little

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(EventPointGachaTop, Page)

 private:
  void Leave(const std::string& message); // without an event or its box there is nothing to do here

  void SetupEventInfo();
  void ShowCount();
  void ShowPoints() const;
  int64_t Points() const;
  int64_t Cost() const; // of all the draws

  void Draw();
  void Reveal();
  void AskForLineup();
  bool OpenLineup(PageEvent& ev);
  bool OpenResult(PageEvent& ev);

  std::shared_ptr<proto::EventTopCacheInfo> eventTopCache_;
  proto::EventCarnivalGachaInfo eventGachaInfo_;
  CountStepper count_;
  engine::Connection sliding_;
  engine::Hold drawing_; // the player stays until they have seen what came out
  std::vector<cache::RewardSimple> rewards_;
  std::vector<cache::RewardCommon> lineup_;
};
