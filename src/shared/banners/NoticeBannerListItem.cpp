/*
 * Shows banners whose pictures arrive later, and puts off the carousel's set-up while it is
 * hidden. Setup on a hidden carousel leaves a mark that SetVisible acts on when it comes back. An
 * item starts a task that looks for its picture in UserManager's dictionary until the entry is
 * there.
 */
#include "shared/banners/NoticeBannerListItem.h"

#include "engine/objects/MakeTemplate.h"
#include "game/home/UserManager.h"
#include "settings/OutGameSettings.h"
#include "shared/banners/NoticeBannerInfo.h"
#include "ui/Widgets.h"
#include "ui/images/RawImageEx.h"
#include "ui/lists/DynamicList.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(NoticeBannerListItem, btn_Banner, img_Banner)

void NoticeBannerInfo::Needs(engine::TemplateNeeds& needs) {
  needs.On<NoticeBannerListItem>(*lst_BannerList->settings.itemTemplate);
}

void NoticeBannerInfo::Setup() {
  isReserveUpdate_ = !isVisible_;
  if (isVisible_) ShowBanners(int32_t(UserManager::instance()->banners.size()));
}

void NoticeBannerInfo::SetVisible(bool visible) {
  const bool comes = visible && !isVisible_;
  isVisible_ = visible;
  if (!comes) return;
  if (isReserveUpdate_) {
    Setup();
  } else {
    // With no set-up waiting, the carousel starts again from its first banner.
    GoTo(0);
  }
}

void NoticeBannerListItem::UpdateItem(int index, int, int) {
  btn_Banner->clickEventID = index;
  const auto& banners = UserManager::instance()->banners;
  url_ = size_t(index) < banners.size() ? banners[size_t(index)].image_url : "";
  LoadPicture();
}

void NoticeBannerListItem::LoadPicture() {
  // Stopped first, or the task for an earlier address could put its picture on a reused item. An
  // inactive item starts none until OnObjectEnabled calls here again.
  loadTask_.Stop();
  if (!url_.empty() && Object().IsActive()) loadTask_ = StartTask(DoLoadPicture(url_));
}

// The address is taken by value, since url_ may change while the task waits.
engine::Task<> NoticeBannerListItem::DoLoadPicture(std::string url) {
  constexpr double interval = 0.1;
  engine::Texture* usual = OutGameSettings::Current().miscSettings.default_slide_banner_texture.Get();
  const auto show = [this](engine::Texture* picture) {
    img_Banner->SetTexture(picture);
    Show(img_Banner, picture);
  };
  show(usual);
  while (!UserManager::bannerTextureDic.ContainsKey(url)) co_await engine::Seconds(interval);
  // An entry may hold null, which ends the wait and keeps the usual picture.
  const auto picture = UserManager::bannerTextureDic.Item(url);
  show(picture ? picture.get() : usual);
}
