#pragma once

#include <memory>
#include <vector>

#include "game/room/OfficeWorkManager.h"
#include "shared/cards/CardGridPage.h"

class RoomOfficeWorkPartyCardListInfo;
class UserSelectFavCards;

// Who goes to an order? Up to four of the player's assist cards. The choice lies with the manager; only "OK" agrees to
// it.
class RoomOfficeWorkPartyCardList : public CardGridPage {
 public:
  engine::Ref<RoomOfficeWorkPartyCardListInfo> cmp_RoomOfficeWorkPartyCardListInfo;
  engine::Ref<engine::Text> txt_ParamType; // the number below each card
  engine::Ref<ImageEx> img_ParamType;
  engine::Ref<UserSelectFavCards> cmp_UserSelectFavCards; // the four places
  float spaceX = 10;                                      // between the cards
  float spaceY = 10;

  // What a card in the list asks.
  bool IsSameSelectCardIds(int64_t uniqueId) const;
  bool IsSameAnotherPartySelectCardIds(int64_t uniqueId) const;
  int32_t GetMatchSkillTagCount(int32_t cardId) const;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  engine::Task<> OnPostProcess(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RoomOfficeWorkPartyCardList, CardGridPage)

 protected:
  std::shared_ptr<CardList> MakeCards(const CardListSettings& settings) const override;
  bool HasRemoveCell() const override { return true; }
  engine::Vector2 gap() const override { return {spaceX, spaceY}; }

 private:
  static OfficeWorkManager& Office() { return *OfficeWorkManager::instance(); }
  static int32_t Slot() { return Office().selectSlotIndex; }

  void Setup();
  void ShowParty();
  void ShowParamType();
  void FocusSlot();
  void OnPartyChanged();

  void ChooseCard(PageEvent& ev);
  void RemoveCard();
  void SelectPlace(PageEvent& ev);
  void TickTag(PageEvent& ev);
  void ChangeParam();
  bool LetChoose(PageEvent& ev);
  bool Agree(PageEvent& ev);

  engine::Hold editing_;
  int32_t selectCardIndex_ = -1; // the place that is being filled
  std::vector<int32_t> selectCardIds_;
};
