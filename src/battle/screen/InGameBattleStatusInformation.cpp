/*
 * Shows the states, names and skills of one card and rebuilds them when it changes. Setup finds
 * the card by its objid and copies its states, from which UpdateListItem fills the rows.
 * OnUpdateCard only marks the page, and the next OnFrame does the work, so several changes in one
 * frame cost a single rebuild. Setup uses manager_ unchecked, so its callers have to make sure of
 * it.
 */
#include "battle/screen/InGameBattleStatusInformation.h"

#include <algorithm>

#include "battle/screen/InGameActiveCharacterSkillButton.h"
#include "battle/screen/InGamePartyStatus.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameMediator.h"
#include "data/tables/TextTables.h"
#include "shared/icons/CharaIcon.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/TextEx.h"

COMPONENT_FIELDS(InGameBattleStatusItem, img_Icon, txt_Name, txt_Desc, go_NumHead, txt_NumPrefix, txt_NumValue,
                 go_NumTail, txt_NumTailPrefix, txt_NumTailValue)
COMPONENT_FIELDS(InGameBattleStatusInformation, lst_List, txt_EmptyText, cmp_CharaIcon, txt_NameText, txt_NameText02,
                 txt_SubNameText, go_Skill, cmp_SkillIcons)

// The rows

InGameBattleStatusItem::Numbers InGameBattleStatusItem::GetNumbers(int32_t turn, int32_t useCount) {
  // With 3 turns and 2 uses, the head shows the 2 uses and the tail the 3 turns. Value text 3 goes
  // with uses and 2 with turns; prefix 1 belongs to the first number shown and 4 to the second.
  if (turn > 0 && useCount > 0) return {.head = {1, 3, useCount}, .tail = {4, 2, turn}};
  if (useCount > 0) return {.head = {}, .tail = {1, 3, useCount}};
  if (turn > 0) return {.head = {}, .tail = {1, 2, turn}};
  return {};
}

void InGameBattleStatusItem::Setup(const InGameStateIconData& state, const ImageEx::SpriteData& icon) {
  SetText(txt_Name, state.name);
  SetText(txt_Desc, state.desc);
  img_Icon->SetSpriteData(icon);
  Show(img_Icon, bool(icon.sprite));

  const auto show = [](const auto& place, const auto& prefix, const auto& value, const Number& number) {
    Show(place, number.count > 0);
    // The texts keep their old words here, which is harmless because their place has just been
    // hidden.
    if (number.count <= 0) return;
    SetText(prefix, Words("ingame_quorin_battle_status_item", number.prefix));
    SetText(value, Words("ingame_quorin_battle_status_item", number.value, number.count));
  };
  const Numbers numbers = GetNumbers(state.turn, state.useCount);
  show(go_NumHead, txt_NumPrefix, txt_NumValue, numbers.head);
  show(go_NumTail, txt_NumTailPrefix, txt_NumTailValue, numbers.tail);
}

// The page

engine::Task<> InGameBattleStatusInformation::OnInitialize(PageEvent& ev) {
  manager_ = InGameMediator::manager();
  if (manager_) {
    // The buttons need the manager before Setup, which updates them through ShowCard when the card
    // is the player's own.
    for (const auto& button : cmp_SkillIcons) {
      if (button) button->Initialize(*manager_);
    }
    Setup(ev.id);
  }
  return {};
}

bool InGameBattleStatusInformation::OnEvent(PageEvent& ev) {
  if (ev.name == "ArrowL" || ev.name == "ArrowR") {
    Step(ev.name == "ArrowL" ? -1 : 1);
    return true;
  }
  if (ev.name == "LongTargetEnd") return false; // the finger that opened it is lifted
  // Whatever else arrives is renamed before the base class sees it, so it is handled as a step
  // back.
  ev.name = "[BACK]";
  return Page::OnEvent(ev);
}

void InGameBattleStatusInformation::OnUpdateCard(const InGameCard& card) {
  if (!PageManager::instance()) return;
  auto* page = PageManager::instance()->mainContext->FindPage<InGameBattleStatusInformation>();
  // A change to another card leaves the page alone.
  if (page && page->objid_ == card.objid()) page->isDirty_ = true;
}

