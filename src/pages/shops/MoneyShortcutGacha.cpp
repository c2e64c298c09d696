/*
 * Fills the page for a draw and carries the draw out. Both halves work on the selection that
 * Gachas() keeps: ShowGacha brings its ways to pay up to date, sets offer_ and hands the way, the
 * play and the number of cards to the helpers that fill the page. When the player agrees,
 * DrawGacha reads the selection again and sends it, with HoldOffer keeping the offer still
 * meanwhile. A draw has no receipt here: PlayGacha closes the page and sends another one on to the
 * movie.
 */
#include <algorithm>

#include "data/Const.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/ItemTables.h"
#include "data/tables/TextTables.h"
#include "data/time/UnixTime.h"
#include "engine/ui/graphics/Text.h"
#include "game/gacha/GachaManager.h"
#include "game/home/UserManager.h"
#include "game/items/ItemManager.h"
#include "game/rewards/RewardManager.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/shops/MoneyShortcut.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconDetails.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"

// The last question before a draw: how many cards come, what they cost, what is left.

using ZunUIUtility::Grouped;
using enum GachaPayType;

namespace {

const proto::GachaPlayInfo* SelectedPlay() {
  const GachaManager::Gacha& gacha = Gachas().selectGachaInfo;
  // A negative index turns into a huge one and fails the range check, so -1 gives null just as no
  // selection does. The result points into the selected draw and is good only while that stays
  // selected.
  const auto index = size_t(Gachas().playIndex);
  return gacha && index < gacha->play_infos.size() ? &gacha->play_infos[index] : nullptr;
}

std::string GachaText(int32_t id, auto... arguments) {
  // Numbers the texts as MoneyShortcut::Text does for GACHA, for use outside the class too.
  return Words("money_shortcut", int32_t(MoneyShortcutTarget::GACHA) * 100 + id, arguments...);
}

RewardType MoneyOf(GachaPayType type) {
  switch (type) {
    case PayPoint:
      return RewardType::PaypointFree;
    case Money:
      return RewardType::Money;
    case Item:
      return RewardType::Item;
    default:
      return RewardType::None;
  }
}

int64_t HeldOf(const GachaPay::Info& way, bool isPayOnly) {
  const UserManager& user = *UserManager::instance();
  if (way.type == Item) return ItemManager::GetHaveNum(way.id, 0);
  if (way.type == Money) return user.money();
  // A draw for paid gems only counts just those, so the balance may be lower than the player's
  // total. Ways without a currency hold 0.
  return way.type != PayPoint ? 0 : isPayOnly ? user.chargesPaypoint() : user.paypoint();
}

} // namespace

// What is seen

void MoneyShortcut::ShowGacha() {
  const proto::GachaPlayInfo* play = SelectedPlay();
  // ShowOffer has just cleared offer_, so isSold stays false and OnInitialize closes the page.
  if (!play) return;
  const proto::GachaInfo& gacha = *Gachas().selectGachaInfo;
  Gachas().UpdatePayInfos(Gachas().playIndex); // gems that were bought from here count at once
  // Has to be read after UpdatePayInfos, or it could still call the draw too dear after gems were
  // bought.
  const GachaPay::Info way = Gachas().payInfo();
  // With 10 cards a draw, 3 draws chosen and 300 gems each, this makes 30 cards for 900 gems.
  // DrawGacha sends the same count.
  const int32_t count = gachaExecNum_ > 0 ? gachaExecNum_ : way.count, cards = play->lot_num * count;
  offer_ = {.cost = way.num * count, .isSold = true};

  SetText(txt_TitleText, gacha.gacha_base.name);
  SetText(txt_SubTitleText, Words("gacha_subtitle", 1));
  Show(go_EndTimeMessage, gacha.schedule.end_time > 0);
  const engine::DateTime end = UnixTime::FromUnixTime(gacha.schedule.end_time);
  SetText(txt_EndTimeMessage, Words("gacha_limit", 1, end.Year(), end.Month(), end.Day(), end.Hour(), end.Minute()));
  ShowGachaMessages(way, *play, cards);
  ShowGachaButtons(way, cards);
  ShowGachaMoney(way, play->is_pay > 0);
  ShowGachaSet(gacha, *play, cards);
}

