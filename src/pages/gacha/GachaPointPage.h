#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Signal.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

// What is common to pages about medals: the banners of the gachas that share them, in fixed places or, when there are
// more of them, in a list.
class GachaPointPage : public Page {
 public:
  engine::Ref<engine::SceneObject> go_FixedBanners;
  std::vector<engine::Ref<ImageEx>> img_Banners;
  engine::Ref<engine::SceneObject> go_BannerList;
  engine::Ref<DynamicList> lst_BannerList;
  engine::Ref<engine::SceneObject> go_ScrollLeftIcon; // more of them lie before, or behind
  engine::Ref<engine::SceneObject> go_ScrollRightIcon;

  COMPONENT_CLASS(GachaPointPage, Page)

 protected:
  void ShowBanners(const std::vector<int32_t>& imageIds);

 private:
  void ShowArrows(const engine::Vector2& position);

  engine::Connection scrolled_;
};

class GachaPointBannerListItem : public FilledListItem {
 public:
  engine::Ref<ImageEx> img_Banner;

  COMPONENT_CLASS(GachaPointBannerListItem, FilledListItem)
};
