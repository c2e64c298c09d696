#pragma once

#include <vector>

#include "pages/room/RoomFavListBase.h"
#include "pages/room/RoomFavListItems.h"

class UserSelectFavCards;

// Chooses the five pictures that can hang at home, among all cards of the player. A card hangs in one place only:
// chosen for another, the two change places. A card whose limits are all broken can shine.
class RoomFav2DCharaList : public RoomFavListBase, public RoomFavCharaCardListItem::IListener {
 public:
  engine::Ref<ImageEx> img_CharaCardImage; // of the place that is being changed
  engine::Ref<engine::SceneObject> go_MaxBase;
  engine::Ref<engine::SceneObject> go_MaxTween; // has the motions "ON_MAX" and "OFF"
  engine::Ref<UserSelectFavCards> cmp_UserSelectFavCards;
  engine::Ref<engine::SceneObject> go_EmptyText;

  bool IsSelectCardIds(int64_t cardId) const override;
  bool IsSameSelectCardIds(int64_t cardId) const override;
  int32_t GetSelectPageIndex(int64_t cardId) const override;
  bool IsNotSelectCard(int64_t) const override { return false; }
  bool isEditLabel() const override { return true; }

  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RoomFav2DCharaList, RoomFavListBase)

 protected:
  std::shared_ptr<CardList> MakeCards(const CardListSettings& settings) const override;
  bool HasRemoveCell() const override { return true; }
  void Setup(int32_t index) override;

 private:
  bool SelectSlot(PageEvent& ev);
  bool ChooseCard(PageEvent& ev);
  bool RemoveCard(PageEvent& ev);
  bool ChangeEffect(PageEvent& ev);
  bool Keep(PageEvent& ev);

  void SetupSelectCardList();
  void SetEffectSwitch(int32_t slot, bool isOn, bool isTween);
  void LoadCharaImage();
  static void Hang(int32_t slot, const cache::HomeCharaCache& picture);

  std::vector<int32_t> selectCardIds_;
};
