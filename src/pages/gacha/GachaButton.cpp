/*
 * Fills one draw button with its title, price, badge and marks, and disables it where the draw
 * can't be had. Setup does all of it anew: it stops the loops of the last call, asks GachaPay for
 * the ways to pay and shows the first one at once. If there are more, PlayConsumeItemsLoop
 * exchanges the price between the tweens "Out" and "In", while PlayBadgeTexts does the same for a
 * badge with two texts. Both the price and the stock can disable the button, so it is enabled
 * before either is looked at.
 */
#include "pages/gacha/GachaButton.h"

#include <algorithm>

#include "assets/load/AssetLoader.h"
#include "data/tables/ItemTables.h"
#include "data/tables/TextTables.h"
#include "data/time/UnixTime.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/graphics/Text.h"
#include "game/items/ItemManager.h"
#include "game/rewards/RewardManager.h"
#include "settings/OutGameSettings.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/effects/CommonFadeController.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/tweens/PlayToEnd.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(GachaButton, btn_Button, img_Button, go_Normal, txt_NormalCount, go_NormalPay, txt_PayCount, go_Limit,
                 txt_LimitDay, txt_LimitCount, go_Ticket, go_Ticket1, go_Ticket2, go_Ticket3, go_ConsumeItem,
                 img_ItemIcon, txt_ItemCost, txt_ItemCostCenter, go_DiscountConsumeItem, img_ItemDiscountIcon,
                 txt_ItemDiscountCost, txt_ItemDiscountMaxCost, go_Pay, go_Badge, go_1LineBase, txt_StepText,
                 txt_BadgeText, go_StarIcon, go_3LineBase, txt_StepText2, txt_BadgeText2, go_StarIcon2,
                 cmp_BalloonFader, go_Bonus, go_Medal, txt_Medal, img_MedalIcon, go_SetItem, go_Disable,
                 go_DisableOverlay, txt_DisableLabel)

using GachaPay::TicketKindFlag;

namespace {

bool IsSet(std::string_view group, GachaPlayBalloon balloon) {
  // The text table serves as a table of flags here: the text "1" means yes.
  return Words(group, balloon) == "1";
}

} // namespace

bool GachaButton::HasBonus(const proto::GachaPlayInfo& play) {
  // Only the first entry is looked at; one of type None there counts as no bonus.
  return !play.bonuses.empty() && play.bonuses.front().type != RewardType::None;
}

int32_t GachaButton::eventID() const {
  return btn_Button->clickEventID;
}

void GachaButton::SetEventID(int32_t id) {
  btn_Button->clickEventID = id;
}

void GachaButton::Setup(const GachaManager::Gacha& gacha, size_t playIndex) {
  // Loops of the last call would go on writing old prices and badge texts over the new ones.
  StopCosts();
  badges_.Stop();
  if (!loader_) loader_ = &Object().Add<AssetLoader>();
  // The button keeps what it showed before, but without its loops.
  if (playIndex >= gacha->play_infos.size()) return;
  const proto::GachaPlayInfo& play = gacha->play_infos[playIndex];
  const bool isPayOnly = play.is_pay > 0;
  // The list must not be empty: its first way gives the price to start with and the count in the
  // title.
  const std::vector<GachaPay::Info> ways = GachaPay::WaysToPay(*gacha, play, true);

  btn_Button->SetInteractable(true);
  Hide(go_Disable);
  const CommonAtlas& atlas = OutGameSettings::Current().linkResources.commonAtlas;
  SetSprite(img_Button, isPayOnly ? atlas.common_gacha_pay_base : atlas.common_gacha_pay_free_base);
  SetupConsumeItem(ways.front(), isPayOnly);
  SetupTitle(play, ways);
  // After the price, because both may disable the button: the reason and the overlay set here then
  // replace the empty reason of a missing item.
  SetupSoldOut(*gacha, play);
  SetupBadge(*gacha, play);
  SetupMarks(gacha, play);
  if (ways.size() > 1) costs_ = StartTask(PlayConsumeItemsLoop(ways, isPayOnly));
}

