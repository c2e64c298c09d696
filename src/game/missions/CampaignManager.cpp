/*
 * Works out which campaigns hold for a part of the game, from the cached events and the player's
 * purchases. UpdateEventList rebuilds the purchase lists and then lets ListCampaigns add events to
 * campaignInfos_; GetCampaignList runs the same ListCampaigns on a list of its own. An event must
 * be within its main schedule and pass IsSessionCampaign, which picks the test by content type;
 * AddCampaignInfo then joins books of one event. Listing for home also writes badge keys to the
 * player's preferences. The stamina questions skip these lists and ask StoryCampaigns about the
 * boosts each time.
 */
#include "game/missions/CampaignManager.h"

#include <algorithm>
#include <tuple>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/StoryId.h"
#include "data/time/ScheduleSimpleEx.h"
#include "data/time/SvTime.h"
#include "game/home/HomeManager.h"
#include "game/missions/StoryCampaigns.h"
#include "game/story/StoryManager.h"
#include "records/data/EventTops.h"
#include "records/player/Events.h"
#include "records/player/Items.h"

namespace {

using Check = CampaignManager::CheckContentTypeData;
using Data = CampaignManager::CampaignData;
using EventTop = std::shared_ptr<proto::EventTopCacheInfo>;

// Goes by `schedule`, while the lists below go by `main_schedule`, so an event can be listed
// although its boosts don't count at the moment. The action gets all battle boosts of one event at
// once.
template <class Action>
void ForEachBoosts(Action action) {
  for (const auto& eventTop : DiffResultDataManagerGen::Current().event_top_cache()) {
    if (ScheduleSimpleEx::Available(eventTop->schedule)) action(eventTop->battle_boosts);
  }
}

// Only stories of the main quest, and of events that the player takes part in, get cheaper.
bool HasCampaigns(ContentType content_type, int32_t bookid) {
  if (content_type != ContentType::StoryEvent) return content_type == ContentType::StoryMainQuest;
  // Book 0 stands for any and passes without a lookup.
  return bookid == 0 || StoryManager::IsExistStory(StoryType::Event, StoryId::LargeIdForBookId(bookid),
                                                   StoryId::MiddleIdForBookId(bookid), true);
}

// For which contents an event has campaigns

bool IsForMainQuest(const cache::EventBattleBoostCache& boost, const Check& check) {
  if (!StoryCampaigns::MatchesHard(boost, check.is_hard)) return false;
  if (!StoryCampaigns::NamesItsStories(boost)) return boost.story_type == StoryType::MainQuest;
  // A given series decides the large id; the middle id comes from the book either way.
  const int32_t large =
      check.series_id != 0 ? StoryId::LargeIdForSeriesId(check.series_id) : StoryId::LargeIdForBookId(check.bookid);
  return StoryCampaigns::HoldsFor(boost, StoryType::MainQuest, large, StoryId::MiddleIdForBookId(check.bookid));
}

// Difficulty plays no part here, unlike for the main quest. A boost that names no stories must be
// of type Grow, and with neither series nor book it holds for all of them. Otherwise a given
// series sets the large id and leaves the middle id 0; without one both come from the book.
bool IsForGrowQuest(const cache::EventBattleBoostCache& boost, const Check& check) {
  const bool isNamed = StoryCampaigns::NamesItsStories(boost);
  if (!isNamed && boost.story_type != StoryType::Grow) return false;
  if (!isNamed && boost.story_seriesid < 1 && boost.story_bookid < 1) return true;
  const bool hasSeries = check.series_id != 0;
  return StoryCampaigns::HoldsFor(
      boost, StoryType::Grow,
      hasSeries ? StoryId::LargeIdForSeriesId(check.series_id) : StoryId::LargeIdForBookId(check.bookid),
      hasSeries ? 0 : StoryId::MiddleIdForBookId(check.bookid));
}

bool IsForEventQuest(const cache::EventBattleBoostCache& boost, const Check& check) {
  // A boost of another story type still counts when its series is the one asked for and belongs to
  // events. The test for more than 0 keeps a boost without a series from matching a check without
  // one.
  const bool isOfSeries = boost.story_seriesid > 0 && boost.story_seriesid == check.series_id &&
                          StoryId::GetStoryTypeForSeriesId(boost.story_seriesid) == StoryType::Event;
  if (boost.story_type != StoryType::Event && !isOfSeries) return false;
  const ZunEventType type = boost.event_info.event_type;
  // These two types hold only if HasCampaigns accepts the book; the others hold whatever the book.
  const bool needsStory =
      type == ZunEventType::BattleBoostExpUser || type == ZunEventType::BattleBoostFirstClearStaminaZero;
  return !needsStory || HasCampaigns(ContentType::StoryEvent, check.bookid);
}

bool IsSessionCampaign(const proto::EventTopCacheInfo& top, const Check& check) {
  const auto anyBoost = [&](auto isFor) {
    return std::ranges::any_of(top.battle_boosts, [&](const auto& boost) { return isFor(boost, check); });
  };
  switch (check.content_type) {
    case ContentType::Home:
      return !top.battle_boosts.empty() || !top.coop_boosts.empty();
    case ContentType::StoryMainQuest:
      return anyBoost(IsForMainQuest);
    case ContentType::StoryGrow:
      return anyBoost(IsForGrowQuest);
    case ContentType::StoryEvent:
    case ContentType::EventQuest:
      return anyBoost(IsForEventQuest);
    case ContentType::Coop:
      // An event with both kinds of boosts is listed for home but not for coop.
      return !top.coop_boosts.empty() && top.battle_boosts.empty();
    default:
      return false;
  }
}

// What the player has bought

bool IsOfEventQuests(ContentType content) {
  return content == ContentType::EventQuest || content == ContentType::StoryEvent;
}

bool IsActivatePurchaseItem(ContentType content, int32_t eventTopId) {
  using enum PurchaseItemEffectType;
  if (content != ContentType::Home && content != ContentType::StoryGrow && !IsOfEventQuests(content)) return false;
  const PurchaseItemEffectType wanted =
      content == ContentType::StoryGrow ? AddMaxLimitedPointStoryBookGrowPlay : BattleBoostEventPoint;
  // For home, a purchase with a table row is enough, whatever the event. Elsewhere it needs an
  // effect of the wanted type whose target is this event, or 0 for any.
  return std::ranges::any_of(DiffResultDataManagerGen::Current().user_purchase_item(), [&](const auto& bought) {
    if (!PurchaseItemContainer::Find(bought->purchase_itemid)) return false;
    if (content == ContentType::Home) return true;
    const auto effects = PurchaseItemEffectGroupContainer::Find(bought->purchase_itemid);
    return effects && std::ranges::any_of(effects->container.items, [&](const PurchaseItemEffect& effect) {
             return effect.type == wanted && (effect.type_targetid == eventTopId || effect.type_targetid == 0);
           });
  });
}

// The last purchase in the table that opens something of the event; 0 when there is none.
int32_t PurchaseFor(int32_t eventTopId) {
  const auto groups = PurchaseItemEffectGroupContainer::instance();
  int32_t id = 0;
  if (!groups) return id;
  for (const auto& group : groups->items) {
    const bool isFor = std::ranges::any_of(group.container.items, [&](const PurchaseItemEffect& effect) {
      // A mission effect packs the event into its target: 1234567 gives 12345 - 12 * 1000 = 345.
      // Other targets are compared as they are.
      const bool isMission = effect.type == PurchaseItemEffectType::Mission;
      return eventTopId ==
             (isMission ? CampaignManager::GetMissionTargetEventTopID(effect.type_targetid) : effect.type_targetid);
    });
    if (isFor) id = group.key;
  }
  return id;
}

// Lists

constexpr std::string_view CAMPAIGN_BADGE_KEY = "CampaignBadgeKey_", PURCHASE_ITEM_BADGE_KEY = "PurchaseItemBadgeKey_";

std::string BadgeKey(std::string_view kind, int32_t id) {
  return std::string(kind) + std::to_string(id);
}

// Home lights its badge for what the player hasn't seen yet.
void NoteSeen(const std::string& key) {
  // The key's presence is the mark, not its value. A campaign thus lights the badge once, until
  // ListCampaigns removes its key.
  if (PlayerPrefsWrapper::HasKey(key)) return;
  PlayerPrefsWrapper::SetInt(key, 1);
  if (!HomeManager::isCampaignBadge()) HomeManager::SetIsCampaignBadge(true);
}

void AddCampaignInfo(const EventTop& top, CampaignManager::Campaigns& list) {
  Data campaign{.infos = {top}};
  if (!top->battle_boosts.empty()) {
    const auto& first = top->battle_boosts.front();
    campaign.eventTopID = top->event_topid;
    campaign.group = CampaignManager::CampaignGroup::MainBook;
    campaign.isHard = first.is_hard > 0;
    campaign.eventType = first.event_info.event_type;
    // The first boost stands for the whole event here. If it names no stories, the event gets an
    // entry of its own.
    const auto same = std::ranges::find_if(list, [&](const Data& other) {
      return StoryCampaigns::NamesItsStories(first) && other.eventTopID == campaign.eventTopID &&
             other.group == campaign.group && other.isHard == campaign.isHard && other.eventType == campaign.eventType;
    });
    if (same != list.end()) {
      same->infos.push_back(top);
      // Each event in here has a front(): only those with battle boosts get the group MainBook,
      // which an entry needs to be joined.
      std::ranges::stable_sort(same->infos, {},
                               [](const EventTop& info) { return info->battle_boosts.front().story_bookid; });
      return;
    }
  } else if (!top->coop_boosts.empty()) {
    // The group stays None, so these events are never joined.
    campaign.eventTopID = top->event_topid;
    campaign.eventType = top->coop_boosts.front().event_info.event_type;
  }
  list.push_back(std::move(campaign));
}

void ListCampaigns(const Check& check, CampaignManager::Campaigns& list) {
  const auto& player = DiffResultDataManagerGen::Current();
  const bool isHome = check.content_type == ContentType::Home;
  for (const EventTop& top : player.event_top_cache()) {
    const std::string key = BadgeKey(CAMPAIGN_BADGE_KEY, top->event_topid);
    if (!ScheduleSimpleEx::Available(top->main_schedule)) {
      // Forgetting the key lets the badge light again if the event comes back. This happens
      // whichever content is asked for.
      if (PlayerPrefsWrapper::HasKey(key)) PlayerPrefsWrapper::DeleteKey(key);
    } else if (IsSessionCampaign(*top, check)) {
      AddCampaignInfo(top, list);
      if (isHome) NoteSeen(key);
    }
  }
  // The whole list is sorted, entries of earlier calls included, by the rule of the content asked
  // for last. For home, event 9 closing at 100 precedes event 5 closing at 200; elsewhere the
  // first part is 0 throughout and the id decides.
  std::ranges::stable_sort(list, {}, [isHome](const Data& campaign) {
    const auto& first = *campaign.infos.front();
    return std::pair(isHome ? first.main_schedule.close_time : 0, first.event_topid);
  });
}

// What is in force comes first, and of that what ends first.
void SortPurchaseInfos(CampaignManager::Campaigns& list, bool isHome) {
  std::ranges::stable_sort(list, {}, [isHome](const Data& campaign) {
    const auto& bought = campaign.purchaseItemData;
    // The 0u gives both returns the same tuple type, which the lambda's deduced return type
    // requires. With equal first parts the purchase id decides.
    if (!isHome) return std::tuple(false, 0u, bought.purchaseId);
    // Available is true for a time still ahead, as IsOver reads it, and false sorts before true,
    // so what has begun comes first.
    return std::tuple(SvTime::Available(int64_t(bought.enableTime)), bought.limitTime, bought.purchaseId);
  });
}

// Over means begun, limited and past the first limit. A purchase without a limit is never over,
// nor is one that hasn't begun, so ListPurchases can show it beforehand.
bool IsOver(const proto::UserPurchaseItemInfo& bought) {
  return !SvTime::Available(int64_t(bought.enable_time)) && !bought.limit_time.empty() &&
         !SvTime::Available(int64_t(bought.limit_time.front()));
}

} // namespace

