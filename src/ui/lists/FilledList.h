#pragma once

#include "engine/base/Callback.h"
#include "ui/lists/DynamicListEx.h"

// A row that whoever owns the list fills, each time that it shows another item.
class FilledListItem : public DynamicListItemBase {
 public:
  engine::Callback<void(int index)> onUpdateItem;

  void UpdateItem(int index, int x, int y) override {
    DynamicListItemBase::UpdateItem(index, x, y);
    onUpdateItem(index);
  }

  COMPONENT(FilledListItem, DynamicListItemBase)
};

// Shows so many items. The owner tells each row, setUp(row), where to look for what it shows: those that are there
// already too. The list may be missing.
template <class Row>
void ShowRows(const engine::Ref<DynamicList>& list, int count, const engine::Tracked* owner, auto setUp,
              engine::SceneObject* itemTemplate = nullptr) {
  if (!list) return;
  list->OnCreateItemCallback = {owner, [setUp](DynamicListItemBase& item, int, int, int) {
                                  if (Row* row = item.As<Row>()) setUp(*row);
                                }};
  for (const auto& item : list->GetItemList()) {
    if (item) list->OnCreateItemCallback(*item, item->nowIndex, item->xIndex, item->yIndex);
  }
  DynamicListEx::Initialize(*list, count, itemTemplate);
}

// The same for rows of which the owner also fills in each item: fill(row, index).
template <class Row>
void FillList(const engine::Ref<DynamicList>& list, int count, const engine::Tracked* owner, auto fill) {
  ShowRows<Row>(list, count, owner, [owner, fill](Row& row) {
    row.onUpdateItem = {owner, [&row, fill](int index) { fill(row, index); }};
  });
}
