/*
 * Shows what a draw brought, from the result that GachaManager holds. ShowResults fills the places
 * while they are hidden, and next_ tells OnPageStart whether to go to the page GachaDirection
 * first or to reveal them at once. DoReveal shows the closed places for a moment and opens them,
 * after which UpdateButton brings the buttons and the bonus. Another draw starts in OneMore, and
 * once it is paid ToMovie fills the same page again.
 */
#include "pages/gacha/GachaMovie.h"

#include <algorithm>
#include <numeric>

#include "assets/load/AssetLoadManager.h"
#include "assets/load/AssetLoader.h"
#include "core/text/Jamming.h"
#include "data/tables/GachaTables.h"
#include "data/tables/TextTables.h"
#include "engine/math/Random.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/graphics/Text.h"
#include "game/characters/CardDetail.h"
#include "game/session/GameManager.h"
#include "game/session/PageHistoryDataManager.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/gacha/GachaDraw.h"
#include "pages/gacha/GachaResultItem.h"
#include "shared/dialogs/PageEffect.h"
#include "shared/icons/WidgetPictures.h"
#include "shared/menus/MenuBars.h"
#include "stage/effect/EffectManager.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/tweens/PlayToEnd.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(GachaMovie, go_ResultBase, txt_Title, lnk_Linkers, go_Fade, go_PointBase, txt_BeforePoint,
                 txt_AfterPoint, txt_AddPoint, img_ExchangPointIcon, cmp_Buttons, btn_BackButton, btn_OneMoreButton,
                 go_OpenAllButton, btn_ScreenButton)

namespace {

constexpr const char* fesResultEffect = "ef_ui_00300_000_000_02";

bool IsFes() {
  const GachaManager::Gacha& gacha = Gachas().selectGachaInfo;
  return gacha && gacha->gacha_base.special_type == GachaSpecialType::Festival;
}

} // namespace

// Places without an item count as open, so they can't hold the buttons back.
bool GachaMovie::IsFullOpen() const {
  return std::ranges::all_of(lnk_Linkers, [](const auto& item) { return !item || item->isOpen(); });
}

bool GachaMovie::HasCards() const {
  return std::ranges::any_of(lnk_Linkers, [](const auto& item) { return item && item->cardId() > 0; });
}

// Its life

engine::Task<> GachaMovie::OnPretreat(PageEvent&) {
  // Has to be there before ShowResults, which loads its pictures through it.
  loader_ = &Object().Add<AssetLoader>();
  barsHidden_ = HideMenuBars();
  return {};
}

engine::Task<> GachaMovie::OnInitialize(PageEvent& ev) {
  // Started before ShowResults, which waits at its end until effects are loaded.
  if (IsFes()) EffectManager::instance()->LoadAhead(fesResultEffect);
  co_await ShowResults();
  // Who comes back has seen the presentation.
  const bool isReturn = ev.name == "[BACK]" || ev.page == "InGameBattleResult";
  // A fresh draw with at least one card is presented first. One that brought other things alone,
  // or a return to this page, goes straight to the reveal.
  next_ = isReturn || !HasCards() ? Next::Reveal : Next::Present;
  isBonusDue_ = !isReturn;
  const auto* detail = PageHistoryDataManager::instance()->LeftAbove(hierarchyData->name);
  if (isReturn && detail) PostEvent("ToDetail", detail->selectCharaID);
}

void GachaMovie::OnPageStart() {
  // Reading it sets it back to Stay, so a later start of the page without a new reason, such as
  // closing a card's details, doesn't play the reveal again.
  const Next next = std::exchange(next_, Next::Stay);
  if (next == Next::Present) PageManager::instance()->mainContext->Change("GachaDirection");
  if (next == Next::Reveal) StartTask(DoReveal());
}

engine::Task<> GachaMovie::OnReturn(PageEvent& ev) {
  if (ev.page == "GachaDirection") next_ = Next::Reveal;
  if (ev.page.starts_with("CharacterDetail")) isChangeCharaDetail_ = false;
  return {};
}

engine::Task<> GachaMovie::OnFinalize(PageEvent&) {
  barsHidden_.GiveBack();
  if (resultFesEffect_) resultFesEffect_->Delete();
  // Leaving for a card's details keeps the result, because the page is filled from it again on the
  // way back. OnReturn takes the flag back when the details close with this page still there.
  if (!isChangeCharaDetail_) Gachas().result = nullptr;
  Gachas().drawing.GiveBack();
  return {};
}

