#pragma once

#include "cards/CardManager.h"
#include "cards/lists/CardList.h"

namespace cache {
struct RentalDeckCache;
}

// All cards of one kind that the card manager knows.
template <CardManager::CardListType kind>
class ManagedCardList final : public CardList {
 public:
  explicit ManagedCardList(const CardListSettings& settings,
                           SpCardSortTypeFlags spSortTypeFlags = SpCardSortTypeFlags::None);

  std::shared_ptr<CardList> Clone() const override { return std::make_shared<ManagedCardList>(*this); }

 private:
  CardArray DoCreateOriginalCards() const override { return CardManager::instance()->CreateCardArray(kind); }
};
using AllCharacterCardList = ManagedCardList<CardManager::CardListType::AllCharacter>;
using AllHaveCharacterCardList = ManagedCardList<CardManager::CardListType::AllHaveCharacter>;
using CharacterCardList = ManagedCardList<CardManager::CardListType::Character>;
using HaveCharacterCardList = ManagedCardList<CardManager::CardListType::HaveCharacter>;
using HaveBattleCardList = ManagedCardList<CardManager::CardListType::HaveBattle>;
using HaveAssistCardList = ManagedCardList<CardManager::CardListType::HaveAssist>;
using HaveBattleAssistCardList = ManagedCardList<CardManager::CardListType::Have>;
using UnownedBattleCardList = ManagedCardList<CardManager::CardListType::UnownedBattle>;
using UnownedAssistCardList = ManagedCardList<CardManager::CardListType::UnownedAssist>;

// Battle cards whose further rune slots can be opened by now; those that the player could open first.
template <CardManager::CardListType kind>
class OpenRuneSlotCardList final : public CardList {
 public:
  explicit OpenRuneSlotCardList(const CardListSettings& settings);

  bool IsOpenRuneSlotList() const override { return true; }
  std::shared_ptr<CardList> Clone() const override { return std::make_shared<OpenRuneSlotCardList>(*this); }

 private:
  CardArray DoCreateOriginalCards() const override;
};
using OpenRuneSlotHaveCardList = OpenRuneSlotCardList<CardManager::CardListType::HaveBattle>;
using OpenRuneSlotUnownedCardList = OpenRuneSlotCardList<CardManager::CardListType::UnownedBattle>;

// The player's cards for a place of a deck. The empty card always stands first: a place can be left empty.
class DeckCardList : public CardList {
 public:
  const CardList& cardOnlyList() const { return *cardOnlyList_; } // without the empty card
  int32_t cardNum() const override { return cardOnlyList_->num(); }

  void SortFilter(CardFilterTypeFlags filterTypeFlasg, CardSortType sortType, bool reverse) override;
  void Sort(CardSortType sortType, bool reverse) override;
  void Filter(CardFilterTypeFlags filterTypeFlasg) override;
  void SetFilterWord(CardFilterType type, const std::string& tagName) override;
  void ReCraete() override;
  void Copy(const CardList& clone) override;

 protected:
  DeckCardList(const CardListSettings& settings, std::shared_ptr<CardList> cardOnlyList);
  DeckCardList(const DeckCardList& other);

 private:
  CardArray DoCreateOriginalCards() const override { return {}; }
  void UpdateCards();

  std::shared_ptr<CardList> cardOnlyList_;
};

class DeckBattleCardList final : public DeckCardList {
 public:
  explicit DeckBattleCardList(const CardListSettings& settings)
      : DeckCardList(settings, std::make_shared<HaveBattleCardList>(settings)) {}
  std::shared_ptr<CardList> Clone() const override { return std::make_shared<DeckBattleCardList>(*this); }
};

class DeckAssistCardList final : public DeckCardList {
 public:
  explicit DeckAssistCardList(const CardListSettings& settings)
      : DeckCardList(settings, std::make_shared<HaveAssistCardList>(settings)) {}
  std::shared_ptr<CardList> Clone() const override { return std::make_shared<DeckAssistCardList>(*this); }
};

// Cards that somebody has chosen, in their order until it is sorted. Of a deck it holds the battle cards or the assist
// cards, and notes the one that was meant.
class FreedomCardList final : public CardList {
 public:
  explicit FreedomCardList(const std::vector<int32_t>& cardIds);
  // The places of a deck: 0 to 3 are its battle cards, 4 to 7 their first assist cards, 8 to 11 the second ones.
  FreedomCardList(const proto::UserDeckInfo& deck, int32_t cardIndex);
  FreedomCardList(const cache::RentalDeckCache& deck, int32_t cardIndex);
  FreedomCardList(const FreedomCardList& other) : CardList(other), originalCards_(other.originalCards_) {}

  int32_t selectCardId = -1;
  int32_t selectCardIdx = -1;

  std::shared_ptr<CardList> Clone() const override { return std::make_shared<FreedomCardList>(*this); }

 private:
  CardArray DoCreateOriginalCards() const override { return originalCards_; }
  void Add(std::shared_ptr<ICardInfo> card, bool isSelected);
  void Show();

  CardArray originalCards_;
};
