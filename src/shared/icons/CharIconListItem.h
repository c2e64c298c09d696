#pragma once

#include "ui/lists/FilledList.h"

class CharacterCardIcon;

// A row of a list of cards.
class CharIconListItem : public FilledListItem {
 public:
  engine::Ref<CharacterCardIcon> cmp_CharIcon;

  CharacterCardIcon* Icon() const { return cmp_CharIcon.Get(); }

  COMPONENT_CLASS(CharIconListItem, FilledListItem)
};