void GachaButton::SetupTitle(const proto::GachaPlayInfo& play, const std::vector<GachaPay::Info>& ways) {
  const TicketKindFlag kinds = GachaPay::GetTicketKind(ways);
  const bool isTicket = GachaPay::Has(kinds, TicketKindFlag::TicketsMask) && play.is_pay == 0;
  const bool isLimited = play.next_reset_time >= 1 && play.set_stock_max >= 1 && play.is_pay > 0;
  // No two of these four titles are seen together: a limited draw needs is_pay above 0, a ticket
  // title needs it to be 0.
  Show(go_Limit, isLimited);
  Show(go_Ticket, !isLimited && isTicket);
  Show(go_Normal, !isLimited && !isTicket && play.is_pay == 0);
  Show(go_NormalPay, !isLimited && play.is_pay > 0);
  // Cards for each draw times draws: a lot_num of 1 paid with 7 tickets reads "7". The title stays
  // with the first way while the prices take turns.
  const std::string count = std::to_string(play.lot_num * ways.front().count);
  SetText(txt_NormalCount, count);
  SetText(txt_PayCount, count);
  SetText(txt_LimitDay, "1");
  SetNumber(txt_LimitCount, play.set_stock_max);
  const bool isUsual = GachaPay::Has(kinds, TicketKindFlag::Ticket);
  const bool isSmall = GachaPay::Has(kinds, TicketKindFlag::SubTicket);
  Show(go_Ticket1, isUsual && !isSmall);
  Show(go_Ticket2, isSmall && !isUsual);
  Show(go_Ticket3, isUsual && isSmall);
}

void GachaButton::SetupSoldOut(const proto::GachaInfo& gacha, const proto::GachaPlayInfo& play) {
  const bool isBox = gacha.gacha_base.gacha_type == GachaType::Box && !gacha.box_info.empty();
  const bool isEmpty = isBox && gacha.box_info.front().remain_num < 1;
  // Text 1 is for a draw that has a reset time, text 2 for one that has none.
  if (isEmpty || GachaPay::IsSoldOut(play)) Disable(Words("gacha_disable", play.next_reset_time < 1 ? 2 : 1));
}

void GachaButton::Disable(const std::string& reason) {
  btn_Button->SetInteractable(false);
  Show(go_Disable);
  Show(go_DisableOverlay);
  SetText(txt_DisableLabel, reason);
}

// What the button promises, the step, and when it can be had again.
void GachaButton::SetupBadge(const proto::GachaInfo& gacha, const proto::GachaPlayInfo& play) {
  const std::string promise = Words("gacha_balloon_new", play.balloon);
  const bool isStep = gacha.gacha_base.gacha_type == GachaType::Step;
  const bool isSoldOut = GachaPay::IsSoldOut(play);
  // A step draw with a promise has two texts to show, so it takes the large badge even without the
  // flag.
  const bool isLong = IsSet("gacha_balloon_2line", play.balloon) || (isStep && !promise.empty());
  Show(go_1LineBase, !isLong);
  Show(go_3LineBase, isLong);
  const auto& badge = isLong ? txt_BadgeText2 : txt_BadgeText;
  const auto& step = isLong ? txt_StepText2 : txt_StepText;
  Show(isLong ? go_StarIcon2 : go_StarIcon, !promise.empty() && IsSet("gacha_balloon_star", play.balloon));
  Show(step, isStep);
  // A sold-out step draw reads as complete, step_max of step_max, whatever step_now says.
  SetText(step, isSoldOut ? Words("gacha_balloon", 11, play.step_max, play.step_max)
                          : Words("gacha_balloon", 6, play.step_now, play.step_max));

  const int64_t close = gacha.schedule.close_time;
  // A reset counts only if the gacha is still open then: with a reset at 5000 and a close at 4000
  // it does not come back. A close time below 1 sets no end.
  const bool comesBack = play.next_reset_time > 0 && (close < 1 || close > play.next_reset_time);
  const std::string again =
      comesBack ? Words("gacha_balloon", 10, UnixTime::FromUnixTime(play.next_reset_time).Hour()) : "";
  SetText(badge, promise.empty() ? again : promise);
  Show(go_Badge, isStep || !promise.empty() || comesBack);
  // The promise is on the badge already, so the first text to replace it is the time of return.
  if (comesBack && !promise.empty()) badges_ = StartTask(PlayBadgeTexts(badge, {again, promise}));
  if (TweenGroup* loop = TweenGroup::Find(go_Badge.Get(), "Loop")) {
    loop->ResetTweens();
    loop->PlayTweens();
  }
}

engine::Task<> GachaButton::PlayBadgeTexts(engine::Ref<engine::Text> badge, std::vector<std::string> texts) {
  constexpr double secondsToRead = 3;
  for (size_t next = 0;; next = (next + 1) % texts.size()) {
    co_await PlayToEnd(TweenGroup::Find(go_Badge.Get(), "Switch_On"));
    co_await engine::Seconds(secondsToRead);
    co_await PlayToEnd(TweenGroup::Find(go_Badge.Get(), "Switch_Off"));
    SetText(badge, texts[next]);
  }
}

