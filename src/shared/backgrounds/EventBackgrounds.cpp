/*
 * Chooses the backgrounds of an event and hands them to BackGroundManager, which holds all the
 * state: list, index, interval and last time. LoadEventBackground resets that state, fills the
 * list from the book, the event or a default, and shows the first entry. UpdateEventBackGround and
 * GetEventRewardImageId then work on what the manager holds.
 */
#include "shared/backgrounds/EventBackgrounds.h"

#include <algorithm>

#include "data/tables/CardId.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "engine/device/Clock.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "settings/OutGameSettings.h"
#include "shared/backgrounds/BackGroundManager.h"

namespace EventBackgrounds {
namespace {

using Info = BackGroundManager::BGInfo;

std::vector<Info> InfosOf(const StoryBookRow& book) {
  std::vector<Info> infos;
  for (const int32_t cardid : {book.bgcardid, book.bgcardid2, book.bgcardid3, book.bgcardid4}) {
    // The first card makes an entry even when it is 0, so a book with just a background still gets
    // one. After that a 0 ends the list: cards 11, 0, 13 give one entry.
    if (cardid == 0 && !infos.empty()) break;
    infos.push_back({.is_mask = book.bgmask,
                     .bgtype = book.bgtype,
                     .bgid = book.bgid,
                     .cardid = cardid == 0 ? 0 : CardId::GetImageId(cardid)});
  }
  return infos;
}

// As many as there are cards or backgrounds; the last background stays for the rest.
std::vector<Info> InfosOf(const proto::EventTopCacheInfo& event) {
  std::vector<Info> infos;
  const auto& grounds = event.page_backgrounds;
  const std::vector<int32_t> cards = EventTopCacheInfoEx::GetEventTopCardImageIDs(&event);
  // Without this, size() - 1 below would wrap around and index an empty list.
  if (grounds.empty()) return infos;
  // Three cards and two backgrounds give three entries, the third with the second background; one
  // card and two backgrounds give two, the second with card 0.
  for (size_t i = 0; i < std::max(cards.size(), grounds.size()); i++) {
    const cache::EventPageBackgroundCache& ground = grounds[std::min(i, grounds.size() - 1)];
    infos.push_back({.is_mask = ground.mask != 0,
                     .bgtype = ground.bgtype,
                     .bgid = ground.bgid,
                     .cardid = i < cards.size() ? cards[i] : 0});
  }
  return infos;
}

} // namespace

void ResetEventBackGround() {
  BackGroundManager& manager = *BackGroundManager::instance();
  manager.bgInfoList.clear();
  manager.bgIndex = 0;
  manager.bgInterval = OutGameSettings::Current().uiSettings.eventStoryBackgroundInterbal;
  manager.bgLastTime = engine::Clock::Current().RealTime();
}

void LoadEventBackground(bool is_raid, const StoryBookRow* book, const proto::EventTopCacheInfo* event,
                         int32_t event_topid) {
  constexpr int32_t RaidDefaultBgId = 6001;
  if (!book) {
    // An id from the caller goes before the event's own.
    if (event_topid == 0 && event) event_topid = event->event_topid;
    book = StoryBookContainer::Find(StoryId::BookId(static_cast<int32_t>(StoryType::Event), event_topid, 1));
  }
  ResetEventBackGround();
  BackGroundManager& manager = *BackGroundManager::instance();
  // A book with neither a background nor a first card counts as silent, and the event is asked
  // instead.
  if (book && (book->bgid != 0 || book->bgcardid != 0)) {
    manager.bgInfoList = InfosOf(*book);
  } else if (event) {
    manager.bgInfoList = InfosOf(*event);
  }
  // The list is never left empty, so index 0 is valid for the change below.
  if (manager.bgInfoList.empty()) manager.bgInfoList.push_back({.bgid = is_raid ? RaidDefaultBgId : 0});
  manager.ChangeBackGround(manager.bgIndex);
}

void UpdateEventBackGround(const engine::Callback<void()>& change_cb) {
  BackGroundManager::instance()->UpdateBackGround(change_cb);
}

int32_t GetEventRewardImageId() {
  const BackGroundManager& manager = *BackGroundManager::instance();
  if (manager.bgIndex < 0 || static_cast<size_t>(manager.bgIndex) >= manager.bgInfoList.size()) return 0;
  const Info& shown = manager.bgInfoList[manager.bgIndex];
  // Both ways of filling the list store image ids in cardid, so it needs no conversion here.
  return shown.cardid > 0 ? shown.cardid : shown.bgid;
}

} // namespace EventBackgrounds
