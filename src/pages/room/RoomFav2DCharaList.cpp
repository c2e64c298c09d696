/*
 * Edits which card hangs at each place at home and whether its effect is on. All changes go
 * through Hang into the Edit copy held by the home manager; "[OK]" copies them to Local.
 * selectCardIds_ mirrors the card ids of the Edit copy for the queries of the list cells, so it
 * must be rebuilt with SetupSelectCardList after a card changes. The handlers therefore write
 * first, then rebuild, then refresh the frame, the cells and the large picture.
 */
#include "pages/room/RoomFav2DCharaList.h"

#include <algorithm>

#include "cards/CardManager.h"
#include "cards/lists/CardLists.h"
#include "pages/room/UserSelectFavCards.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/lists/DynamicElements.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(RoomFav2DCharaList, img_CharaCardImage, go_MaxBase, go_MaxTween, cmp_UserSelectFavCards, go_EmptyText)

namespace {

// A place keeps its switch when cards change places, but not each of them can shine.
bool IsShining(const ICardInfo* card, const cache::HomeCharaCache& picture) {
  return card && card->illust().isEffect && picture.is_card_effect_on == 1;
}

} // namespace

// Its life

std::shared_ptr<CardList> RoomFav2DCharaList::MakeCards(const CardListSettings& settings) const {
  return std::make_shared<HaveBattleAssistCardList>(settings);
}

void RoomFav2DCharaList::Setup(int32_t index) {
  const auto& pictures = Home().GetSelectHomeCharaCaches(Data::Edit);
  // The cast turns a negative index into a huge number, so with five places both -1 and 7 fall
  // back to place 0.
  const int32_t slot = size_t(index) < pictures.size() ? index : 0;
  SetEffectSwitch(slot, pictures[size_t(slot)].is_card_effect_on == 1, false);
  SetupSelectCardList();
  RoomFavListBase::Setup(slot);
  cmp_UserSelectFavCards->SelectIndex(slot);
  LoadCharaImage();
}

// What hangs where

void RoomFav2DCharaList::Hang(int32_t slot, const cache::HomeCharaCache& picture) {
  // Touches the Edit copy only; Local stays as it was until Keep runs.
  Home().UpdateEditSelectHomeCharaCaches(Data::Edit, slot, picture.cardid, picture.is_card_effect_on);
}

void RoomFav2DCharaList::SetupSelectCardList() {
  selectCardIds_.clear();
  std::vector<bool> flags;
  for (const cache::HomeCharaCache& picture : Home().GetSelectHomeCharaCaches(Data::Edit)) {
    const auto card = FindCard(picture.cardid);
    // Each place gets an entry, even an empty one, so that positions here equal the places. A card
    // that cannot be found counts as empty.
    selectCardIds_.push_back(card ? picture.cardid : 0);
    flags.push_back(IsShining(card.get(), picture));
  }
  cmp_UserSelectFavCards->Setup(selectCardIds_, flags);
}

bool RoomFav2DCharaList::IsSelectCardIds(int64_t cardId) const {
  return size_t(selectCardIndex) < selectCardIds_.size() && selectCardIds_[size_t(selectCardIndex)] == cardId;
}

bool RoomFav2DCharaList::IsSameSelectCardIds(int64_t cardId) const {
  return std::ranges::count(selectCardIds_, cardId) > 0;
}

int32_t RoomFav2DCharaList::GetSelectPageIndex(int64_t cardId) const {
  const auto slot = std::ranges::find(selectCardIds_, cardId);
  // 0 means the first place as well as not found: with {5, 0, 9}, card 9 gives 2, while 5 and 7
  // both give 0. IsSameSelectCardIds tells the two cases apart.
  return slot == selectCardIds_.end() ? 0 : int32_t(slot - selectCardIds_.begin());
}

// What the player does

bool RoomFav2DCharaList::OnEvent(PageEvent& ev) {
  using List = RoomFav2DCharaList;
  static const PageActions<List> actions{{"SelectSlot", &List::SelectSlot},
                                         {"CharIcon", &List::ChooseCard},
                                         {"RemoveChar", &List::RemoveCard},
                                         {"ChangeEffect", &List::ChangeEffect},
                                         {"[OK]", &List::Keep}};
  return actions.Run(*this, ev) || RoomFavListBase::OnEvent(ev);
}

bool RoomFav2DCharaList::SelectSlot(PageEvent& ev) {
  if (size_t(ev.id) >= selectCardIds_.size()) return true;
  // Set before the refreshes, because IsSelectCardIds and LoadCharaImage read it.
  selectCardIndex = ev.id;
  cmp_UserSelectFavCards->SelectIndex(ev.id);
  lst_DynamicElements->RefreshAllInstance();
  SetEffectSwitch(ev.id, Home().GetSelectHomeCharaCaches(Data::Edit)[size_t(ev.id)].is_card_effect_on == 1, false);
  LoadCharaImage();
  return false;
}