void CampaignManager::UpdateEventList(ContentType content_type, bool is_hard, int32_t bookid, int32_t series_id,
                                      bool clear) {
  // Only the campaigns can gather: the purchase lists are refilled by each call and hold those for
  // the last content.
  if (clear) campaignInfos_.clear();
  ListPurchases(content_type);
  ListCampaigns({content_type, is_hard, bookid, series_id}, campaignInfos_);
  nowSelectContentType_ = content_type;
}

void CampaignManager::ListPurchases(ContentType content_type) {
  quorinPassInfos_.clear();
  const auto& player = DiffResultDataManagerGen::Current();
  purchaseInfos_.clear();
  const bool isHome = content_type == ContentType::Home;
  for (const auto& bought : player.user_purchase_item()) {
    const auto item = PurchaseItemContainer::Find(bought->purchase_itemid);
    const auto effects = PurchaseItemEffectGroupContainer::Find(bought->purchase_itemid);
    if (IsOver(*bought) || !item || !effects) continue;
    const bool isSeasonPass = item->purchaseItemType == PurchaseItemType::SeasonPass;
    // One entry for each effect that fits, so a purchase can appear several times with the same
    // purchaseId.
    for (const PurchaseItemEffect& effect : effects->container.items) {
      const bool isForEvents =
          IsOfEventQuests(content_type) && effect.type == PurchaseItemEffectType::BattleBoostEventPoint;
      // Home takes everything and a season pass goes in for any content; other purchases need an
      // event content and the event point effect.
      if (!isHome && !isSeasonPass && !isForEvents) continue;
      purchaseInfos_.push_back(
          {.infos = {},
           .isPurchaseItemData = true,
           .purchaseItemData = {.purchaseId = item->key,
                                .purchaseItemName = effect.name,
                                .purchaseEffectInfo = item->name,
                                .type = effect.type,
                                .type_value = effect.type_value,
                                .type_targetid = effect.type_targetid,
                                .limitTime = bought->limit_time.empty() ? 0 : bought->limit_time[0],
                                .enableTime = bought->enable_time}});
      if (isSeasonPass && item->seasonPassType == SeasonPassType::QuorinCity) {
        quorinPassInfos_.push_back(purchaseInfos_.back());
      }
      if (isHome) NoteSeen(BadgeKey(PURCHASE_ITEM_BADGE_KEY, item->key));
    }
  }
  SortPurchaseInfos(purchaseInfos_, isHome);
  SortPurchaseInfos(quorinPassInfos_, isHome);
}

