/*
 * Runs the page that lists the player's runes, shows the chosen one in detail and picks runes to
 * take apart. The list, its order, its filter and the selection live in the shared inventory, so
 * after a change UpdateInventory comes first and drawing second, as in Refresh. isDisassembly_
 * splits the page into two modes: one rune is selected for its details, or many are gathered for
 * disassembly. SelectRune serves both, and the other methods lead to it or to ShowChosen. Dialogs
 * report back through OnReturn, and an agreed disassembly is sent only after its dialog has
 * closed.
 */
#include "pages/items/RuneTop.h"

#include <algorithm>
#include <map>
#include <utility>

#include "cards/lists/CardSortFilterTab.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/decks/DeckManager.h"
#include "game/items/RuneDetail.h"
#include "game/items/RuneDisassembly.h"
#include "game/rewards/RewardManager.h"
#include "game/shops/MoneyShortcutStart.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/items/RuneSetEffect.h"
#include "records/methods/Cards.h"
#include "records/player/Items.h"
#include "shared/icons/RuneIconListItem.h"
#include "shared/menus/MenuBars.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(RuneTop, lst_RuneList, go_RuneListEmpty, go_HasNone, go_NoneFits, txt_RuneTotalNum,
                 txt_RuneTotalMaxNum, btn_RuneStorageExtend, cmp_RuneSort, go_FilterCnt, txt_FilterCnt,
                 go_RuneDetailEmpty, go_Lines, go_RuneIcon, cmp_RuneIcon, txt_RuneName, txt_RuneLevel, txt_RuneMaxLevel,
                 txt_MainEffectName, txt_MainEffectParam, txt_SubEffectName, img_SubEffectIcon, go_NothingSetEffectMsg,
                 cmp_RuneSetEffect, lst_SetEffectList, go_SetEffectListScrollBar, go_RuneLock, go_RuneLockIcon,
                 btn_SubEffectList, btn_RuneReinforce, go_RuneReinforceDisable, btn_RuneRefine, go_RuneRefineDisable,
                 btn_ToDisassembly, go_NotDisassemblyMode, go_DisassemblyMode, go_DisassemblyFilter,
                 txt_DisassemblyCount, btn_Disassembly, go_BtnDisassemblyDisable)

// Its life

engine::Task<> RuneTop::OnInitialize(PageEvent& ev) {
  // Only prepares the rows, with a count of 0; ShowList gives the real number. The rows ask for
  // the mode through a function, so they follow it without being set up again.
  ShowRows<RuneIconListItem>(lst_RuneList, 0, this, [this](RuneIconListItem& row) {
    row.getRunePowerLabelTypeFunc = [] { return RuneIcon::RunePowerLabelType::Sort; };
    row.getButtonClickEventFunc = [] { return std::string("SelectRune"); };
    row.isDisassembly = {this, [this] { return isDisassembly_; }};
    row.getOtherEquipRuneUniqIds = [] {
      return std::map<int32_t, std::vector<int64_t>>{{0, DeckManager::GetAllEquipRuneUniqIds()}};
    };
  });
  Inventory::instance()->CreateInventory(Inventory::InventoryType::LIST, 0, DeckManager::GetAllEquipRuneUniqIds());
  go_SetEffectListScrollBar->Follow(lst_SetEffectList);
  UpdateTotalRuneNum();
  // Must come before SelectRune, which acts by the mode.
  SwitchDisassemblyMode(false);
  // Coming back to the page finds the rune chosen last, any other way in the first one.
  const int32_t place = ev.name == "[BACK]" ? Inventory::instance()->GetSelectIndexPrev() : 0;
  ShowList();
  SelectRune(place);
  if (place > 0) lst_RuneList->FocusIndex(place, true);
  ShowSortFilter();
  return {};
}

void RuneTop::OnPageStart() {
  SetHeaderHelp(HeaderHelp::Rune, HeaderSubTutorial::RuneList);
}

