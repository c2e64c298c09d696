/*
 * Fills the panel beside an event's top, its quest list or its story list. The method for each of
 * these starts with ShowScreen, which records the screen, and ends with SetupCampaignIcons, which
 * reads it; in between, texts, badges and icons are set from the managers. The value of
 * EventQuestType serves as index for star texts, tabs, badges and lock icons, so their orders must
 * agree. StoryIdOf and TypeOf translate between such a kind and story ids. The open tab and the
 * locks are read back from the widgets themselves.
 */
#include "pages/quests/EventQuestInfo.h"

#include "cards/CardManager.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "engine/text/Format.h"
#include "engine/ui/graphics/Text.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "game/home/UserManager.h"
#include "game/items/ItemManager.h"
#include "game/missions/MissionManager.h"
#include "game/quests/QuestUtility.h"
#include "game/story/StoryManager.h"
#include "shared/icons/CampaignIconController.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsNum.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"
#include "ui/widgets/SwitcherGroup.h"

DESCRIPTION_OF(EventQuestInfo::EventInfoData, itemIcon, haveNum, go_Campaing)
DESCRIPTION_OF(EventQuestInfo::LimitBreakIconData, itemIcon, haveNum, charaName, haveStatus, getCharaButton,
               charaDetailButton)
COMPONENT_FIELDS(EventQuestInfo, go_TopMenu, go_QuestList, go_StoryList, cmp_CampaignIcons, txt_Day, img_EventLogoImage,
                 eventButtons, limitBreakItemIcons, txt_AcquiredStarNums, btn_Mission, go_MissionBadge,
                 go_MissionBadge2, txt_MissionBadgeNum, btn_EventShop, go_StoryBadge, eventQuestMenuInfo,
                 cmp_TabEventQuestSelect, go_TabBadges, go_TabLockIcons, go_StoryListBadge, txt_Title,
                 go_QuestListBadge, go_LockStoryList)

namespace {

constexpr auto eventStory = int32_t(StoryType::Event);

bool IsQuestOpen(int32_t event_topid) {
  return QuestUtility::CheckContentSchedule(ContentType::EventQuest, event_topid).main.has_value();
}

} // namespace

// The kinds of quests

int32_t EventQuestInfo::StoryIdOf(int32_t event_topid, EventQuestType type) {
  const int32_t book =
      type == EventQuestType::Boss ? StoryManager::EVENT_BOSS_MIDDLE_NUM : StoryManager::EVENT_BATTLE_MIDDLE_NUM;
  // Normal and Hard share the battle book and differ by the group alone; Boss has a book of its
  // own and passes 0, as Normal does.
  return StoryId::CreateStoryId(StoryId::BookId(eventStory, event_topid, book),
                                type == EventQuestType::Hard ? ConstGen::StoryIdGroupSHard : 0);
}

EventQuestInfo::EventQuestType EventQuestInfo::TypeOf(int32_t story_id) {
  // Tested before the difficulty, so that a hard stage in the boss book still counts as Boss and
  // opens the boss tab.
  if (StoryId::MiddleId(story_id) == StoryManager::EVENT_BOSS_MIDDLE_NUM) return EventQuestType::Boss;
  return StoryId::IsEventHard(story_id) ? EventQuestType::Hard : EventQuestType::Normal;
}

// Bosses have one list, whatever their difficulty.
SubGoalProgress::Progress EventQuestInfo::ProgressOf(int32_t event_topid, EventQuestType type) {
  const int32_t book_id = StoryId::BookId(StoryIdOf(event_topid, type));
  // Normal asks for the usual stages, Hard and Boss for the hard ones. Boss then adds the usual
  // ones below: 3 of 9 hard and 5 of 9 usual stars make 8 of 18.
  SubGoalProgress::Progress sum = SubGoalProgress::OfBook(book_id, type != EventQuestType::Normal);
  if (type != EventQuestType::Boss) return sum;
  const SubGoalProgress::Progress usual = SubGoalProgress::OfBook(book_id, false);
  return {sum.first + usual.first, sum.second + usual.second};
}

int32_t EventQuestInfo::StoryEventOf(const proto::EventTopCacheInfo& event) {
  return event.story_republishes.empty() ? event.event_topid
                                         : EventCacheEx::GetTopID(event.story_republishes[0].event_info);
}

// On top