// The results, unseen

engine::Task<> GachaMovie::ShowResults() {
  Hide(go_ResultBase);
  Hide(go_Fade);
  const auto result = Gachas().result;
  const size_t count = result ? result->rewards.size() : 0;
  for (size_t i = 0; i < lnk_Linkers.size(); i++) {
    if (!lnk_Linkers[i]) continue;
    Quorin::GachaResultItem& item = *lnk_Linkers[i];
    item.Object().SetActive(i < count);
    // Places beyond the result are cleared too, as the page may have shown a larger draw before.
    // With ten places and one reward, place 0 is filled and 1 to 9 are switched off.
    item.ClearItem();
    if (i >= count) continue;
    // The list of promised rarities may be shorter than that of the rewards; a place without one
    // gets N.
    const Rarity least = i < result->min_rarities.size() ? result->min_rarities[i] : Rarity::N;
    item.SetParam(int32_t(i), result->rewards[i], least, *loader_);
  }
  const std::string gacha = Gachas().selectGachaInfo ? Gachas().selectGachaInfo->gacha_base.name : "";
  SetText(txt_Title, HasCards() ? Words("gacha_result", 1) : Words("gacha_result", 2, gacha));
  // Like the title, this reads the cards from the items, so it has to follow the loop.
  SetTableData();
  ShowPoints();
  // Waits after SetParam and ShowPoints have both given their pictures to the loader.
  co_await loader_->Wait();
  co_await engine::Until([] { return !EffectManager::instance()->isLoading(); });
}

void GachaMovie::ShowPoints() {
  const GachaManager::Gacha& gacha = Gachas().selectGachaInfo;
  const proto::GachaPointInfo* points = GachaInfoEx::GetPointInfo(gacha);
  if (!points) return;
  SetNumber(txt_BeforePoint, Gachas().beforePoint);
  SetNumber(txt_AfterPoint, points->point);
  // With 300 points before and 310 now this reads (+10).
  SetText(txt_AddPoint, engine::Format("(+{0})", points->point - Gachas().beforePoint));
  LoadSupportUtility::LoadSprite(*loader_, *img_ExchangPointIcon,
                                 LoadSupportUtility::GetItemIconAssetPath(GachaInfoEx::GetPointIconId(gacha)));
}

// How many do so depends on what came.
void GachaMovie::SetTableData() {
  const auto count = [this](Rarity rarity) {
    return int32_t(std::ranges::count_if(lnk_Linkers, [rarity](const auto& item) {
      return item && item->cardId() > 0 && item->cardRarity() == rarity;
    }));
  };
  constexpr int32_t most = 4, withR = 100, whole = 10000;
  // The row is the number of Sr cards, at most 4, plus 100 if there is an R among them. Two Sr and
  // seven R give 102; five Sr without an R give 4.
  const int32_t row = std::min(count(Rarity::Sr), most) + (count(Rarity::R) > 0 ? withR : 0);
  const auto chances = GachaChanceUpContainer::Find(row);
  // Without a row for this mix, the cards keep the look they have.
  if (!chances) return;
  engine::Random& random = engine::Random::instance();
  // The rates are running totals and must be in rising order. With totals of 5000, 8000 and 10000,
  // a roll of 5000 takes the first entry and one of 6200 the second; a roll above the last total
  // takes none.
  const auto chance =
      std::ranges::lower_bound(chances->container.items, random.Int(0, whole + 1), {}, &GachaChanceUp::total_rate);
  if (chance == chances->container.items.end()) return;

  std::vector<size_t> order(lnk_Linkers.size());
  std::iota(order.begin(), order.end(), 0);
  // Shuffled so that chance decides which of several equal cards are changed.
  Jamming::Shuffle(order);
  // R cards go first, before the last call gives some Sr the look of an R, so none of those can be
  // picked here.
  ShowAs(Rarity::R, Rarity::N, row < withR ? chance->promotion_num1 : random.Int(0, chance->promotion_num1), order);
  ShowAs(Rarity::Sr, Rarity::N, chance->promotion_num2, order);
  ShowAs(Rarity::Sr, Rarity::R, chance->promotion_num3, order);
}

