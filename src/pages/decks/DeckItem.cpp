/*
 * Shows one member of a deck: a battle card, two assist cards and the runes, with either the
 * assists or the runes in view. DeckItem passes card ids, event numbers and the view status on to
 * its icons, and rune ids to DeckRune. The loops over Icons() rely on its order being battle card,
 * first assist, second assist.
 */
#include "pages/decks/DeckItem.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "shared/icons/RuneIcon.h"
#include "ui/Widgets.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(DeckCharCardIcon, img_BonusRoll, txt_BonusRoll, img_BonusAttr)
COMPONENT_FIELDS(DeckRune, cmp_RuneIcons)
COMPONENT_FIELDS(DeckItem, cmp_BattleIcon, cmp_Assist01Icon, cmp_Assist02Icon, go_DeckAssistSet, cmp_DeckRune)

namespace {

void SetEventId(engine::SceneObject& icon, int32_t id) {
  // A click and a long press report the same number; an icon without such a button is passed over.
  if (auto* button = icon.GetBelow<LongDownableButton>()) button->clickEventID = button->longDownEventID = id;
}

} // namespace

void DeckCharCardIcon::ShowBounsAttribute(bool isShow) {
  Show(img_BonusAttr, isShow);
}
void DeckCharCardIcon::ShowBounsBattleType(bool isShow, int32_t hitCnt) {
  Show(img_BonusRoll, isShow);
  Show(txt_BonusRoll, isShow);
  if (isShow) SetText(txt_BonusRoll, Words("deck_card_bonus", hitCnt));
}

void DeckRune::SetRunesData(std::span<const int64_t> runeUniqIds) {
  // Stops at the shorter of the two, so surplus ids or icons are left alone.
  for (size_t i = 0; i < std::min(runeUniqIds.size(), cmp_RuneIcons.size()); i++) {
    // A negative id is skipped, and its icon stays as it was.
    if (runeUniqIds[i] >= 0) cmp_RuneIcons[i]->SetRuneData(runeUniqIds[i]);
  }
}
void DeckRune::SetDeckItemIndex(int32_t index) {
  for (size_t i = 0; i < cmp_RuneIcons.size(); i++) SetEventId(cmp_RuneIcons[i]->Object(), index * 10 + int32_t(i));
}

void DeckItem::SetDeckItemIndex(int32_t index) {
  // For index 2 the battle card reports 2 and the assists 20 and 21; the runes count up from 20 as
  // well.
  const int32_t ids[] = {index, index * 10, index * 10 + 1};
  for (size_t i = 0; DeckCharCardIcon * icon : Icons()) {
    if (icon) SetEventId(icon->Object(), ids[i]);
    // Counts missing icons too, so that the later ones still get their own number.
    i++;
  }
  cmp_DeckRune->SetDeckItemIndex(index);
}
void DeckItem::SetCharData(int32_t battleCharId, int32_t assist01CharId, int32_t assist02CharId) {
  const int32_t cards[] = {battleCharId, assist01CharId, assist02CharId};
  for (size_t i = 0; DeckCharCardIcon * icon : Icons()) {
    if (icon) icon->SetCard(cards[i]);
    i++;
  }
}
void DeckItem::SetRuneData(std::span<const int64_t> runeIds) {
  cmp_DeckRune->SetRunesData(runeIds);
}
void DeckItem::ChangeViewStatus(ViewStatus viewStatus) {
  for (DeckCharCardIcon* icon : Icons()) {
    if (icon) icon->SetViewStatus(viewStatus);
  }
}
void DeckItem::SetViewItemType(ViewItemType type) {
  // Any other type is ignored and the current view stays, because View would hide both parts for
  // it.
  if (type == ViewItemType::ASSIST || type == ViewItemType::RUNE) View(type);
}
void DeckItem::ViewAssists() {
  View(ViewItemType::ASSIST);
}
void DeckItem::ViewRune() {
  View(ViewItemType::RUNE);
}
void DeckItem::View(ViewItemType type) {
  viewItemType_ = type;
  Show(go_DeckAssistSet, type == ViewItemType::ASSIST);
  Show(cmp_DeckRune, type == ViewItemType::RUNE);
}
