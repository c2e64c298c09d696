/*
 * Shows an item with the number held and the ways to get more, and helps the player back here
 * after taking one. OnPretreat gets the server's times first, because the routes are chosen by
 * them, and OnInitialize then fills the page. A click on a row brings its index, which RouteAt
 * turns into a route. Handlers that leave by a route set isToGetTransform_, and OnFinalize then
 * notes the item and the event for the next opening. Meanwhile before_ keeps the quest that had
 * been chosen until EndLook puts it back.
 */
#include "pages/items/CommonItemDetails_2.h"

#include <algorithm>
#include <utility>

#include "cards/CardManager.h"
#include "cards/CardUtility.h"
#include "cards/growth/GrowCardConditions.h"
#include "cards/growth/GrowLimitBreakCardStatus.h"
#include "data/player/ServerConstants.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/HomeManager.h"
#include "game/items/ItemManager.h"
#include "game/quests/CoopManager.h"
#include "game/quests/QuestDetail.h"
#include "game/session/PageHistoryDataManager.h"
#include "game/story/StoryManager.h"
#include "game/tutorials/TutorialManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/items/AcquisitionRouteListItem.h"
#include "records/methods/Competitions.h"
#include "records/player/ServerConst.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsNum.h"
#include "shared/icons/ItemIcon.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageData.h"
#include "ui/navigation/PageManager.h"

COMPONENT_FIELDS(CommonItemDetails_2, cmp_RewardIconM, txt_ItemName, txt_ItemComfirm, txt_ItemHaveNum, lst_DynamicList,
                 go_EmptyMessage, obj_SyntheticButton, go_DisableSyntheticButton)

// Its life

engine::Task<> CommonItemDetails_2::OnPretreat(PageEvent& ev) {
  ItemManager& items = *ItemManager::instance();
  detail_ = ev.Take<ItemDetail>();
  // An id of 0 means that no item came with the event, so the last one shown is taken again.
  // ItemManager keeps that pair, since it must outlast this page.
  if (detail_.itemId != 0) {
    items.lastDetail = {detail_.itemId, detail_.param};
  } else {
    std::tie(detail_.itemId, detail_.param) = items.lastDetail;
  }
  item_ = ItemContainer::Find(detail_.itemId);
  // Held until the coroutine ends, and so also while the answer is awaited.
  const engine::Hold busy = HoldBusy();
  // Must be done before CreateList: without these entries AcquisitionRoute::Find takes a timed
  // place for one without times.
  co_await items.SendGetItemLookupScheduleList();
  // This is the event that LeaveBy noted, and posting it takes the player on to the same quest.
  // Its id is a row's index, so the handlers check it against the routes found this time.
  if (!detail_.sendEventName.empty()) PostEvent(detail_.sendEventName, detail_.sendEventID);
}

engine::Task<> CommonItemDetails_2::OnInitialize(PageEvent&) {
  ShowItem();
  SetHaveNum();
  CreateList();
  return {};
}

engine::Task<> CommonItemDetails_2::OnReturn(PageEvent&) {
  // The page has lived on, so nothing needs to be noted unless the player leaves by a route again.
  // The routes aren't searched anew here; only the number held and the rows are brought up to
  // date.
  isToGetTransform_ = false;
  EndLook();
  SetHaveNum();
  lst_DynamicList->UpdateAllItem();
  return {};
}

engine::Task<> CommonItemDetails_2::OnFinalize(PageEvent&) {
  EndLook(); // the pages below are about to note what they are for
  PageHistoryDataManager& history = *PageHistoryDataManager::instance();
  // Left by a route, the page stores what it needs to be opened again and takes out of the history
  // what shouldn't be gone back to. Any other end forgets the stored item.
  if (isToGetTransform_) {
    history.AddHistoryItemData(detail_.itemId, detail_.param, detail_.growCardRewardCondition, detail_.sendEventName,
                               detail_.sendEventID);
    // The way back opens these anew.
    static const std::set<std::string, std::less<>> growth{"CharacterDetailBulkReinforce",
                                                           "CharacterDetailLevelup_Quorin",
                                                           "CharacterDetailRelease_Quorin",
                                                           "CharacterDetailRuneEquip",
                                                           "CharacterDetailBreakLimit",
                                                           "CharacterDetailSkillUp",
                                                           "CharacterDetailPopup_Quorin",
                                                           "RuneReinforcePopup",
                                                           "RuneRefinePopup",
                                                           "RuneDetailLongTapPopupWithButton"};
    std::vector<std::string> names = PageManager::mainHistory().GetList().datas;
    const PageSceneContainer* pages = PageSystemManager::instance()->sceneContainer.get();
    // Without the page data only the names in the set are dropped. A name that the data doesn't
    // know stays.
    std::erase_if(names, [pages](const std::string& name) {
      const PageData* page = pages ? pages->FindPage(name) : nullptr;
      return growth.contains(name) || (page && page->noHistory); // such a dialog can't be opened by its name alone
    });
    PageManager::mainHistory().Replace(std::move(names));
  } else {
    history.RemoveHistoryItemData();
  }
  return {};
}

