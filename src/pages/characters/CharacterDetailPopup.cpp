/*
 * Draws one card above another page and passes on what the player asks for there. Open settles
 * whether the popup starts from the card it was handed or from the one the page history remembers,
 * and ShowCard then draws it all from card(). with_ keeps the options of the opening and decides
 * between the full and the status-only layout, while statusType_ and isMaxStatus() keep what the
 * player has switched since. OnEvent puts the data for the next page into the event before the
 * base class gets it. A confirmed exchange comes back through OnReturn, which starts the direction
 * for the new card.
 */
#include "pages/characters/CharacterDetailPopup.h"

#include <algorithm>

#include "cards/CardManager.h"
#include "cards/CardUtility.h"
#include "cards/growth/GrowLimitBreakCardStatus.h"
#include "cards/growth/Growth.h"
#include "cards/lists/CardList.h"
#include "cards/lists/CardListSettings.h"
#include "data/tables/TextTables.h"
#include "game/characters/CardDetail.h"
#include "game/gacha/NewCard.h"
#include "game/room/CharaProfile.h"
#include "game/room/DispatchOrder.h"
#include "pages/characters/GrowthWidgets.h"
#include "shared/cards/GrowthMessages.h"
#include "shared/icons/Icon.h"
#include "shared/icons/ItemIcon.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(CharacterDetailPopup, values, runes, cmp_SkillInfo, cmp_MaxStatusMessageInfo, go_StatusOnlyUIGroup,
                 cmp_StatusOnlySkillInfo, cmp_StatusOnlyUIMaxStatusMessageInfo, go_Status, go_SkillAndTag,
                 swt_Pagenations, go_StatusInfoArrow, go_StatusInfoPage, go_MaxTween, go_PlofileButton,
                 go_DisplayChangeButton, go_ItemCostNom, go_Price, btn_LimitBreak, itemIcon, txt_UseItemNum,
                 txt_UseItemBeforeNum, txt_UseItemAfterNum, afterItemNumColor, btn_GetButton, txt_GetButton,
                 go_DisableGetButton, charaGetEffectName)

// Its life

CardPage::Opening CharacterDetailPopup::Open(PageEvent& ev) {
  PageHistoryDataManager& histories = *PageHistoryDataManager::instance();
  with_ = ev.Take<CardPopup>();
  auto* history = histories.Last<History>();
  const bool isLeft = histories.LeftAbove(pageBelow()) && history->selectCharaID == with_.cardId;
  // Coming back with the same card above the same page counts as a return unless the caller opts
  // out with isNotUsePageHistoryData. The flag for a game result counts as one even then.
  const bool isReturn = histories.newest().isSendInGameResult || (isLeft && !with_.isNotUsePageHistoryData);
  if (!history || !isReturn)
    return {.cardId = with_.cardId, .settings = with_.settings, .isMaxStatus = with_.isMaxStatus};
  history->isSendInGameResult = false;
  histories.AddPageHistoryData(hierarchyData->name);
  // On a return the options that came with the event give way to the defaults, so FindCard and
  // ShowLayout no longer go by them; card, settings and maximum view come from the history.
  with_ = {};
  return {.cardId = history->selectCharaID,
          .settings = history->settings,
          .isMaxStatus = history->isMaxStatus,
          .history = history,
          .isItemOpen = histories.isFromLookup()};
}

// A lent card isn't the player's own one of that kind.
std::shared_ptr<ICardInfo> CharacterDetailPopup::FindCard(const Opening& with) const {
  int32_t index;
  // The lent card is looked up in the list the popup was opened with. index starts without a value
  // and may be read only after GetCardIndex has answered true; without a hit the base class
  // searches.
  if (with_.isRental && with.settings && with.settings->cards &&
      with.settings->cards->GetCardIndex(with.cardId, index)) {
    return with.settings->cards->cards()[index];
  }
  return CardPage::FindCard(with);
}

engine::Task<> CharacterDetailPopup::OnReturn(PageEvent& ev) {
  // The direction is started and not awaited: it waits for the page to be quiet, and the return
  // has to go on meanwhile.
  if (ev.page == "CharactetExchangeConfirm" && ev.id == 1) StartTask(DoCharaGetDirection());
  if (card() && !CelebrateLimitBreak(ev)) ShowCard();
  return CardPage::OnReturn(ev);
}

