/*
 * Keeps the row of icons in the order in which the cards will act and animates its changes. A
 * request just marks the lineup as outdated; a single task then sorts the cards on the field,
 * compares them with lineup_, stores the new order and moves the icons, and goes round again if
 * another request came meanwhile. Positions and alpha follow from a card's index in lineup_. The
 * head is shown by cmp_ActiveCharacter instead of its small icon.
 */
#include "battle/screen/InGameTimeline.h"

#include <algorithm>
#include <numeric>

#include "battle/screen/InGameTimelineIcon.h"
#include "battle/state/InGameCardEx.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameLogic.h"
#include "battle/state/InGameManager.h"
#include "engine/math/StableSort.h"
#include "engine/ui/RectTransform.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(InGameTimeline, cmp_ActiveCharacter, iconOffsetX, iconIntervalX, iconOffsetXOpponent,
                 iconOffsetYFriend, iconOffsetYOpponent, alphaIconNum, go_Warning)

void InGameTimeline::Initialize(InGameManager& battle) {
  manager_ = &battle;
  for (const auto& icon : std::exchange(icons_, {})) {
    if (icon) engine::Destroy(&icon->Object());
  }
  // A move that is still waiting holds pointers to cards of the old lineup, so it is stopped
  // first. With lineup_ empty, the next Compare reports its cards as Enter.
  playing_.Stop();
  lineup_.clear();
  isOutdated_ = false;
  cmp_ActiveCharacter->Initialize(battle);
  SetVisible(true);
  Hide(go_Warning);
}

void InGameTimeline::RegisterIcon(InGameTimelineIcon& icon) {
  icons_.push_back(&icon);
  icon.SetVisible(true);
}

void InGameTimeline::RemoveIcon(InGameTimelineIcon& icon) {
  if (std::erase(icons_, engine::Ref<InGameTimelineIcon>(&icon)) > 0) icon.SetVisible(false);
}

void InGameTimeline::SetVisible(bool isVisible) {
  Object().SetActive(isVisible);
  Show(cmp_ActiveCharacter, isVisible);
}

void InGameTimeline::UpdateActiveCardIconIf(InGameCard& card) {
  if (cmp_ActiveCharacter->card() == &card) cmp_ActiveCharacter->Setup(card);
}

void InGameTimeline::UpdateLimitAction() {
  for (const auto& icon : icons_) {
    if (icon) icon->UpdateLimitAction();
  }
  cmp_ActiveCharacter->UpdateLimitAction();
}

// The order

InGameTimeline::Lineup InGameTimeline::NextLineup() const {
  Lineup next;
  for (InGameCard* card : manager_->entities->cards) {
    if (card->isArrived() && !card->isDead()) next.push_back(card);
  }
  // Stable, so cards that compare as equal keep the order they have in entities.
  engine::StableSort(next,
                     [](const InGameCard* a, const InGameCard* b) { return InGameLogic::CompareByTimeline(*a, *b); });
  return next;
}

InGameTimeline::Changes InGameTimeline::Compare(const Lineup& before, const Lineup& next) {
  Changes changes;
  for (size_t i = 0; i < before.size(); i++) {
    const size_t now = size_t(std::ranges::find(next, before[i]) - next.begin());
    // Remove is tested first: a missing card gets next.size() as its place, which could pass for
    // Back. From A, B, C to B, C, D: A is gone, B and C move up by one and are Forward, D follows
    // as Enter.
    changes.emplace_back(before[i], now == next.size() ? LineupState::Remove
                                    : now > i          ? LineupState::Back
                                    : now < i          ? LineupState::Forward
                                                       : LineupState::None);
  }
  for (InGameCard* card : next) {
    if (std::ranges::count(before, card) == 0) changes.emplace_back(card, LineupState::Enter);
  }
  return changes;
}

// Places

engine::Vector2 InGameTimeline::PlaceOf(size_t place) const {
  const auto width = [&](size_t at) {
    InGameTimelineIcon* icon = lineup_[at]->timelineIcon.Get();
    return icon ? icon->GetWidth() : 0;
  };
  float distance = place == 0 ? -width(0) : 0; // from the second one leftwards
  if (place > 1) {
    // Centre to centre: half of both outer widths, the gaps, then the whole widths in between.
    // With widths of 100 and an interval of 10, place 3 gets 100 + 20, then 100 for place 2: 220.
    distance = (width(1) + width(place)) / 2 + float(place - 1) * iconIntervalX;
    for (size_t i = 2; i < place; i++) distance += width(i);
  }
  const auto* strip = Get<engine::RectTransform>();
  const float half = strip ? strip->Size().x / 2 : 0;
  const bool isFriend = lineup_[place]->player.isFriendSide();
  return {iconOffsetX + (isFriend ? 0 : iconOffsetXOpponent) + half - distance,
          isFriend ? iconOffsetYFriend : iconOffsetYOpponent};
}

