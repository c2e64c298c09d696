/*
 * Shows what the points of the selected gacha can be traded for, as a list whose rows fill
 * themselves by their index. The gacha is read anew through Points() whenever it is needed, so a
 * trade shows up after a refresh. A row's button sends its index on to the confirmation; when that
 * closes with the id 1, OnReturn refreshes the page and ShowNewCard posts the event that leads to
 * the card's scene. OnEvent pauses the movie of GachaTop for that scene, and OnPageStart resumes
 * it.
 */
#include "pages/gacha/GachaExchange.h"

#include "cards/CardManager.h"
#include "data/tables/CardRows.h"
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "engine/ui/graphics/Text.h"
#include "game/characters/CardDetail.h"
#include "game/gacha/NewCard.h"
#include "game/items/ItemManager.h"
#include "game/rewards/RewardManager.h"
#include "game/session/PageHistoryDataManager.h"
#include "game/system/Websites.h"
#include "pages/gacha/GachaTop.h"
#include "settings/OutGameSettings.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconDetails.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/lists/DynamicListEx.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/LongDownableButton.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(GachaExchange, lst_Lineup, go_Schedule, txt_Schedule, cmp_PointIcon, txt_PointNum)
COMPONENT_FIELDS(GachaExchangeItem, btn_Button, txt_Name, txt_Price, img_PointIcon, cmp_ItemIcon, img_CharaImage,
                 btn_CharaImage, go_Rarity, go_Stars, go_Badge, swt_GetStatus, go_Remain, txt_RemainNum, go_SoldOut)

namespace {

// Of the gacha on the screen; null where it has no counter of its own.
const proto::GachaPointInfo* Points() {
  // The result points into the gacha's own data, not to a copy, so no member keeps it and callers
  // ask again. Just the first point entry counts, and one with an empty line-up is treated like
  // none.
  const GachaManager::Gacha gacha = Gachas().SelectedGacha();
  const bool isThere = gacha && !gacha->point_info.empty() && !gacha->point_info.front().lineups.empty();
  return isThere ? &gacha->point_info.front() : nullptr;
}

// Needs a point entry, which the caller has made sure of through Points(). Of three shares whose
// second gacha isn't known, the first and third give their banners; a gacha without shares gives
// its own.
std::vector<int32_t> BannersOf(const proto::GachaInfo& gacha) {
  std::vector<int32_t> banners;
  for (const proto::GachaPointShareInfo& share : gacha.point_info.front().share_infos) {
    if (Gachas().GetGachaInfo(share.gachaid)) banners.push_back(share.title_imageid);
  }
  if (gacha.point_info.front().share_infos.empty()) banners.push_back(gacha.gacha_base.title_imageid);
  return banners;
}

} // namespace

// Its life

engine::Task<> GachaExchange::OnInitialize(PageEvent&) {
  const proto::GachaPointInfo* points = Points();
  // The list is set up even without points, then with no rows, so that OnReturn can update it
  // either way.
  DynamicListEx::Initialize(*lst_Lineup, points ? int(points->lineups.size()) : 0);
  if (points) {
    const GachaManager::Gacha gacha = Gachas().SelectedGacha();
    ShowPoints();
    ShowPicture(cmp_PointIcon, LoadSupportUtility::GetItemIconAssetPath(GachaInfoEx::GetPointIconId(gacha)));
    ShowBanners(BannersOf(*gacha));
    // An end time of 0 or less counts as no end, and the schedule is hidden.
    Show(go_Schedule, gacha->schedule.end_time >= 1);
    SetText(txt_Schedule,
            ScheduleSimpleEx::ToString(gacha->schedule, Words("gacha_schedule", 1), Words("gacha_schedule", 2)));
    ReopenCard();
  }
  return {};
}

void GachaExchange::ShowPoints() {
  if (const proto::GachaPointInfo* points = Points()) SetNumber(txt_PointNum, points->point);
}

