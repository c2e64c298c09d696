#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/player/UserDeckInfoEx.h"
#include "game/decks/DeckManager.h"
#include "records/data/Story.h"

// Teams that the player puts together while nobody else sees them: the three of a deck for trinity battles, or a
// legion. Places count from 0; those of assist cards lie behind their members' ones, as in all decks.
// The game itself edits decks of teams by DeckManager, and takes only GetTeams, Join and GetName from here.
//
//   TrinityDeckEdit deck(DeckType::ArenaTrinityAttack);
//   deck.team = 1;
//   deck.SetCard(true, 0, card.uniqueId());
//   if (deck.Check() == 0) deck.Send(saved, refused);
class TeamsEdit {
 public:
  virtual ~TeamsEdit() = default;

  int32_t team = 0; // the one that is edited
  bool isEdit() const { return isEdit_; }

  virtual int64_t UniqueIdAt(bool is_battle, int32_t place) const = 0; // 0 where there is none
  virtual int32_t Find(bool is_battle, int64_t unique_id) const = 0;   // its place, or -1

  // Battle cards that are in the team already change places with the one there, and take their assist cards along.
  void SetCard(bool is_battle, int32_t place, int64_t unique_id);
  // No team has two battle cards of the same card, but one may take the place of the other.
  bool IsCanSelect(int64_t unique_id, int32_t place) const;
  // The player picks two who change places. False for a place where nobody can fight any more: then the first one isn't
  // picked any more either.
  bool SelectPair(int32_t place);
  void ResetPair() { selectPair_ = -1; }

 protected:
  virtual void Set(bool is_battle, int32_t place, int64_t unique_id) = 0;
  virtual int32_t HpAt(int32_t place) const = 0; // 0 for a defeated one
  virtual void Swap(int32_t a, int32_t b, bool isPicked) = 0;
  virtual int32_t comparedPlaces() const = 0; // where the same card is looked for

 private:
  int32_t selectPair_ = -1;
  bool isEdit_ = false;
};

class TrinityDeckEdit : public TeamsEdit {
 public:
  explicit TrinityDeckEdit(DeckType type);                                         // as the server has it
  explicit TrinityDeckEdit(DeckManager::Deck single) : deck_(std::move(single)) {} // a deck of one team is edited alike
  static std::string GetName(int32_t team);

  // Each team as a deck by itself, for pages that edit those, and all three in one again. In battles of guilds only
  // the chosen one fights.
  static std::vector<DeckManager::Deck> GetTeams(DeckType type);
  static proto::UserDeckInfo Join(DeckType type, const std::vector<DeckManager::Deck>& teams, int32_t chosen);

  int64_t UniqueIdAt(bool is_battle, int32_t place) const override;
  int32_t Find(bool is_battle, int64_t unique_id) const override;
  // Why it can't fight: as DeckUtility::IsValidDeckTrinity says it, for all teams.
  int32_t Check() const;
  void Send(const DeckManager::Done& success, const Refused& warning) const;

 private:
  void Set(bool is_battle, int32_t place, int64_t unique_id) override;
  int32_t HpAt(int32_t place) const override;
  void Swap(int32_t a, int32_t b, bool isPicked) override;
  int32_t comparedPlaces() const override { return UserDeckInfoEx::memberCount; }

  static constexpr size_t teamCount = 3;
  DeckManager::Deck deck_;
};

// Each place stands for the pair that fights there.
class LegionEdit : public TeamsEdit {
 public:
  explicit LegionEdit(LegionType type); // nobody is in it yet

  proto::UserLegionInfo legion;
  bool isChallenge = false; // then the pairs stay as they are, and only their order changes

  int64_t UniqueIdAt(bool is_battle, int32_t place) const override;
  int32_t Find(bool is_battle, int64_t unique_id) const override;
  // 0 when it can fight. Otherwise 1: nobody leads it, 2: a member is missing before others.
  int32_t Check() const;

 private:
  void Set(bool is_battle, int32_t place, int64_t unique_id) override;
  int32_t HpAt(int32_t place) const override;
  void Swap(int32_t a, int32_t b, bool isPicked) override;
  int32_t comparedPlaces() const override { return 10; }
};
