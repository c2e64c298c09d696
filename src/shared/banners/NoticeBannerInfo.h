#pragma once

#include "shared/banners/BannerCarousel.h"

// What the server wants to show at home: pictures from the web.
class NoticeBannerInfo : public BannerCarousel {
 public:
  void Setup(); // once it is visible
  void SetVisible(bool visible);

  void Needs(engine::TemplateNeeds& needs);

  COMPONENT(NoticeBannerInfo, BannerCarousel)

 protected:
  float Interval() const override { return isVisible_ ? BannerCarousel::Interval() : 0; }
  void OnStop() override {
    CountAnew();
    BannerCarousel::OnStop();
  }

 private:
  bool isVisible_ = true;
  bool isReserveUpdate_ = false;
};
