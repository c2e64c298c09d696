/*
 * Shows banners for events that a page passes in. A BannerInfo works out its tag and badge once,
 * when it is made; SetUp stores the list, and the items find the carousel above them and read
 * their entry by index. A tap sends the entry's event name and id, and for an event under notice
 * that name leads to a short message instead.
 */
#include "shared/banners/CustomEventBannerInfo.h"

#include "engine/draw/Sprite.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "game/missions/MissionManager.h"
#include "records/player/Events.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/navigation/Page.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(CustomEventBannerListItem, img_EventLogo, img_EventLogoDisable, btn_EventLogo, go_Badge, img_BannerTag,
                 bannerTagSprites)

static const SharedPageEvent notice("ToNoticeEvent", [](PageEvent&) { ShowBelt("event_deadline_caution", 6); });

CustomEventBannerInfo::BannerInfo::BannerInfo(const std::string& event_name,
                                              const std::shared_ptr<const proto::EventTopCacheInfo>& top_cache,
                                              bool is_disable)
    : eventTopCache(top_cache), eventName(event_name), isDisable(is_disable) {
  if (!top_cache) return;
  // Notice is asked first and wins if the event also counts as open; what is neither gets Close.
  bannerTag = EventTopCacheInfoEx::IsNotice(*top_cache) ? BannerTag::Notice
              : EventTopCacheInfoEx::IsOpen(*top_cache) ? BannerTag::Open
                                                        : BannerTag::Close;
  if (bannerTag == BannerTag::Notice) eventName = "ToNoticeEvent"; // nobody can go there yet
  // Without a mission manager the badge stays off.
  if (!MissionManager::isValid()) return;
  const MissionManager& missions = *MissionManager::instance();
  const int32_t id = top_cache->event_topid;
  const bool isFlood = EventTopCacheInfoEx::IsEventFloodCoopEvent(top_cache.get());
  isShowBadge = (isFlood ? missions.GetEventFloodCoopClearCount(id) : missions.GetEventClearCount(id)) > 0;
}

void CustomEventBannerInfo::SetUp(std::vector<BannerInfo> banners) {
  // Stored before ShowBanners, because the items of the list read from banners_.
  banners_ = std::move(banners);
  // Seven banners with five dots show the first five.
  ShowBanners(int32_t(std::min(banners_.size(), switcherObjList.size())));
}

void CustomEventBannerListItem::UpdateItem(int index, int, int) {
  const auto* carousel = Object().GetAbove<CustomEventBannerInfo>();
  if (carousel && index >= 0 && size_t(index) < carousel->banners().size()) {
    const CustomEventBannerInfo::BannerInfo& banner = carousel->banners()[size_t(index)];
    if (banner.eventTopCache) {
      ShowRowPicture(img_EventLogo,
                     LoadSupportUtility::GetEventTopBigBannerAssetPath(banner.eventTopCache->home_iconid));
    }
    Show(img_EventLogoDisable, banner.isDisable);
    Show(go_Badge, banner.isShowBadge);
    // The tag's number is the index of its sprite: None 0, Notice 1, Open 2, Close 3. A tag with
    // no entry or an empty one is hidden.
    const auto tag = size_t(banner.bannerTag);
    Show(img_BannerTag, tag < bannerTagSprites.size() && bannerTagSprites[tag]);
    if (tag < bannerTagSprites.size()) SetSprite(img_BannerTag, bannerTagSprites[tag]);
    btn_EventLogo->clickEventName = banner.eventName;
    // An id that was set goes first, even if it is 0; then comes the event's own, and 0 if there
    // is no event.
    btn_EventLogo->clickEventID = banner.eventID.value_or(banner.eventTopCache ? banner.eventTopCache->event_topid : 0);
  }
}
