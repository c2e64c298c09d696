#pragma once

#include <string_view>
#include <vector>

#include "data/tables/EventTables.h"
#include "engine/objects/SceneObject.h"
#include "engine/ui/graphics/Text.h"
#include "ui/WidgetClasses.h"

// Something to read while the screen is covered. It stands on the page system's blocker canvas for the whole run; the
// UI root gives it to the download manager.
class DownloadTipsScreen : public engine::Component {
 public:
  // The two layouts, with a picture and without one; the first may lack a title.
  std::vector<engine::Ref<engine::SceneObject>> go_Tips;
  std::vector<engine::Ref<engine::Text>> txt_Titles;
  std::vector<engine::Ref<engine::Text>> txt_DetailTexts;
  engine::Ref<engine::SceneObject> go_Background;
  engine::Ref<SplitAlphaRawImage> img_TipsImage;

  // Shows any tip of that category; nothing when there is none.
  void SetTips(std::string_view category);
  void Hide();

  void Needs(engine::TemplateNeeds& needs);

 private:
  static Found<DownloadTip> GetRandomTipsItem(std::string_view category);
  void LoadImage(int32_t imageId);
  AssetLoader& loader();

  engine::Ref<AssetLoader> loader_;

  COMPONENT_CLASS(DownloadTipsScreen, Component)
};
