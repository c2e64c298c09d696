#pragma once

#include <cstdint>
#include <vector>

#include "ui/lists/DynamicListItemBase.h"
#include "ui/navigation/Page.h"

// A deck that the event lends.
class DeckRentalListItem : public DynamicListItemBase {
 public:
  engine::Ref<ButtonEx> btn_RentalButton;
  engine::Ref<SplitAlphaImage> img_Thumbnail;
  std::vector<engine::Ref<SplitAlphaImage>> img_Elements;
  engine::Ref<engine::Text> txt_TotalPower;
  engine::Ref<engine::SceneObject> go_Rental; // it is in use
  engine::Ref<engine::SceneObject> rect_Base;
  float maxWidth = 1, minWidth = 0.8f; // its size in the middle of the list, and one cell beside it

  void UpdateItem(int index, int x, int y) override;
  void SetWidthScale(float scale);

  COMPONENT_CLASS(DeckRentalListItem, DynamicListItemBase)
};

// Puts a deck that the recapture battle lends into the place of the edited one: that in the middle of a row that goes
// round and round.
class DeckRental : public Page {
 public:
  engine::Ref<DynamicList> lst_RentalList;
  engine::Ref<SwitcherGroup> swt_ListIndicator; // a mark for each deck
  engine::Ref<ButtonEx> btn_RentalButton;
  engine::Ref<engine::Text> txt_RentalMax;
  engine::Ref<engine::Text> txt_RentalRemainCount;
  std::vector<engine::Color> color_RentalNumColor; // while some are left, and when none is

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(DeckRental, Page)

 private:
  void ShowList();
  void OnValueChanged();
  void GoTo(int32_t column);
  int32_t SelectedId() const;
  int32_t Refusal() const; // its text; 0 when the deck can be had
  void Rent();
  void SendRental(int32_t rentalId);

  engine::Connection scrolled_;
};
