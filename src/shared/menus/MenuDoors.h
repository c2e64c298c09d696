#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "game/home/HomeManager.h"

class Page;
class PageEvent;
namespace proto {
struct BannerInfo;
}

// The doors that home and the global menu have in common: all that can be shut for now, the banners, and what is sold.
// They act for the page whose button was touched: its definition says where their events lead.
class MenuDoors {
 public:
  explicit MenuDoors(Page& page) : page_(page) {}

  bool Open(PageEvent& ev); // true when that was all, or when the door stays shut
  // The event leads to the shop, unless the player has to tell their age first. Only the server knows whether they may
  // buy.
  void ToPurchase(const std::string& shopEvent);
  // Leads by "ToSelectEvent" to the event, whose stories the server opens when the player first goes there.
  void OpenStoryEvent(int32_t event_topid);

  // The same for the page's own event, which waits for the answer and leads nowhere when it is refused.
  static void CheckPurchase(Page& page, PageEvent& ev, const std::function<void(PageEvent& ev)>& onAllowed = {});

  // The page that a menu's event opens in place of the present one leads back home.
  static void LeadBackHome(const Page& menu, PageEvent& ev);

  // The lock of the guild's door comes off, if that is what is unlocked.
  static void Unlock(const std::string& unlockKey, const engine::Ref<engine::SceneObject>& guildLock,
                     const engine::Callback<void()>& cb_end);

 private:
  bool StaysShut(PageEvent& ev);
  bool ToArena(PageEvent& ev);
  bool ToStoryScenario(PageEvent& ev);
  void OpenInfo();

  void OpenBanner(PageEvent& ev);
  static void OpenBannerContent(const proto::BannerInfo& banner);
  void OpenEventBanner(PageEvent& ev);
  void OpenEvent(const std::shared_ptr<proto::EventTopCacheInfo>& event);
  void ToStoryCampaign(PageEvent& ev);
  void ToCompetitionEvent(PageEvent& ev);
  void OpenTrailer(int32_t event_topid);

  bool ToPass(PageEvent& ev);
  bool ToPassShop(PageEvent& ev);

  Page& page_;
};
