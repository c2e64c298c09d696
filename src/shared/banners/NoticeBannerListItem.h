#pragma once

#include <string>

#include "engine/tasks/Task.h"
#include "ui/lists/DynamicListItemBase.h"

// One of them. Until its picture has come, the usual one shows.
class NoticeBannerListItem : public DynamicListItemBase {
 public:
  engine::Ref<ButtonEx> btn_Banner;
  engine::Ref<RawImageEx> img_Banner;

  void UpdateItem(int index, int x, int y) override;
  void OnObjectEnabled() override { LoadPicture(); }

  COMPONENT_CLASS(NoticeBannerListItem, DynamicListItemBase)

 private:
  void LoadPicture();
  engine::Task<> DoLoadPicture(std::string url);

  std::string url_;
  engine::TaskHandle loadTask_;
};
