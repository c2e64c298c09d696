#pragma once

#include <memory>
#include <vector>

#include "game/characters/CardSortFilter.h"
#include "game/room/OfficeWorkManager.h"
#include "ui/navigation/Page.h"

class CardList;
class CardSortFilterTab;
class DynamicElements;
class ImageEx;
class RoomOfficeWorkPartyCardListInfo;
class UserSelectFavCards;
struct CardListSettings;
namespace engine {
class Text;
} // namespace engine

// Who goes to an order? Up to four of the player's assist cards. The choice lies with the manager; only "OK" agrees to
// it.
class RoomOfficeWorkPartyCardList : public Page, public CardSortFilter::IListener {
 public:
  engine::Ref<RoomOfficeWorkPartyCardListInfo> cmp_RoomOfficeWorkPartyCardListInfo;
  engine::Ref<engine::Text> txt_ParamType; // the number below each card
  engine::Ref<ImageEx> img_ParamType;
  engine::Ref<CardSortFilterTab> cmp_SortFilter;
  engine::Ref<DynamicElements> lst_DynamicElements;
  engine::Ref<UserSelectFavCards> cmp_UserSelectFavCards; // the four places
  float spaceX = 10;                                      // between the cards
  float spaceY = 10;

  // What a card in the list asks.
  bool IsSameSelectCardIds(int64_t uniqueId) const;
  bool IsSameAnotherPartySelectCardIds(int64_t uniqueId) const;
  int32_t GetMatchSkillTagCount(int32_t cardId) const;

  void OnUpdateCardListSortFilter() override;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  void OnRectSizeChanged() override;
  engine::Task<> OnPostProcess(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  void OnQuery(PageEvent& ev) override;

  COMPONENT_CLASS(RoomOfficeWorkPartyCardList, Page)

 private:
  static OfficeWorkManager& Office() { return *OfficeWorkManager::instance(); }
  static int32_t Slot() { return Office().selectSlotIndex; }
  static void SetParty(const OfficeWorkManager::Party& party);

  void Setup();
  void CreateCardList();
  void ShowParty();
  void ShowParamType();
  void FocusSlot();
  void OnPartyChanged();

  bool ChooseCard(PageEvent& ev);
  bool RemoveCard(PageEvent& ev);
  bool SelectPlace(PageEvent& ev);
  bool OpenCard(PageEvent& ev);
  bool TickTag(PageEvent& ev);
  bool ChangeParam(PageEvent& ev);
  bool SwitchSort(PageEvent& ev);
  bool LetChoose(PageEvent& ev);
  bool Agree(PageEvent& ev);

  engine::Hold editing_;
  bool staysChosen_ = false;     // the player agreed, or only looks at a card
  int32_t selectCardIndex_ = -1; // the place that is being filled
  std::vector<int32_t> selectCardIds_;
  std::shared_ptr<CardListSettings> settings_;
  std::shared_ptr<CardList> haveCard_;
};
