/*
 * Fills a fixed set of rows with the possible targets of the chosen skill and marks the current
 * ones. Initialize collects the rows and must come before Setup, which does nothing without a
 * manager. Setup turns the target information of the skill into items, one for each row, and
 * ShowItems puts them on screen. Visibility is separate: the requested flag is combined with
 * whether the active character's panel can be touched.
 */
#include "battle/screen/InGameTargetSelect.h"

#include <algorithm>

#include "battle/screen/InGameActiveCharacter.h"
#include "battle/screen/InGamePartyStatus.h"
#include "battle/screen/InGameTop.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameManager.h"
#include "ui/Widgets.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(InGameTargetSelect, go_Items, go_All, btn_All)

namespace {

// The card, or when it has fallen another one of its party; null when nobody is left.
const InGameCard* StandingBeside(const InGameCard& card) {
  if (card.isWorking()) return &card;
  const auto& party = card.player.party();
  const auto standing = std::ranges::find_if(party, [](const InGameCard* one) { return one->isWorking(); });
  return standing != party.end() ? *standing : nullptr;
}

} // namespace

void InGameTargetSelect::Initialize(InGameManager& battle) {
  manager_ = &battle;
  isVisible_ = false;
  Object().SetActive(false);
  items_.clear();
  for (size_t i = 0; go_Items && i < go_Items->ChildCount(); i++) {
    // Children without an InGamePartyStatus are skipped, so a row's index can differ from its
    // child index.
    if (auto* item = go_Items->Child(i).Get<InGamePartyStatus>()) {
      item->Initialize(*battle.pageTop);
      items_.push_back(item);
    }
  }
}

void InGameTargetSelect::SetVisibleFlag(bool isVisible) {
  isVisible_ = isVisible;
  UpdateVisible();
}

void InGameTargetSelect::UpdateVisible() {
  const InGameActiveCharacter* panel = manager_ ? PartOf(*manager_, &InGameTop::cmp_ActiveCharacter) : nullptr;
  // isVisible_ only holds the request. It survives while the panel can't be touched, and
  // UpdateVisible has to run again when that changes.
  const bool isShown = isVisible_ && panel && panel->canTouch();
  Object().SetActive(isShown);
  if (manager_ && manager_->pageTop) manager_->pageTop->SetVisibleSkillInformation(isShown);
}

std::vector<InGameTargetSelect::Item> InGameTargetSelect::PartyOf(InGamePlayer& player) {
  std::vector<Item> items;
  for (InGameCard* card : player.party()) {
    const bool isThere = card->isArrived() && !card->isParts();
    // Members that have not arrived and parts still take up an item, with a null card, so the
    // others keep their rows.
    items.push_back({.card = isThere ? card : nullptr, .isTarget = true});
  }
  return items;
}

void InGameTargetSelect::Setup(InGameCard* card) {
  const auto* info = InGameSkillOrder::GetSkillTargetInfoFromCommand(card);
  const auto* select = InGameSkillOrder::FindSelect(info);
  if (!select || !manager_) return;
  const InGameSkillTargets& targets = card->skillOrder.targets;
  const bool isAll = select->select_type == SkillTargetSelectType::All;
  std::vector<Item> items;
  if (select->target_type == SkillTargetType::Object) {
    for (const auto& object : select->objs) {
      InGameCard* target = manager_->entities->GetCardFromObjid(object.objid);
      // An object that is not found gives a null card, and its row is hidden.
      items.push_back({.card = target, .isTarget = target && targets.objects.IndexOf(target) >= 0});
    }
    return ShowItems(items, *card, isAll);
  }
  if (select->target_type != SkillTargetType::Party || select->select_type == SkillTargetSelectType::None) return;
  // For a skill on oneself, the whole party of the card is shown and marked, whatever the chosen
  // targets are.
  if (select->select_type == SkillTargetSelectType::Self) return ShowItems(PartyOf(card->player), *card, true);
  // With a single party in single play, its members are listed one by one. Otherwise each party
  // gets one row, shown by its leader and marked if the player is among the targets.
  if (manager_->isSinglePlay() && select->parties.size() == 1) {
    InGamePlayer* player = manager_->entities->GetPlayersFromUserid(select->parties[0].userid);
    if (player) ShowItems(PartyOf(*player), *card, true);
    return;
  }
  for (const auto& party : select->parties) {
    InGamePlayer* player = manager_->entities->GetPlayersFromUserid(party.userid);
    items.push_back({.card = player ? player->leaderCard() : nullptr,
                     .isTarget = player && targets.players.IndexOf(player) >= 0,
                     .isPlayer = true});
  }
  ShowItems(items, *card, isAll);
}

void InGameTargetSelect::ShowItems(const std::vector<Item>& items, const InGameCard& attacker, bool isAll) {
  for (size_t i = 0; i < items_.size(); i++) {
    // Rows beyond the items get an empty one and are hidden: with 5 rows and 3 items, rows 3 and 4
    // disappear. Items beyond the rows are not shown.
    const Item item = i < items.size() ? items[i] : Item();
    if (!items_[i]) continue;
    if (item.card) {
      items_[i]->SetupWithTargetSelect(*item.card, attacker, item.isPlayer);
      items_[i]->SetSelected(item.isTarget);
      const InGameCard* standing = StandingBeside(*item.card);
      // The button for all needs the id of a card that still stands, so a fallen one is replaced
      // by a standing member of its party. The last row that yields one decides; a party with
      // nobody left keeps the earlier id.
      if (standing) btn_All->clickEventID = standing->objid();
    }
    items_[i]->Object().SetActive(item.card != nullptr);
  }
  Show(go_All, isAll);
}
