/*
 * Fills the two bonus labels of a card and lets them take turns when both apply. SetCard works out
 * both bonuses and hands them to the setters, which write the words and go on to Show. Show
 * records what is there, picks the label in front and restarts the wait; PlayFade later swaps the
 * two, and Fade plays the motions for either case.
 */
#include "shared/icons/DeckBonusIconEffect.h"

#include "cards/info/CardInfos.h"
#include "data/tables/TextTables.h"
#include "engine/device/Clock.h"
#include "engine/text/Format.h"
#include "engine/ui/graphics/Text.h"
#include "game/events/CharacterBonusManager.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "settings/OutGameSettings.h"
#include "ui/Widgets.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(DeckBonusIconEffect, go_CharaBonusLabel, txt_CharaBonusLabel, go_CharaPlaceBonusLabel,
                 txt_CharaPlaceBonusLabel, isInDeck)

namespace {

// Outside a deck the fraction is kept: 155 per mille becomes 15.5. In a deck, integer division
// cuts it, so 155 gives 15, and anything below 1 takes words without a number.
std::string BonusText(int32_t perMille, bool isInDeck) {
  if (!isInDeck) return engine::Format("{0}%", static_cast<float>(perMille) / 1000 * 100);
  return perMille < 1 ? Words("character_bonus", 1) : Words("character_bonus", 2, perMille * 100 / 1000);
}

} // namespace

void DeckBonusIconEffect::SetCard(const ICardInfo* card) {
  const int32_t bonus = CharacterBonusManager::isValid() ? CharacterBonusManager::instance()->GetCardBonus(card) : 0;
  // In limited PvP only the number is withheld; the label itself still appears for any bonus other
  // than 0.
  SetCharacterBonus(bonus, !CharacterBonusManager::IsLimitedPvp());
  const auto [place, text] = RecaptureBattleManager::instance()->GetPlaceBonus();
  const auto* battle = dynamic_cast<const BattleCardInfo*>(card);
  const auto* assist = dynamic_cast<const AssistCardInfo*>(card);
  // Both casts give null for a null card, which therefore counts as no favorite and hides the
  // place label.
  const bool isFavorite = (battle && battle->IsFavoritePlace(place)) || (assist && assist->IsFavoritePlace(place));
  SetPlaceBonus(isFavorite ? text : "");
}

void DeckBonusIconEffect::SetCharacterBonus(int32_t bonus, bool is_view_param) {
  ::Show(txt_CharaBonusLabel, is_view_param);
  if (is_view_param) SetText(txt_CharaBonusLabel, BonusText(bonus, isInDeck));
  Show(BonusType::Chara, bonus != 0);
}

void DeckBonusIconEffect::SetPlaceBonus(const std::string& effectValue) {
  SetText(txt_CharaPlaceBonusLabel, effectValue);
  Show(BonusType::Place, !effectValue.empty());
}

void DeckBonusIconEffect::Show(BonusType type, bool isShown) {
  ::Show(LabelOf(type), isShown);
  isShown_[size_t(type)] = isShown;
  // The character label goes first whenever it is shown, so a label that is alone is always the
  // one faded in.
  inFront_ = isShown_[0] ? BonusType::Chara : BonusType::Place;
  turnTime_ = engine::Clock::Current().RealTime();
  Fade(true);
}

void DeckBonusIconEffect::PlayFade() {
  if (!isShown_[0] || !isShown_[1]) return;
  const double now = engine::Clock::Current().RealTime();
  // Real time is compared, so the pace of the turns does not depend on how many frames are drawn.
  if (now - turnTime_ < OutGameSettings::Current().uiSettings.deckBonusChangeIntervalTime) return;
  turnTime_ = now;
  inFront_ = inFront_ == BonusType::Chara ? BonusType::Place : BonusType::Chara;
  Fade(false);
}

void DeckBonusIconEffect::Fade(bool isImmediate) {
  for (const BonusType type : {BonusType::Chara, BonusType::Place}) {
    if (!isShown_[size_t(type)]) continue;
    const bool isIn = type == inFront_;
    const engine::SceneObject* label = LabelOf(type).Get();
    // The opposite motion may still be running from the last turn and would pull at the same
    // label, so it stops first.
    if (TweenGroup* other = TweenGroup::Find(label, isIn ? "Fade_out" : "Fade_in")) other->StopTweens();
    TweenGroup* group = TweenGroup::Find(label, isIn ? "Fade_in" : "Fade_out");
    if (!group) continue;
    group->ResetTweens();
    group->PlayTweens();
    if (isImmediate) group->FinishImmediate();
  }
}
