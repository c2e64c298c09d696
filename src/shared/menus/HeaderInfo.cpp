/*
 * Writes the player's numbers on the bar and sets the badges and locks of its menu. UpdateInfo
 * refreshes the numbers from UserManager, and UpdateBadges takes the state of the menu from
 * MenuBadges and the tutorials. The money shown is kept in moneyType_ and moneyParam_:
 * SetMoneyType sets them for one currency or starts ShowInTurn to rotate several, and
 * LoadMoneyIcon and UpdateMoney read them. So both must be set before either is called.
 */
#include <algorithm>

#include "assets/load/AssetLoader.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerFinders.h"
#include "data/tables/TextTables.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/MenuBadges.h"
#include "game/home/UserManager.h"
#include "game/shops/ShopManager.h"
#include "game/tutorials/TutorialManager.h"
#include "records/player/User.h"
#include "shared/icons/WidgetPictures.h"
#include "shared/menus/Header.h"
#include "shared/menus/RoomGachaBadgeController.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/SliderEx.h"

// The numbers of the bar, and the badges and locks of its menu.

namespace {

// So many places each number has.
constexpr int32_t lvDigit = 3, staminaDigit = 3, moneyDigit = 8, pombelDigit = 8;

// A number among texts, without places to fill.
std::string Counted(int64_t number) {
  return Words("item_num", 3, number);
}

} // namespace

void Header::UpdateInfo() {
  // UpdateExp and UpdateLimitBreakPieces use the manager without asking for it, so this test
  // stands for them too.
  if (!UserManager::isValid()) return;
  const UserManager& user = *UserManager::instance();
  SetNumber(txt_Rank, user.status ? user.status->rank : 0, lvDigit);
  SetNumber(txt_Paypoint, user.paypoint(), pombelDigit);
  UpdateMoney();
  // Eight digits at most: 123,456,789 is shown as 99,999,999.
  constexpr int64_t mostPoints = 99'999'999;
  SetText(txt_FreePaypoint, Counted(std::min(user.freePaypoint(), mostPoints)));
  SetText(txt_ChargedPaypoint, Counted(std::min(user.chargesPaypoint(), mostPoints)));
  UpdateRankGauge(user.ExpRate());
  UpdateExp();
  UpdateStamina();
  UpdateLimitBreakPieces();
}

void Header::UpdateExp() {
  const UserManager& user = *UserManager::instance();
  if (!txt_Exp || !user.status) return;
  // Experience is shown from the start of the current rank. With 1500 in total, a rank that starts
  // at 1200 and a next one at 2000, the text is 300/800.
  const auto rank = UserRankContainer::Find(user.status->rank), next = UserRankContainer::Find(user.status->rank + 1);
  if (!rank) return;
  const int32_t highest = user.rankMaxInfo.user_rank_max; // 0 while it isn't known
  // The last rank is reached when the table has no next one or the next lies above the highest
  // allowed: at rank 50 with a highest of 50, 50 < 51 holds. An unknown highest of 0 must not
  // count, or every rank would look like the last.
  if (!next || (highest > 0 && highest < next->key)) {
    txt_Exp->SetText(Words("item_num", 5));
  } else {
    txt_Exp->SetText(Counted(user.status->total_exp - rank->totalExp) + "/" + Counted(next->totalExp - rank->totalExp));
  }
}

void Header::UpdateStamina() {
  const auto stamina = UserManager::isValid() ? UserManager::instance()->staminaInfo() : nullptr;
  const int32_t now = stamina ? UserLimitedPointInfoEx::Point(*stamina) : 0;
  const int32_t most = stamina ? stamina->point_max : 0;
  // At or above the maximum nothing is left to wait for, so the time is 0.
  const int32_t seconds = stamina && now < most ? UserLimitedPointInfoEx::Remain(*stamina) : 0;
  if (stamina) {
    SetNumber(txt_Stamina, now, staminaDigit);
    if (txt_StaminaMax) ZunUIUtility::SetNumText(*txt_StaminaMax, most, staminaDigit, "/");
  } else {
    for (const auto& text : {txt_Stamina, txt_StaminaMax}) {
      SetText(text, "0");
    }
  }
  // Minutes aren't split into hours: 185 seconds give 3 and 5, 3900 give 65 and 0.
  if (txt_StaminaTime) ZunUIUtility::SetTimeText(*txt_StaminaTime, seconds / 60, seconds % 60, 2, 2);
  // A maximum of 0 would divide by zero. Points may exceed the maximum, so 150 of 120 still fills
  // the gauge just to 1.
  UpdateStaminaGauge(most == 0 ? 0 : std::min(float(now) / float(most), 1.0f));
}

void Header::UpdateLimitBreakPieces() {
  constexpr RewardType pieces[] = {RewardType::MoneyLimitBreakPieceBattle,
                                   RewardType::MoneyLimitBreakPieceAssist,
                                   RewardType::MoneyLimitBreakPieceBattleFestival,
                                   RewardType::MoneyLimitBreakPieceAssistFestival,
                                   RewardType::MoneyLimitBreakPieceBattleShopLimited,
                                   RewardType::MoneyLimitBreakPieceAssistShopLimited};
  // Texts and pieces are paired by index, so both lists must keep the same order. With fewer texts
  // than pieces none is written.
  if (txt_LimitBreakPieces.size() < std::size(pieces)) return;
  for (size_t i = 0; i < std::size(pieces); i++) {
    const int64_t held = UserManager::instance()->GetMoney(pieces[i]);
    // The text for none held has a format of its own.
    const int32_t format = held < 1 ? 2 : 1;
    if (!txt_LimitBreakPieces[i]) continue;
    txt_LimitBreakPieces[i]->SetText(Words("limit_break_piece_num", format, ZunUIUtility::Grouped(held)));
  }
}

