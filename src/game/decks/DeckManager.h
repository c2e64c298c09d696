#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "engine/base/Callback.h"
#include "net/social/Refused.h"
#include "records/player/Cards.h"

// The player's decks. Those of the server are only read; pages change copies of the ones on the screen, which are sent
// when the player agrees: DeckSave does that. Within such a copy, one deck can be tried out first. Start-up adds it to
// the main object.
//
//   decks.InitEditDeck(DeckManager::DeckSaveIDType::None, true);
//   decks.SetEditDeckName(decks.editDeckIndex(), "Four lamps");
//   DeckSave::Send({this, [this] { PostEvent("[BACK]"); }});
class DeckManager : public ComponentSingleton<DeckManager> {
 public:
  using Deck = std::shared_ptr<proto::UserDeckInfo>;
  using Done = engine::Callback<void()>;

  // What the list of decks is for: to bring one here, or to copy this one there.
  enum class CallMode : int32_t { None, Call, Copy };
  // Whose last choice counts.
  enum class DeckSaveIDType : int32_t { None, Coop, LimitedPvp };
  // What is shown once on each device.
  enum class DeckUnlockEffectType : int32_t { DeckGroupInformation, DeckGroup };

  CallMode callMode{};

  // The decks on the screen, and which of them goes into battle.
  DeckType deckType() const { return deckType_; }
  int32_t selectDeckID() const { return selectDeckID_; }
  int32_t selectDeckIndex() const;
  // Shows the decks of a type, with the one that was chosen last.
  void InitDeck(DeckType type);
  void SelectDeck(int32_t deck_id) { selectDeckID_ = deck_id; } // another one of that type

  // The deck that is edited, by its place in its group. Battles of some kinds remember their own.
  int32_t editDeckIndex() const { return this->*IndexField(); }
  void SetEditDeckIndex(int32_t index) { this->*IndexField() = index; }
  int32_t editDeckGroupIndex() const { return this->*GroupField(); }
  void SetEditDeckGroupIndex(int32_t index) { this->*GroupField() = index; }
  int32_t editCardIndex = 0; // its place that is being filled, 0 to 11
  // All of that as one value: pages keep it, since others may show other decks before the player comes back.
  struct Place {
    DeckType type{};
    int32_t group = 0, deck = 0, card = 0;
  };
  Place place() const { return {deckType_, editDeckGroupIndex(), editDeckIndex(), editCardIndex}; }
  void ReturnTo(const Place& place);
  static bool IsSaveCoopEditDeckIndex();
  static bool IsSaveEventLimitedPvpEditDeckIndex();
  bool isEditDefenceDeck() const;

  static int32_t GetDeckLength(DeckType type); // of common ones, in each group

  // The groups of a type that the player has given names, and the name of any.
  static std::vector<proto::UserDeckGroupInfo> GetDeckGroupInfoList(DeckType type);
  static std::string GetGroupName(int32_t group_index, DeckType type);
  std::string GetGroupName(int32_t group_index) const { return GetGroupName(group_index, deckType_); }

  // Stored decks of the type on the screen: all of them, or one by its place in its group.
  int32_t IndexOfUseDeck(bool is_battle, int64_t unique_id, int32_t deck_index = -1) const;
  bool IsUseDeck(bool is_battle, int64_t unique_id, int32_t deck_index = -1) const {
    return IndexOfUseDeck(is_battle, unique_id, deck_index) >= 0;
  }
  bool IsUseOtherDeck(bool is_battle, int64_t unique_id) const; // another one than the one that is edited
  // In the decks of all types.
  static std::vector<int64_t> GetAllEquipRuneUniqIds();

  // Copies to edit