// None promises less than the draw had promised for its place.
void GachaMovie::ShowAs(Rarity from, Rarity to, int32_t times, const std::vector<size_t>& order) {
  for (const size_t place : order) {
    const auto& item = lnk_Linkers[place];
    if (times < 1) return;
    if (!item || item->isOpen() || item->showRarity() != from || item->minRarity() > to) continue;
    item->SetBGColor(to);
    times--;
  }
}

// The results are shown

engine::Task<> GachaMovie::DoReveal() {
  PageManager::instance()->mainContext->FadeIn(); // where the page was opened behind a cover
  Show(go_ResultBase);
  // Set before UpdateButton, which then keeps the closing buttons back, and while it is set
  // OnEvent runs neither of its tables.
  isShowIcon_ = true;
  UpdateButton();
  Show(go_Fade);
  {
    // Held for the fade alone; during the waits that follow, isShowIcon_ keeps the player from
    // opening places.
    const engine::Hold busy = HoldBusy();
    co_await PlayToEnd(TweenGroup::Find(&Object(), "WhiteIn"));
  }
  Hide(go_Fade);
  if (IsFes()) resultFesEffect_ = PlayPageEffect(*this, fesResultEffect, -1);
  co_await engine::NextFrame();
  for (const auto& item : lnk_Linkers) {
    if (item) item->ShowResultIcon();
  }
  constexpr double closedSeconds = 0.6; // so that the backs are seen
  co_await engine::Seconds(closedSeconds);
  // Cleared before OpenAll, whose UpdateButton would otherwise leave the back button hidden.
  isShowIcon_ = false;
  OpenAll();
}

void GachaMovie::OpenAll() {
  for (const auto& item : lnk_Linkers) {
    if (item && !item->isOpen()) item->Open();
  }
  UpdateButton();
}

void GachaMovie::UpdateButton() {
  cmp_Buttons->SetAlpha(0);
  // Being fully open isn't enough while the backs are still being shown. The two buttons for
  // opening go by the places alone.
  const bool isOpen = IsFullOpen() && !isShowIcon_;
  Show(go_OpenAllButton, !IsFullOpen());
  Show(btn_ScreenButton, !IsFullOpen());
  Show(btn_BackButton, isOpen);
  Show(btn_OneMoreButton, isOpen && CanDrawAgain());
  Show(go_PointBase, isOpen && GachaInfoEx::GetPointInfo(Gachas().selectGachaInfo));
  if (!isOpen) return;
  PlayTweenGroup(go_ResultBase.Get(), "BtnInAnim", false);
  StartTask(DoShowLimitBreaks());
  // Cleared as it is read, so the bonus of a draw is told once however often the buttons are
  // updated.
  if (std::exchange(isBonusDue_, false)) ShowDrawBonus();
}

// In the same way, with what is left.
bool GachaMovie::CanDrawAgain() const {
  GachaManager& gachas = Gachas();
  const GachaManager::Gacha gacha = gachas.SelectedGacha();
  // The gacha now selected must be the very one that was drawn from, as the index of the button
  // belongs to that one.
  if (TutorialManager::isTutorial() || !gacha || gacha != gachas.selectGachaInfo) return false;
  // Worked out anew, since the last draw has used something up. This changes the shared list in
  // GachaManager, although the method is const here.
  gachas.UpdatePayInfos(gachas.playIndex);
  const GachaPay::Info way = gachas.payInfo();
  // If the way to pay now has another type or id than the last payment, the button stays hidden
  // and the player isn't led to pay with something else.
  return way.isValid && !GachaPay::IsSoldOut(gacha->play_infos[size_t(gachas.playIndex)]) &&
         way.type == gachas.prevPaytype && way.id == gachas.prevPayId;
}

engine::Task<> GachaMovie::DoShowLimitBreaks() {
  constexpr double delay = 2;
  co_await engine::Seconds(delay);
  for (const auto& item : lnk_Linkers) {
    if (item) item->ShowLimitBreakIcon();
  }
}

