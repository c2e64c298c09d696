/*
 * Fills the panel for the selected gacha: its title and schedule, what the player owns, the draw
 * buttons, medals and the count-down. UpdateInfo is the way in; it hides the optional parts, makes
 * sure of a valid selection and hands the gacha to ShowGacha, which calls the rest. The parts rely
 * on that clearing, since several of them only ever show things. ShowState returns a Layout that
 * tells ShowButtons whether one button or the row is used. CountDownTo stores the target in
 * next_reset_time_, and UpdateTime writes what is left and looks for new gachas once it has run
 * out.
 */
#include <algorithm>

#include "assets/load/AssetLoadManager.h"
#include "data/tables/CardTables.h"
#include "data/tables/GachaTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "data/time/SvTime.h"
#include "engine/device/Clock.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/UserManager.h"
#include "game/items/ItemManager.h"
#include "game/rewards/RewardManager.h"
#include "pages/gacha/GachaButton.h"
#include "pages/gacha/GachaTop.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"

// The panel: what the selected gacha is, and what the player has for it.

using ZunUIUtility::Grouped;

namespace {

// With step lists the plays of all steps are searched, so the button stays even at a step that has
// no bonus of its own.
bool HasBonuses(const proto::GachaInfo& gacha) {
  if (gacha.step_play_info_lists.empty()) return std::ranges::any_of(gacha.play_infos, GachaButton::HasBonus);
  return std::ranges::any_of(gacha.step_play_info_lists, [](const proto::GachaPlayInfoList& steps) {
    return std::ranges::any_of(steps.play_infos, GachaButton::HasBonus);
  });
}

// The type is tested first, because replace_pay_typeid is looked up as an item id and means one
// only for that type.
bool IsTicket(const cache::GachaPayReplace_Info& other) {
  return other.replace_pay_type == GachaPayType::Item &&
         ItemContainerEx::IsGachaTicketOrSubTicket(ItemContainer::Find(other.replace_pay_typeid));
}

} // namespace

// Can be called again at any time, for instance after a box reset or through UpdatePassEvent. With
// an empty list it stops after the clearing and leaves go_None in place of the panel.
void GachaTop::UpdateInfo() {
  const bool isThere = !Gachas().gachaInfos.empty();
  SetUsable(btn_LineupBtn, go_LineupBtnDisable, isThere);
  for (const auto& part : {go_Anim, go_Panel}) Show(part, isThere);
  Show(go_None, !isThere);
  Show(go_Arrows, Gachas().gachaInfos.size() > 1);
  for (const auto& part : {go_StepupInfo, go_Buttons01, go_Buttons02, go_InfoBase}) Hide(part);
  // SetInfo takes a hidden panel for a free place, so both must be hidden before ShowMoney runs.
  for (const auto& part : {go_ItemInfoBase, go_ItemInfoBase2}) Hide(part);
  for (const auto& part : {btn_CardDetailBtn, btn_BoxReset}) Hide(part);
  // ShowStepImage may return without a picture, and the step of the last gacha would stay.
  LoadSupportUtility::ShowNothing(img_StepImage.Get());
  // Ends the count-down of the gacha shown before; ShowState sets a new one if there is any.
  next_reset_time_ = 0;
  if (!isThere) return;
  // The index may point to nothing in the present list. Row 0 exists, as the empty case has
  // returned above.
  if (!Gachas().SelectedGacha()) Gachas().selectGachaIndex = 0;
  const GachaManager::Gacha gacha = Gachas().SelectedGacha();
  Gachas().CheckNew(gacha->gacha_base.gachaid);
  ShowGacha(gacha);
  if (go_GachaList->IsActive()) {
    lst_GachaList->UpdateAllItem();
    lst_GachaList->FocusIndex(Gachas().selectGachaIndex, true);
  }
  // Uses the same test as ShowOthers, but counts the selected gacha too.
  Show(go_LineupBtnBadge, std::ranges::any_of(Gachas().gachaInfos, [](const GachaManager::Gacha& other) {
         return GachaPay::IsTreasureWaiting(*other);
       }));
}

