#pragma once

#include "engine/base/Callback.h"
#include "ui/lists/DynamicListItemBase.h"

class CharacterCardIcon;

// A row of a list of cards. The page that owns the list gives each new row its callback, which shows a card in it.
class CharIconListItem : public DynamicListItemBase {
 public:
  engine::Ref<CharacterCardIcon> cmp_CharIcon;
  engine::Callback<void(int index, CharIconListItem& row)> onUpdateItem;

  CharacterCardIcon* Icon() const { return cmp_CharIcon.Get(); }
  void UpdateItem(int index, int x, int y) override;

 private:
  COMPONENT_CLASS(CharIconListItem, DynamicListItemBase)
};