// The card whose details led away from here, or for which the player came.
void GachaExchange::ReopenCard() {
  PageHistoryDataManager& history = *PageHistoryDataManager::instance();
  history.AddPageHistoryData(hierarchyData->name);
  // Asked after this page has entered itself in the history, as the search goes by its name. Both
  // branches post the event that a long press on a card's picture uses, with the card's id, so
  // ShowCard opens it.
  if (const auto* detail = history.LeftAbove(hierarchyData->name)) {
    PostEvent("CharaImageLong", detail->selectCharaID);
  } else if (ItemManager::instance()->lookupItemId > 0 && ItemManager::instance()->lookupItemParam > 0) {
    PostEvent("CharaImageLong", ItemManager::instance()->lookupItemParam);
  }
}

engine::Task<> GachaExchange::OnFinalize(PageEvent&) {
  PageHistoryDataManager& history = *PageHistoryDataManager::instance();
  if (history.isExistHistory()) {
    PageManager::mainHistory().Forget(hierarchyData->name);
    history.PopPageHistoryData();
    history.Set(&PageHistoryDataManager::History::removeBeforePopupPageName, hierarchyData->name);
  }
  return {};
}

engine::Task<> GachaExchange::OnReturn(PageEvent& ev) {
  ShowPoints();
  // Run on a return from whatever page, since points and stock may have changed meanwhile.
  DynamicListEx::Update(*lst_Lineup, Points() ? int(Points()->lineups.size()) : 0);
  // GachaExchangeConfirm posts this 1 after a trade went through; closing it otherwise brings no
  // scene.
  if (ev.page == "GachaExchangeConfirm" && ev.id == 1) ShowNewCard();
  return {};
}

// Only now has who came given back the stage.
void GachaExchange::OnPageStart() {
  auto* top = PageManager::instance()->mainContext->FindPage<GachaTop>();
  // The exchange clears the flag as it reads it, so one pause is followed by one resume, and a
  // start without a pause leaves the movie alone.
  if (std::exchange(isMoviePaused_, false) && top) top->ResumeMovie();
}

void GachaExchange::ShowNewCard() {
  const cache::RewardCommon& reward = Gachas().pointExchangeReward;
  const int32_t card = GachaExchangeItem::CardOf(reward);
  // Things that bring no card have 0 here and need no scene.
  if (card > 0) PostEvent("ToCharaGetDirection", card);
}

// What the player does

