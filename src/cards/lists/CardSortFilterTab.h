#pragma once

#include <string>
#include <vector>

#include "engine/draw/Sprite.h"
#include "engine/objects/SceneObject.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/TextEx.h"
#include "ui/widgets/Switcher.h"

class CardList;

// Shows on the pages of cards how their list is sorted, and how many filters are on.
class CardSortFilterTab : public engine::Component {
 public:
  engine::Ref<TextEx> txt_SortLabel;
  engine::Ref<SplitAlphaImage> img_SortDirIcon;
  std::vector<engine::Ref<engine::Sprite>> sortDirSprits; // ascending, descending
  engine::Ref<engine::SceneObject> go_Badge;              // while a filter is on
  engine::Ref<TextEx> txt_FilterNumText;
  engine::Ref<Switcher> swt_BtnSortFilter;

  void Set(const CardList& list);
  void SetSort(const CardList& list);
  void SetFilter(const CardList& list);
  void SetFilterCount(const CardList& list);
  void SetSortIcon(int32_t direction);
  // For pages without cards.
  void SetNullCardList(const std::string& label);

  COMPONENT(CardSortFilterTab, Component, txt_SortLabel, img_SortDirIcon, sortDirSprits, go_Badge, txt_FilterNumText,
            swt_BtnSortFilter)
};
