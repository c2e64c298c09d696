/*
 * Draws one member of a deck, either as cards, runes and strength or, in the status view, as a
 * table of values and skills. SetMember fills in the ordinary view first and calls ShowStatus
 * last, because that hides icons, set effects and locks which the earlier steps may just have
 * shown. The kept HP and SP and the used and dead marks are not part of SetMember and have to be
 * set by their own calls. SetButtonEventId numbers the touches, so that a receiver can work out
 * deck, line and member from one number.
 */
#include "pages/decks/DeckMember.h"

#include "cards/info/CardInfos.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/items/RuneManager.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/decks/DeckMemberAssistIcon.h"
#include "pages/decks/DeckMemberStatusParam.h"
#include "pages/decks/DeckViewParam.h"
#include "records/player/Items.h"
#include "settings/FeatureSettings.h"
#include "shared/icons/DeckBonusIconEffect.h"
#include "shared/icons/Icon.h"
#include "shared/icons/RuneIcon.h"
#include "shared/icons/RuneIconSetEffect.h"
#include "shared/icons/SkillIcon.h"
#include "shared/icons/SmallIconParts.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/ImageEx.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(DeckMember, img_ElementBackImage, cmp_NormalSkillIcon, cmp_AssistIcons, cmp_RuneIcons,
                 cmp_RuneSetEffects, bonusIconEffect, go_AssistLockIcon, go_RuneLockIcon, go_ViewParam, go_StrengthNum,
                 txt_StrengthNum, go_MemberStatusTop, txt_StatusStrengthNum, cmp_Status, cmp_StatusSkills,
                 btn_StatusSkills, go_Keep, img_HpBar, img_Sp, txt_SpNum, go_Used, go_Dead, btn_Battle)

namespace {

constexpr int32_t memberCount = 4, runeCount = 5;

void LoadNormalSkill(SkillIcon& icon, const BattleCardInfo* card) {
  icon.LoadImage(card ? card->cardData().attackSkillid : 0, card, SkillDetailCategory::BattleNormal, false);
}

} // namespace

// The assist place is open only when it is both unlocked and shown; unlocked alone still gives a
// lock, which OpenAssistSlot can then open. Runes likewise need the content to be unlocked and the
// stored lock effect flag to be off.
DeckMember::Locks DeckMember::Locks::Now() {
  const auto [isUnlocked, isShown] = TutorialManager::GetUnlockUserExpansionFlag(UserExpansionType::DeckAssistAdd);
  return {
      .isAssist = !isUnlocked || !isShown,
      .isRunes = TutorialManager::IsContentLock(TutorialType::ItemRune) || PlayerPrefsWrapper::GetIsRuneLockEffect()};
}

void DeckMember::SetMember(const DeckMemberCards& cards, const Locks& locks, bool isStatusShown) {
  SetCardData(cards.battle);
  ShowObject(img_ElementBackImage.Get(), cards.battle != nullptr);
  if (cards.battle) LoadSupportUtility::LoadElementDeckBackImage(*img_ElementBackImage, cards.battle->data()->element);
  LoadNormalSkill(*cmp_NormalSkillIcon, cards.battle.get());
  for (size_t i = 0; i < std::min(cmp_AssistIcons.size(), cards.assists.size()); i++) {
    const auto& assist = cards.assists[i];
    // IsMatch takes a reference, so it may be asked only when there is an assist card.
    cmp_AssistIcons[i]->SetCardData(assist.get(), assist && cards.IsMatch(*assist));
  }
  if (bonusIconEffect) bonusIconEffect->SetCard(cards.battle.get());
  go_ViewParam->SetCard(cards.battle.get(), cards.runes);
  const std::string strength = cards.battle ? std::to_string(cards.Power()) : "-";
  SetText(txt_StrengthNum, strength);
  SetText(txt_StatusStrengthNum, strength);
  ShowRunes(cards);
  FadingLock::Show(go_AssistLockIcon, locks.isAssist);
  FadingLock::Show(go_RuneLockIcon, locks.isRunes);

  // A place without a battle card keeps the ordinary view even when the status is asked for, since
  // ShowStatus has nothing to draw there.
  const bool isStatus = isStatusShown && cards.battle;
  ShowObject(go_MemberStatusTop, isStatus);
  ShowObject(go_StrengthNum, !isStatus);
  for (const auto& icon : cmp_AssistIcons) ShowObject(icon.Get(), !isStatus);
  btn_Battle->SetEnabled(!isStatus);
  if (isStatus) ShowStatus(cards);
}

// Their cards and runes make room for it.
void DeckMember::ShowStatus(const DeckMemberCards& cards) {
  for (const auto& line : cmp_Status) line->InitStatusDetail(cards);
  // Skill icon 0 is the normal skill, so the others are shifted by one: icons 1 and 2 take the
  // assist cards and icon 3 the battle card. There may be no more than four icons, or the index
  // runs past this array.
  const ICardInfo* others[] = {cards.assists[0].get(), cards.assists[1].get(), cards.battle.get()};
  for (size_t i = 0; i < cmp_StatusSkills.size(); i++) {
    SkillIcon& icon = *cmp_StatusSkills[i];
    i == 0 ? LoadNormalSkill(icon, cards.battle.get()) : icon.LoadFirstSkill(others[i - 1]);
  }
  for (const auto& icon : {cmp_SkillIcon, cmp_NormalSkillIcon}) Hide(icon);
  for (const auto& icon : cmp_RuneIcons) Hide(icon);
  for (const auto& effect : cmp_RuneSetEffects) effect->SetActive(false);
  for (const auto& lock : {go_AssistLockIcon, go_RuneLockIcon}) Hide(lock);
}

