#pragma once

#include <functional>
#include <memory>
#include <ranges>

#include "engine/base/Callback.h"
#include "ui/lists/DynamicListEx.h"

// A row that whoever owns the list fills, each time that it shows another item.
class FilledListItem : public DynamicListItemBase {
 public:
  engine::Callback<void(int index)> onUpdateItem;

  void UpdateItem(int index, int, int) override { onUpdateItem(index); }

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

// The same for rows that derive from FilledListItem: fill(row, index).
template <class Row>
void FillList(const engine::Ref<DynamicList>& list, int count, const engine::Tracked* owner, auto fill,
              engine::SceneObject* itemTemplate = nullptr) {
  const auto setUp = [owner, fill](Row& row) {
    row.onUpdateItem = {owner, [&row, fill](int index) { fill(row, index); }};
  };
  ShowRows<Row>(list, count, owner, setUp, itemTemplate);
}

// A row for each thing: fill(row, thing), mostly a function of the row itself. The list keeps the things:
//
//   FillList(lst_Titles, titles_, this, &TitleRow::Show);
template <class Row, std::ranges::random_access_range Things>
void FillList(const engine::Ref<DynamicList>& list, Things things, const engine::Tracked* owner, auto fill) {
  const auto kept = std::make_shared<const Things>(std::move(things));
  FillList<Row>(list, int(std::ranges::size(*kept)), owner,
                [kept, fill](Row& row, int index) { std::invoke(fill, row, (*kept)[size_t(index)]); });
}
template <std::ranges::random_access_range Things, class Row, class Thing>
void FillList(const engine::Ref<DynamicList>& list, Things things, const engine::Tracked* owner,
              void (Row::*show)(Thing thing)) {
  FillList<Row, Things>(list, std::move(things), owner, show);
}
