#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "cards/info/CardInfos.h"
#include "core/collections/Dictionary.h"
#include "core/objects/ComponentSingleton.h"
#include "records/enums/Battle.h"
#include "records/enums/CardLists.h"
#include "records/player/Kinds.h"

// Every card of the game as an object, those of the player always as the server last told. Cards are made when the
// player's first cards arrive and live as long as this. Start-up adds it to the main object.
//
//   std::shared_ptr<BattleCardInfo> card;
//   if (CardManager::instance()->GetCard(uniqueId, card)) Show(card->status()->hp());
//
// Cards whose schedule hasn't begun are kept like all others, but nobody finds them.
class CardManager : public ComponentSingleton<CardManager> {
 public:
  enum class CardListType : int32_t {
    All,
    AllPlayer, // without those of enemies
    AllPlayerBattle,
    AllPlayerAssist,
    Have,
    HaveBattle,
    HaveAssist,
    Unowned,
    UnownedBattle,
    UnownedAssist,
    Character, // one battle card for each character
    HaveCharacter,
    UnownedCharacter,
    AllCharacter, // one card of either kind for each character
    AllHaveCharacter,
    AllUnownedCharacter,
  };

  // What has changed among the player's cards.
  struct DiffUserCard {
    CardArray diffCardList;     // still owned, or still not
    CardArray diffHaveCardList; // new ones
    CardArray delCardList;      // those that the player has lost
  };
  class IDiffUserCard : public engine::Polymorphic {
   public:
    virtual void OnDiffUserCard(const DiffUserCard& diff) = 0;
  };

  template <class Info>
  using ByCardId = Kavik::Collections::IntKeyDictionary<std::shared_ptr<Info>>;
  template <class Info>
  using ByUniqueId = Kavik::Collections::LongKeyDictionary<std::shared_ptr<Info>>;

  const ByCardId<ICardInfo>& cards() const { return cards_; }
  const ByCardId<BattleCardInfo>& battleCards() const { return battle_.cards; }
  const ByUniqueId<BattleCardInfo>& haveBattleCards() const { return battle_.haveCards; }
  const ByCardId<AssistCardInfo>& assistCards() const { return assist_.cards; }
  const ByUniqueId<AssistCardInfo>& haveAssistCards() const { return assist_.haveCards; }
  // With those of enemies.
  int32_t battleCardCount() const { return static_cast<int32_t>(battle_.infos.size()); }
  int32_t assistCardCount() const { return static_cast<int32_t>(assist_.infos.size()); }

  // By the card's id, or by the unique id of a card that the player owns. False and null when there is none.
  bool GetCard(int32_t cardId, std::shared_ptr<ICardInfo>& cardInfo) const;
  bool GetCard(int32_t cardId, std::shared_ptr<BattleCardInfo>& cardInfo) const;
  bool GetCard(int32_t cardId, std::shared_ptr<AssistCardInfo>& cardInfo) const;
  bool GetCard(int64_t uniqueId, std::shared_ptr<BattleCardInfo>& cardInfo) const;
  bool GetCard(int64_t uniqueId, std::shared_ptr<AssistCardInfo>& cardInfo) const;
  // Each in its place, null for a missing one; true when all are there.
  bool GetCard(const std::vector<int64_t>& uniqueIds, std::vector<std::shared_ptr<BattleCardInfo>>& cardInfos) const;
  bool GetCard(const std::vector<int64_t>& uniqueIds, std::vector<std::shared_ptr<AssistCardInfo>>& cardInfos) const;

  // The cards of a character, in the first two its battle cards only. False when it has none.
  bool GetHaveCharacterCardArray(int32_t chara_id, CardArray& cardInfos, bool battle_only,
                                 bool check_scheduleTag) const;
  bool GetUnownedCharacterCardArray(int32_t chara_id, CardArray& cardInfos, bool battle_only,
                                    bool check_scheduleTag) const;
  bool GetHaveAllCharacterCardArray(int32_t chara_id, CardArray& cardInfos, bool battle_only,
                                    bool check_scheduleTag) const;
  bool GetUnownedAllCharacterCardArray(int32_t chara_id, CardArray& cardInfos, bool battle_only,
                                       bool check_scheduleTag) const;

  // Of all that players can own.
  int32_t GetBattleCardsNum() const;
  int32_t GetAssistCardsNum() const;

  // Owned cards stand first, by their ids.
  CardArray CreateCardArray(CardListType type);