void EventQuestInfo::ShowScreen(EventQuestInfoType type) {
  // Must be set before SetupCampaignIcons runs, which picks its icon by this value.
  selectEventQuestInfoType_ = type;
  Show(go_TopMenu, type == EventQuestInfoType::Top);
  Show(go_QuestList, type == EventQuestInfoType::QuestList);
  Show(go_StoryList, type == EventQuestInfoType::StoryList);
}

void EventQuestInfo::ShowTop(const proto::EventTopCacheInfo& event) {
  const int32_t id = event.event_topid;
  ShowScreen(EventQuestInfoType::Top);
  const auto schedule = QuestUtility::GetCheckContentMainSchedule(ContentType::EventQuest, id);
  SetText(txt_Day, schedule && ScheduleSimpleEx::Available(*schedule)
                       ? ScheduleSimpleEx::GetTermString(*schedule, false)
                       : Words("event_list_label", 3));
  ShowPicture(img_EventLogoImage, LoadSupportUtility::GetEventTopBigBannerAssetPath(event.home_iconid));
  ShowMoneys(eventButtons, id);
  btn_EventShop->clickEventID = id;
  const MissionCategory category = MissionManager::instance()->GetToEventMissionCategory(id, {});
  btn_Mission->clickEventID = MissionManager::MakePageEventID(id, category);
  MissionManager::SetBadgeEvent(id, {go_MissionBadge, go_MissionBadge2, txt_MissionBadgeNum});
  Show(go_StoryBadge, StoryManager::IsExistNewStory(StoryType::Event, id));
  for (const EventQuestType type : questTypes) {
    const auto [earned, all] = ProgressOf(id, type);
    // Skips a kind for which the panel has no text. The numbers are padded to two digits: 7 of 30
    // reads 07/30.
    if (size_t(type) < txt_AcquiredStarNums.size()) {
      SetText(txt_AcquiredStarNums[size_t(type)], engine::Format("{0:D2}/{1:D2}", earned, all));
    }
  }
  ShowLimitBreakItems(id);
  SetupCampaignIcons(id);
}

void EventQuestInfo::ShowMoneys(const std::vector<EventInfoData>& places, int32_t event_topid) const {
  constexpr std::array moneys{RewardType::MoneyEventBossTicket, RewardType::MoneyEventPoint};
  // Places and moneys are matched by position: the first place shows boss tickets, the second
  // event points, and further places stay untouched.
  for (size_t i = 0; i < std::min(places.size(), moneys.size()); i++) {
    SetNumber(places[i].haveNum, UserManager::instance()->GetMoney(moneys[i], event_topid));
    if (!places[i].itemIcon) continue;
    places[i].itemIcon->SetRewardIcon(cache::RewardSimple{.type = moneys[i], .param1 = event_topid});
    if (places[i].itemIcon->num) places[i].itemIcon->num->SetVisble(false); // it stands beside
  }
}

void EventQuestInfo::ShowLimitBreakItems(int32_t event_topid) {
  // The values double as the numbers asked from event_limitbreak_state, so they can't be
  // renumbered apart from that table.
  enum State : int32_t { Unknown = 1, CanJoin, Owned };
  constexpr std::array params{RewardType::EventCardLimitBreakParam1, RewardType::EventCardLimitBreakParam2};
  for (size_t i = 0; i < std::min(limitBreakItemIcons.size(), params.size()); i++) {
    const LimitBreakIconData& place = limitBreakItemIcons[i];
    const auto items = QuestUtility::GetEventCardLimitBreakItemNum(event_topid, params[i]);
    // Without this item the button's parent object is hidden, and the loop leaves the other fields
    // as they were.
    if (place.charaDetailButton) place.charaDetailButton->Object().Parent()->SetActive(items.has_value());
    if (!items) continue;
    SetNumber(place.haveNum, items->num);
    if (place.itemIcon) {
      place.itemIcon->SetRewardIcon(cache::RewardSimple{
          .type = RewardType::Item, .id = ItemManager::GetLimitBreakItemID(), .param1 = items->param});
      if (place.itemIcon->num) place.itemIcon->num->SetVisble(false); // it stands beside
    }
    std::shared_ptr<ICardInfo> card;
    CardManager::instance()->GetCard(items->param, card);
    // Owned wins over CanJoin, so a card already held isn't offered again; a card that wasn't
    // found stays Unknown and gets an empty name.
    const State state = card && card->isHave() ? Owned : card && card->Available() ? CanJoin : Unknown;
    SetText(place.charaName, card ? card->data()->name : "");
    SetText(place.haveStatus, Words("event_limitbreak_state", state));
    if (place.getCharaButton) place.getCharaButton->SetCurrentIndex(state == CanJoin);
    if (!place.charaDetailButton) continue;
    // EventQuestController sends both names to OpenCard; the id that goes with them is the card's,
    // the same that GetCard took above.
    place.charaDetailButton->clickEventName = state == CanJoin ? "ToGetCharaDetail" : "ToCharaDetail";
    place.charaDetailButton->clickEventID = items->param;
  }
}

