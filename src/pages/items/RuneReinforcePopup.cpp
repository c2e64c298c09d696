/*
 * Lets the player pick how many levels to add to one rune, shows the gain and the price, and asks
 * the server to do it. ShowRune fills in what the rune is now and starts the counter at the
 * highest number that can be paid; from then on the counter calls UpdateUI, which draws all that
 * depends on the chosen number. HighestCount, UpdateUI and LevelUp take their prices from the same
 * CostOf, so what is offered, shown and sent agree.
 */
#include "pages/items/RuneReinforcePopup.h"

#include <algorithm>

#include "data/player/ServerConstants.h"
#include "engine/ui/graphics/Text.h"
#include "game/items/ItemManager.h"
#include "game/items/RuneDetail.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/items/RuneMaterialIcon.h"
#include "pages/items/RuneView.h"
#include "records/methods/Cards.h"
#include "records/player/Items.h"
#include "shared/icons/RuneIcon.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(RuneReinforcePopup, cmp_RuneIcon, txt_RuneName, txt_ParamName, txt_BeforeLevel, txt_AfterLevel,
                 txt_LevelUpNum, txt_BeforePower, txt_AfterPower, cmp_Materials, btn_Reset, btn_Minus, go_MinusDisable,
                 btn_Plus, go_PlusDisable, btn_Max, go_MaxDisable, btn_LevelUp, go_LevelUpDisable)

engine::Task<> RuneReinforcePopup::OnInitialize(PageEvent& ev) {
  rune_ = RuneManager::instance()->GetRune(ev.Take<ChosenRune>().uniqId);
  ShowRune();
  return {};
}

// From the way to a material, or from the message that it has grown.
engine::Task<> RuneReinforcePopup::OnReturn(PageEvent& ev) {
  // Read before ShowRune, which starts the counter anew; a look at a material's details must not
  // lose the number chosen.
  const int32_t chosen = count_.count();
  // Fetched again by its id, as its level may have changed since the popup opened.
  if (rune_) rune_ = RuneManager::instance()->GetRune(rune_->uniqid());
  ShowRune();
  if (rune_ && ev.page == "ItemDetail") count_.Set(chosen);
  return {};
}

// What it costs

std::optional<RuneCosts::Items> RuneReinforcePopup::CostOf(int32_t levels) const {
  const auto* constants = ServerConstants();
  if (!rune_ || !constants) return std::nullopt;
  const int32_t lv = rune_->userRune->lv;
  // A price runs from the present level to the wanted one: at level 4, three levels cost what
  // leads from 4 to 7.
  return RuneCosts{ItemRuneRankCostContainer::instance(), *constants}.OfLevels(*rune_->runeItem, lv, lv + levels);
}

// The price is that of all the levels together. An unknown price counts as one that can't be paid,
// an empty one as paid.
bool RuneReinforcePopup::IsCanLevelUp(int32_t levels) const {
  const auto cost = CostOf(levels);
  return cost && std::ranges::all_of(
                     *cost, [](const auto& item) { return ItemManager::GetHaveNum(item.first, 0) >= item.second; });
}

// Tries from the top down: with level 12 of 15 it asks for 3, then 2, then 1, and stops at the
// first that can be paid. 0 means not even one level, or no rune.
int32_t RuneReinforcePopup::HighestCount() const {
  int32_t levels = rune_ ? RuneManager::GetMaxLevelByRarity(rune_->runeItem->rarity) - rune_->userRune->lv : 0;
  while (levels > 0 && !IsCanLevelUp(levels)) levels--;
  return levels;
}

// What is seen

void RuneReinforcePopup::ShowRune() {
  if (!rune_) return;
  RuneView::ShowIcon(cmp_RuneIcon, *rune_->userRune);
  SetText(txt_RuneName, rune_->runeItem->name);
  SetText(txt_ParamName, RuneView::MainEffectName(*rune_->runeItem));
  SetNumber(txt_BeforeLevel, rune_->userRune->lv);
  SetText(txt_BeforePower, RuneManager::GetMainEffectPower(rune_->runeId(), rune_->userRune->lv));
  count_.Start(HighestCount(), {this, &RuneReinforcePopup::UpdateUI});
}

// Reads rune_ without a check: ShowRune hands this method to the counter only when there is a
// rune.
void RuneReinforcePopup::UpdateUI() {
  // At its highest level there is nothing more to show, and nothing to press.
  const bool canGrow = RuneView::CanReinforce(*rune_);
  const int32_t lv = rune_->userRune->lv + (canGrow ? count_.count() : 0);
  SetNumber(txt_LevelUpNum, canGrow ? count_.count() : 0);
  SetNumber(txt_AfterLevel, lv);
  SetText(txt_AfterPower, RuneManager::GetMainEffectPower(rune_->runeId(), lv));
  SetUsable(btn_Reset, count_.CanLower());
  SetUsable(btn_Minus, go_MinusDisable, count_.CanLower());
  SetUsable(btn_Plus, go_PlusDisable, count_.CanRaise());
  SetUsable(btn_Max, go_MaxDisable, count_.CanRaise());
  Show(btn_LevelUp, canGrow);
  // A rune that could grow but can't be paid for keeps its button, greyed out; at the highest
  // level both are hidden.
  SetUsable(btn_LevelUp, go_LevelUpDisable, canGrow && count_.possible() > 0);
  if (!canGrow) Hide(go_LevelUpDisable);

  const RuneCosts::Items cost = canGrow ? CostOf(count_.count()).value_or(RuneCosts::Items()) : RuneCosts::Items();
  auto item = cost.begin();
  for (const auto& icon : cmp_Materials) {
    Show(icon, item != cost.end());
    // A null icon uses up no material, so the next icon shows it.
    if (!icon || item == cost.end()) continue;
    icon->Show(item->first, item->second);
    ++item;
  }
}

// What the player does

bool RuneReinforcePopup::OnEvent(PageEvent& ev) {
  if (count_.Take(ev.name)) return true;
  if (ev.name == "DoLevelUp") {
    LevelUp();
    return true;
  }
  return Page::OnEvent(ev);
}

void RuneReinforcePopup::LevelUp() {
  // Checked again here, since the event may come without the button being usable.
  if (!rune_ || !RuneView::CanReinforce(*rune_) || count_.possible() < 1) return;
  proto::RankupRuneSendData request;
  request.uniqid = rune_->uniqid();
  request.count = count_.count();
  const RuneCosts::Items cost = CostOf(request.count).value_or(RuneCosts::Items());
  for (const auto& [itemid, num] : cost) request.items.push_back({itemid, int32_t(num)});
  SocialsvProtoGen::Send(
      request, {this, [this](const auto&) { PostEvent("RuneLevelUp"); }},
      {this, [this](int64_t code, const std::string& text) { RuneView::TellRefusal(*this, code, text); }});
}