void MoneyShortcut::ShowGachaMessages(const GachaPay::Info& way, const proto::GachaPlayInfo& play, int32_t cards) {
  const proto::GachaInfo& gacha = *Gachas().selectGachaInfo;
  const bool isSet = gacha.gacha_base.set_sale_management_type == GachaSetSaleManagementType::Setitem;
  // The first of two texts in a row: id asks the question and id + 1 follows it. Gems have three
  // pairs, for any gems, for paid ones and for paid ones with a set; a way that is none of the
  // three currencies takes 10.
  const int32_t id = way.type == PayPoint ? (play.is_pay < 1 ? 30
                                             : isSet         ? 60
                                                             : 20)
                     : way.type == Money  ? 40
                     : way.type == Item   ? 50
                                          : 10;
  const ItemRow* item = way.type == Item ? ItemContainer::Find(way.id) : nullptr;
  const bool hasSteps = !gacha.step_play_info_lists.empty();
  // The round is counted from what remains: with a maximum of 5 and 3 remaining it is 5 - 3 + 1,
  // the third. Without a maximum only the step is told.
  const std::string step =
      play.set_stock_max < 1
          ? Words("money_shortcut_step", 2, play.step_now)
          : Words("money_shortcut_step", 1, play.set_stock_max - play.set_stock_remain + 1, play.step_now);
  // An empty third text hides its line in the loop below.
  const std::string messages[] = {item ? GachaText(id, item->name, cards) : GachaText(id, cards), GachaText(id + 1),
                                  hasSteps ? step : ""};
  for (size_t i = 0; i < std::min(go_Messages.size(), std::size(messages)); i++) {
    Show(go_Messages[i], !messages[i].empty());
    SetText(go_Messages[i], messages[i]);
  }
}

// Who can't pay is led to where there is more of it.
void MoneyShortcut::ShowGachaButtons(const GachaPay::Info& way, int32_t cards) {
  const ItemRow* item = way.type == Item ? ItemContainer::Find(way.id) : nullptr;
  const bool isEventPoint = item && item->type == ItemType::EventPoint;
  const bool canGetMore = way.type == PayPoint || way.type == Money || isEventPoint;
  const size_t decide = offer_.cost < 1 ? DECIDE2 : DECIDE;
  for (size_t i = 0; i < go_Buttons.size(); i++) {
    // Here way.isValid decides, not a comparison with the balance. A draw that can't be paid with
    // an item other than event points leaves CANCEL alone, as there is no place to send the
    // player.
    Show(go_Buttons[i], i == CANCEL || (way.isValid ? i == decide : i == BUYMONEY && canGetMore));
  }
  Show(go_TermButton, way.isValid && way.type == PayPoint &&
                          Gachas().selectGachaInfo->gacha_base.gacha_type != GachaType::TutorialPrologue);
  SetNumber(txt_PaypointCost, offer_.cost);
  if (txt_Buttons.size() < sizeof_BUTTON_TYPE || go_Buttons.size() < sizeof_BUTTON_TYPE) return;
  for (const Button button : {DECIDE, DECIDE2}) SetText(txt_Buttons[button], GachaText(70, cards));
  SetText(txt_Buttons[CANCEL], Words("common", 4));
  SetText(txt_Buttons[BUYMONEY], Words("money_shortcut", way.type == PayPoint ? 10 : way.type == Money ? 11 : 12));
  if (!go_Buttons[BUYMONEY]) return;
  // One button serves three currencies by changing the event it sends. Of these names only
  // ToPayShop is in this page's own table; the others go on to Page::OnEvent.
  go_Buttons[BUYMONEY]->clickEventName = way.type == PayPoint ? "ToPayShop"
                                         : way.type == Money  ? "ToShop"
                                                              : "ToFreeQuest";
}

