/*
 * Fills the screens around a finished or running dispatch: the growth of the cards that took part,
 * the rewards in rows, a short effect and a view of who is away. A deck panel is put into one of
 * four modes, and the modes that show cards pass the earlier levels on to each card item. The
 * result page lays its rewards out by cloning one template row. The effect page posts its own
 * "[BACK]" when its tween ends, and its event handler then adds a string telling which kind of
 * receiving follows.
 */
#include "pages/room/RoomDispatchResult.h"

#include <algorithm>

#include "cards/CardManager.h"
#include "core/collections/ItemAt.h"
#include "data/player/PlayerFinders.h"
#include "engine/ui/graphics/Text.h"
#include "records/player/Cards.h"
#include "shared/icons/CharaIcon.h"
#include "shared/icons/Icon.h"
#include "ui/Widgets.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(RoomDispatchRewardCharaItem, go_None)
COMPONENT_FIELDS(RoomDispatchResultDeckInfo, go_CardList, cmp_Iocns, go_Dispatch, go_NoOrder, txt_Exp, txt_RankExp,
                 go_Title, go_Exp, go_RankExp, go_None, go_Goup)
COMPONENT_FIELDS(RoomDispatchResultItemList, itemIcons)
COMPONENT_FIELDS(RoomDispatchResult, cmp_DeckInfo, txt_Money, cmp_Reward, t_Content)
COMPONENT_FIELDS(RoomDispatchResultEffect, twn_StartTween, twn_Complete)
COMPONENT_FIELDS(RoomDispatchInfo, cmp_CharaIcons)

void RoomDispatchRewardCharaItem::Setup(const CardLevelInfo& before) {
  std::shared_ptr<AssistCardInfo> card;
  // A card counts only if it is both found and owned; otherwise id 0 is passed on, and without a
  // shown card the method stops before any growth is played.
  const bool isHave = CardManager::instance()->GetCard(before.cardId, card) && card->isHave();
  const auto shown = ShowCard(isHave ? card->uniqueId() : 0, CardType::AssistChara);
  Show(go_CP, shown != nullptr);
  Hide(go_None);
  if (!shown) return;
  PlayExp(*shown, before.exp);
  // Rank experience belongs to the character and not to the card, so it needs a lookup of its own
  // and is skipped if that finds nobody.
  if (const auto chara = UserCharaInfoEx::GetCharaInfo(shown->data()->charaid)) PlayCP(*chara, before.charaRankExp);
}

void RoomDispatchResultDeckInfo::ShowOnly(const std::vector<engine::Ref<engine::SceneObject>>& shown) {
  // Every part in this list is switched on or off on each call, so a mode needs no clean-up of the
  // mode before it.
  for (const auto& one : {go_CardList, go_Dispatch, go_NoOrder, go_Title, go_Exp, go_RankExp, go_None}) {
    Show(one, std::ranges::count(shown, one) > 0);
  }
}

void RoomDispatchResultDeckInfo::ShowCards(const std::vector<CardLevelInfo>& levels) {
  for (size_t i = 0; i < cmp_Iocns.size(); i++) {
    // Icons beyond the end of levels get a default entry, so nobody from an earlier call stays
    // visible in them.
    if (cmp_Iocns[i]) cmp_Iocns[i]->Setup(i < levels.size() ? levels[i] : CardLevelInfo());
  }
}

void RoomDispatchResultDeckInfo::CompleteSet(const std::vector<CardLevelInfo>& levels) {
  ShowOnly({go_CardList, go_Title, go_Exp, go_RankExp});
  ShowCards(levels);
}

void RoomDispatchResultDeckInfo::DispatchSet(const std::vector<CardLevelInfo>& levels) {
  ShowOnly({go_Dispatch, go_CardList, go_Title});
  ShowCards(levels);
}

void RoomDispatchResultDeckInfo::NoOrderSet() {
  ShowOnly({go_Title, go_NoOrder});
}

void RoomDispatchResultDeckInfo::NoneSet() {
  ShowOnly({go_None});
}

