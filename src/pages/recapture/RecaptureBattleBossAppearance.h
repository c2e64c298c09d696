#pragma once

#include <memory>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"
#include "ui/WidgetClasses.h"
#include "ui/navigation/PageEvent.h"

namespace proto {
struct RecaptureBattleLocationInfo;
}

// The last boss steps out of the dark, over the whole map, and stays until the player has seen enough.
class RecaptureBattleBossAppearance : public engine::Component, public PageEvent::IReceiver {
 public:
  engine::Ref<engine::SceneObject> root;
  engine::Ref<engine::SceneObject> blocker;
  engine::Ref<engine::SceneObject> ui; // what closes it, once the motion is over
  engine::Ref<engine::Text> txt_Name;
  std::vector<engine::Ref<engine::SceneObject>> go_DifficultLabel; // from the lowest on
  engine::Ref<SplitAlphaRawImage> charaImageSilhouette;
  engine::Ref<SplitAlphaRawImage> charaImageColor;

  // Of the place that the boss holds; ends at once when nobody is known to be there.
  engine::Task<> Play(std::shared_ptr<const proto::RecaptureBattleLocationInfo> location);

  void OnReceive(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleBossAppearance, Component)

 private:
  engine::Task<> LoadPicture(engine::Ref<SplitAlphaRawImage> image, int32_t imageid);

  bool isClosed_ = false;
};
