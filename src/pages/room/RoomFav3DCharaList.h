#pragma once

#include <array>

#include "pages/room/RoomFavListBase.h"
#include "pages/room/RoomFavListItems.h"

class UserSelectFavCards;

// Chooses who stands at the four tabs of home, among the characters whom the player knows. Everybody stands at one tab
// only, and keeps what they wear when two change places.
class RoomFav3DCharaList : public RoomFavListBase, public RoomFavCharaModelListItem::IListener {
 public:
  engine::Ref<UserSelectFavCards> cmp_UserSelectFavCards;

  bool IsSelectCardIds(int64_t charaId) const override;
  bool IsSameSelectCardIds(int64_t charaId) const override;
  int32_t GetSelectPageIndex(int64_t charaId) const override;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RoomFav3DCharaList, RoomFavListBase)

 protected:
  std::shared_ptr<CardList> MakeCards(const CardListSettings& settings) const override;
  void Setup(int32_t index) override;

 private:
  bool SelectSlot(PageEvent& ev);
  bool ChooseCard(PageEvent& ev);
  bool Keep(PageEvent& ev);

  void SetupSelectCardList();
  void FocusSlot();
  void ShowSelected();

  std::array<int32_t, std::tuple_size_v<HomeManager::TabCards>> selectCharaIDs_{}; // 0 where nobody stands
};