void GachaTop::ShowGacha(const GachaManager::Gacha& gacha) {
  const cache::Gacha_Base& base = gacha->gacha_base;
  // An end_time of 0 means no end, and then the schedule is not shown.
  Show(go_Schedule, gacha->schedule.end_time >= 1);
  SetText(txt_DateTime,
          ScheduleSimpleEx::ToString(gacha->schedule, Words("gacha_schedule", 1), Words("gacha_schedule", 2)));
  const bool isTreasure = base.gacha_type == GachaType::Treasure;
  Show(img_TitleNormal, isTreasure);
  // Emptied first, so that a treasure or a gacha without a title_imageid doesn't keep the title of
  // the one before.
  LoadSupportUtility::ShowNothing(img_Title.Get());
  if (!isTreasure && base.title_imageid > 0) {
    ShowPicture(img_Title, LoadSupportUtility::GetGachaAssetPath(base.title_imageid));
  }
  ShowMoney(*gacha);
  // ShowState runs first, as its layout decides which buttons appear.
  ShowButtons(gacha, ShowState(*gacha));
  ShowMore(*gacha);
  ShowCaution(*gacha);
  UpdateExchangBadge(gacha);
  ShowPromotion(base.promotionid);
  // The change for the previous gacha may still be under way; left running, it could finish late
  // and put its background over the new one.
  backgroundChange_.Stop();
  backgroundChange_ = StartTask(DoSetBackground(gacha));
  Present(isPresenting_);
  PlayBGM(*gacha);
}

// What the player has

// The gacha's own currency first, then the others that would do; tickets are told on the buttons.
void GachaTop::ShowMoney(const proto::GachaInfo& gacha) {
  // Not among the parts that UpdateInfo hides, so it is done here before SetInfo decides.
  Hide(go_MoneyInfoBase);
  SetInfo(gacha.gacha_base.def_pay_type, gacha.gacha_base.def_pay_typeid);
  for (const proto::GachaPlayInfo& play : gacha.play_infos) {
    // For one play at most one other way is shown: the first that is no ticket and pays for at
    // least one draw.
    const auto other = std::ranges::find_if(play.pay_replace_infos, [&](const cache::GachaPayReplace_Info& way) {
      return !IsTicket(way) && GachaPay::CountExecutable(way.replace_pay_type, way.replace_pay_typeid, play) >= 1;
    });
    if (other != play.pay_replace_infos.end()) SetInfo(other->replace_pay_type, other->replace_pay_typeid);
  }
}

// There is room for two, and for the gems.
void GachaTop::SetInfo(GachaPayType type, int32_t id) {
  const UserManager& user = *UserManager::instance();
  const auto load = [](const engine::Ref<ImageEx>& icon, RewardType reward, int32_t item) {
    ShowPicture(icon, RewardManager::instance()->GetRewardIconAssetPath(reward, item, 0));
  };
  if (type == GachaPayType::PayPoint) {
    SetText(txt_FreeMoney, Grouped(user.freePaypoint()));
    SetText(txt_PayMoney, Grouped(user.chargesPaypoint()));
    load(img_FreeMoneyIcon, RewardType::PaypointFree, 0);
    load(img_PayMoneyIcon, RewardType::PaypointFree, 0);
    Show(go_InfoBase);
    Show(go_MoneyInfoBase);
  }
  const bool isMoney = type == GachaPayType::Money;
  if (!isMoney && type != GachaPayType::Item) return;
  // The active state of the two panels is the only record of which places are taken. Money
  // followed by an item fills the first and then the second; a third call finds the second active
  // and is dropped.
  const bool isFirstFree = !go_ItemInfoBase->IsActiveSelf();
  const auto& panel = isFirstFree ? go_ItemInfoBase : go_ItemInfoBase2;
  if (panel->IsActiveSelf()) return;
  SetText(isFirstFree ? txt_HaveItem : txt_HaveItem2, Grouped(isMoney ? user.money() : ItemManager::GetHaveNum(id, 0)));
  load(isFirstFree ? img_HaveMoneyIcon : img_HaveMoneyIcon2, isMoney ? RewardType::Money : RewardType::Item, id);
  Show(panel);
}

// How the gacha stands

