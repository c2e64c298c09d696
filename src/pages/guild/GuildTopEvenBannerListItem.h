#pragma once

#include <vector>

#include "shared/banners/BannerCarousel.h"
#include "ui/lists/DynamicListItemBase.h"

// Another place for banners in the hall. Nothing shows it.
class GuildEventLogoInfo : public BannerCarousel {
 public:
  COMPONENT(GuildEventLogoInfo, BannerCarousel)
};

// The banner of the guild's battle: grey until it begins, and when it is over.
class GuildTopEvenBannerListItem : public DynamicListItemBase {
 public:
  engine::Ref<ButtonEx> btn_GuildBattle;
  engine::Ref<SplitAlphaImage> img_GuildBattle;
  std::vector<engine::Ref<SplitAlphaImage>> img_GuildBattleLogo; // by GuildBattleManager::Mode
  engine::Ref<engine::SceneObject> go_GuildBattleOpen;
  engine::Ref<engine::SceneObject> go_GuildBattleClose;
  engine::Ref<engine::SceneObject> go_GuildBattleBadge;

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(GuildTopEvenBannerListItem, DynamicListItemBase)
};
