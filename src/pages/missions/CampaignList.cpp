/*
 * Lists campaigns or the effects of a pass, and takes the player from a tapped row to where it
 * holds. OnInitialize keeps the list in campaigns_, and each row writes an event name and id into
 * its button, which come back through OnEvent. For a campaign that id is the row's index in
 * campaigns_, for a pass it is the effect's type. ToCampaign picks between stories and coop,
 * ToStories goes on by story type, and the ways that leave for quests end in ToQuests.
 */
#include "pages/missions/CampaignList.h"

#include <algorithm>

#include "core/objects/TemplateLinker.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerFinders.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/HomeManager.h"
#include "game/missions/CampaignTexts.h"
#include "game/story/StoryManager.h"
#include "game/tutorials/TutorialManager.h"
#include "records/player/Events.h"
#include "records/player/Story.h"
#include "shared/icons/CampaignIcon.h"
#include "ui/Widgets.h"
#include "ui/images/ImagePaths.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(CampaignList, lst_List, txt_Title)
COMPONENT_FIELDS(CampaignListItem, txt_ContentsName, txt_CampaignName, txt_CampaignText, go_NotOpen, lnk_CampaignIcon,
                 btn_Button)

namespace {

// None stands for content without a lock and passes without asking the manager.
bool TellsLock(TutorialType type) {
  return type != TutorialType::None && TutorialManager::instance()->CheckContentLock(type, true);
}

// All hard stages of a chapter, or all others, as the pages of quests are told.
int32_t ChapterOf(StoryType type, int32_t bookid, bool isHard) {
  // The group is either the hard constant or 0, so two stages of one chapter and difficulty give
  // the same id, and the chapter can be compared as a single number.
  return StoryId::CreateStoryId(int32_t(type), StoryId::LargeIdForBookId(bookid), StoryId::MiddleIdForBookId(bookid),
                                isHard ? ConstGen::StoryIdGroupSHard : 0);
}

int32_t ChapterOf(int32_t story_id) {
  return ChapterOf(StoryId::GetStoryType(story_id), StoryId::BookId(story_id), StoryUtility::IsHard(story_id));
}

// The chapter that the campaign names, known to the player or not; of several the first one with a new stage, else the
// last one that is open. 0 for none.
int32_t GetFocusStoryID(const proto::EventTopCacheInfo& top, StoryType type) {
  int32_t opened = 0;
  for (const cache::EventBattleBoostCache& boost : top.battle_boosts) {
    // Without a book id the boost names no chapter, so it can't give a focus.
    if (boost.story_bookid < 1) continue;
    const int32_t chapter = ChapterOf(type, boost.story_bookid, boost.is_hard > 0);
    // The size counts the boosts skipped above, too. One named chapter beside a boost without a
    // book therefore still has to be open to be returned.
    if (top.battle_boosts.size() == 1) return chapter;
    for (const auto& story : DiffResultDataManagerGen::Current().user_story()) {
      if (!UserStoryInfoEx::IsOpen(*story) || ChapterOf(story->storyid) != chapter) continue;
      if (UserStoryInfoEx::IsNew(*story)) return chapter;
      // Later finds overwrite earlier ones. If chapters A and B are both open, B is returned when
      // only B has a new stage, and also when neither has one.
      opened = chapter;
    }
  }
  return opened;
}

// The chapter of the first new stage of its kind, else of the last open one.
int32_t GetNewFocusStoryID(const proto::EventTopCacheInfo& top, StoryType type) {
  // Needs at least one battle boost, which ToCampaign has checked. The first one decides for the
  // whole search whether hard or other stages count.
  const bool isHard = top.battle_boosts.front().is_hard > 0;
  // Starting from a first chapter keeps the result usable when the player has no open stage of
  // this kind.
  int32_t opened = ChapterOf(type, StoryId::BookId(int32_t(type), 1, 1), isHard);
  for (const StoryRow& row : StoryContainer::instance()->items) {
    if (StoryId::GetStoryType(row.key) != type || StoryUtility::IsHard(row.key) != isHard) continue;
    const StoryManager::Story story = StoryManager::GetStory(row.key);
    if (!story || !UserStoryInfoEx::IsOpen(*story)) continue;
    opened = ChapterOf(row.key);
    // The chapter was stored just above, so stopping here returns that of the new stage. Without a
    // new stage the loop runs out, and the last open row in table order counts.
    if (UserStoryInfoEx::IsNew(*story)) break;
  }
  return opened;
}

// Of the events that can be played the one that began last.
int32_t NewestEvent() {
  std::shared_ptr<proto::EventTopCacheInfo> newest;
  for (const Detail::LargeItem& event : StoryManager::instance()->GetEventLargeItems()) {
    const auto top = DiffResultDataManagerGen::Current().event_top_cache().Find(event.llll);
    // Events without cached top info are passed over. The comparison is strict, so of two that
    // began at the same time the one listed first stays.
    if (top && (!newest || top->main_schedule.start_time > newest->main_schedule.start_time)) newest = top;
  }
  return newest ? newest->event_topid : 0;
}

// Its first story is still to be read: the event's own page begins with that.
bool IsToBeBegun(int32_t eventTopId) {
  const Detail::SmallItems& stories =
      StoryManager::instance()->GetSmallItems(StoryType::Event, eventTopId, StoryManager::EVENT_STORY_MIDDLE_NUM, true);
  return !stories.empty() && UserStoryInfoEx::IsNew(*stories.back());
}

} // namespace