// What is seen

void CommonItemDetails_2::ShowItem() {
  if (!item_) return;
  // The name of a piece comes from the card in param, not from the item's own row.
  const bool isPiece = ItemContainerEx::IsCardLimitBreak(item_);
  SetText(txt_ItemName, isPiece ? ItemManager::GetLimitBreakItemName(detail_.param) : item_->name);
  SetText(txt_ItemComfirm, item_->description);
  const cache::RewardSimple reward{.type = RewardType::Item, .id = detail_.itemId, .param1 = detail_.param};
  const Icon& icon = cmp_RewardIconM->icon();
  cmp_RewardIconM->SetRewardIcon(reward, {});
  // The number held has a text of its own on this page.
  if (icon.num) icon.num->SetVisble(false);
  Show(obj_SyntheticButton, item_->type == ItemType::CardStatusup);
}

void CommonItemDetails_2::SetHaveNum() {
  const int32_t held = ItemManager::GetHaveNum(item_, detail_.param);
  const bool isEnough = held >= detail_.useNum;
  // Without a need only the number held stands there. With a need of 8, 5 held picks text 2 and 8
  // held picks text 1.
  SetText(txt_ItemHaveNum, detail_.useNum < 1 ? std::to_string(held)
                                              : Words("item_detail_item_num", isEnough ? 1 : 2, held, detail_.useNum));
  const auto* constants = ServerConstants();
  // Without the constants no upper limit is known, and the item doesn't count as full.
  isMaxNum_ = constants && held >= constants->inventory_item_max;
  // This changes only the look. ToSynthetic checks the same conditions and tells the player the
  // reason.
  Show(go_DisableSyntheticButton, isMaxNum_ || (item_ && item_->element == ElementType::Colorless));
}

void CommonItemDetails_2::CreateList() {
  // The routes go into the member before the list is filled, because each row keeps a pointer to
  // its own. Whoever changes routes_ must fill the list again.
  routes_ = AcquisitionRoute::Find(detail_.itemId, detail_.param);
  FillList(lst_DynamicList, routes_, this, &AcquisitionRouteListItem::ShowRoute);
  Show(go_EmptyMessage, routes_.empty());
}

const AcquisitionRoute* CommonItemDetails_2::RouteAt(int32_t index) const {
  // Null for an index outside the list, which a noted event can bring when there are fewer routes
  // than before.
  return index >= 0 && size_t(index) < routes_.size() ? &routes_[index] : nullptr;
}

// What the player does