engine::Task<> RuneTop::OnReturn(PageEvent& ev) {
  // OpenDetail stops the list's movement for a long touch, so it is enabled on every return.
  lst_RuneList->SetEnabled(true);
  if (ev.page == "RuneDisassemblyGroupSelectPopup") {
    if (ev.Has<RuneDisassemblyGroups>()) SelectGroups(ev.Take<RuneDisassemblyGroups>().rarities);
  } else if (ev.page == "RuneDisassemblyPopup") {
    // Null when the player hasn't agreed; then nothing is sent.
    agreed_ = ev.Take<std::shared_ptr<RuneDisassembly>>();
    if (agreed_) PostEvent("Disassemble"); // once the dialog has gone
  } else if (ev.page == "RuneSortFilterPopup") {
    sortFilterTab_ = ev.Take(sortFilterTab_);
    // Needed even when the player went back, as the filter was changed while the dialog was open.
    ShowSorted();
  } else if (ev.page == "MoneyShortcut" || ev.page == "RuneStorageExtendPopup") {
    // Only the room can have changed here, so list and selection are left alone.
    UpdateTotalRuneNum();
  } else if (ev.page != "RuneSubEffectListPopup" && ev.page != "RuneDetailLongTapPopup") { // these only show
    // Any other page, such as the one that raises a level, may have changed the runes.
    Refresh();
  }
  return {};
}

void RuneTop::Refresh() {
  Inventory& inventory = *Inventory::instance();
  inventory.UpdateInventory();
  UpdateTotalRuneNum();
  ShowSortFilter();
  ShowList();
  // The index is asked for after the update, because the rune may now lie at another place.
  if (!isDisassembly_) return SelectRune(inventory.GetSelectIndexPrev());
  // GetInventoryData gives null past the end, which ends the loop. A chosen rune that has been
  // locked since is passed to AddSelectRune once more to take it out.
  for (int32_t i = 0; const RuneInventoryData* rune = inventory.GetInventoryData(i); i++) {
    if (rune->isSelect && rune->userRune->is_lock != 0) inventory.AddSelectRune(i);
  }
  ShowChosen();
}

// Nothing is taken apart that a new filter may hide.
void RuneTop::ShowSorted() {
  if (isDisassembly_) Inventory::instance()->ResetSelectRune();
  lst_RuneList->ResetScroll();
  Refresh();
}

// With many runes chosen there is no single one to describe, so the details are emptied.
void RuneTop::ShowChosen() {
  ShowRune(nullptr);
  ShowDisassemblyCount();
  lst_RuneList->UpdateAllItem();
}

// The list

void RuneTop::ShowList() {
  const int32_t count = Inventory::instance()->GetInventoryCount();
  const bool isFiltered = Inventory::instance()->GetFilterCount() > 0;
  Show(go_RuneListEmpty, count == 0);
  // Tells why a list is empty: without a filter the player has no runes, with one none of them
  // fits.
  Show(go_HasNone, !isFiltered);
  Show(go_NoneFits, isFiltered);
  DynamicListEx::Update(*lst_RuneList, count);
}

void RuneTop::ShowSortFilter() {
  const Inventory& inventory = *Inventory::instance();
  const int32_t filters = inventory.GetFilterCount();
  Show(go_FilterCnt, filters > 0);
  SetNumber(txt_FilterCnt, filters);
  SetText(cmp_RuneSort->txt_SortLabel, Words("rune_sort_name", inventory.GetSortElement()));
  // The first icon stands for ascending, the second for descending.
  cmp_RuneSort->SetSortIcon(inventory.GetSortDir() ? 0 : 1);
  if (cmp_RuneSort->swt_BtnSortFilter) cmp_RuneSort->swt_BtnSortFilter->SetOn(filters > 0);
}

void RuneTop::UpdateTotalRuneNum() {
  const auto* runes = RuneManager::userRuneInfos();
  SetNumber(txt_RuneTotalNum, runes ? runes->Count() : 0);
  SetText(txt_RuneTotalMaxNum, Words("rune_total_num", 1, RuneManager::nowStorageMax()));
  ZunUIUtility::ShowButtonDisable(btn_RuneStorageExtend.Get(), !RuneManager::CanExtendStorage()); // a touch says why
}

// The chosen one