bool RoomFav2DCharaList::ChooseCard(PageEvent& ev) {
  if (!FindCard(ev.id)) return false;
  // A copy, so that the entries can be swapped here and still be read while Hang writes to the
  // manager.
  HomeManager::HomeCharas pictures = Home().GetSelectHomeCharaCaches(Data::Edit);
  cache::HomeCharaCache& selected = pictures[size_t(selectCardIndex)];
  const auto same = std::ranges::find(pictures, ev.id, &cache::HomeCharaCache::cardid);
  if (same != pictures.end()) { // the places keep whether they shine
    // Only the ids move. If place 0 has card 11 with the effect on and the selected place 2 has
    // card 22 with it off, choosing 11 gives place 0 card 22, on, and place 2 card 11, off.
    // Choosing the card that already hangs at the selected place swaps it with itself and changes
    // nothing.
    std::swap(same->cardid, selected.cardid);
    Hang(int32_t(same - pictures.begin()), *same);
    Hang(selectCardIndex, selected);
  } else {
    const bool wasOn = selected.is_card_effect_on == 1;
    // A card new to the places starts with its effect off. This must come before SetEffectSwitch,
    // which reads the card id back from the Edit copy and would otherwise hang the old card again.
    Hang(selectCardIndex, {ev.id, 0});
    if (wasOn) SetEffectSwitch(selectCardIndex, false, false);
  }
  SetupSelectCardList();
  cmp_UserSelectFavCards->UpdateSelectFrame();
  lst_DynamicElements->RefreshAllInstance();
  LoadCharaImage();
  return false;
}

// Somebody stays.
bool RoomFav2DCharaList::RemoveCard(PageEvent&) {
  // At least one card must remain. With five places, three empty ones give 3 + 1 < 5 and the
  // removal goes on; four give 4 + 1 < 5, which is false, so a message appears instead.
  if (std::ranges::count(selectCardIds_, 0) + 1 < std::ssize(selectCardIds_)) {
    const auto& selected = Home().GetSelectHomeCharaCaches(Data::Edit)[size_t(selectCardIndex)];
    // The place keeps its effect setting although it is now empty.
    Hang(selectCardIndex, {0, selected.is_card_effect_on});
    SetupSelectCardList();
  } else {
    ShowBelt("room_chara_2d_favorite_remove", 1);
  }
  cmp_UserSelectFavCards->SelectIndex(selectCardIndex);
  lst_DynamicElements->RefreshAllInstance();
  LoadCharaImage();
  return false;
}

bool RoomFav2DCharaList::Keep(PageEvent&) {
  const HomeManager::HomeCharas& edited = Home().GetSelectHomeCharaCaches(Data::Edit);
  // Goes through all places, not just the selected one, since a swap may have changed two of them.
  for (size_t i = 0; i < edited.size(); i++) {
    Home().UpdateEditSelectHomeCharaCaches(Data::Local, int32_t(i), edited[i].cardid, edited[i].is_card_effect_on);
  }
  return false;
}

// The picture and whether it shines

bool RoomFav2DCharaList::ChangeEffect(PageEvent&) {
  // A press is ignored while either motion is still running, so that the switch cannot turn around
  // halfway.
  for (const std::string_view name : {"ON_MAX", "OFF"}) {
    const TweenGroup* moving = TweenGroup::Find(go_MaxTween.Get(), name);
    if (moving && moving->isPlaying()) return false;
  }
  const auto& selected = Home().GetSelectHomeCharaCaches(Data::Edit)[size_t(selectCardIndex)];
  SetEffectSwitch(selectCardIndex, selected.is_card_effect_on != 1, true);
  // The flags for the small pictures depend on the switch, so they are built again after it has
  // changed.
  SetupSelectCardList();
  cmp_UserSelectFavCards->SelectIndex(selectCardIndex);
  LoadCharaImage();
  return false;
}

// Moves the switch and also stores its state, even when called just to match the display to a
// place. Without isTween the motion jumps straight to its end, as when another place is selected;
// a press by the player lets it run.
void RoomFav2DCharaList::SetEffectSwitch(int32_t slot, bool isOn, bool isTween) {
  if (TweenGroup* motion = TweenGroup::Find(go_MaxTween.Get(), isOn ? "ON_MAX" : "OFF")) {
    motion->PlayTweens({});
    if (!isTween) motion->FinishImmediate();
  }
  Hang(slot, {Home().GetSelectHomeCharaCaches(Data::Edit)[size_t(slot)].cardid, isOn});
}

void RoomFav2DCharaList::LoadCharaImage() {
  const auto& selected = Home().GetSelectHomeCharaCaches(Data::Edit)[size_t(selectCardIndex)];
  const auto card = FindCard(selected.cardid);
  Show(go_MaxBase, card && card->illust().isEffect);
  Show(go_EmptyText, !card);
  // Clears the old picture first, so that an empty place does not go on showing the previous card.
  LoadSupportUtility::ShowNothing(img_CharaCardImage.Get());
  if (!card) return;
  ShowPicture(img_CharaCardImage,
              LoadSupportUtility::GetCardFullAssetPath(card->illust().imageId, IsShining(card.get(), selected)));
}
