/*
 * Shows two notices of an arena: a tag for gathered coins and a message with the defending team.
 * The tag prepares its icon and words and leaves the movement to CommonNoticeTag. The message is
 * opened by name with its text inside a page event; CommonMessage handles that event first, and
 * then the team is drawn for one deck or for three, depending on the arena's mode.
 */
#include "pages/arena/ArenaNotices.h"

#include "core/objects/TemplateLinker.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/ArenaManager.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "records/player/Cards.h"
#include "shared/decks/DeckSimpleItem.h"
#include "shared/icons/Icon.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(ArenaNoticeTag, cmp_Icon)
COMPONENT_FIELDS(ArenaDefendResult, go_Team, lnk_Deck, txt_Power, lnk_TrinityDeck)

namespace {

// While one of the three teams is empty, those that attack defend.
std::shared_ptr<proto::UserDeckInfo> Defence(bool isTrinity) {
  // Two steps: which deck is selected for this type, then the deck itself.
  const auto chosen = [](DeckType type) {
    return DeckUtility::GetDeckInfo(type, DeckUtility::GetDeckTypeSelectDeckID(type));
  };
  if (!isTrinity) return chosen(DeckType::ArenaDefence);
  const auto defence = chosen(DeckType::ArenaTrinityDefence);
  // A defence that is missing counts as unready too. The attack deck is returned as it is found,
  // so callers must still expect null.
  const bool isReady = defence && UserDeckInfoEx::IsExistEveryTeam(*defence);
  return isReady ? defence : chosen(DeckType::ArenaTrinityAttack);
}

} // namespace

void ArenaNoticeTag::Play(const std::string& title, int32_t coin, RewardType type, const Done& on_complete) {
  cmp_Icon->SetRewardIcon(cache::RewardSimple{.type = type, .num = coin});
  // The name of the currency is looked up first, then put with the amount into text 10.
  const std::string money = Words("arena", type == RewardType::MoneyArenaTrinity ? 5 : 4);
  CommonNoticeTag::Play(title, Words("arena", 10, money, coin), "", "", 0, on_complete);
}

// The delay is added to what is already there: two calls with 0.5 make the tweens start a full
// second later. An index without a group does nothing.
void ArenaNoticeTag::AddDelay(size_t anim, float seconds) {
  const auto groups = Object().GetAll<TweenGroup>();
  if (anim >= groups.size()) return;
  for (TweenAction& tween : groups[anim]->tweenArray) tween.delay += seconds;
}

void ArenaDefendResult::Open(const std::string& text) {
  const PageEvent::Var ev = PageEvent::Make();
  ev->strings.Add(text);
  PageManager::instance()->mainContext->Change("ArenaDefendResult", ev.obj());
}

engine::Task<> ArenaDefendResult::OnInitialize(PageEvent& ev) {
  // The base must be through with the event before the team widgets are set.
  co_await CommonMessage::OnInitialize(ev);
  const bool isTrinity = ArenaManager::instance()->mode == ArenaType::Trinity;
  const auto defence = Defence(isTrinity);
  // Exactly one of the two layouts is shown, and only that one is filled below.
  Show(go_Team, !isTrinity);
  Show(lnk_TrinityDeck, isTrinity);
  if (!isTrinity) {
    // A missing defence is passed on as null, with a power of 0.
    if (auto* deck = ShowLinked<DeckSimpleItem>(lnk_Deck)) deck->SetDeck(defence.get());
    SetNumber(txt_Power, defence ? UserDeckInfoEx::GetTotal(*defence) : 0);
  } else if (auto* teams = ShowLinked<ArenaTrinityDeckSimpleItem>(lnk_TrinityDeck)) {
    // SetDeck takes a reference here, so a missing defence needs a call of its own.
    defence ? teams->SetDeck(*defence) : teams->EmptyDeck();
  }
}
