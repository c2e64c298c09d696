#pragma once

#include <cstdint>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "ui/WidgetClasses.h"

// Banners side by side, of which one is seen, with a dot for each below them. They move on by themselves while nothing
// else happens; a tap on one sends its event to the page.
class BannerCarousel : public engine::Component {
 public:
  engine::Ref<DynamicList> lst_BannerList;
  engine::Ref<SwitcherGroup> cmp_SwitcherGroup;
  std::vector<engine::Ref<engine::SceneObject>> switcherObjList; // the dots

  void OnLateFrame() override;

 protected:
  // Hidden without any.
  void ShowBanners(int32_t count);
  int32_t GetCount() const;
  void GoTo(int32_t index);
  virtual float Interval() const; // seconds; 0 to stand still
  virtual void OnStop();          // a banner has come to the middle
  void CountAnew();               // the seconds until the next one

 private:
  double snap_ = 0; // when they moved last

  COMPONENT_CLASS(BannerCarousel, Component)
};