engine::Task<> CampaignList::OnInitialize(PageEvent& ev) {
  const bool isPass = ev.id == int32_t(CampaignListType::QuorinPass);
  const CampaignManager& manager = *CampaignManager::instance();
  campaigns_ = isPass ? manager.quorinPassInfos() : manager.campaignInfos();
  // Only the campaign list opened from home clears the badge; the pass and lists opened from other
  // content leave it.
  if (!isPass && manager.nowSelectContentType() == ContentType::Home) HomeManager::SetIsCampaignBadge(false);
  SetText(txt_Title, Words("campaign_list_title", isPass ? 1 : 0));
  FillList(lst_List, campaigns_, this, &CampaignListItem::Show);
  return {};
}

bool CampaignList::OnEvent(PageEvent& ev) {
  if (ev.name == "Campaign") return ToCampaign(ev);
  if (ev.name == "PurchaseItemEffect") return ToPurchaseItemEffect(ev);
  return Page::OnEvent(ev);
}

// Where they hold

void CampaignList::ToQuests(const std::string& event, int32_t id, int32_t eventTopId) {
  PostEvent("[BACK]");
  const PageEvent::Var opening = PageEvent::Make();
  opening->name = event;
  opening->id = id;
  // An eventTopId of 0 means that the way doesn't lead to an event, and then nothing is attached
  // to the opening event.
  if (eventTopId != 0) opening->Give(StoryManager::instance()->toPlay().WithEvent(eventTopId));
  PageManager::instance()->mainContext->Change("QuestSelectTop", opening.obj());
}

// From a page of quests the player is there already.
bool CampaignList::ToCampaign(PageEvent& ev) {
  const bool isOfHome = CampaignManager::instance()->nowSelectContentType() == ContentType::Home;
  // The id is tested for being negative before the cast, which would turn it into a large index.
  // The answer is true even where the tap leads nowhere.
  if (!isOfHome || ev.id < 0 || size_t(ev.id) >= campaigns_.size()) return true;
  const proto::EventTopCacheInfo& top = *campaigns_[size_t(ev.id)].infos.front();
  if (!top.battle_boosts.empty()) {
    ToStories(top);
  } else if (!top.coop_boosts.empty() && !TellsLock(TutorialType::Coop)) {
    ToQuests("ToCoop");
  }
  return true;
}

void CampaignList::ToStories(const proto::EventTopCacheInfo& top) {
  const cache::EventBattleBoostCache& boost = top.battle_boosts.front();
  const auto [type, large] = CampaignTexts::StoriesOf(boost);
  // A locked event or grow type isn't sent elsewhere: it falls through to the test for MainQuest,
  // fails it and returns with this page still open.
  if (type == StoryType::Event && !TellsLock(TutorialType::Event)) return ToEventStories(top);
  if (type == StoryType::Grow && !TellsLock(TutorialType::StoryGrow)) {
    return ToQuests(large == 1 ? "ToGrowCharaRank" : large == 2 ? "ToGrowUserRank" : "ToGrow");
  }
  if (type != StoryType::MainQuest || TutorialManager::IsContentLock(TutorialType::StoryClear)) return;
  if (boost.is_hard > 0 && TellsLock(TutorialType::StoryHard)) return;
  const int32_t chapter = GetFocusStoryID(top, type);
  // GetFocusStoryID gives 0 when several chapters are named and none is open, or when none is
  // named. Then the player's own progress chooses the chapter.
  ToQuests("ToSelectMainStory", chapter != 0 ? chapter : GetNewFocusStoryID(top, type));
}