void RuneTop::SelectRune(int32_t index) {
  Inventory& inventory = *Inventory::instance();
  const RuneInventoryData* rune = inventory.GetInventoryData(index);
  if (isDisassembly_) {
    if (!rune) inventory.ResetSelectRune();
    // A rune that can't be added leaves the selection, the count and the rows as they were; only
    // the details are emptied.
    if (rune && !AddToDisassembly(index)) return ShowRune(nullptr);
  } else {
    inventory.SetSelectRune(index);
  }
  ShowRune(rune);
  ShowDisassemblyCount();
  lst_RuneList->UpdateAllItem();
}

// False when it stays as it is.
bool RuneTop::AddToDisassembly(int32_t index) {
  Inventory& inventory = *Inventory::instance();
  const RuneInventoryData& rune = *inventory.GetInventoryData(index);
  if (rune.userRune->is_lock != 0) {
    ShowBelt("rune_select_warning", 1);
    return false;
  }
  if (inventory.GetSelectRuneList().size() >= size_t(MostSelected)) return false;
  inventory.AddSelectRune(index);
  // CancelDisassembly goes back to this rune.
  touchedLast_ = rune.uniqid();
  return true;
}

// Null means that no rune is described: its parts are hidden and the hint for an empty page is
// shown. Lock, reinforcing and refining are offered only outside disassembly.
void RuneTop::ShowRune(const RuneInventoryData* rune) {
  for (const auto& part : {go_Lines, go_RuneIcon}) Show(part, rune);
  Show(go_RuneDetailEmpty, !rune);
  Show(go_RuneLock, rune && !isDisassembly_);
  Show(btn_SubEffectList, rune);
  SetUsable(btn_RuneReinforce, go_RuneReinforceDisable, rune && !isDisassembly_ && RuneView::CanReinforce(*rune));
  SetUsable(btn_RuneRefine, go_RuneRefineDisable, rune && !isDisassembly_ && RuneView::CanRefine(*rune));
  cmp_RuneSetEffect->SetRuneSetEffect(rune ? rune->runeId() : 0);
  const std::vector<int32_t> subids = rune ? RuneView::SubEffectsOf(*rune->userRune) : std::vector<int32_t>();
  RuneView::ShowSubEffects(subids, txt_SubEffectName, img_SubEffectIcon);
  // Ids above 0 are real sub effects. A rune without any entries counts as having none too, since
  // none_of is true for an empty list.
  Show(go_NothingSetEffectMsg, rune && std::ranges::none_of(subids, [](int32_t subid) { return subid > 0; }));
  for (const auto& text : {txt_RuneName, txt_RuneLevel, txt_RuneMaxLevel, txt_MainEffectName, txt_MainEffectParam}) {
    Show(text, rune);
  }
  // All below reads the rune.
  if (!rune) return;

  const ItemRuneRow& row = *rune->runeItem;
  const int32_t lv = rune->userRune->lv;
  SetText(txt_RuneName, row.name);
  SetNumber(txt_RuneLevel, lv);
  SetText(txt_RuneMaxLevel, Words("rune_detail", 2, RuneManager::GetMaxLevelByRarity(row.rarity)));
  SetText(txt_MainEffectName, RuneView::MainEffectName(row));
  SetText(txt_MainEffectParam, RuneManager::GetMainEffectPower(row.key, lv));
  cmp_RuneIcon->SetRuneData(rune->uniqid());
  const size_t lock = rune->userRune->is_lock != 0 ? 1 : 0;
  // The first icon is for unlocked, the second for locked.
  for (size_t i = 0; i < go_RuneLockIcon.size(); i++) Show(go_RuneLockIcon[i], i == lock);
}

void RuneTop::SwitchDisassemblyMode(bool isOn) {
  isDisassembly_ = isOn;
  Show(go_DisassemblyFilter, isOn);
  Show(go_DisassemblyMode, isOn);
  Show(go_NotDisassemblyMode, !isOn);
  Show(btn_ToDisassembly, !isOn);
  // The list ends above the bar that then lies at its foot.
  const auto* bar = go_DisassemblyFilter->Get<engine::RectTransform>();
  auto* list = lst_RuneList->Get<engine::RectTransform>();
  // Moves only the lower edge: with a bar from 0 to 120, the list starts at 120 in disassembly and
  // at 0 otherwise. This needs list and bar to be anchored alike.
  list->SetOffsetMin({list->OffsetMin().x, isOn ? bar->OffsetMax().y : bar->OffsetMin().y});
}