void MoneyShortcut::ShowGachaMoney(const GachaPay::Info& way, bool isPayOnly) {
  const int64_t held = HeldOf(way, isPayOnly);
  // A free draw has no price row.
  if (go_Costs.size() > 1) Show(go_Costs[1], way.type != Free);
  Show(txt_MoneyAfter);
  Show(txt_MoneyCost);
  Hide(txt_HealedMoneyAfter);
  SetText(txt_MoneyBefore, Grouped(held));
  SetText(txt_MoneyAfter, Grouped(std::max<int64_t>(held - offer_.cost, 0)));
  SetText(txt_MoneyCost, Words("money_shortcut", 2, offer_.cost));
  // Red follows way.isValid, the same test that picks the buttons, so colour and buttons agree.
  txt_MoneyAfter->SetColor(way.isValid ? moneyColor_ : Const::UIColor::Red);
  const AssetPath picture = RewardManager::instance()->GetRewardIconAssetPath(MoneyOf(way.type), way.id, 0);
  for (const auto& icon : img_MoneyIcons) {
    if (icon && !picture.isEmpty()) {
      ShowPicture(icon, picture);
    }
  }
}

void MoneyShortcut::ShowGachaSet(const proto::GachaInfo& gacha, const proto::GachaPlayInfo& play, int32_t cards) {
  const bool isSet = gacha.gacha_base.set_sale_management_type == GachaSetSaleManagementType::Setitem;
  Show(go_SetItem, isSet && !play.bonuses.empty());
  SetText(txt_SetItemLable, Words("gacha_bonus_detail", 2, cards));
  for (size_t i = 0; i < go_SetItemIcons.size(); i++) {
    if (!go_SetItemIcons[i]) continue;
    const bool isThere = i < play.bonuses.size();
    // The icon's parent is switched, and in both directions, because the page may be filled again
    // with a different number of bonuses.
    go_SetItemIcons[i]->Object().Parent()->SetActive(isThere);
    if (!isThere) continue;
    go_SetItemIcons[i]->SetRewardIcon(play.bonuses[i]);
    IconDetails::SetTouch(*go_SetItemIcons[i], "", 0, "OpenItemSimpleDetail");
  }
}

// What the player does

void MoneyShortcut::DrawGacha() {
  GachaManager& gachas = Gachas();
  if (!SelectedPlay()) return;
  const proto::GachaInfo& gacha = *gachas.selectGachaInfo;
  // The tutorial's draw takes its result from TutorialResult: nothing is sent and nothing is paid.
  if (TutorialManager::isTutorial() && gacha.gacha_base.gacha_type == GachaType::None) {
    gachas.result = GachaManager::TutorialResult();
    return PlayGacha();
  }
  const GachaPay::Info way = gachas.payInfo();
  if (!way.isValid || GachaManager::OpenEndTimePopup(gacha)) return;
  const proto::GachaPointInfo* points = GachaInfoEx::GetPointInfo(gachas.selectGachaInfo);
  // Noted before sending, since the reply may change the points; 0 if the draw has none.
  gachas.beforePoint = points ? points->point : 0;
  // Both callbacks keep a copy, so the offer stays still through a success as well as a refusal.
  const engine::Hold paying = HoldOffer();
  gachas.SendExecuteGacha2(
      gacha.gacha_base.gachaid, way.type, way.id, gachas.playIndex, gachaExecNum_ > 0 ? gachaExecNum_ : way.count,
      {this, [this, paying](auto) { PlayGacha(); }},
      {this, [this, paying](int64_t code, const std::string& text) {
         Gachas().reloadRequest = true; // what the player was shown may be stale
         CommonWarningCallbackWithMaintenanceToHome(code, text, {this, [this] { PostEvent("[BACK]"); }});
       }});
}

// The page from which the draw was begun goes on.
void MoneyShortcut::PlayGacha() {
  // Must precede the closing: Leave reports it as isSold, and it keeps UpdateOffer from drawing
  // the offer again when the hold is let go.
  isHealed_ = true;
  PostEvent("[BACK]");
  const PageContextBase& pages = *PageManager::instance()->mainContext;
  PageBase* result = pages.FindPage("GachaMovie");
  // An open GachaMovie comes before GachaTop; with neither, nothing follows.
  if (PageBase* page = result ? result : pages.FindPage("GachaTop")) page->PostEvent("ToMovie");
}
