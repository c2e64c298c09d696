#include "pages/missions/CampaignList.h"

#include <algorithm>

#include "core/objects/TemplateLinker.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerFinders.h"
#include "data/tables/StoryId.h"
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
#include "ui/lists/FilledList.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(CampaignList, lst_List, txt_Title)
COMPONENT_FIELDS(CampaignListItem, txt_ContentsName, txt_CampaignName, txt_CampaignText, go_NotOpen, lnk_CampaignIcon,
                 btn_Button)

namespace {

bool TellsLock(TutorialType type) {
  return type != TutorialType::None && TutorialManager::instance()->CheckContentLock(type, true);
}

// The newest story of its kind that is open, in the chapters that the campaign names, else anywhere; new ones first.
int32_t FocusStoryID(const proto::EventTopCacheInfo& top, StoryType type) {
  const bool isHard = top.battle_boosts.front().is_hard > 0;
  const auto& player = DiffResultDataManagerGen::Current();
  const auto find = [&](auto isMeant) {
    int32_t found = 0, foundNew = 0;
    for (const auto& story : player.user_story()) {
      const int32_t id = story->storyid;
      const bool isOfKind =
          StoryId::GetStoryType(id) == type && isHard == (StoryId::SmallId(id) >= ConstGen::StoryIdGroupSHard);
      if (!isOfKind || !UserStoryInfoEx::IsOpen(*story) || !isMeant(id)) continue;
      found = std::max(found, id);
      if (UserStoryInfoEx::IsNew(*story) && (foundNew == 0 || id < foundNew)) foundNew = id;
    }
    return foundNew != 0 ? foundNew : found;
  };
  const int32_t named = find([&](int32_t id) {
    return std::ranges::count(top.battle_boosts, StoryId::BookId(id), &cache::EventBattleBoostCache::story_bookid) > 0;
  });
  return named != 0 ? named : find([](int32_t) { return true; });
}

} // namespace

engine::Task<> CampaignList::OnInitialize(PageEvent& ev) {
  const bool isPass = ev.GetInt(0) == int32_t(CampaignListType::QuorinPass);
  const CampaignManager& manager = *CampaignManager::instance();
  campaigns_ = isPass ? manager.quorinPassInfos() : manager.campaignInfos();
  if (!isPass && manager.nowSelectContentType() == ContentType::Home) HomeManager::SetIsCampaignBadge(false);
  SetText(txt_Title, Words("campaign_list_title", isPass ? 1 : 0));
  ShowRows<CampaignListItem>(lst_List, int(campaigns_.size()), this,
                             [this](CampaignListItem& row) { row.campaigns = &campaigns_; });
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
  if (eventTopId != 0) opening->Give(StoryManager::instance()->toPlay().WithEvent(eventTopId));
  PageManager::instance()->mainContext->Change("QuestSelectTop", opening.obj());
}

// From a page of quests the player is there already.
bool CampaignList::ToCampaign(PageEvent& ev) {
  const bool isOfHome = CampaignManager::instance()->nowSelectContentType() == ContentType::Home;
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
  if (type == StoryType::Event && !TellsLock(TutorialType::Event)) return ToEventStories(top);
  if (type == StoryType::Grow && !TellsLock(TutorialType::StoryGrow)) {
    return ToQuests(large == 1 ? "ToGrowCharaRank" : large == 2 ? "ToGrowUserRank" : "ToGrow");
  }
  if (type != StoryType::MainQuest || TutorialManager::IsContentLock(TutorialType::StoryClear)) return;
  if (boost.is_hard < 1 || !TellsLock(TutorialType::StoryHard)) ToQuests("ToSelectMainStory", FocusStoryID(top, type));
}

// The server opens the stories of an event when the player first goes there.
void CampaignList::ToEventStories(const proto::EventTopCacheInfo& top) {
  const int32_t story = FocusStoryID(top, StoryType::Event);
  const int32_t eventTopId = story != 0 ? StoryId::LargeId(story) : StoryManager::GetAvailableSenarioEventTopId();
  StoryManager::instance()->GetEventStoryTopSend(
      eventTopId,
      {this, [this, story, eventTopId] { ToQuests(story != 0 ? "ToSelectEvent" : "ToEventTop", story, eventTopId); }},
      ShowRefusal());
}

bool CampaignList::ToPurchaseItemEffect(PageEvent& ev) {
  using enum PurchaseItemEffectType;
  const auto effect = PurchaseItemEffectType(ev.id);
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

void CampaignListItem::UpdateItem(int index, int, int) {
  if (campaigns && index >= 0 && size_t(index) < campaigns->size()) {
    const Campaign& campaign = (*campaigns)[size_t(index)];
    campaign.isPurchaseItemData ? ShowPurchase(campaign.purchaseItemData) : ShowCampaign(campaign, index);
  }
}

CampaignIcon* CampaignListItem::Icon() const {
  return ShowLinked<CampaignIcon>(lnk_CampaignIcon);
}

void CampaignListItem::ShowPurchase(const CampaignManager::PurchaseItemData& bought) {
  const bool isInForce = !SvTime::Available(int64_t(bought.enableTime));
  const int64_t end = isInForce ? bought.limitTime : 0;
  SetText(txt_CampaignName, bought.purchaseItemName);
  SetText(txt_ContentsName, bought.purchaseEffectInfo);
  SetText(txt_CampaignText, CampaignTexts::Description(bought));
  Show(go_NotOpen, !isInForce);
  const auto item = PurchaseItemContainer::Find(bought.purchaseId);
  if (CampaignIcon* icon = Icon(); icon && item && item->purchaseItemType == PurchaseItemType::SeasonPass) {
    icon->LoadQuorinPassIcon(bought.type, end);
  } else if (icon) {
    icon->SetParam(LoadSupportUtility::GetPurchaseItemAssetPath(bought.type), end);
    icon->Load();
  }
  btn_Button->clickEventName = bought.type == PurchaseItemEffectType::BattleBoostEventPoint ? "" : "PurchaseItemEffect";
  btn_Button->clickEventID = int32_t(bought.type);
}

void CampaignListItem::ShowCampaign(const Campaign& campaign, int32_t index) {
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
  btn_Button->clickEventID = index;
}
