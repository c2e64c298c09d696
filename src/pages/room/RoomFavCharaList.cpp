/*
 * Shows the characters and pictures chosen for home and sends them to the server on "[OK]". The
 * first entry of a visit resets both the Local and the Edit copy; after that the page draws from
 * Local, which the selection lists fill when they are confirmed. Sending builds a message from
 * Local and compares it with the known user status. If nothing differs the page just asks to go
 * back, otherwise it does so from the callback given to the request.
 */
#include "pages/room/RoomFavCharaList.h"

#include <algorithm>

#include "cards/CardManager.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/UserManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Cards.h"
#include "records/player/User.h"
#include "shared/icons/CharaIcon.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/navigation/PageActions.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(RoomFavCharaList, swt_Screen, swt_Tab, charaIcons, homeTabSort, tabCharaSelect, tabCharaCostumeSelect,
                 select3DCharaImages, select3DCharaCpLabels, select2DCharaImages, emptySelect2DCharaLabel)

namespace {

// Without the tabs at which nobody stands, and without empty frames.
proto::ChangeHomeCharaSendData Chosen(HomeManager& home) {
  proto::ChangeHomeCharaSendData chosen;
  int32_t tab = 0;
  for (const int32_t card : home.GetSelectHomeTabIds(HomeManager::HomeCharaDataType::Local)) {
    // Counted before the check, so that empty tabs still use up their number: {101, 0, 303, 0}
    // gives tab 1 with 101 and tab 3 with 303.
    tab++;
    if (card != 0) chosen.home_uitab_charas.push_back({HomeUitabType(tab), card});
  }
  std::ranges::copy_if(home.GetSelectHomeCharaCaches(HomeManager::HomeCharaDataType::Local),
                       std::back_inserter(chosen.home_charas), [](const auto& picture) { return picture.cardid != 0; });
  return chosen;
}

bool IsAsKnown(const proto::ChangeHomeCharaSendData& chosen) {
  const proto::UserStatusInfo& status = *UserManager::instance()->status;
  // The leading 0 is filler: tab types start at 1, so the type can be used directly as the index.
  const int32_t cards[] = {0, status.homeuitab_home_battle_cardid, status.homeuitab_quest_battle_cardid,
                           status.homeuitab_chara_battle_cardid, status.homeuitab_story_battle_cardid};
  // The pictures are compared in order and by number, so the same cards in another order count as
  // a change, and so does a switched effect.
  return std::ranges::all_of(chosen.home_uitab_charas,
                             [&](const auto& tab) { return cards[size_t(tab.home_uitab_type)] == tab.cardid; }) &&
         std::ranges::equal(chosen.home_charas, status.home_charas.home_charas, [](const auto& a, const auto& b) {
           return a.cardid == b.cardid && a.is_card_effect_on == b.is_card_effect_on;
         });
}

} // namespace

// Its life

engine::Task<> RoomFavCharaList::OnPretreat(PageEvent&) {
  struct Choice {
    bool hasBegun = false;
  };
  // exchange returns the old flag and sets it in one step, so the reset runs once per visit.
  // Repeating it would throw away what the player has chosen but not yet sent.
  if (!std::exchange(Visit<Choice>().hasBegun, true)) { // with what the server knows
    constexpr int32_t bothCopies = HomeManager::Local | HomeManager::Edit;
    Home().ResetSelectHomeTabIds(bothCopies);
    Home().ResetSelectHomeCharaCaches(bothCopies);
  }
  Setup();
  return {};
}

engine::Task<> RoomFavCharaList::OnReturn(PageEvent&) {
  // Only draws again, without a reset, so that choices just kept by a list appear.
  Setup();
  return {};
}

void RoomFavCharaList::Setup() {
  for (size_t i = 0; i < homeTabSort.size(); i++) ShowStanding(i);
  for (size_t i = 0; i < select2DCharaImages.size(); i++) ShowFrame(i);
}

void RoomFavCharaList::ShowStanding(size_t position) {
  // homeTabSort holds the tab number, counted from 1, for each position on the screen. An entry of
  // 2 leads to index 1; an entry of 0 gives -1, which the cast below turns into a number out of
  // range.
  const int32_t tab = homeTabSort[position] - 1;
  const auto& cards = Home().GetSelectHomeTabIds(HomeManager::HomeCharaDataType::Local);
  if (size_t(tab) >= cards.size()) return;
  const int32_t id = cards[size_t(tab)];
  if (position < charaIcons.size() && charaIcons[position]) {
    charaIcons[position]->LoadImage(id, RewardType::BattleCard, nullptr);
  }
  for (const auto* buttons : {&tabCharaSelect, &tabCharaCostumeSelect}) {
    // The buttons carry the index of the tab and not the position on the screen, which can differ.
    // This comes before the card lookup, so the buttons of an empty tab work too.
    if (position < buttons->size() && (*buttons)[position]) (*buttons)[position]->clickEventID = tab;
  }
  std::shared_ptr<ICardInfo> card;
  if (!CardManager::instance()->GetCard(id, card)) return;
  if (position < select3DCharaImages.size()) {
    ShowPicture(select3DCharaImages[position], LoadSupportUtility::GetCardCutinImageAssetPath(card->data()->imageid));
  }
  if (position < select3DCharaCpLabels.size()) {
    SetNumber(select3DCharaCpLabels[position], card->GetCP());
  }
}

void RoomFavCharaList::ShowFrame(size_t slot) {
  const auto& pictures = Home().GetSelectHomeCharaCaches(HomeManager::HomeCharaDataType::Local);
  std::shared_ptr<ICardInfo> card;
  const bool isThere = slot < pictures.size() && CardManager::instance()->GetCard(pictures[slot].cardid, card);
  if (slot < emptySelect2DCharaLabel.size()) Show(emptySelect2DCharaLabel[slot], !isThere);
  // Removes the picture of a card that no longer hangs here; the label for an empty frame has been
  // switched on above.
  if (!isThere) return LoadSupportUtility::ShowNothing(select2DCharaImages[slot].Get());
  // The setting of a place outlives a change of cards, so the card itself must have an effect as
  // well.
  const bool isShining = card->illust().isEffect && pictures[slot].is_card_effect_on == 1;
  ShowPicture(select2DCharaImages[slot],
              LoadSupportUtility::GetCardCutinImageAssetPath(card->data()->imageid, isShining));
}

// What the player does

bool RoomFavCharaList::OnEvent(PageEvent& ev) {
  static const PageActions<RoomFavCharaList> actions{{"Tab", &RoomFavCharaList::SelectTab},
                                                     {"[OK]", &RoomFavCharaList::Send}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

bool RoomFavCharaList::SelectTab(PageEvent& ev) {
  // The screen and the tab buttons are separate switchers and must get the same index to stay in
  // step.
  swt_Screen->SetCurrentIndex(ev.id);
  swt_Tab->SetActiveSwitcherIndex(ev.id);
  return false;
}

void RoomFavCharaList::Send() {
  const auto chosen = Chosen(Home());
  // Nothing to save, so no request is made and the event goes out without the FavoritesChanged
  // mark.
  if (IsAsKnown(chosen)) return PostEvent("BackCheck");
  const auto changed = [this](auto) {
    // The favorite index is checked before the event that leads away from the page is posted.
    Home().CheckFavoriteIndex();
    PostEvent("BackCheck", HomeManager::FavoritesChanged);
  };
  SocialsvProtoGen::Send(chosen, {this, changed}, ShowRefusalWithMaintenance());
}