CampaignManager::Campaigns CampaignManager::GetCampaignList(std::span<const CheckContentTypeData> checks) {
  Campaigns list;
  // The manager's own lists stay as they are, but a check for home still writes badge keys.
  for (const CheckContentTypeData& check : checks) ListCampaigns(check, list);
  return list;
}

bool CampaignManager::IsCampaign(ContentType content_type, bool is_hard, int32_t bookid, bool checkPurchaseItem) {
  // Series 0 is passed, so an event boost that would match by its series alone isn't found. A
  // purchase counts only together with an event within its main schedule.
  return std::ranges::any_of(DiffResultDataManagerGen::Current().event_top_cache(), [&](const EventTop& top) {
    return ScheduleSimpleEx::Available(top->main_schedule) &&
           (IsSessionCampaign(*top, {content_type, is_hard, bookid, 0}) ||
            (checkPurchaseItem && IsActivatePurchaseItem(content_type, top->event_topid)));
  });
}

// Purchases

bool CampaignManager::IsActivateQuorinPass() {
  return !HomeManager::IsExpiredSeasonPass(SeasonPassType::QuorinCity);
}

bool CampaignManager::IsSetDropStoryPointEvent(int32_t eventTopId) {
  const EventTop top = DiffResultDataManagerGen::Current().event_top_cache().Find(eventTopId);
  return top && !top->drop_story_event_points.empty();
}