engine::Task<> CharacterDetailPopup::OnFinalize(PageEvent& ev) {
  co_await CardPage::OnFinalize(ev);
  // The entry goes last, so the base class still finds it while it finishes.
  PageHistoryDataManager::instance()->RemovePageHistoryData(hierarchyData->name);
}

// What is seen

void CharacterDetailPopup::ShowCard() {
  ShowHead();
  ShowPictures();
  runes.Show(*card());
  ShowLayout();
  ShowExchange();
  ShowStatus();
}

void CharacterDetailPopup::ShowLayout() {
  const bool isStatusOnly = with_.isDrawStatusOnly || with_.isRental;
  Show(go_ItemCostNom, !isStatusOnly);
  Show(go_PlofileButton, !isStatusOnly);
  Show(go_DisplayChangeButton, !isStatusOnly && card()->isHave());
  Show(go_StatusInfoArrow, !isStatusOnly);
  Show(go_StatusInfoPage, !isStatusOnly);
  Show(go_StatusOnlyUIGroup, isStatusOnly);
  // The status-only layout hides the arrows that turn the sheet, so it is put on Status. Otherwise
  // the sheet chosen last survives each redraw.
  ShowSheet(isStatusOnly ? StatusType::Status : statusType_);
}

void CharacterDetailPopup::ShowSheet(StatusType sheet) {
  statusType_ = sheet;
  Show(go_Status, sheet == StatusType::Status);
  Show(go_SkillAndTag, sheet == StatusType::Skill);
  // The index is the enum's number, Status 0 and Skill 1, so the switcher's order has to follow
  // StatusType.
  swt_Pagenations->SetActiveSwitcherIndex(static_cast<int>(sheet));
}

void CharacterDetailPopup::ShowStatus() {
  // This has to be the same condition as in ShowLayout, or the values would go into the group that
  // is hidden.
  const bool isStatusOnly = with_.isDrawStatusOnly || with_.isRental;
  const SkillInfo& skills = isStatusOnly ? cmp_StatusOnlySkillInfo : cmp_SkillInfo;
  const MaxStatusMessageInfo& message = isStatusOnly ? cmp_StatusOnlyUIMaxStatusMessageInfo : cmp_MaxStatusMessageInfo;
  ShowStars();
  values.Show(*card(), isMaxStatus());
  Show(message.go_MaxStatusMessage, isMaxStatus());
  const auto max = card()->GetMaxStatus();
  SetText(message.txt_MaxStatusMessage,
          Words("character_max_status", isStatusOnly ? 2 : 1, max->level(), max->powerLv()));
  skills.Show(*card());
  if (!skills.cmp_SkillTagDetail) return;
  skills.cmp_SkillTagDetail->SetupSkillTag(*card(), isMaxStatus());
  skills.cmp_SkillTagDetail->SetupEquipButton(*card());
}

void CharacterDetailPopup::SwitchMaxStatus() {
  SetMaxStatus(!isMaxStatus());
  ShowStatus();
  // isMaxStatus() already gives the new state here, so the former tween is the opposite one:
  // switching on looks for "OFF". It is finished at once, lest both tweens work on the object
  // together.
  TweenGroup* former = TweenGroup::Find(go_MaxTween.Get(), isMaxStatus() ? "OFF" : "ON_MAX");
  if (former && former->isPlaying()) former->FinishImmediate();
  PlayTweenGroup(go_MaxTween.Get(), isMaxStatus() ? "ON_MAX" : "OFF", false);
}

// Getting the card

int32_t CharacterDetailPopup::ItemsMissing() const {
  // Without an edit status nothing counts as owned and the whole need is missing. The result falls
  // below zero when there are items to spare: a need of 50 with 60 at hand gives -10.
  const auto growth = card()->grow().limitBreak.CreateEditStatus();
  const int32_t have = growth ? growth->rewardCondition().HaveRewardNum() : 0;
  return CardUtility::ExchangeNeedMaterialNum(card()->data()->rarity) - have;
}