// Beside the lists

void EventQuestInfo::ShowQuestList(const proto::EventTopCacheInfo& event, EventQuestType type) {
  const int32_t id = event.event_topid;
  ShowScreen(EventQuestInfoType::QuestList);
  cmp_TabEventQuestSelect->SetActiveSwitcherIndex(int(type));
  const StoryManager::EventQuestCount quests = StoryManager::GetEventQuestCount(id);
  // Both arrays follow the order of EventQuestType, since the index also picks the tab. Counts of
  // 4, 0 and 1 lock the hard tab alone.
  const std::array counts{quests.normal, quests.hard, quests.boss};
  const std::array news{quests.isNewNormal, quests.isNewHard, quests.isNewBoss};
  for (size_t i = 0; i < counts.size(); i++) {
    if (i < go_TabLockIcons.size()) Show(go_TabLockIcons[i], counts[i] == 0);
    if (i < go_TabBadges.size()) Show(go_TabBadges[i], news[i]);
  }
  ShowMoneys(eventQuestMenuInfo, id);
  Show(go_StoryListBadge, StoryManager::IsExistNewStory(StoryType::Event, id));
  SetupCampaignIcons(id);
}

// Reads the lock from the icon's visibility, so the answer holds once ShowQuestList has set the
// icons for this event. A kind without an icon counts as open.
bool EventQuestInfo::IsLockSelectQuestListTab(EventQuestType type) const {
  return size_t(type) < go_TabLockIcons.size() && go_TabLockIcons[size_t(type)]->IsActiveSelf();
}

EventQuestInfo::EventQuestType EventQuestInfo::selectEventQuestType() const {
  return EventQuestType(cmp_TabEventQuestSelect->activeSwitcherIndex());
}

void EventQuestInfo::ShowStoryList(const proto::EventTopCacheInfo& event) {
  ShowScreen(EventQuestInfoType::StoryList);
  // The title comes from the event whose stories are told, which for a republished one is another
  // event; the counts and the schedule below use the event itself.
  const auto book =
      StoryBookContainer::Find(StoryId::BookId(eventStory, StoryEventOf(event), StoryManager::EVENT_STORY_MIDDLE_NUM));
  SetText(txt_Title, book ? book->title : event.name);
  const StoryManager::EventQuestCount quests = StoryManager::GetEventQuestCount(event.event_topid);
  Show(go_QuestListBadge, quests.isNewNormal || quests.isNewHard || quests.isNewBoss);
  Show(go_LockStoryList, !IsQuestOpen(event.event_topid));
  SetupCampaignIcons(event.event_topid);
}

// Campaigns

void EventQuestInfo::SetupCampaignIcons(int32_t event_topid) {
  // The screen's value is the index of its icon: Top 0, QuestList 1, StoryList 2. With two icons,
  // the story list matches neither and both are emptied.
  const auto shown = size_t(selectEventQuestInfoType_);
  const bool isTop = selectEventQuestInfoType_ == EventQuestInfoType::Top;
  // The top narrows the check to this event's story book and series; the other screens pass 0 for
  // both.
  const int32_t book_id = isTop ? StoryId::BookId(eventStory, event_topid, StoryManager::EVENT_STORY_MIDDLE_NUM) : 0;
  const int32_t series_id = isTop ? StoryId::SeriesId(eventStory, event_topid) : 0;
  const CampaignManager::CheckContentTypeData check{ContentType::EventQuest, false, book_id, series_id};
  if (!eventButtons.empty()) {
    Show(eventButtons[0].go_Campaing, !CampaignManager::GetCampaignList(std::span(&check, 1)).empty());
  }
  for (size_t i = 0; i < cmp_CampaignIcons.size(); i++) {
    if (!cmp_CampaignIcons[i]) continue;
    if (i == shown) {
      cmp_CampaignIcons[i]->Setup(check, true);
    } else {
      // Clears what an earlier screen or event left in the icons that don't belong to the current
      // one.
      cmp_CampaignIcons[i]->SetEmpty();
    }
  }
}