bool CampaignManager::IsUnlockMainStoryCampaignPurchaseSlot(int32_t eventTopId) {
  // PurchaseFor gives 0 for none, and that is looked up like any id; the answer relies on no
  // purchase having id 0.
  return DiffResultDataManagerGen::Current().user_purchase_item().Find(PurchaseFor(eventTopId)) != nullptr;
}

std::string CampaignManager::GetUnlockPurchaseItemName(int32_t eventTopId) {
  const auto item = PurchaseItemContainer::Find(PurchaseFor(eventTopId));
  return item ? item->name : "";
}

// Stamina

int32_t CampaignManager::GetCutStaminaRate(ContentType content_type, bool is_hard, int32_t bookid) const {
  if (!HasCampaigns(content_type, bookid)) return 0;
  int32_t rate = 0;
  ForEachBoosts([&](const StoryCampaigns::Boosts& boosts) {
    // Rates of several events add up: 2000 and 3000 make 5000, half the stamina. The sum isn't
    // capped here.
    rate += StoryCampaigns::GetCutRate(boosts, content_type, is_hard, bookid);
  });
  return rate;
}

bool CampaignManager::IsCutStaminaRate(ContentType content_type, bool is_hard, int32_t bookid) const {
  return GetCutStaminaRate(content_type, is_hard, bookid) > 0;
}

bool CampaignManager::IsStaminaZeroCampaign(ContentType content_type, bool is_hard, int32_t bookid) const {
  if (!HasCampaigns(content_type, bookid)) return false;
  bool isFree = false;
  ForEachBoosts([&](const StoryCampaigns::Boosts& boosts) {
    isFree |= StoryCampaigns::AreFree(boosts, content_type, is_hard, bookid);
  });
  return isFree;
}
