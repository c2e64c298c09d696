#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "game/decks/DeckMembers.h"
#include "game/items/RuneInventoryManager.h"
#include "pages/decks/Decks.h"
#include "ui/navigation/Page.h"

class DeckRuneEquipBeforeAfterParam;
class RuneIcon;
class RuneIconSetEffect;

// Puts runes on a battle card: on a member of the edited deck, or those that the card always brings along. It is opened
// with a RuneWearer; the event's id is the slot.
class DeckRuneEquip : public Page {
 public:
  engine::Ref<SplitAlphaRawImage> img_CardImage;
  std::vector<engine::Ref<RuneIcon>> cmp_EquipRuneIcons;
  std::vector<engine::Ref<RuneIconSetEffect>> cmp_RuneIconSetEffects;
  engine::Ref<engine::SceneObject> go_OpenRuneSlotBtn;
  engine::Ref<engine::SceneObject> go_RunePresetBtn;
  engine::Ref<engine::Text> txt_CompleteButton;
  // The runes of the chosen slot's shape
  engine::Ref<DynamicList> lst_RuneList;
  engine::Ref<Switcher> swt_SortIcon; // on while the best ones stand first
  engine::Ref<engine::Text> txt_SortName;
  engine::Ref<Switcher> swt_FilterToggle; // on while there are filters
  engine::Ref<engine::SceneObject> go_SortFilterBadge;
  engine::Ref<engine::Text> txt_SortFilterNum;
  // What the change does
  std::vector<engine::Ref<DeckRuneEquipBeforeAfterParam>> equipBeforeAfterParam;
  engine::Ref<engine::Text> txt_BeforeRuneSetText;
  engine::Ref<engine::Text> txt_AfterRuneSetText;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  static std::string ConvertTextLine(const std::string& text); // an effect in its short lines

  COMPONENT_CLASS(DeckRuneEquip, Page)

 private:
  // For who comes back from far.
  struct Left {
    ShownDecks decks;
    int32_t member = -1;
    int32_t slot = 0;
    std::shared_ptr<BattleCardInfo> card;
    std::vector<int64_t> runes; // as they were tried out
    bool isOpeningSlot = false;
  };

  bool IsOfDeck() const { return member_ >= 0; }
  std::vector<int64_t> Runes() const;
  std::map<int32_t, std::vector<int64_t>> OthersRunes() const; // by member, then the other teams that fight with it
  void SetRunes(const std::vector<int64_t>& runes);
  void Equip(int32_t slot, int64_t rune);

  void SelectSlot(int32_t slot);
  void ShowCard();
  void ShowSlots();
  void ShowList();
  void ShowChange();

  void ChooseSlot(PageEvent& ev);
  void ChooseRune(PageEvent& ev);
  void RemoveRune();
  void RemoveAll();
  void Revert();
  void SetPreset();
  void ReverseOrder();
  bool OpenSortFilter(PageEvent& ev);
  bool OpenSlot(PageEvent& ev);
  void OpenDetail(PageEvent& ev);
  void Save();
  void SendPreset(const engine::Callback<void()>& saved);

  int32_t member_ = -1; // of the deck; -1 for what the card always brings along
  int32_t slot_ = 0;
  std::shared_ptr<BattleCardInfo> card_;
  std::vector<int64_t> preset_; // what it will bring along
  std::vector<int64_t> before_; // its runes when the page opened
  RuneInventoryManager::SettingsTab sortFilterTab_ = RuneInventoryManager::SettingsTab::Filter;
  bool isOpeningSlot_ = false; // in the dialog above
  engine::Hold stays_;         // a new day waits until the player is done with the runes
};