void GachaButton::SetupMarks(const GachaManager::Gacha& gacha, const proto::GachaPlayInfo& play) {
  const bool isSet = gacha->gacha_base.set_sale_management_type == GachaSetSaleManagementType::Setitem;
  const int32_t medal = GachaInfoEx::GetPointIconId(gacha);
  const bool hasMedal = !play.gacha_point.empty() && medal > 0;
  // The same bonus is marked by go_SetItem in a set sale and by go_Bonus elsewhere, never by both.
  Show(go_Bonus, HasBonus(play) && !isSet);
  Show(go_Medal, hasMedal);
  Show(go_SetItem, HasBonus(play) && isSet);
  if (hasMedal) {
    SetText(txt_Medal, Words("gacha_button_medal", 1, play.gacha_point.front()));
    ShowPicture(img_MedalIcon, LoadSupportUtility::GetItemIconAssetPath(medal));
  }
  // The button may be set up again for another draw, so marks of the last one must leave the
  // fader.
  cmp_BalloonFader->ClearFadeObjects();
  for (const auto& mark : {go_Bonus, go_Medal, go_SetItem}) {
    if (mark && mark->IsActiveSelf()) cmp_BalloonFader->AddFadeObject(&mark->GetOrAdd<engine::CanvasGroup>());
  }
  const bool takesTurns = cmp_BalloonFader->fadeObjectCount() > 1;
  cmp_BalloonFader->SetEnabled(takesTurns);
  if (takesTurns) {
    cmp_BalloonFader->Play();
  } else {
    // A lone mark has no turn to wait for, and an earlier fade may have left it transparent.
    cmp_BalloonFader->SetAllVisible(true);
  }
}

// The price

void GachaButton::SetupConsumeItem(const GachaPay::Info& way, bool isPayOnly) {
  const int32_t price = way.num * way.count;
  const bool isFree = way.type == GachaPayType::Free;
  // Cheaper means that the price differs from a known full price: num 250 with maxNum 300 shows
  // both, while a maxNum of 0 shows num alone.
  const bool isCheaper = way.type == GachaPayType::PayPoint && way.maxNum > 0 && way.num != way.maxNum;
  Show(go_ConsumeItem, !isCheaper);
  Show(go_DiscountConsumeItem, isCheaper);
  Show(go_Pay, isPayOnly && way.type == GachaPayType::PayPoint);
  Show(txt_ItemCost, !isFree);
  Show(txt_ItemCostCenter, isFree);
  SetText(txt_ItemCostCenter, Words("gacha_price", 1));
  SetNumber(txt_ItemCost, price);
  SetNumber(txt_ItemDiscountCost, price);
  SetNumber(txt_ItemDiscountMaxCost, way.maxNum * way.count);
  // The icon of the last way must not stand beside the new price; a free way loads none.
  Hide(img_ItemIcon);
  Hide(img_ItemDiscountIcon);
  if (way.type == GachaPayType::PayPoint) LoadIcon(RewardType::PaypointFree, 0);
  if (way.type == GachaPayType::Money) LoadIcon(RewardType::Money, 0);
  if (way.type != GachaPayType::Item) return;

  // The player chooses how many of them to use.
  if (way.count > 0) SetNumber(txt_ItemCost, way.num);
  LoadIcon(RewardType::Item, way.id);
  if (ItemManager::GetHaveNum(way.id, 0) > 0) return;
  Disable("");
  // Disable has just shown the overlay. A missing item only blocks the tap, and the price stays
  // readable.
  Hide(go_DisableOverlay);
}

void GachaButton::LoadIcon(RewardType type, int32_t id) {
  const AssetPath path = RewardManager::instance()->GetRewardIconAssetPath(type, id, 0);
  // Both get the picture, since only the parent of one of them is shown.
  for (const auto& icon : {img_ItemIcon, img_ItemDiscountIcon}) {
    if (icon && !path.isEmpty()) LoadSupportUtility::LoadSprite(*loader_, *icon, path);
  }
}

// A price that was about to vanish stays.
void GachaButton::StopCosts() {
  costs_.Stop();
  TweenGroup* out = TweenGroup::Find(&Object(), "Out");
  if (!out) return;
  // The loop may have been stopped in the middle of "Out", with the price half gone.
  out->ResetTweens();
  out->StopTweens();
}

engine::Task<> GachaButton::PlayConsumeItemsLoop(std::vector<GachaPay::Info> ways, bool isPayOnly) {
  // Setup has shown way 0 already. With 3 ways the order is 1, 2, 0, 1 and so on.
  for (size_t next = 1;; next = (next + 1) % ways.size()) {
    co_await PlayToEnd(TweenGroup::Find(&Object(), "Out"));
    SetupConsumeItem(ways[next], isPayOnly);
    // The new icon has to be there before "In" brings the price back.
    co_await loader_->Wait(); // a picture that can't be had ends it too
    co_await PlayToEnd(TweenGroup::Find(&Object(), "In"));
    // Each round gives up at least one frame, even if all the waits above end at once.
    co_await engine::NextFrame();
  }
}