  // With isUpdateGroup the selected deck and its group are shown, otherwise those that were edited last.
  void InitEditDeck(DeckSaveIDType saveType, bool isUpdateGroup);
  void UpdateGroupDeckInfos(); // as the server has them, once more
  std::vector<Deck> GetGroupDeckInfos(int32_t group_index, DeckType type) const;
  int32_t GetEditDeckLength() const { return static_cast<int32_t>(editDecks_.size()); }
  Deck GetEditDeckInfo(int32_t deck_index) const;           // null outside of them
  static std::string GetCopyDeckDefaultName(int32_t index); // by its place, whatever the player calls it
  void SetEditDeckName(int32_t deck_index, const std::string& name);

  bool IsEdit() const; // any has changes that the server doesn't know yet
  bool IsEdit(int32_t deck_index) const;
  void SetEditFlag(int32_t deck_index);
  void ResetEditFlag() { editFlag_.assign(editFlag_.size(), false); }

  // Puts a card into a place; one that is elsewhere in the deck changes places with the one that was there.
  void SetEditCard(int32_t place, int64_t unique_id);
  // No deck has two battle cards of the same card, but one may take the place of the other.
  bool IsCanSelect(int64_t unique_id) const;
  // In the deck as it is edited now; -1 for any.
  int32_t IndexOfEditUseDeck(bool is_battle, int64_t unique_id, int32_t deck_index) const;
  bool IsEditUseDeck(bool is_battle, int64_t unique_id) const {
    return IndexOfEditUseDeck(is_battle, unique_id, editDeckIndex()) >= 0;
  }

  // The three teams of one deck are edited side by side, but what is in one isn't free for the others: the team that
  // has a card, or -1, and the card that wears a rune, or 0. Of other types none is asked.
  int32_t OtherTeamOf(bool is_battle, int64_t unique_id) const;
  int64_t WearerInOtherTeam(int64_t rune) const;

  void EquipDeckRune(int32_t deck_index, int32_t member, int32_t slot, int64_t runeUniqId);
  void EquipDeckRunes(int32_t deck_index, int32_t member, const std::vector<int64_t>& runeUniqIds);

  // One deck tried out

  Deck tempEditDeck; // null while none is
  bool isEditDeck() const { return tempEditDeck != nullptr; }
  void EditStart(); // the one that is edited now; what is tried out stays with it
  void EditSave();  // into its copy
  void EditEnd() { tempEditDeck.reset(); }

  // Requests. The stored decks follow the answer; without changes nothing is asked, and all is well at once.

  void SendUpdateDeck(const Done& success, const Refused& warning);
  void SendRemoveDeck(int32_t deck_index, const Done& success, const Refused& warning);
  static void SendUpdateDeckDirect(const proto::UserDeckInfo& deck_info, const Done& success, const Refused& warning);
  void SendGroupName(int32_t group_index, const std::string& name, const Done& success, const Refused& warning) const;
  void SendRentalDeck(int16_t deckid, int32_t rental_deckid, const Done& success, const Refused& warning) const;

  // The decks that the event lent when the player last looked at them.
  static constexpr std::string_view RENTAL_LINEUP_KEY = "rental_lineup_";

  // Called by PlayerDataHooks.
  static void OnModifyUserDeck(proto::UserDeckInfo& deck);

  void OnCreated() override;

  COMPONENT(DeckManager, ComponentSingleton<DeckManager>)

 private:
  using Field = int32_t DeckManager::*;
  static Field IndexField();
  static Field GroupField();

  void EditDeckOf(int32_t deck_id);
  Deck Edited(int32_t deck_index) const; // as it is tried out
  void TakeRunesFromOtherTeams();

  DeckType deckType_{};
  int32_t selectDeckID_ = 101;
  int32_t editDeckIndex_ = 0, editCoopDeckIndex_ = 0, editRecaptureBattleIndex_ = 0, editEventLimitedPvpDeckIndex_ = 0;
  int32_t editDeckGroupIndex_ = 0, editCoopDeckGroupIndex_ = 0, editEventLimitedPvpGroupIndex_ = 0;
  std::vector<Deck> editDecks_;
  Place tried_; // the one of which tempEditDeck is a copy
  std::vector<bool> editFlag_;
};