GachaTop::Layout GachaTop::ShowState(const proto::GachaInfo& gacha) {
  // Must be set before any CountDownTo below, because UpdateTime reads it at once to choose
  // between days and hours.
  is_time_limit_view_ = gacha.gacha_base.is_time_limit_view > 0;
  const bool hasOpenEffect = !gacha.is_open_effect.empty() && gacha.is_open_effect.front() > 0;
  Layout layout;
  if (gacha.gacha_base.gacha_type == GachaType::Step) layout = ShowStep(gacha);
  if (gacha.gacha_base.gacha_type == GachaType::Treasure) {
    layout.isStep = true;
    SetText(txt_InfoLabel1, "");
    SetText(txt_InfoLabel2, "");
    const int32_t next = gacha.play_infos.empty() ? 0 : gacha.play_infos.front().next_reset_time;
    if (next >= 1) CountDownTo(5, next);
  }
  if (gacha.gacha_base.gacha_type == GachaType::Box) {
    Show(btn_BoxReset);
    SetUsable(btn_BoxReset, !gacha.box_info.empty() && gacha.box_info.front().is_box_reset > 0);
  }
  // Comes last on purpose: CountDownTo overwrites both labels and next_reset_time_, so the end of
  // the gacha wins over a reset time or the stock written above.
  if (hasOpenEffect || is_time_limit_view_) {
    layout.isCountDown = true;
    CountDownTo(6, gacha.schedule.end_time);
  }
  return layout;
}

// A reset time replaces the words about the stock, since both use the same labels. With neither,
// isStep stays false and the row of buttons is used, unless ShowState adds its own count-down.
GachaTop::Layout GachaTop::ShowStep(const proto::GachaInfo& gacha) {
  if (gacha.play_infos.empty()) return {.isStep = true};
  const proto::GachaPlayInfo& play = gacha.play_infos.front();
  const bool isSoldOut = GachaPay::IsSoldOut(play), hasStock = play.set_stock_max >= 1;
  SetText(txt_InfoLabel1, hasStock ? Words("gacha_step", 3) : "");
  SetText(txt_InfoLabel2, hasStock ? Words("gacha_step", 4, play.set_stock_remain) : "");
  if (play.next_reset_time >= 1) CountDownTo(1, play.next_reset_time);
  // Once sold out, the picture after the last step is asked for: with step_max 5 that is number 6.
  ShowStepImage(gacha.gacha_base.gachaid, isSoldOut ? play.step_max + 1 : play.step_now);
  return {.isStep = hasStock || play.next_reset_time >= 1};
}

void GachaTop::ShowStepImage(int32_t gachaid, int32_t step) {
  const AsciiString path(LoadSupportUtility::GetGachaStepImagePath(gachaid, step));
  // Not every step needs a picture. Without a bundle the image stays empty, as UpdateInfo left it.
  if (step < 1 || !AssetLoadManager::instance()->CheckBundleExist(path)) return;
  ShowPicture(img_StepImage, LoadSupportUtility::GetGachaStepImageAssetPath(gachaid, step));
}

void GachaTop::ShowButtons(const GachaManager::Gacha& gacha, const Layout& layout) {
  const bool isSingle = layout.isStep || layout.isCountDown;
  Show(go_Buttons01, !isSingle);
  Show(go_Buttons02, isSingle);
  Show(go_StepupInfo, isSingle);
  Show(btn_StepupButton, isSingle && !gacha->play_infos.empty());
  if (isSingle) btn_StepupButton->Setup(gacha, 0);
  // They stand at the right edge, however many there are.
  const size_t count = isSingle ? 0 : std::min(btn_Buttons.size(), gacha->play_infos.size());
  // With three buttons and two plays, first is 1: button 0 is hidden, buttons 1 and 2 get plays 0
  // and 1. In the single layout count is 0, so the whole row is hidden. Plays beyond the number of
  // buttons get none.
  const size_t first = btn_Buttons.size() - count;
  for (size_t i = 0; i < btn_Buttons.size(); i++) {
    Show(btn_Buttons[i], i >= first);
    if (i < first || !btn_Buttons[i]) continue;
    // The id is the index of the play, not the place of the button in the row.
    btn_Buttons[i]->SetEventID(int32_t(i - first));
    btn_Buttons[i]->Setup(gacha, i - first);
  }
}

// More about it