void GachaMovie::ShowDrawBonus() {
  const GachaManager::Gacha& gacha = Gachas().selectGachaInfo;
  const auto result = Gachas().result;
  if (!gacha || !result || result->bonuses.empty()) return;
  const bool isSet = gacha->gacha_base.set_sale_management_type == GachaSetSaleManagementType::Setitem;
  const std::string message = Words("gacha_bonus", isSet ? 2 : 1, gacha->gacha_base.name);
  std::vector<cache::RewardCommon> rewards;
  for (const cache::GachaBonus& bonus : result->bonuses) rewards.push_back(bonus.reward);
  PageManager& pages = *PageManager::instance();
  // Several bonuses share one dialog. A single one gets its own, marked as a gacha bonus just when
  // it was sent to the present box.
  if (rewards.size() > 1) return pages.OpenSystemRewards(message, rewards, {}, {}, {}, {}, {.isGachaBonus = true});
  const bool isInBox = result->bonuses.front().bonus.send_type == GachaBonusSendType::PresentBox;
  pages.OpenSystemReward(message, rewards.front(), {}, {}, {}, {.isGachaBonus = isInBox});
}

// What the player does

bool GachaMovie::OnEvent(PageEvent& ev) {
  // The same key has two meanings: it opens everything while a place is closed and leaves the page
  // once all are open.
  static const PageActions<GachaMovie> whenOpen{
      {"OneMore", &GachaMovie::OneMore}, {"ToMovie", &GachaMovie::ToMovie}, {"BACK_KEY", &GachaMovie::LeaveByKey}};
  static const PageActions<GachaMovie> whileClosed{{"BACK_KEY", &GachaMovie::OpenAll},
                                                   {"OpenAll", &GachaMovie::OpenAll},
                                                   {"Open", &GachaMovie::OpenOne},
                                                   {"Screen", &GachaMovie::OpenNext}};
  // Handled before the tables, so that the details posted by OnInitialize open even while
  // isShowIcon_ is set.
  if (ev.name == "ToDetail") return ToDetail(ev);
  const bool isHandled = !isShowIcon_ && (IsFullOpen() ? whenOpen : whileClosed).Run(*this, ev);
  return isHandled || Page::OnEvent(ev);
}

bool GachaMovie::ToDetail(PageEvent& ev) {
  // Tells OnFinalize to keep the result.
  isChangeCharaDetail_ = true;
  Open(CardPopup{.cardId = ev.id});
  return true;
}

bool GachaMovie::OneMore(PageEvent& ev) {
  const GachaManager::Gacha& gacha = Gachas().selectGachaInfo;
  // The gacha may have ended while the results were on the screen.
  if (GachaManager::IsEndTime(*gacha)) {
    PageManager::instance()->OpenSystemMessage(GachaManager::EndTimeText(*gacha), {}, gacha->gacha_base.name,
                                               std::string(" "));
    return true;
  }
  // StartGachaDraw reads the id as the place of the gacha's button, so the last draw's place is
  // put in.
  ev.id = Gachas().playIndex;
  return StartGachaDraw(gacha, ev);
}

// The next one is paid, and what came is there.
void GachaMovie::ToMovie() {
  if (resultFesEffect_) resultFesEffect_->Delete();
  // The new result has a bonus of its own to tell.
  isBonusDue_ = true;
  StartTask(DoPresentNext());
}

engine::Task<> GachaMovie::DoPresentNext() {
  const engine::Hold busy = HoldBusy();
  co_await ShowResults();
  // Without cards there is nothing to present, and the reveal follows at once. Otherwise OnReturn
  // asks for it when GachaDirection closes.
  if (!HasCards()) co_return co_await DoReveal();
  PageManager::instance()->mainContext->Change("GachaDirection");
}

// Returns false so that the event, now named like the back button's, goes on to Page::OnEvent.
bool GachaMovie::LeaveByKey(PageEvent& ev) {
  PageManager::PlayCancelSound();
  ev.name = "[BACK]";
  return false;
}

void GachaMovie::OpenOne(PageEvent& ev) {
  // A negative id becomes a huge number here and fails the check below.
  const auto place = size_t(ev.id);
  if (place < lnk_Linkers.size() && lnk_Linkers[place]) lnk_Linkers[place]->Open();
  UpdateButton();
}

void GachaMovie::OpenNext() {
  // Takes the first closed place in their order on the page, so repeated taps open them one after
  // another. UpdateButton then brings the closing buttons after the last one.
  const auto closed = std::ranges::find_if(lnk_Linkers, [](const auto& item) { return item && !item->isOpen(); });
  if (closed != lnk_Linkers.end()) (*closed)->Open();
  UpdateButton();
}
