#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "cards/CardManager.h"
#include "engine/base/Hold.h"
#include "engine/math/Color.h"
#include "game/characters/CardSortFilter.h"
#include "records/enums/Cards.h"
#include "ui/navigation/HeldChange.h"
#include "ui/navigation/Page.h"

class CardSortFilterTab;
class DeckCardList;
class DeckCardSelectSkillFilter;
class DeckSkillDetail;
class SkillTag;
struct CardListSettings;
struct DeckMemberCards;

// Fills the places of a deck, card by card. All is tried out in a copy of the deck, which is saved when the player
// agrees.
class DeckCardSelect : public Page, public CardSortFilter::IListener, public CardManager::IDiffUserCard {
 public:
  engine::Ref<DynamicList> lst_MemberList; // the deck
  engine::Ref<DynamicList> lst_CardList;   // the cards for the chosen place of it
  engine::Ref<CardSortFilterTab> cmp_SortFilter;
  engine::Ref<DeckCardSelectSkillFilter> cmp_SkillFilter;
  engine::Ref<ImageEx> img_ParamType;
  engine::Ref<engine::Text> txt_ParamType;
  engine::Ref<engine::SceneObject> go_Regulation;
  // The card in that place
  engine::Ref<engine::SceneObject> go_CardInfo;
  engine::Ref<engine::SceneObject> go_CardEmptyInfo;
  engine::Ref<SwitcherGroup> swt_CardInfo;
  std::vector<engine::Ref<engine::SceneObject>> go_CardInfoPages;
  engine::Ref<engine::Text> txt_CardName;
  engine::Ref<engine::Text> txt_CardSubName;
  engine::Ref<engine::Text> txt_Power;
  std::vector<engine::Ref<engine::Text>> txt_Values; // health, attack, defence, support, speed
  std::vector<engine::Ref<engine::Text>> txt_Adds;   // and what they gain beside the other cards
  engine::Ref<engine::SceneObject> go_Agi;
  engine::Ref<engine::SceneObject> go_MatchBonus;
  std::vector<engine::Ref<DeckSkillDetail>> cmp_SkillInfos; // the special one, the normal one
  std::vector<engine::Ref<SkillTag>> cmp_SkillTags;
  // The whole deck
  engine::Ref<engine::Text> txt_TotalPower;
  engine::Ref<engine::SceneObject> go_TeamCost;
  engine::Ref<engine::Text> txt_TeamCost;
  engine::Ref<engine::Text> txt_TeamMaxCost;
  std::vector<engine::Color> teamCostColot; // usual, too high, made cheaper by the event

  std::shared_ptr<ICardInfo> GetItem(int32_t index) const; // of the list

  void OnUpdateCardListSortFilter() override;
  void OnDiffUserCard(const CardManager::DiffUserCard& diff) override;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  engine::Task<> OnQueryFinal(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(DeckCardSelect, Page)

 private:
  DeckCardList& Cards() const; // for the chosen place
  DeckMemberCards Member() const;
  std::shared_ptr<ICardInfo> Card() const;
  ElementType ElementOfMember() const;

  void ShowPlace();
  void ShowCards();
  void ShowCard();
  void ShowValues(const ICardInfo& card);
  void ShowDeck();

  void SelectPlace(PageEvent& ev);
  void SelectCard(PageEvent& ev);
  void RemoveCard();
  void OpenCard(PageEvent& ev);
  void OpenMember(PageEvent& ev);
  void ChangeParam();
  void ReverseOrder();
  void FilterSkillType(PageEvent& ev);
  bool OpenFilter(PageEvent& ev);
  void ShowTab(PageEvent& ev);
  void TurnSkill(PageEvent& ev);
  void OpenTag(PageEvent& ev);
  bool Confirm(PageEvent& ev);
  bool Cancel(PageEvent& ev);

  void OpenDetail(const std::shared_ptr<CardListSettings>& settings, bool isPopup);
  // Puts the card into the chosen place; 0 empties it. Tells the player why not.
  void Put(int64_t uniqueId);
  void WearPreset(int64_t uniqueId);
  void Save(const engine::Callback<void()>& saved);
  void AskToSave();
  void ComeBack();

  std::array<std::shared_ptr<DeckCardList>, 2> cards_; // battle cards, assist cards
  std::shared_ptr<CardListSettings> settings_;
  std::optional<CardSortFilter::Tab> sortFilterTab_;
  bool isEdited_ = false;  // and not saved yet
  bool isRefused_ = false; // it can't be saved as it is: that was told, and holds nobody up
  HeldChange held_;
  engine::Hold stays_; // a new day waits until the player is done with the team
};