void GachaTop::ShowMore(const proto::GachaInfo& gacha) {
  const bool isForGems = gacha.gacha_base.def_pay_type == GachaPayType::PayPoint;
  Show(btn_CardListBtn, isForGems);
  SetText(txt_DetailButton, Words("gacha_detail_btn", isForGems ? 1 : 2));
  const cache::RewardSimple pickup = gacha.pickups.empty() ? cache::RewardSimple() : gacha.pickups.front();
  // The first pickup alone decides, and its type chooses the table in which its id must be found.
  Show(btn_CardDetailBtn, pickup.type == RewardType::BattleCard ? bool(BattleCardContainer::Find(pickup.id))
                                                                : bool(AssistCardContainer::Find(pickup.id)));
  const bool isSet = gacha.gacha_base.set_sale_management_type == GachaSetSaleManagementType::Setitem;
  Hide(go_Bonus);
  Show(btn_SetItemButton, isSet);
  // A set sale shows its own button instead, so the two never stand together.
  Show(btn_BonusButton, !isSet && !gacha.play_infos.empty() && HasBonuses(gacha));
}

void GachaTop::ShowCaution(const proto::GachaInfo& gacha) {
  const auto row = GachaClientContainer::Find(gacha.gacha_base.gachaid);
  // A gacha may have no row in the client table; the medal note then stands alone, without a line
  // break before it.
  std::string caution = row ? row->caution_text : "";
  if (GachaInfoEx::HasPoint(gacha)) caution += (caution.empty() ? "" : "\n") + Words("gacha_medal_caution", 1);
  Show(go_CautionTextBase, !caution.empty());
  SetText(txt_CautionText, caution);
}

// Only at the gacha to which the medals belong.
void GachaTop::UpdateExchangBadge(const GachaManager::Gacha& gacha) {
  const bool isThere = gacha && !gacha->point_info.empty() && !gacha->point_info.front().lineups.empty();
  Show(btn_Exchange, isThere);
  Show(go_ExchangPointBase, isThere);
  if (!isThere) return;
  const proto::GachaPointInfo& points = gacha->point_info.front();
  // One ware that is in stock and affordable is enough: with 100 points a price of 100 counts, but
  // not if remain_num is 0.
  Show(go_ExchangBadge, std::ranges::any_of(points.lineups, [&](const proto::GachaPointTradeLineupOneInfo& ware) {
         return ware.remain_num > 0 && ware.price <= points.point;
       }));
  SetText(txt_ExchangPoint, Grouped(points.point));
  const AssetPath medal = LoadSupportUtility::GetItemIconAssetPath(GachaInfoEx::GetPointIconId(gacha));
  for (const auto& icon : {img_ExchangPointIcon, img_ExchangPointButtonIcon}) ShowPicture(icon, medal);
}

// The time that is left

void GachaTop::CountDownTo(int32_t label, int64_t time) {
  // With a time of 0 the label stands alone, and next_reset_time_ is 0, which means no count-down.
  SetText(txt_InfoLabel1, Words("gacha_step", label));
  SetText(txt_InfoLabel2, "");
  next_reset_time_ = time;
  if (time > 0) UpdateTime(); // some have no end
}

void GachaTop::UpdateTime() {
  const double now = engine::Clock::Current().RealTime();
  snap_ = now;
  engine::TimeSpan left;
  const bool isRunning = SvTime::RemainReal(next_reset_time_, left);
  // After the end the display rests at zero, whatever RemainReal left in the value.
  if (!isRunning) left = {};
  // With 2 days and 5 hours left the limit view tells 2 days, the other one 53 hours. Below one
  // day both tell hours, minutes and seconds.
  if (is_time_limit_view_ && left.Days() >= 1) {
    SetText(txt_InfoLabel2, Words("gacha_step", 7, left.Days()));
  } else {
    SetText(txt_InfoLabel2, Words("gacha_step", 2, int32_t(left.TotalHours()), left.Minutes(), left.Seconds()));
  }
  // While the player is busy nothing is fetched; a later call after the end tries again.
  if (isRunning || !IsIdle()) return;

  // The server may still tell the same time: it is asked less and less often for that.
  constexpr double firstPause = 5;
  // A target not asked about before is asked for at once and starts at 5 seconds. If the same one
  // comes back, the pause doubles: requests follow at about 0, 5, 15 and 35 seconds. UpdateInfo
  // leaves reloadedFor_ alone, so redrawing the panel doesn't start the pauses afresh.
  if (std::exchange(reloadedFor_, next_reset_time_) != next_reset_time_) {
    reloadPause_ = firstPause;
  } else if (now < reloadTime_) {
    return;
  } else {
    reloadPause_ *= 2;
  }
  // Set before the request, so that a call back into UpdateTime finds the pause already running.
  reloadTime_ = now + reloadPause_;
  LookForNewGachas();
}