// Bands count from the head. With 8, 1, 1 the places 0 to 7 get 3/3, place 8 gets 2/3, place 9
// gets 1/3, and from 10 on it is 0.
float InGameTimeline::CalcIconAlpha(const std::vector<int32_t>& bands, size_t place) {
  int64_t end = 0;
  for (size_t i = 0; i < bands.size(); i++) {
    end += bands[i];
    if (int64_t(place) < end) return float(bands.size() - i) / float(bands.size());
  }
  return 0;
}

void InGameTimeline::UpdateWarning() {
  const auto seen = size_t(std::accumulate(alphaIconNum.begin(), alphaIconNum.end(), 0));
  // Searches the places where CalcIconAlpha gives 0. The size is compared first, since begin() +
  // seen could otherwise lie beyond the end.
  const bool isReady = lineup_.size() > seen && std::any_of(lineup_.begin() + seen, lineup_.end(), [](auto* card) {
                         return card->bossIdx != InGame::BossIndex::None && InGameCardEx::IsChargedSpUse(*card);
                       });
  Show(go_Warning, isReady);
}

// Its motion

void InGameTimeline::PlayNextLineup() {
  isOutdated_ = true;
  if (manager_ && !playing_.IsRunning()) playing_ = manager_->StartTask(DoPlayNextLineup());
}

engine::Task<> InGameTimeline::DoPlayNextLineup() {
  // The flag is cleared before the order is read, so a request during the move brings another
  // round; several requests merge into one.
  while (std::exchange(isOutdated_, false)) {
    const Lineup next = NextLineup();
    Changes changes = Compare(lineup_, next);
    const auto isChange = [](const auto& change) { return change.second != LineupState::None; };
    if (std::ranges::none_of(changes, isChange)) continue;
    lineup_ = next;
    co_await DoMove(std::move(changes));
    UpdateWarning();
  }
}

engine::Task<> InGameTimeline::DoMove(Changes changes) {
  InGameCard* head = lineup_.empty() ? nullptr : lineup_[0];
  const auto isNewHead = [&] { return cmp_ActiveCharacter->card() != head; };
  for (const auto& [card, state] : changes) {
    const bool leaves = state == LineupState::Back || state == LineupState::Remove;
    const bool isHidden = cmp_ActiveCharacter->card() == card; // the large icon showed it
    if (leaves && !isHidden && card->timelineIcon) card->timelineIcon->PlayFadeAnim(false);
  }
  if (isNewHead() && cmp_ActiveCharacter->card()) cmp_ActiveCharacter->PlayFadeAnim(false);
  // Icons that fall back have to fade out before they are set to their new places below. It gets a
  // copy, as changes is used again.
  co_await DoWait(changes);

  for (size_t i = 0; i < lineup_.size(); i++) {
    InGameTimelineIcon* icon = lineup_[i]->timelineIcon.Get();
    if (!icon) continue;
    const auto change = std::ranges::find(changes, lineup_[i], &Changes::value_type::first);
    const engine::Vector2 place = PlaceOf(i);
    if (change != changes.end() && change->second == LineupState::Forward) {
      icon->PlaySlideAnim(place, i == 0);
    } else {
      icon->Object().SetLocalPosition({place, 0});
    }
    icon->PlaySetAlpha(CalcIconAlpha(alphaIconNum, i));
  }
  for (const auto& [card, state] : changes) {
    if (!card->timelineIcon || (state != LineupState::Back && state != LineupState::Enter)) continue;
    // The head's small icon is sent to the end of its Remove motion at once, because the large one
    // shows that card.
    card->timelineIcon->PlayFadeAnim(card != head, card == head);
  }
  if (head && isNewHead()) {
    cmp_ActiveCharacter->SetVisible(true);
    cmp_ActiveCharacter->Setup(*head);
    cmp_ActiveCharacter->PlayFadeAnim(true);
  }
  co_await DoWait(std::move(changes));
}

engine::Task<> InGameTimeline::DoWait(Changes changes) {
  // The condition is asked repeatedly, so it keeps its own copy of changes; an icon that
  // disappears meanwhile no longer counts.
  co_await engine::Until([this, changes] {
    const auto isMoving = [](const auto& change) {
      return change.first->timelineIcon && change.first->timelineIcon->IsPlayingLineupAnim();
    };
    return std::ranges::none_of(changes, isMoving) && !cmp_ActiveCharacter->IsPlayingLineupAnim();
  });
}