bool CommonItemDetails_2::OnEvent(PageEvent& ev) {
  using This = CommonItemDetails_2;
  static const PageActions<This> actions{{"ToStoryDetail", &This::ToStoryDetail},
                                         {"ToCoopStoryDetail", &This::ToCoopStoryDetail},
                                         {"ToShop", &This::ToShop},
                                         {"ToSynthetic", &This::ToSynthetic},
                                         {"[NO]", &This::Close},
                                         {"[BACK]", &This::Close}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

// The way to what opens above the details is noted, so that it can be gone once more.
void CommonItemDetails_2::LeaveBy(const PageEvent& ev) {
  isToGetTransform_ = true;
  // Noted before the handlers give the new quest to the event, so that EndLook can restore the
  // earlier choice.
  before_ = StoryManager::instance()->toPlay();
  detail_.sendEventName = ev.name;
  detail_.sendEventID = ev.id;
}

void CommonItemDetails_2::EndLook() {
  // The exchange empties before_, so a second call, such as that of OnFinalize after OnReturn,
  // changes nothing.
  if (before_) StoryManager::instance()->Choose(*std::exchange(before_, std::nullopt));
}

bool CommonItemDetails_2::ToStoryDetail(PageEvent& ev) {
  const AcquisitionRoute* route = RouteAt(ev.id);
  if (!route || !route->isStory()) return true; // the ways have changed since it was noted
  if (TutorialManager::instance()->CheckContentLock(TutorialType::StoryClear, false)) {
    // While the tutorial still locks this, the event is turned into one for the quest tab of the
    // home page. LeaveBy is passed over, so this way isn't noted.
    ev.name = "ToHomeTop";
    ev.Give(HomeManager::Tab::Quest);
    return false;
  }
  LeaveBy(ev);
  ev.Give(QuestDetail{.workerType = WorkerType::Story,
                      .isItemRoute = true,
                      .growCardRewardCond = std::const_pointer_cast<IGrowCardRewardCondition>(Condition())});
  ev.Give(StoryManager::instance()->toPlay().With(WorkerType::Story).WithStory(route->itemLookup.contentid));
  return false;
}

bool CommonItemDetails_2::ToCoopStoryDetail(PageEvent& ev) {
  const AcquisitionRoute* route = RouteAt(ev.id);
  if (!route || route->itemLookup.contentType != ContentType::Coop) return true;
  // The first click only asks for the list and ends here. The answer posts the same event with the
  // same index, and that second pass finds the flag set and goes on.
  if (!hasCoopList_) {
    GetCoopList(ev.id);
    return true;
  }
  const auto& known = CoopManager::instance()->recvCoopInfoList;
  const auto coop = std::ranges::find(known, route->itemLookup.contentid, &proto::CoopInfo::coopid);
  // The quest is among the routes, but the server's list doesn't have it. The player is told so
  // and stays.
  if (coop == known.end()) {
    ShowBelt("event_deadline_caution", 4);
    return true;
  }
  LeaveBy(ev);
  ev.Give(QuestDetail{.workerType = WorkerType::Coop});
  const ToPlay& chosen = StoryManager::instance()->toPlay();
  // Gives a copy of the entry, since the next answer from the server replaces the list it lies in.
  ev.Give(chosen.With(WorkerType::Coop).WithCoop(std::make_shared<proto::CoopInfo>(*coop)));
  return false;
}

// The flag is set only by an answer, so after a refusal the next click asks again.
void CommonItemDetails_2::GetCoopList(int32_t routeIndex) {
  SocialsvProtoGen::Send(proto::GetCoopListSendData(),
                         {this,
                          [this, routeIndex](const std::shared_ptr<proto::GetCoopListReceiveData>& reply) {
                            CoopManager::instance()->recvCoopInfoList = reply->coops;
                            CoopManager::instance()->recvCoopHistoryInfo = reply->histories;
                            hasCoopList_ = true;
                            PostEvent("ToCoopStoryDetail", routeIndex);
                          }},
                         ShowRefusal());
}

bool CommonItemDetails_2::ToShop(PageEvent& ev) {
  const AcquisitionRoute* route = RouteAt(ev.id);
  if (!route || route->itemLookup.contentType != ContentType::Shop) return true;
  isToGetTransform_ = true;
  detail_.sendEventName.clear(); // a shop lies beside the details, not above them: back from there the player stays
  // From here on the event carries the shop's id instead of the row's index.
  ev.id = route->itemLookup.contentid;
  const bool isOfCard = ItemContainerEx::IsCardLimitBreak(item_);
  // The param names a card only for pieces, so for other items the shop gets 0.
  ev.Give(ItemDetail{.itemId = detail_.itemId, .param = isOfCard ? detail_.param : 0});
  return false;
}

bool CommonItemDetails_2::ToSynthetic(PageEvent& ev) {
  const bool isColorless = item_ && item_->element == ElementType::Colorless;
  if (isMaxNum_ || isColorless) {
    // When the stock is full and the item is colorless too, the full stock is what the player is
    // told.
    ShowBelt("item_detail_warning", isMaxNum_ ? 1 : 2);
    return true;
  }
  ev.Give(ItemDetail{.itemId = detail_.itemId, .param = detail_.param});
  return false;
}

bool CommonItemDetails_2::Close(PageEvent&) {
  // Done only for [NO] and [BACK], not when the player leaves by a route. The closing itself is
  // left to Page.
  ItemManager::instance()->ClearItemLookupData();
  return false;
}

// A quest shows what its items are for: that of the icon, or what the card needs to break its limit.
std::shared_ptr<const IGrowCardRewardCondition> CommonItemDetails_2::Condition() const {
  // A condition that came with the details goes before one worked out from the card.
  if (detail_.growCardRewardCondition) return detail_.growCardRewardCondition;
  std::shared_ptr<ICardInfo> card;
  if (!ItemContainerEx::IsCardLimitBreak(item_) || !CardManager::instance()->GetCard(detail_.param, card))
    return nullptr;
  if (!card->isHave()) { // so many pieces are exchanged for the card itself
    return std::make_shared<GrowCardItemCondition>(detail_.itemId, detail_.param,
                                                   CardUtility::ExchangeNeedMaterialNum(card->data()->rarity));
  }
  const auto status = card->grow().limitBreak.CreateEditStatus();
  // Without a status to edit there is no need to show, and the quest gets no condition.
  if (!status) return nullptr;
  const cache::RewardSimple& need = status->rewardCondition().NeedReward();
  // The item is the one that the limit break asks for, taken from the need and not from detail_;
  // the card stays the same.
  return std::make_shared<GrowCardItemCondition>(need.id, detail_.param, need.num);
}