void InGameBattleStatusInformation::OnFrame() {
  if (isDirty_ && manager_) Setup(objid_);
}

void InGameBattleStatusInformation::Setup(int32_t objid) {
  // Cleared before the rebuild, so that a mark set while it runs still leads to another one.
  isDirty_ = false;
  objid_ = objid;
  InGameCard* card = manager_->entities->GetCardFromObjid(objid);
  // Without a card this empties the list and shows the text for that, while the names and skills
  // stay as they were.
  ShowStates(card);
  if (card) ShowCard(*card);
}

void InGameBattleStatusInformation::ShowStates(const InGameCard* card) {
  states_.clear();
  const InGameStatusIcons* icons = card && card->partyStatus ? card->partyStatus->statusIcons() : nullptr;
  if (icons) {
    // States without an icon id get no row.
    std::ranges::copy_if(icons->order(), std::back_inserter(states_),
                         [](const auto& state) { return !state.iconId.empty(); });
  }
  Show(lst_List, !states_.empty());
  Show(txt_EmptyText, states_.empty());
  FillList<InGameBattleStatusItem>(lst_List, int(states_.size()), this,
                                   [this](InGameBattleStatusItem& row, int index) { UpdateListItem(row, index); });
}

void InGameBattleStatusInformation::UpdateListItem(InGameBattleStatusItem& row, int index) const {
  const InGameStateIconData& state = states_[size_t(index)];
  // The state comes from the copy but the picture from the card itself, which is looked up anew
  // because it may be gone. An empty sprite then makes the row hide its icon.
  const InGameCard* card = manager_ ? manager_->entities->GetCardFromObjid(objid_) : nullptr;
  const InGameStatusIcons* icons = card && card->partyStatus ? card->partyStatus->statusIcons() : nullptr;
  row.Setup(state, icons ? icons->GetIconSpriteData(state.iconId) : ImageEx::SpriteData());
}

void InGameBattleStatusInformation::ShowCard(InGameCard& card) {
  const int32_t cardid = card.cache.cardid;
  cmp_CharaIcon->LoadImage(cardid, RewardType::BattleCard, card.cache.card_grow.limit_break_count, {});
  const InGameEntities::Name name = manager_->entities->GetEnemyName(cardid);
  SetText(txt_NameText, name.name);
  SetText(txt_NameText02, Words("ingame_name", 2, name.second_name));
  Show(txt_NameText02, !name.second_name.empty());
  SetText(txt_SubNameText, card.serial());

  const bool isOwn = card.player.isSelf();
  Show(go_Skill, isOwn);
  // Icons and commands are paired by index, and the shorter list sets the end. For cards of others
  // the loop doesn't run, as their skills are hidden.
  for (size_t i = 0; isOwn && i < std::min(cmp_SkillIcons.size(), InGameSkillOrder::Commands.size()); i++) {
    if (!cmp_SkillIcons[i]) continue;
    cmp_SkillIcons[i]->UpdateIcon(card, InGameSkillOrder::Commands[i]);
    cmp_SkillIcons[i]->UpdateButton(false, card, InGameSkillOrder::Commands[i]);
  }
}

void InGameBattleStatusInformation::Step(int32_t step) {
  if (!manager_) return;
  std::vector<int32_t> objids;
  for (const InGameCard* card : manager_->entities->cards) {
    // Cards that haven't arrived and those that are parts of another are passed over by the
    // arrows.
    if (card->isArrived() && !card->isParts()) objids.push_back(card->objid());
  }
  if (objids.empty()) return;
  const auto shown = std::ranges::find(objids, objid_);
  const auto count = std::ptrdiff_t(objids.size());
  // Adding count keeps the sum from going below 0: with 3 cards, a step of -1 from index 0 gives
  // (0 - 1 + 3) % 3 = 2, the last. If the shown card has left the list, either arrow leads to the
  // first.
  const std::ptrdiff_t next = shown == objids.end() ? 0 : (shown - objids.begin() + step + count) % count;
  // The next card's states are read from the top, not from where the last list was left.
  lst_List->ResetScroll();
  Setup(objids[size_t(next)]);
}
