/*
 * Works out the badges on demand from the cached player data, the two replies of home and the
 * managers. Each question first checks that its source is there, so it can be asked early. Nothing
 * is stored here except the mark for new gachas, which lives in the player's preferences and so
 * outlasts the reply that set it.
 */
#include "game/home/MenuBadges.h"

#include <algorithm>

#include "cards/CardManager.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/ItemTables.h"
#include "data/tables/ShopTables.h"
#include "game/home/UserManager.h"
#include "game/items/ItemManager.h"
#include "game/session/MaintenanceManager.h"
#include "game/shops/ShopManager.h"
#include "records/methods/Home.h"
#include "records/player/Items.h"
#include "records/player/User.h"
#include "ui/Widgets.h"

bool MenuBadges::IsShut(ContentType content) {
  const auto maintenance = MaintenanceManager::instance();
  return maintenance && maintenance->IsSelectContentUnderMaintenance(content);
}

int32_t MenuBadges::Presents() {
  const auto presents = DiffResultDataManagerGen::Current().user_present_box_count_cache();
  return presents ? presents->count : 0;
}

int32_t MenuBadges::ClearedMissions() {
  return MissionManager::isValid() ? MissionManager::instance()->GetClearCount() : 0;
}

void MenuBadges::ShowMissions(const MissionManager::Badge& badge) {
  // Zeros clear the badge while missions are shut or not loaded yet.
  if (IsShut(ContentType::Mission) || !MissionManager::isValid()) return MissionManager::SetBadge(badge, 0, 0);
  using enum MissionCategory;
  // Open missions are counted for the daily categories alone, while the number shown is that of
  // the cleared ones.
  int32_t open = 0;
  for (const MissionCategory category : {Daily, EventDaily}) {
    open += MissionManager::instance()->GetConditionMatchMissionCount(0, category, MissionState::Open);
  }
  MissionManager::SetBadge(badge, ClearedMissions(), open);
  SetNumber(badge.count, ClearedMissions());
}

// The first limited shop decides.
bool MenuBadges::HasLimitedShopUpdate() {
  for (const auto& shop : DiffResultDataManagerGen::Current().user_shop()) {
    const auto row = ShopContainer::Find(shop->shopid);
    // Shops without a table row are passed over like those of other types.
    if (!row || row->shopType != ShopType::Limited) continue;
    // This returns from within the loop: if the first limited shop is closed, the answer is no,
    // even if a later one is open.
    return shop->state != ShopState::Close && ShopManager::limitedShopUpdateCount() > 0;
  }
  return false;
}

bool MenuBadges::HasGuildNews() {
  const auto home = UserManager::isValid() ? UserManager::instance()->getHomeData2 : nullptr;
  // These numbers come as lists; an empty list counts like a zero.
  const auto has = [](const std::vector<int32_t>& number) { return !number.empty() && number[0] > 0; };
  return home && (!home->new_guild_info.empty() || has(home->request_guild_num) || has(home->recruit_guild_num));
}

bool MenuBadges::HasCardToGet() {
  return CardManager::isValid() && std::ranges::any_of(ItemManager::itemInfoList(), [](const auto& item) {
           // The card starts out null and is filled by GetCard, so it may be asked whether it is
           // available only after GetCard has succeeded.
           std::shared_ptr<ICardInfo> card;
           return ItemContainerEx::IsCardLimitBreak(ItemContainer::Find(item->itemid)) &&
                  CardManager::instance()->GetCard(item->param, card) && card->Available();
         });
}

bool MenuBadges::HasGacha() {
  constexpr std::string_view newGachaKey = "gacha_new_badge"; // gachas clear it
  const auto home = UserManager::isValid() ? UserManager::instance()->getHomeData : nullptr;
  const bool isFree = home && !home->executable_normal_gacha.empty();
  // The mark is written down, so the badge stays when a later reply no longer carries the notice.
  if (home && std::ranges::count(home->notices, NoticeType::GachaMovie, &proto::NoticeInfo::notice_type) > 0) {
    PlayerPrefsWrapper::SetInt(newGachaKey, 1);
  }
  // Where nothing has been stored yet, the default of 1 makes the badge show.
  return isFree || PlayerPrefsWrapper::GetInt(newGachaKey, 1) == 1;
}
