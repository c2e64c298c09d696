#pragma once

#include <map>
#include <vector>

#include "engine/base/Hold.h"
#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"
#include "ui/WidgetClasses.h"
#include "ui/input/InputArea.h"
#include "ui/navigation/PageEvent.h"
#include "ui/root/SafeAreaAnchors.h"

// Fills the screen during a long download: pictures of the game's groups, one after the other, a way to the news, and
// the progress bar, which comes here for that time. The download manager opens and ends it.
class DownloadScreen : public engine::Component, public PageEvent::IReceiver, public ISafeAreaHandler {
 public:
  float switchTime = 8; // seconds for each picture
  engine::Ref<SplitAlphaRawImage> img_PMC;
  engine::Ref<engine::SceneObject> t_GaugePos; // where the bar goes
  engine::Ref<InputArea> inputArea;

  bool isInit() const { return isInit_; }
  void Next() { Turn(1); }
  void Prev() { Turn(-1); }
  void DrawNotice();
  // Sends the bar back to its canvas.
  void ResetBarPos();

  void OnReceive(PageEvent& ev) override; // its buttons
  void OnSafeAreaChanged() override;
  void OnCreated() override;
  void OnFrame() override;
  void OnTeardown() override;

 private:
  struct Picture {
    engine::Ref<engine::Texture> texture;
    engine::Ref<engine::Texture> alpha;
  };

  engine::Task<> Init();
  void LoadPictures();
  void TakeBar();
  void FitImage();
  void SetPMC();
  void Turn(int step);
  void OnFlick(const InputArea::EventData& touch);

  bool isInit_ = false;
  bool isLoadNotice_ = false;
  float timer_ = 0; // since the picture is there
  int curIndex_ = 0;
  std::vector<int32_t> organizationList_; // their pictures
  std::map<int32_t, Picture> pictures_;
  engine::Vector3 gaugeDefaultPos_{0};
  engine::Ref<AssetLoader> loader_;
  engine::Ref<TweenGroup> inTween_;
  engine::Hold blocker_, flick_;

  COMPONENT_CLASS(DownloadScreen, Component)
};
