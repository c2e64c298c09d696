#pragma once

#include "cards/lists/CardList.h"
#include "pages/room/RoomFavListBase.h"
#include "pages/room/RoomFavListItems.h"

// All battle cards of the character who stands at a tab of home.
class RoomFavCharaModelListCardData final : public CardList {
 public:
  RoomFavCharaModelListCardData(const CardListSettings& settings, int32_t charaId);

  std::shared_ptr<CardList> Clone() const override { return std::make_shared<RoomFavCharaModelListCardData>(*this); }

 private:
  CardArray DoCreateOriginalCards() const override;

  int32_t charaId_;
};

// Chooses what the one wears who stands at a tab of home.
class RoomFav3DCharaCostumeList : public RoomFavListBase, public RoomFavCharaCardListItem::IListener {
 public:
  bool IsSelectCardIds(int64_t cardId) const override;
  bool IsSameSelectCardIds(int64_t cardId) const override;
  int32_t GetSelectPageIndex(int64_t) const override { return 0; }
  bool IsNotSelectCard(int64_t uniqueId) const override;

  bool OnEvent(PageEvent& ev) override;

  COMPONENT(RoomFav3DCharaCostumeList, RoomFavListBase)

 protected:
  std::shared_ptr<CardList> MakeCards(const CardListSettings& settings) const override;
  void Setup(int32_t index) override;

 private:
  bool Dress(PageEvent& ev);
  bool Keep(PageEvent& ev);
};