void DeckMember::ShowRunes(const DeckMemberCards& cards) {
  const RuneManager& manager = *RuneManager::instance();
  const auto sets = manager.GetActiveSetRunes(cards.runes);
  const int32_t open = cards.battle ? cards.battle->GetTotalRuneSlotNum() : 0;
  // Places are the icons drawn, open those in use: with 5 places and 2 open, icons 0 and 1 look
  // ordinary and 2 to 4 not open. Without a battle card all of them are hidden.
  const size_t places = !cards.battle ? 0 : cards.battle->HasOpenRuneSlotInfo() ? 5 : 3;
  for (size_t i = 0; i < cmp_RuneIcons.size(); i++) {
    RuneIcon& icon = *cmp_RuneIcons[i];
    const bool isPlace = i < places;
    ShowObject(&icon, isPlace);
    // Null for a hidden place and for one past the end of the runes, which may be fewer than the
    // icons. The place then shows its shape alone.
    const auto rune = isPlace && i < cards.runes.size() ? manager.GetRune(cards.runes[i]) : nullptr;
    if (isPlace) {
      const auto shapes = BattleCardContainerEx::GetRuneShapeTypes(cards.battle->cardData());
      icon.SetRuneData(rune ? rune->uniqid() : 0);
      icon.SetShapeType(
          shapes[i], int32_t(i) < open ? RuneIcon::ShapeTypeViewCase::Default : RuneIcon::ShapeTypeViewCase::NotOpen);
      icon.ShowRuneTypeOnly(!rune);
      icon.ShowRarity(false);
      icon.SetLockIcon(false);
    }
    // There may be fewer set effects than rune icons; the icons past them are finished here.
    if (i >= cmp_RuneSetEffects.size()) continue;
    const bool isInSet =
        rune && std::ranges::count(sets, rune->runeItem->setName, &RuneEffects::ActiveSet::setName) > 0;
    // Without a battle card isInSet is false, and the effects are switched off only if this
    // feature is on; otherwise they keep their state.
    if (cards.battle || FeatureEx::IsFix(Feature::Type::DeckMemberResetRuneSetEffect)) {
      cmp_RuneSetEffects[i]->SetActive(isInSet);
    }
    if (isInSet) cmp_RuneSetEffects[i]->SetColor(rune->runeItem->color);
  }
}

void DeckMember::SetKeep(const Keep* keep) {
  ShowObject(go_Keep, keep != nullptr);
  if (!keep) return;
  // 300 of 1200 HP fill a quarter of the bar. A maxHp of 0 shows a full bar and avoids the
  // division.
  img_HpBar->SetFillAmount(keep->maxHp > 0 ? float(keep->hp) / float(keep->maxHp) : 1);
  // An sp of 2500 lights two icons, as the division drops the rest, and puts 250 into the text.
  const int32_t skills = keep->sp / 1000;
  for (size_t i = 0; i < img_Sp.size(); i++) {
    constexpr float unlit = 0.35f;
    img_Sp[i]->SetColor(engine::Color::White * (int32_t(i) < skills ? 1 : unlit));
  }
  SetText(txt_SpNum, Words("deck_build", 27, keep->sp / 10));
}

void DeckMember::SetButtonEventId(int32_t deck_index, int32_t member_index) {
  const auto setPlace = [&](const engine::Ref<LongDownableButton>& button, int32_t line) {
    if (button) {
      button->clickEventID = button->longDownEventID = deck_index * 3 * memberCount + line * memberCount + member_index;
    }
  };
  setPlace(btn_Battle, 0);
  for (size_t i = 0; i < cmp_AssistIcons.size(); i++) setPlace(cmp_AssistIcons[i]->btn_Card, int32_t(i) + 1);
  for (size_t i = 0; i < btn_StatusSkills.size(); i++) {
    // Four numbers per member, without the deck: skill 2 of member 2 is 10.
    btn_StatusSkills[i]->clickEventID = member_index * 4 + int32_t(i);
  }
  for (size_t i = 0; i < cmp_RuneIcons.size(); i++) {
    const auto* part = cmp_RuneIcons[i]->icon().longDownButton.Get();
    if (!part || !part->button()) continue;
    // Runes count by five, so rune 2 of member 3 is 17. That number could also be a card's, which
    // is why the event gets a name of its own.
    part->button()->clickEventName = "Rune";
    part->button()->clickEventID = member_index * runeCount + int32_t(i);
  }
}

void DeckMember::PlayBonusEffect() {
  if (bonusIconEffect) bonusIconEffect->PlayFade();
  for (const auto& assist : cmp_AssistIcons) assist->PlayBonusEffect();
}
