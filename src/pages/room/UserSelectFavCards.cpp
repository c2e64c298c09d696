/*
 * Puts card pictures into a row of places and marks the selected one. LoadIcon switches a place's
 * icon on or off, and UpdateSelectFrame reads that state to choose between two kinds of frame, so
 * it has to run after the icons are loaded. LoadCharacter does both; after Setup the caller
 * selects or updates the frame.
 */
#include "pages/room/UserSelectFavCards.h"

#include "cards/CardManager.h"
#include "shared/icons/CharaIcon.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconDetails.h"
#include "shared/icons/SmallIconParts.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(UserSelectFavCards, cmp_SelectCharaIcons, go_SelectFrame)

namespace {

// A card that the manager does not find counts as 0.
int32_t LimitBreakOf(int32_t cardId) {
  std::shared_ptr<ICardInfo> card;
  return CardManager::instance()->GetCard(cardId, card) ? card->status()->limitBreak() : 0;
}

} // namespace

void UserSelectFavCards::SelectIndex(int32_t index) {
  selectIndex_ = index;
  UpdateSelectFrame();
}

void UserSelectFavCards::UpdateSelectFrame() {
  for (size_t i = 0; i < cmp_SelectCharaIcons.size(); i++) {
    if (!cmp_SelectCharaIcons[i]) continue;
    const Icon& icon = cmp_SelectCharaIcons[i]->icon();
    // A full place is framed by its own icon, an empty one by its entry in go_SelectFrame, since
    // the icon is inactive there. With selectIndex_ at -1 no place matches and every frame goes
    // off.
    const bool isFull = icon.Object().IsActiveSelf(), isSelected = int32_t(i) == selectIndex_;
    if (icon.selectFrame) {
      icon.selectFrame->SetEnable(isFull && isSelected);
      if (isFull && isSelected) icon.selectFrame->SetVisble(true);
    }
    if (i < go_SelectFrame.size()) Show(go_SelectFrame[i], !isFull && isSelected);
  }
}

void UserSelectFavCards::Setup(const std::vector<int32_t>& cardIds, const std::vector<bool>& effectFlags) {
  constexpr int32_t shining = 6, plain = 1;
  for (size_t i = 0; i < cmp_SelectCharaIcons.size(); i++) {
    const int32_t card = i < cardIds.size() ? cardIds[i] : 0;
    // Flags decide place by place: with two cards and the flags {true}, the first gets 6 and the
    // second the limit break of the player's own card.
    const int32_t limitBreak = i < effectFlags.size() ? (effectFlags[i] ? shining : plain) : LimitBreakOf(card);
    LoadIcon(int32_t(i), card, limitBreak);
  }
}

void UserSelectFavCards::LoadIcon(int32_t index, int32_t cardId, int32_t limitBreakCount) {
  // A negative index becomes a huge size_t and is turned away here too, so LoadCharacter before
  // any selection loads nothing.
  if (size_t(index) >= cmp_SelectCharaIcons.size() || !cmp_SelectCharaIcons[size_t(index)]) return;
  CharaIcon& face = *cmp_SelectCharaIcons[size_t(index)];
  const bool isAssist = CardInfoEx::IsUserUseAssistCardType(cardId);
  face.LoadImage(cardId, isAssist ? RewardType::AssistCard : RewardType::BattleCard, limitBreakCount, nullptr);
  const Icon& icon = face.icon();
  IconDetails::SetTouch(icon, "SelectSlot", index, "");
  if (icon.longDownButton) icon.longDownButton->SetVisble(true);
  icon.Object().SetActive(cardId > 0);
}

void UserSelectFavCards::LoadCharacter(int32_t index, int32_t cardId) {
  LoadIcon(index, cardId, LimitBreakOf(cardId));
  UpdateSelectFrame();
}
