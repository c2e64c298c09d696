/*
 * Names the card icon as the row's field, which Icon() reads.
 */
#include "shared/icons/CharIconListItem.h"

#include "shared/icons/CharacterCardIcon.h"

COMPONENT_FIELDS(CharIconListItem, cmp_CharIcon)
