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

// Shows so many items, and lets the owner fill the rows: fill(row, index). The list may be missing.
template <class Row>
void FillList(const engine::Ref<DynamicList>& list, int count, const engine::Tracked* owner, auto fill) {
  if (!list) return;
  list->OnCreateItemCallback = {owner, [owner, fill](DynamicListItemBase& item, int, int, int) {
                                  Row* row = item.As<Row>();
                                  if (row) row->onUpdateItem = {owner, [row, fill](int index) { fill(*row, index); }};
                                }};
  DynamicListEx::Initialize(*list, count);
}