// The server opens the stories of an event when the player first goes there.
void CampaignList::ToEventStories(const proto::EventTopCacheInfo& top) {
  const int32_t named = GetFocusStoryID(top, StoryType::Event);
  const int32_t chapter = named != 0 ? named : GetNewFocusStoryID(top, StoryType::Event);
  // A named chapter brings its own event with it. Otherwise the newest event opens, while the
  // chapter found by progress may belong to an older one: with a chapter of event 7 and newest
  // event 9, focus becomes 9.
  const int32_t eventTopId = named != 0 ? StoryId::LargeId(named) : NewestEvent();
  // The chapter may be one of another event, which isn't the one that opens.
  const int32_t focus = StoryId::LargeId(chapter) == eventTopId ? chapter : eventTopId;
  // Runs after the server's reply, so it copies both ids instead of referring to locals that are
  // gone by then. IsToBeBegun is asked inside for the same reason: before the reply the stories
  // may not be open yet.
  const auto open = [this, focus, eventTopId] {
    ToQuests(IsToBeBegun(eventTopId) ? "ToEventTop" : "ToSelectEvent", focus, eventTopId);
  };
  StoryManager::instance()->GetEventStoryTopSend(eventTopId, {this, open}, ShowRefusal());
}

bool CampaignList::ToPurchaseItemEffect(PageEvent& ev) {
  using enum PurchaseItemEffectType;
  const auto effect = PurchaseItemEffectType(ev.id);
  // Effects without a lock of their own become None, which TellsLock lets through. They, and
  // office work once unlocked, only close this page below.
  const TutorialType lock = effect == AddOfficeWorkAddSlot                  ? TutorialType::OfficeWork
                            : effect == AddFirstLimitedPointCoopStamina     ? TutorialType::Coop
                            : effect == AddMaxLimitedPointStoryBookGrowPlay ? TutorialType::StoryGrow
                                                                            : TutorialType::None;
  if (TellsLock(lock)) return true;
  if (effect == AddFirstLimitedPointCoopStamina) {
    ToQuests("ToCoop");
  } else if (effect == AddMaxLimitedPointStoryBookGrowPlay) {
    ToQuests("ToGrow");
  } else {
    PostEvent("[BACK]");
  }
  return true;
}

// Rows

void CampaignListItem::Show(const Campaign& campaign) {
  campaign.isPurchaseItemData ? ShowPurchase(campaign.purchaseItemData) : ShowCampaign(campaign);
}

CampaignIcon* CampaignListItem::Icon() const {
  return ShowLinked<CampaignIcon>(lnk_CampaignIcon);
}

void CampaignListItem::ShowPurchase(const CampaignManager::PurchaseItemData& bought) {
  // Until the pass is in force, the icon gets 0 in place of the limit time and go_NotOpen is
  // shown.
  const bool isInForce = !SvTime::Available(int64_t(bought.enableTime));
  const int64_t end = isInForce ? bought.limitTime : 0;
  SetText(txt_CampaignName, bought.purchaseItemName);
  SetText(txt_ContentsName, bought.purchaseEffectInfo);
  SetText(txt_CampaignText, CampaignTexts::Description(bought));
  ::Show(go_NotOpen, !isInForce);
  const auto item = PurchaseItemContainer::Find(bought.purchaseId);
  // An item missing from the table takes the second branch, where the picture depends on the
  // effect's type alone.
  if (CampaignIcon* icon = Icon(); icon && item && item->purchaseItemType == PurchaseItemType::SeasonPass) {
    icon->LoadQuorinPassIcon(bought.type, end);
  } else if (icon) {
    icon->SetParam(LoadSupportUtility::GetPurchaseItemAssetPath(bought.type), end);
    icon->Load();
  }
  btn_Button->clickEventName = bought.type == PurchaseItemEffectType::BattleBoostEventPoint ? "" : "PurchaseItemEffect";
  btn_Button->clickEventID = int32_t(bought.type);
}

void CampaignListItem::ShowCampaign(const Campaign& campaign) {
  // Needs at least one info in the campaign. The first one stands for the whole row here, and
  // ToCampaign follows the same one on a tap.
  const proto::EventTopCacheInfo& top = *campaign.infos.front();
  SetText(txt_CampaignName, top.name);
  SetText(txt_ContentsName, CampaignTexts::ContentsName(campaign));
  SetText(txt_CampaignText, CampaignTexts::Description(campaign));
  Hide(go_NotOpen);
  if (CampaignIcon* icon = Icon()) {
    icon->SetParam(top.event_topid);
    icon->Load();
  }
  btn_Button->clickEventName = "Campaign";
  btn_Button->clickEventID = nowIndex;
}
