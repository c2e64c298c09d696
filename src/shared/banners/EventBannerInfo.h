#pragma once

#include "shared/banners/BannerCarousel.h"

// The events that run now, as the home manager lists them.
class EventBannerInfo : public BannerCarousel {
 public:
  void SetUp(int32_t list_count) { ShowBanners(list_count); }
  void Needs(engine::TemplateNeeds& needs);

  COMPONENT(EventBannerInfo, BannerCarousel)
};
