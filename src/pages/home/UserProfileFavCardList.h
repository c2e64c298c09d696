#pragma once

#include <memory>

#include "shared/cards/CardGridPage.h"
#include "ui/lists/DynamicElementBase.h"

class CharIconListItem;

// Chooses the card that stands for the player, among all that the player owns.
class UserProfileFavCardList : public CardGridPage {
 public:
  int32_t selectCardId() const { return selectCardId_; }

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT(UserProfileFavCardList, CardGridPage)

 protected:
  std::shared_ptr<CardList> MakeCards(const CardListSettings& settings) const override;
  engine::Vector2 gap() const override { return engine::Vector2(0); } // each card has its margin

 private:
  bool SelectCard(PageEvent& ev);
  bool SendChangeUserProfileCard(PageEvent& ev);

  int32_t selectCardId_ = 0;
};

// One of them.
class UserProfileFavCardListItem : public DynamicElementBase {
 public:
  engine::Ref<CharIconListItem> cmp_CharIcon;
  engine::Ref<engine::Image> img_Select;             // around the chosen one
  engine::Ref<engine::SceneObject> go_AlreadySelect; // on the one that stands for the player now
  engine::Ref<LongDownableButton> btn;

  void Refresh(DynamicElements& view, int elementIndex, DynamicElement& element) override;

  COMPONENT_CLASS(UserProfileFavCardListItem, DynamicElementBase)
};
