#pragma once

#include "engine/math/Vectors.h"
#include "engine/objects/SceneObject.h"
#include "ui/WidgetClasses.h"

// Shows how much of a download has arrived. It stands on the UI root's canvas for the whole run and gives itself to the
// download manager, which switches `autoVisibleMode` off while it moves the gauge itself.
class DownloadBar : public engine::Component {
 public:
  bool autoVisibleMode = true; // it shows by itself while the asset-load manager downloads something
  engine::Ref<engine::SceneObject> go_Base;
  engine::Ref<engine::Slider> sld_Gauge;
  engine::Ref<engine::Text> txt_ProgressText;

  void SetVisible(bool is_visible);
  void SetProgress(float progress); // 0 to 1
  void SetBaseRectTransformPos(const engine::Vector3& pos);
  void ResetBaseRectTransformPos() { SetBaseRectTransformPos(defaultAnchoredPosition_); }

  void OnCreated() override;
  void OnFrame() override;
  void OnTeardown() override;

 private:
  engine::Vector3 defaultAnchoredPosition_{0};

  COMPONENT_CLASS(DownloadBar, Component)
};
