#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "shared/banners/BannerCarousel.h"
#include "ui/lists/DynamicListItemBase.h"

namespace proto {
struct EventTopCacheInfo;
}

// Events that the page itself chooses.
class CustomEventBannerInfo : public BannerCarousel {
 public:
  enum class BannerTag : int32_t { None, Notice, Open, Close };
  struct BannerInfo {
    // The tag and the badge tell how the event stands, and whether a mission of it is done.
    BannerInfo(const std::string& event_name, const std::shared_ptr<const proto::EventTopCacheInfo>& top_cache,
               bool is_disable = false);

    std::shared_ptr<const proto::EventTopCacheInfo> eventTopCache;
    std::string eventName;          // that a tap sends
    std::optional<int32_t> eventID; // with it; else the event's own
    BannerTag bannerTag = BannerTag::None;
    bool isShowBadge = false;
    bool isDisable = false;
  };

  float bannerInterval = 0; // seconds; 0 to stand still

  void SetUp(std::vector<BannerInfo> banners); // as many as there are dots
  using BannerCarousel::GetCount;
  const std::vector<BannerInfo>& banners() const { return banners_; }

  COMPONENT(CustomEventBannerInfo, BannerCarousel)

 protected:
  float Interval() const override { return bannerInterval; }

 private:
  std::vector<BannerInfo> banners_;
};

class CustomEventBannerListItem : public DynamicListItemBase {
 public:
  engine::Ref<ImageEx> img_EventLogo;
  engine::Ref<engine::SceneObject> img_EventLogoDisable; // shades it
  engine::Ref<ButtonEx> btn_EventLogo;
  engine::Ref<engine::SceneObject> go_Badge;
  engine::Ref<ImageEx> img_BannerTag;
  std::vector<engine::Ref<engine::Sprite>> bannerTagSprites; // by tags

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(CustomEventBannerListItem, DynamicListItemBase)
};
