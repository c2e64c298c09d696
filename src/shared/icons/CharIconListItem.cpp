#include "shared/icons/CharIconListItem.h"

#include "shared/icons/CharacterCardIcon.h"

COMPONENT_FIELDS(CharIconListItem, cmp_CharIcon)

void CharIconListItem::UpdateItem(int index, int, int) {
  onUpdateItem(index, *this);
}