bool GachaExchange::OnEvent(PageEvent& ev) {
  static const PageActions<GachaExchange> actions{{"Exchange", &GachaExchange::Exchange},
                                                  {"CharaImageLong", &GachaExchange::ShowCard},
                                                  {"Attention", &GachaExchange::ShowAttention},
                                                  {"HowToGet", &GachaExchange::ShowHowToGet}};
  // Not in the table above, because the event isn't finished here: it gets its data and then goes
  // on to Page::OnEvent.
  if (ev.name == "ToCharaGetDirection") { // who comes, and what came in place of the card
    ev.Give(NewCard{.cardId = ev.id, .reward = Gachas().pointExchangeReward});
    // They need the stage.
    if (auto* top = PageManager::instance()->mainContext->FindPage<GachaTop>()) top->PauseMovie();
    isMoviePaused_ = true;
  }
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

// Without a line-up the event ends here. Otherwise false lets it go on to Page::OnEvent, still
// with the row's index as its id.
bool GachaExchange::Exchange(PageEvent&) {
  return !Points();
}

void GachaExchange::ShowCard(PageEvent& ev) {
  if (Points()) Open(CardPopup{.cardId = ev.id, .isMaxStatus = true, .isDrawStatusOnly = true});
}

void GachaExchange::ShowAttention() {
  if (Points()) Utility::ShowWebsite(OutGameSettings::Current().gachaPointExchange, BusyUntilCalled());
}

void GachaExchange::ShowHowToGet() {
  const GachaManager::Gacha gacha = GachaInfoEx::GetPointShareGachaInfo(Gachas().SelectedGacha());
  if (!gacha || gacha->point_info.empty()) return;
  std::string names;
  for (const proto::GachaPointShareInfo& share : gacha->point_info.front().share_infos) {
    // Names are put one to a line: "A" and "B" become "A", a line break and "B". Shares of gachas
    // that aren't known are left out.
    if (Gachas().GetGachaInfo(share.gachaid)) names += (names.empty() ? "" : "\n") + share.gacha_name;
  }
  // Also reached when there are shares but none of their gachas is known.
  if (names.empty()) names = gacha->gacha_base.name;
  PageManager::instance()->OpenSystemScrollMessage(Words("gacha_howtoget_medal", 1, names));
}

// The wares

int32_t GachaExchangeItem::CardOf(const cache::RewardCommon& reward) {
  return RewardManager::GetCardID(reward.type, reward.id, reward.param1);
}

std::string GachaExchangeItem::NameOf(const cache::RewardCommon& reward) {
  std::shared_ptr<ICardInfo> card;
  // CardOf gives 0 for things that aren't cards. Whatever GetCard doesn't find is called by its
  // reward name instead.
  if (!CardManager::instance()->GetCard(CardOf(reward), card)) return RewardManager::instance()->GetRewardName(reward);
  return Words("card_name", 1, card->data()->name, card->data()->secondName);
}

// Kept apart from UpdateData because the confirmation calls that directly, for a row outside the
// list.
void GachaExchangeItem::UpdateItem(int index, int, int) {
  UpdateData(index);
}

void GachaExchangeItem::UpdateData(int index) {
  const proto::GachaPointInfo* points = Points();
  // A row whose index is no longer in the line-up keeps what it showed.
  if (!points || index < 0 || size_t(index) >= points->lineups.size()) return;
  const proto::GachaPointTradeLineupOneInfo& ware = points->lineups[size_t(index)];
  ShowReward(ware.reward);
  SetText(txt_Price, Words("item_num", 3, ware.price));
  const int32_t icon = GachaInfoEx::GetPointIconId(Gachas().SelectedGacha());
  ShowPicture(img_PointIcon, LoadSupportUtility::GetItemIconAssetPath(icon));
  // Having exactly the price is enough. With 30 points, a price of 50 and 2 left, the remaining
  // number is shown but the button is off and the badge hidden; with 0 left the row is sold out
  // whatever the points.
  const bool isLeft = ware.remain_num >= 1, isBuyable = isLeft && points->point >= ware.price;
  // GachaExchangeConfirm takes this id as the place in the line-up.
  btn_Button->clickEventID = index;
  SetUsable(btn_Button, isBuyable);
  Show(go_Badge, isBuyable);
  Show(go_Remain, isLeft);
  Show(go_SoldOut, !isLeft);
  SetText(txt_RemainNum, Words("gacha_point_exhange", 3, ware.remain_num));
}

void GachaExchangeItem::ShowReward(const cache::RewardCommon& reward) {
  SetText(txt_Name, NameOf(reward));
  const int32_t cardId = CardOf(reward);
  // Item icon and card parts exclude each other, and both are set on every call, so a row can
  // change from one kind to the other.
  Show(cmp_ItemIcon, cardId == 0);
  Show(go_Rarity, cardId > 0);
  Show(swt_GetStatus, cardId > 0);
  Show(btn_CharaImage, cardId > 0);
  Hide(img_CharaImage); // it comes with its picture
  if (cardId == 0) {
    cmp_ItemIcon->SetRewardIcon(reward);
    return IconDetails::SetTouch(*cmp_ItemIcon, "", 0, "OpenItemSimpleDetail");
  }
  std::shared_ptr<ICardInfo> card;
  // A card can be found without being owned, so finding it isn't enough.
  const bool isOwned = CardManager::instance()->GetCard(cardId, card) && card->isHave();
  swt_GetStatus->SetCurrentIndex(isOwned ? 1 : 0);
  const Rarity rarity = ReadCardRow(cardId, [](const auto& row) { return row.rarity; });
  // A rarity with the value 3 shows the stars 0, 1 and 2 and hides the rest.
  for (size_t i = 0; i < go_Stars.size(); i++) Show(go_Stars[i], i < size_t(rarity));
  // These carry the card's id, not the row's index, because ShowCard opens the card by the event's
  // id.
  btn_CharaImage->clickEventID = btn_CharaImage->longDownEventID = cardId;
  ShowPicture(img_CharaImage, LoadSupportUtility::GetCardIconImageAssetPath(CardId::GetImageId(cardId)));
}

// To be called after UpdateData, which sets the badge again.
void GachaExchangeItem::HideBuyButton() {
  Hide(btn_Button);
  Hide(go_Badge);
}
