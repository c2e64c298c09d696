/*
 * Updates the base item first, then lets onUpdateItem fill it by index.
 */
#include "ui/icons/CharIconListItem.h"

#include "features/characters/CharacterCardIcon.h"

COMPONENT_FIELDS(CharIconListItem, cmp_CharIcon)

void CharIconListItem::UpdateItem(int index, int x, int y) {
  BaseUpdate(index, x, y);
  onUpdateItem(index, *this);
}