void RuneTop::ShowDisassemblyCount() {
  // Outside disassembly the single selected rune doesn't count.
  const auto count = int32_t(isDisassembly_ ? Inventory::instance()->GetSelectRuneList().size() : 0);
  SetText(txt_DisassemblyCount, Words("rune_disassembly_count", 1, count));
  SetUsable(btn_Disassembly, go_BtnDisassemblyDisable, count > 0);
}

// What the player does

bool RuneTop::OnEvent(PageEvent& ev) {
  // Handlers that return false have only added to the event, and Page::OnEvent then carries it on.
  // Both ways to a rune share ToRune, since the event's name already tells them apart.
  static const PageActions<RuneTop> actions{{"SelectRune", &RuneTop::Select},
                                            {"Lock", &RuneTop::Lock},
                                            {"ToRuneReinforce", &RuneTop::ToRune},
                                            {"ToRuneRefine", &RuneTop::ToRune},
                                            {"ToSubEffectListPopup", &RuneTop::ToSubEffectList},
                                            {"ToRuneSortFilter", &RuneTop::ToSortFilter},
                                            {"SortSwitch", &RuneTop::ReverseOrder},
                                            {"ToRuneStorageExtend", &RuneTop::ToStorageExtend},
                                            {"ToRuneStorage", &RuneTop::ToStorageExtend},
                                            {"UpdateInventoryNum", &RuneTop::UpdateTotalRuneNum},
                                            {"ToDisassemblyMode", &RuneTop::ToDisassemblyMode},
                                            {"CancelDisassembly", &RuneTop::CancelDisassembly},
                                            {"ResetDisassembly", &RuneTop::ResetDisassembly},
                                            {"Disassemble", &RuneTop::Disassemble},
                                            {"RuneDetail", &RuneTop::OpenDetail},
                                            {"[BACK]", &RuneTop::GoBack}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

void RuneTop::Select(PageEvent& ev) {
  SelectRune(ev.id);
}

void RuneTop::Lock() {
  Inventory& inventory = *Inventory::instance();
  const auto* rune = inventory.GetInventoryData(inventory.GetSelectIndexPrev());
  if (isDisassembly_ || !rune) return;
  proto::LockRuneSendData request;
  // Sends the opposite of the present state: 0 becomes 1, anything else 0.
  request.lock_infos = {{rune->uniqid(), int8_t(rune->userRune->is_lock == 0)}};
  // Refresh waits for the server's success, so the icon never runs ahead of it.
  RuneManager::instance()->SendLockRune(request, {this, &RuneTop::Refresh}, ShowRefusal());
}

// RuneReinforcePopup takes this ChosenRune when it opens.
bool RuneTop::ToRune(PageEvent& ev) {
  ev.Give(ChosenRune{Inventory::instance()->selectRuneUniqid});
  return false;
}

bool RuneTop::ToSubEffectList(PageEvent& ev) {
  // The icon still holds the rune that ShowRune described, whichever mode is on.
  ev.id = cmp_RuneIcon->runeId();
  return false;
}

bool RuneTop::ToSortFilter(PageEvent& ev) {
  ev.Give(sortFilterTab_);
  return false;
}

void RuneTop::ReverseOrder() {
  Inventory& inventory = *Inventory::instance();
  // Keeps the kind of sorting and turns only the direction.
  inventory.SetSortType(inventory.GetSortType(), !inventory.GetSortDir(), {}, {});
  ShowSorted();
}

bool RuneTop::ToStorageExtend(PageEvent& ev) {
  if (!RuneManager::CanExtendStorage()) {
    // Taking the event here keeps the dialog from opening.
    ShowBelt("rune_storage_max_caution", 3);
    return true;
  }
  if (ev.name == "ToRuneStorage") return false; // to the dialog that is about nothing else
  return MoneyShortcutStart{MoneyShortcutTarget::RUNE_INV_EXTEND}.Open(ev);
}

// The long touch doesn't scroll the list.
bool RuneTop::OpenDetail(PageEvent&) {
  ScrollRectEx::StopEnableMovement(*lst_RuneList);
  return false;
}

bool RuneTop::GoBack(PageEvent& ev) {
  // In disassembly the first way back ends only the mode, and the page stays.
  if (isDisassembly_) return CancelDisassembly(ev);
  PageManager::mainHistory().Forget("StoryDetail");
  return false;
}

// Taking apart

void RuneTop::ToDisassemblyMode() {
  // Remembered before the selection is emptied, so that cancelling can return to it even if no
  // rune is touched.
  touchedLast_ = Inventory::instance()->selectRuneUniqid;
  SwitchDisassemblyMode(true);
  SelectRune(-1);
}

bool RuneTop::CancelDisassembly(PageEvent&) {
  // The mode ends first, so that SelectRune selects a single rune instead of adding one to
  // disassembly.
  SwitchDisassemblyMode(false);
  Inventory::instance()->selectRuneUniqid = touchedLast_;
  SelectRune(Inventory::instance()->GetSelectIndexPrev());
  return true;
}

void RuneTop::ResetDisassembly() {
  SelectRune(-1);
}

// Only those that nobody has made anything of.
void RuneTop::SelectGroups(uint32_t rarities) {
  // Bit 0 of rarities stands for Rarity(1), bit 1 for Rarity(2) and so on: 5, binary 101, picks
  // Rarity(1) and Rarity(3). The groups are gone through in rising order, so when MostSelected is
  // reached it is the higher ones that are cut short. Only runes that pass the present filter are
  // looked at.
  SwitchDisassemblyMode(true);
  Inventory& inventory = *Inventory::instance();
  inventory.ResetSelectRune();
  int32_t count = 0;
  for (int32_t group = 0; group < 4; group++) {
    if ((rarities >> group & 1) == 0) continue;
    for (int32_t i = 0; const RuneInventoryData* rune = inventory.GetInventoryData(i); i++) {
      const bool isPlain = !rune->isRefine() && !rune->isReinforce() && rune->userRune->is_lock == 0;
      if (count >= MostSelected || rune->runeItem->rarity != Rarity(group + 1) || !isPlain) continue;
      // Runes worn or kept in a preset are left out, even when they are plain.
      if (inventory.IsEquip(rune->uniqid()) || Inventory::IsInPreset(rune->uniqid())) continue;
      inventory.AddSelectRune(i);
      count++;
    }
  }
  ShowChosen();
  if (count > 0) {
    // Goes straight on to the next step, with the selection already drawn.
    PostEvent("ToDisassembly");
  } else {
    ShowBelt("rune_select_warning", 3);
  }
}

void RuneTop::Disassemble() {
  // Takes the agreement out of the page, so a second event finds nothing and sends nothing.
  const auto agreed = std::exchange(agreed_, nullptr);
  if (!agreed) return;
  proto::DisassembleRuneSendData request;
  request.uniqids = agreed->uniqids;
  std::vector<cache::RewardCommon> rewards;
  // Each reward is used twice: converted to be shown afterwards, and listed in the request, where
  // money has a field apart from the items.
  for (const cache::RewardSimple& reward : agreed->rewards) {
    rewards.push_back(RewardManager::ConvertCommon(reward));
    if (reward.type == RewardType::Money) {
      request.convert_money = {reward.num};
    } else {
      request.items.push_back({reward.id, reward.num});
    }
  }
  SocialsvProtoGen::Send(
      request,
      {this,
       [this, rewards](const auto&) {
         // Before Refresh, which would otherwise keep to the selection for disassembly instead of
         // showing one rune.
         SwitchDisassemblyMode(false);
         Inventory::instance()->selectRuneUniqid = 0; // the first one, as when the page opens
         lst_RuneList->ResetScroll();
         Refresh();
         PageManager& pages = *PageManager::instance();
         if (rewards.empty()) {
           pages.OpenSystemMessage(Words("rune_disassembly_message", 3), {}, Words("rune_disassembly_title", 2));
         } else {
           pages.OpenSystemRewardAuto(Words("rune_disassembly_message", 1), rewards, {},
                                      Words("rune_disassembly_title", 1), Words("rune_disassembly_message", 2));
         }
       }},
      {this, [this](int64_t code, const std::string& text) {
         if (code == MaintenanceCode) SwitchDisassemblyMode(false); // else the way back would only end the mode
         RuneView::TellRefusal(*this, code, text);
       }});
}