void RoomDispatchResultDeckInfo::SetExp(int32_t value) {
  SetNumber(txt_Exp, value);
}

void RoomDispatchResultDeckInfo::SetRankExp(int32_t value) {
  SetNumber(txt_RankExp, value);
}

void RoomDispatchResultItemList::UpdateUI(const std::vector<cache::RewardSimple>& rewards, size_t first) {
  for (size_t i = 0; i < itemIcons.size(); i++) {
    // With 7 rewards, 3 icons and first = 6, icon 0 shows reward 6 and the other two are hidden.
    const bool isThere = first + i < rewards.size();
    Show(itemIcons[i], isThere);
    if (isThere && itemIcons[i]) itemIcons[i]->SetRewardIcon(rewards[first + i]);
  }
}

cache::RewardSimple RoomDispatchResult::GetItem(int32_t index) const {
  return ItemAt(rewardSimples, index);
}

// One row for as many rewards as it has icons.
void RoomDispatchResult::UpdateList() {
  // The icon count is the step of the loop below; a step of 0 would never reach the end.
  if (cmp_Reward->itemIcons.empty()) return;
  for (size_t i = 0; i < t_Content->ChildCount(); i++) engine::Destroy(&t_Content->Child(i));
  for (size_t first = 0; first < rewardSimples.size(); first += cmp_Reward->itemIcons.size()) {
    engine::SceneObject& row = engine::SceneObject::Clone(cmp_Reward->Object(), t_Content.Get());
    row.SetActive(true);
    row.Get<RoomDispatchResultItemList>()->UpdateUI(rewardSimples, first);
  }
}

bool RoomDispatchResult::OnEvent(PageEvent& ev) {
  const bool isClosing = ev.name == "BLOCKER" || ev.name == "[BACK]";
  // The chosen slots are added before the base class handles the event that closes the page.
  if (isClosing) ev.Give(selectIndex);
  return Page::OnEvent(ev);
}

engine::Task<> RoomDispatchResultEffect::OnInitialize(PageEvent& ev) {
  // Without objects nothing plays: isPlaying_ stays false, so OnFrame posts nothing, and eventID_
  // stays -1.
  if (ev.objects.Count() > 0) {
    eventID_ = ev.id;
    for (const auto& motion : {twn_StartTween, twn_Complete}) motion->PlayTweens();
    isPlaying_ = true;
  }
  return {};
}

void RoomDispatchResultEffect::OnFrame() {
  if (!isPlaying_ || twn_Complete->isUnderWay()) return;
  // Cleared before posting, so that "[BACK]" is posted once and not on every later frame.
  isPlaying_ = false;
  PostEvent("[BACK]");
}

bool RoomDispatchResultEffect::OnEvent(PageEvent& ev) {
  if (ev.name == "[BACK]" && eventID_ == 0) ev.strings.Add("ReceiveReward");
  if (ev.name == "[BACK]" && eventID_ == 1) ev.strings.Add("MultiReceiveReward");
  return Page::OnEvent(ev);
}

void RoomDispatchResultEffect::FinishImmediateEffect() {
  // OnFrame does the closing, as soon as this tween reports that it is no longer under way.
  twn_Complete->FinishImmediate();
}

engine::Task<> RoomDispatchInfo::OnInitialize(PageEvent& ev) {
  if (!ev.Has<DispatchOrderInfo>()) return {};
  const auto cards = ev.Take<DispatchOrderInfo>().cardInfos;
  for (size_t i = 0; i < cmp_CharaIcons.size(); i++) {
    if (!cmp_CharaIcons[i]) continue;
    // Icons without a card are loaded with id 0 and limit break 0 instead of being skipped.
    const auto card = i < cards.size() ? cards[i] : nullptr;
    cmp_CharaIcons[i]->LoadImage(card ? card->cardId() : 0, RewardType::AssistCard,
                                 card ? card->status()->limitBreak() : 0, {});
  }
  return {};
}
