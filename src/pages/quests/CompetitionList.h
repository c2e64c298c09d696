#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "ui/WidgetClasses.h"
#include "ui/lists/DynamicElementBase.h"

namespace proto {
struct EventTopCacheInfo;
}

// A competition that the player can enter, or the place where the next one will be.
class CompetitionListItem : public DynamicElementBase {
 public:
  struct Competition {
    std::shared_ptr<proto::EventTopCacheInfo> event; // null for the training, and for none
    int32_t index = 0;                               // in the list of events
    bool isTraining = false;
  };

  engine::Ref<ButtonEx> btn_Button;
  engine::Ref<ImageEx> img_Thumbnail;
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<engine::Text> txt_Schedule;
  engine::Ref<engine::SceneObject> go_Base;
  engine::Ref<engine::SceneObject> go_Empty;

  void Refresh(DynamicElements& elements, int index, DynamicElement& element) override;
  void UpdateItem(const Competition& data);

  COMPONENT_CLASS(CompetitionListItem, DynamicElementBase)
};

// The competitions on the quest page: the training first, then those of events.
class CompetitionList : public engine::Component {
 public:
  engine::Ref<DynamicElements> lst_CompetionList;
  float elementSpaceX = 0;

  std::vector<std::shared_ptr<proto::EventTopCacheInfo>> eventList; // as they are shown

  void UpdateEventList();

  COMPONENT_CLASS(CompetitionList, Component)
};