void Header::UpdateRankGauge(float rate) {
  if (sld_Exp) sld_Exp->SetValue(rate);
}

void Header::UpdateStaminaGauge(float rate) {
  if (sld_Stamina) sld_Stamina->SetValue(rate);
}

void Header::ShowLimitBreakPieceOverlay(bool is_show) {
  // Showing needs ShopTop as the first page of the current scene and the LimitBreak shop selected;
  // hiding works everywhere.
  const auto* scene = PageManager::instance()->mainContext->currentSceneData;
  const bool isInShop = scene && !scene->pages.empty() && scene->pages.front().name == "ShopTop";
  const bool isTheirs = ShopManager::isValid() && ShopManager::instance()->selectShop() == ShopType::LimitBreak;
  Show(go_LimitBreakOverlay, is_show && isInShop && isTheirs);
}

void Header::ShowPaypointOverlay(bool is_show) {
  Show(go_PaypointOverlay, is_show);
}

void Header::ShowStaminaOverlay(bool is_show) {
  Show(go_StaminaOverlay, is_show);
}

// Money

void Header::UpdateMoney(int32_t diffMoney) {
  if (UserManager::isValid()) {
    // diffMoney is only taken off the display: 1000 held with a difference of 300 shows 700, and
    // the player's money stays the same.
    SetNumber(txt_Money, UserManager::instance()->GetMoney(moneyType_, moneyParam_) - diffMoney, moneyDigit);
  }
}

void Header::LoadMoneyIcon() {
  auto* loader = Get<AssetLoader>();
  if (!loader || !img_MoneyIcon) return;
  // Only the last one asked for counts.
  LoadSupportUtility::LoadMoneySprite(*loader, *img_MoneyIcon, moneyType_, nullptr,
                                      {this, [this](RewardType type) { return type == moneyType_; }}, moneyParam_);
}

void Header::SetMoneyType(const std::vector<RewardType>& types, const std::vector<int32_t>& moneyParams) {
  HideLimitBreakPieceOverlay();
  // The task goes first, or it could start another motion after the running one has been finished.
  moneyTask_.Stop();
  moneyMotion_.Finish();
  // The task may have been stopped between going and coming, so the alpha is set by hand whatever
  // the motions left.
  if (auto* group = go_MoneyBase ? go_MoneyBase->Get<engine::CanvasGroup>() : nullptr) group->SetAlpha(1);
  // Without types the last currency stays, but it no longer rotates.
  if (types.empty()) return;
  std::vector<int32_t> params = moneyParams;
  // Missing parameters become 0 and surplus ones are dropped: three types with {7} get {7, 0, 0}.
  params.resize(types.size());
  if (types.size() > 1) {
    moneyTask_ = StartTask(ShowInTurn(types, std::move(params)));
    return;
  }
  moneyType_ = types.front();
  moneyParam_ = params.front();
  LoadMoneyIcon();
  UpdateMoney();
}

// Runs until moneyTask_ is stopped. The lists are taken by value because the task outlives the
// call that started it, and types must not be empty, as the index is taken modulo its size.
engine::Task<> Header::ShowInTurn(std::vector<RewardType> types, std::vector<int32_t> params) {
  constexpr float shownTime = 3;
  for (size_t i = 0;; i = (i + 1) % types.size()) {
    // The currency already shown is passed over. Waiting a frame here matters: a list of one
    // repeated type would otherwise loop without ever giving way.
    if (types[i] == moneyType_ && !moneyMotion_.isPlaying()) {
      co_await engine::NextFrame();
      continue;
    }
    moneyMotion_.Play(false);
    // Icon and number change only while the old ones are out of sight.
    co_await engine::Until([this] { return !moneyMotion_.isPlaying(); });
    moneyType_ = types[i];
    moneyParam_ = params[i];
    LoadMoneyIcon();
    UpdateMoney();
    moneyMotion_.Play(true);
    // The three seconds include the coming motion, which isn't waited for.
    co_await engine::Seconds(shownTime);
  }
}

// The menu

void Header::UpdateBadges() {
  Show(go_ShopLabel, MenuBadges::HasLimitedShopUpdate());
  Show(go_ShopLock, MenuBadges::IsShut(ContentType::Shop));
  Show(go_PurchaseLock, MenuBadges::IsShut(ContentType::Purchase));
  Show(go_GuildBadge, MenuBadges::HasGuildNews());
  UpdateMissionBadge();
  UpdatePresentBadge();
  UpdateGachaBadge();
  // While a tutorial is playing its lock puts no frame on the guild; maintenance still does.
  const bool isGuildLocked = TutorialManager::isValid() && !TutorialManager::instance()->isPlayTutorial() &&
                             TutorialManager::IsContentLock(TutorialType::Guild);
  Show(go_LockGuildFrame, MenuBadges::IsShut(ContentType::Guild) || isGuildLocked);
  Show(go_LockMissionFrame, MenuBadges::IsShut(ContentType::Mission));
  Show(go_LockPresentFrame, MenuBadges::IsShut(ContentType::Presentbox));
}

void Header::UpdateMissionBadge() {
  MenuBadges::ShowMissions({go_MissionNumBadge, go_MissionBadge, txt_MissionLabel});
}

void Header::UpdatePresentBadge() {
  const int32_t count = MenuBadges::Presents();
  SetNumber(txt_PresentLabel, count);
  Show(go_PresentBadge, count > 0);
}

void Header::UpdateGachaBadge() {
  Show(go_NormalGachaBadge, MenuBadges::HasGacha());
  if (cmp_RoomGachaBadgeController) cmp_RoomGachaBadgeController->UpdateDecoration();
}