  // A component that is an IDiffUserCard hears of changes until it ends; the latest one hears first.
  void AddNotificationRequet(engine::Component* master);
  void RemoveNotificationRequet(engine::Component* master);

  // The number that lists show on each card, and the next one. Only competitions know costs.
  static constexpr std::array drawCardListParamType = {
      CardSortType::Level, CardSortType::PowerLv, CardSortType::TotalPower, CardSortType::Hp,  CardSortType::Atk,
      CardSortType::Def,   CardSortType::Support, CardSortType::Agi,        CardSortType::Cost};
  CardSortType editCardListParamType() const;
  int32_t drawCardListParamTypeIndex() const { return drawCardListParamTypeIndex_; }
  void SetDrawCardListParamTypeIndex(int32_t index) { drawCardListParamTypeIndex_ = index; }
  void NextCardParam(WorkerType workerType);

  // The level-up page is about to open: not for a card that the player's rank lets grow no further.
  void OnBeforeChangeCancel(const std::string& now_page, const ICardInfo* card_info) const;

  // All of the player's data that growth depends on is there.
  bool isDiffReceive() const { return diffReceiveFlags_ == Everything; }

  // Called by PlayerDataHooks.
  void OnDiffUserCardReceive(const proto::DiffUserBattleCard& diff);
  void OnDiffUserCardReceive(const proto::DiffUserAssistCard& diff);
  void OnDiffUserCharaReceive(const std::shared_ptr<proto::UserCharaInfo>& chara_info);
  void OnDiffUserStatusReceive();
  void OnDiffUserMoneyReceive();
  void OnDiffUserItemReceive(const proto::DiffUserItem& diff);
  void OnUserRankMaxInfoReceive();

  void OnCreated() override;

  COMPONENT(CardManager, ComponentSingleton<CardManager>)

 private:
  // What has arrived for the first time.
  enum DiffReceiveFlags : int32_t {
    UserAssistCard = 1,
    UserBattelCard = 2,
    UserStatus = 4,
    UserMoney = 8,
    UserItem = 16,
    UserRankMaxInfo = 32,
    Everything = 63,
  };
  using Characters = Kavik::Collections::IntKeyDictionary<CardArray>;

  // The battle cards, or the assist cards.
  template <class CardInfo, class CardTable>
  struct Side {
    using Info = CardInfo;
    using Table = CardTable;

    ByCardId<Info> cards;
    ByUniqueId<Info> haveCards;
    CardArray infos; // owned ones, then those that the player could own, then those of enemies
    int32_t enemyNum = 0;
    bool isMade = false;
  };
  using BattleSide = Side<BattleCardInfo, BattleCardContainer>;
  using AssistSide = Side<AssistCardInfo, AssistCardContainer>;

  void MakeCards(auto& side);
  void Receive(auto& side, const auto& diff, DiffReceiveFlags flag);
  void Modify(auto& side, const auto& record, DiffUserCard& changes);
  void Delete(auto& side, int64_t uniqueId, DiffUserCard& changes);
  void DoDiffUserCard(const DiffUserCard& changes);

  bool __SetDiffReceiveFlags(DiffReceiveFlags flag);
  void ReceiveFirstOrRefresh(DiffReceiveFlags flag, GrowCardConditionFlags changed);
  void ForEachOwned(auto action) const;

  void AddHaveCharacterCards(const std::shared_ptr<ICardInfo>& card);
  void AddUnownedCharacterCards(const std::shared_ptr<ICardInfo>& card);
  void RemoveHaveCharacterCards(const std::shared_ptr<ICardInfo>& card);
  void RemoveUnownedCharacterCards(const std::shared_ptr<ICardInfo>& card);
  void TakeCharacter(CardArray& characters, const std::shared_ptr<ICardInfo>& card);
  void SortAll();

  ByCardId<ICardInfo> cards_;
  BattleSide battle_;
  AssistSide assist_;

  // For each character the card with the lowest id: among its battle cards, and among all of its cards.
  CardArray characterCardInfos_;
  CardArray characterAllCardInfos_;
  Characters haveCharacterCards_;
  Characters unownedCharacterCards_;
  Characters haveAllCharacterCards_;
  Characters unownedAllCharacterCards_;

  int32_t diffReceiveFlags_ = 0;
  std::vector<engine::Ref<IDiffUserCard>> listeners_;
  int32_t drawCardListParamTypeIndex_ = 0;
};