void CharacterDetailPopup::ShowExchange() {
  const int32_t need = CardUtility::ExchangeNeedMaterialNum(card()->data()->rarity), missing = ItemsMissing();
  Show(go_Price, !card()->isHave());
  Show(btn_LimitBreak, card()->isHave());
  SetNumber(txt_UseItemNum, need);
  // need - missing is what the player has, and -missing is what would be left. With a need of 50
  // and 30 at hand, 20 are missing and the three numbers read 50, 30 and -20, the last in the
  // colour for too few.
  SetNumber(txt_UseItemBeforeNum, need - missing);
  SetNumber(txt_UseItemAfterNum, -missing);
  SetColor(txt_UseItemAfterNum, afterItemNumColor, missing > 0);
  SetText(txt_GetButton, Words("character_get_status", card()->isHave() ? 1 : 2));
  Show(go_DisableGetButton, missing > 0 || card()->isHave());
  // Too few items only bring up go_DisableGetButton. The button still takes the tap, so that
  // OnEvent can tell the player what is short; only owning the card turns it off.
  btn_GetButton->SetInteractable(!card()->isHave());

  if (!itemIcon) return;
  ShowLimitBreakItem(*itemIcon, *card());
  itemIcon->icon().HideStars(); // it is too small for them
}

engine::Task<> CharacterDetailPopup::DoCharaGetDirection() {
  co_await engine::Until([this] { return isQuiet(); });
  {
    // The hold ends with this block, so the page is no longer kept busy by it when the automatic
    // events are played.
    const engine::Hold busy = HoldBusy();
    co_await CharacterLevelupMessage::DoPlayEffect(charaGetEffectName, -1);
  }
  PageManager::instance()->mainContext->PlayAutoEvents({{.eventName = "[BACK]"}, {.eventName = "ToCharaGetDirection"}},
                                                       {}, true);
}

// What the player does

bool CharacterDetailPopup::OnEvent(PageEvent& ev) {
  const bool isClosing = ev.name == "[BACK]" || ev.name == "[CLOSE]" || ev.name == "BLOCKER";
  // This stands before the check for a card, so the dispatch order goes back to the page below
  // even if no card was found.
  if (isClosing && with_.dispatch) ev.Give(*with_.dispatch);
  if (!card()) return CardPage::OnEvent(ev);
  if (ev.name == "LeftStatus" || ev.name == "RightStatus") {
    // There are just two sheets, so left and right both lead to the other one.
    ShowSheet(statusType_ == StatusType::Status ? StatusType::Skill : StatusType::Status);
  } else if (ev.name == "MaxStatus") {
    SwitchMaxStatus();
    return true;
  } else if (ev.name == "ToCharacterExchangeConfirm") {
    // Answering true here ends the event, so the confirmation isn't opened while items are short.
    if (ItemsMissing() > 0) {
      ShowBelt("character_shortage_limitbreak", 1);
      return true;
    }
    ev.Give(CardView{card()});
  } else if (ev.name == "ToBreakLimit") {
    if (RefusesLimitBreak()) return true;
    ev.Give(Growth{.card = card()});
  } else if (ev.name == "ToBreakLimitDetail" || ev.name == "ToBreakLimitDirection") {
    ev.Give(CardView{card()});
  } else if (ev.name == "ToCharaProfile") {
    AddProfile(ev);
  } else if (ev.name == "ToSkillDetail") {
    CardSkillSlots::WriteDetail(ev, card(), isMaxStatus());
  } else if (ev.name == "ToSkillTagDetail") {
    ev.Give(CardView{.card = card(), .isMaxStatus = isMaxStatus()});
  } else if (ev.name == "TestChangeSkillTagInfo" && cmp_SkillInfo.cmp_SkillTagDetail) {
    // Only the full layout's tag detail toggles; the status-only copy stays as it is.
    cmp_SkillInfo.cmp_SkillTagDetail->Toggle(*card(), isMaxStatus());
  } else if (ev.name == "ToCharaGetDirection") {
    ev.Give(NewCard{card()->cardId()});
  }
  return CardPage::OnEvent(ev);
}

// Who lacks the card may have another one of the same character.
void CharacterDetailPopup::AddProfile(PageEvent& ev) const {
  const int32_t character = card()->data()->charaid;
  CardArray own;
  const bool hasOther =
      !card()->isHave() && CardManager::instance()->GetHaveAllCharacterCardArray(character, own, false, true);
  // An owned card of the character stands in for the missing one, and isHave is then taken from
  // that card. With none owned, the profile gets this card and isHave is false.
  const std::shared_ptr<ICardInfo>& shown = hasOther && !own.empty() ? own.front() : card();
  ev.Give(CharaProfile{.card = shown, .charaId = character, .isHave = shown->isHave()});
  PageManager::mainHistory().Forget(hierarchyData->name);
}
