#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "records/data/Users.h"
#include "ui/WidgetClasses.h"

class BattleCardInfo;
class CharaIcon;
namespace proto {
struct UserDeckInfo;
struct UserLegionInfo;
} // namespace proto

// The small picture of a deck: the faces of its four battle cards, and its power for whoever shows that beside it. A
// page gets it from a linker: `if (auto* deck = ShowLinked<DeckSimpleItem>(lnk_Deck)) deck->SetDeck(&opponentsDeck);`
class DeckSimpleItem : public engine::Component {
 public:
  std::vector<engine::Ref<TemplateLinker>> lnk_items; // of a CharaIcon each

  // What the servers tell of a deck's power: only full ones have any.
  static int32_t PowerOf(const cache::BattleDeckCache& deck, bool is_mask = false);

  // As the servers tell of somebody's deck. A masked one that isn't full doesn't tell its power.
  void SetDeck(const cache::BattleDeckCache* deck, bool is_mask = false);
  void SetDeck(const proto::UserDeckInfo* deck_info, int32_t deck_idx = -1); // the player's own
  void SetDeck(const std::vector<int32_t>& card_ids);
  void SetLegion(const proto::UserLegionInfo* legion_info);
  // Of the opponent whom the player has chosen in the arena.
  void SetOpponentDeck();
  void SetOpponentDeckTrinity(int32_t deck_number);
  void EmptyDeck();

  int32_t GetTotalPower() const { return totalPower_; } // -1 for a masked one
  std::string GetTotalPowerString() const;
  // Then a tap on a face posts "Character", and a long touch "CharacterLong".
  void SetIconsTapEnabled(bool isEnabled);

  COMPONENT_CLASS(DeckSimpleItem, Component)

 private:
  void Initialize();
  void ShowCard(size_t place, int32_t cardid, int32_t limitBreaks);
  void ShowCard(size_t place, const BattleCardInfo* card);

  std::vector<CharaIcon*> items_;
  bool isTapEnabled_ = false;
  int32_t totalPower_ = 0;
};

// Who leads a deck, as a mere picture: what lies below it takes the touches.
void ShowLeader(const engine::Ref<TemplateLinker>& linker, const cache::BattleDeckCache* deck);

// The same of the three decks with which somebody fights in a row: who leads each, and its power.
class ArenaTrinityDeckSimpleItem : public engine::Component {
 public:
  std::vector<engine::Ref<TemplateLinker>> lnk_CharaTmbs;
  std::vector<engine::Ref<engine::Text>> txt_TotalPowers;

  void SetDeck(const std::vector<cache::BattleDeckCache>& decks, bool is_mask = false);
  void SetDeck(const proto::UserDeckInfo& deck_info);
  void EmptyDeck() { SetDeck(std::vector<cache::BattleDeckCache>()); }
  void ShowTotalPowers(bool isShown);
  std::string GetTotalPowerText(int32_t index) const;

  COMPONENT_CLASS(ArenaTrinityDeckSimpleItem, Component)

 private:
  void ShowTeam(size_t team, int32_t cardid, int32_t limitBreaks, int32_t power);
};
