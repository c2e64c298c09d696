#pragma once

#include <cstdint>
#include <vector>

#include "ui/lists/DynamicListItemBase.h"
#include "ui/navigation/Page.h"

class ButtonEx;
class DeckRental;
class DynamicList;
class SplitAlphaImage;
namespace engine {
class Text;
}

// A deck that the event lends.
class DeckRentalListItem : public DynamicListItemBase {
 public:
  engine::Ref<ButtonEx> btn_RentalButton;
  engine::Ref<SplitAlphaImage> img_Thumbnail;
  std::vector<engine::Ref<SplitAlphaImage>> img_Elements;
  engine::Ref<engine::Text> txt_TotalPower;
  engine::Ref<engine::SceneObject> go_Rental; // it is in use
  engine::Ref<engine::SceneObject> go_Select;

  engine::Ref<DeckRental> page; // set by it

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(DeckRentalListItem, DynamicListItemBase)
};

// Puts a deck that the recapture battle lends into the place of the edited one.
class DeckRental : public Page {
 public:
  engine::Ref<DynamicList> lst_RentalList;
  engine::Ref<ButtonEx> btn_RentalButton;
  engine::Ref<engine::Text> txt_RentalMax;
  engine::Ref<engine::Text> txt_RentalRemainCount;

  bool IsSelected(int32_t index) const { return index == selected_; }

  void Needs(engine::TemplateNeeds& needs);
  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(DeckRental, Page)

 private:
  void Select(int32_t index);
  int32_t SelectedId() const;
  int32_t Refusal() const; // its text; 0 when the deck can be had
  void Rent();
  void SendRental(int32_t rentalId);

  int32_t selected_ = 0;
};
