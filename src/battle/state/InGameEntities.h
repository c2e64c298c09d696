#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "battle/state/InGameBattleOffer.h"
#include "battle/state/InGamePlayer.h"

// Who takes part in a battle: every player, every card on the stage, and the offers of both sides. Whoever left stays
// alive until the battle ends, for what still speaks of them. Look-ups answer null when there is no such one. The page
// brings the cards onto the stage.
class InGameEntities : public engine::Tracked {
 public:
  using Cards = Kavik::Collections::List<InGameCard*>;
  using Players = Kavik::Collections::List<InGamePlayer*>;

  explicit InGameEntities(InGameManager& manager);

  Players players; // in the order of their first messages
  Cards cards;     // that have been set up on the stage
  InGameCard* latestActiveCard = nullptr;
  InGameCard* latestActionCard = nullptr;
  // Voices of variations that the cards have, by directory and line: see InGameVoicePlayer.
  std::set<std::pair<int64_t, int32_t>> recordedVariations;

  void Add(std::unique_ptr<InGamePlayer> player);
  void Remove(InGamePlayer& player);

  InGamePlayer* self() const;
  InGamePlayer* opponent() const; // the first one on the other side
  InGamePlayer* GetPlayersFromUserid(int32_t userid) const;
  // By sides, as they stood when the battle began or was resumed.
  void CacheSidePlayers();
  const Players* GetPlayersFromSide(GameSide side) const;

  InGameCard* GetCardFromObjid(int32_t objid) const;
  // In the order of the ids; those that are no card here are left out.
  std::vector<InGameCard*> GetCardsFromObjids(const std::vector<int32_t>& objids) const;
  InGameCard* GetCardFromSideAndNumber(GameSide side, int32_t number) const; // from 1 on
  const Cards* GetCardsByRelativeSide(InGamePlayer* player, InGame::RelativeSide side) const;
  InGameCard* GetNextActionCard() const { return FirstToAct(cards); }
  InGameCard* FindCardCanSelectSkill() const;
  InGameCard* GetBoss() const;

  // Of those on the field.
  static InGameCard* FirstToAct(const Cards& cards);
  // -1, 0 or 1; a missing card comes last.
  static int CompNextActionTime(const InGameCard* a, const InGameCard* b);

  struct Name {
    std::string name;
    std::string ruby;
    std::string second_name;
  };
  Name GetEnemyName(int32_t cardid) const; // as the story lets it be known
  static Name GetCharaName(int32_t cardid);

  InGameBattleOffer* GetBattleOfferBySide(GameSide side);
  InGameBattleOffer* GetBattleOfferByGenerateId(int32_t gen_id); // that has the mission

  void OnChangedWave();
  bool NeedsUpdateCharaPositionByActionOrder() const;

 private:
  InGameManager& manager;
  std::vector<std::unique_ptr<InGamePlayer>> everyPlayer_;
  mutable std::array<InGamePlayer*, 2> playerCache_{}; // found once, they stay
  std::array<Players, 3> sidePlayersCache_;
  std::array<InGameBattleOffer, 2> battleOffers_;
};
