/*
 * Turns the player's record of a chapter into a count, a slider and a row of pooled reward icons.
 * Show clears what was there, reads the rewards, and either draws the end state at once or starts
 * DoPlay, which moves the slider and lights rewards as it passes them. The count to start from
 * lives in StoryManager, so all gauges share it and each Show overwrites it.
 */
#include "pages/quests/MissionStarGauge.h"

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/TextTables.h"
#include "engine/device/Clock.h"
#include "engine/math/Scalars.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/Slider.h"
#include "game/story/StoryManager.h"
#include "pages/quests/QuestStoryChapterSelectMissionStar.h"
#include "records/player/Story.h"
#include "ui/Widgets.h"

using State = StoryBookSubgoalTotalRewardState;

namespace {

std::shared_ptr<proto::UserStoryBookInfo> FindBook(int32_t book_id) {
  return DiffResultDataManagerGen::Current().user_story_book().Find(book_id);
}

float Share(int32_t count, int32_t all) {
  // With no stars to earn the share is 0 rather than a division by zero, and a count above the
  // whole stays at 1.
  return all > 0 ? std::clamp(float(count) / float(all), 0.0f, 1.0f) : 0;
}

} // namespace

int32_t MissionStarGauge::ClearCountOf(int32_t book_id, bool isHard) {
  const auto book = FindBook(book_id);
  if (!book) return -1;
  return isHard ? book->subgoal_clear_count_hard : book->subgoal_clear_count_normal;
}

std::vector<MissionStarGauge::Reward> MissionStarGauge::RewardsOf(int32_t book_id, bool isHard) {
  const auto book = FindBook(book_id);
  if (!book) return {};
  return isHard ? book->subgoal_total_reward_state_hard : book->subgoal_total_reward_state_normal;
}

bool MissionStarGauge::HasOpenReward(int32_t book_id) {
  return std::ranges::any_of(std::array{false, true}, [book_id](bool isHard) {
    return std::ranges::any_of(GetOpenSubGoalCounts(book_id, isHard), [](int32_t count) { return count > 0; });
  });
}

std::vector<int32_t> MissionStarGauge::GetOpenSubGoalCounts(int32_t book_id, bool is_hard) {
  std::vector<int32_t> counts;
  for (const Reward& reward : RewardsOf(book_id, is_hard)) {
    // A reward that can't be had keeps its place as 0: counts of 5 (received), 10 (open) and 15
    // (closed) give 0, 10, 0.
    counts.push_back(reward.state == State::Open ? reward.count : 0);
  }
  return counts;
}

void MissionStarGauge::Show(const Widgets& widgets, const Book& book, bool isImmediately, float seconds) {
  Clear();
  widgets_ = widgets;
  book_ = book;
  rewards_ = RewardsOf(book.id, book.isHard);
  const auto [now, max] = book.progress;
  SetText(widgets.count, Words("story_chapter_select", 1, now, max));
  int32_t& before = StoryManager::instance()->prevClearStarNum;
  // Nothing moves when no count is remembered (-1), when it equals the record, or when there is
  // nothing to fill. The remembered count doesn't say whose it is, so isImmediately also keeps a
  // fill from starting at another chapter's count.
  const bool isStill = before == -1 || before == ClearCountOf(book.id, book.isHard) || isImmediately || max == 0;
  const float start = Share(isStill ? now : before, max);
  if (widgets.gauge) widgets.gauge->SetValue(start);
  AddStars(isStill ? INT32_MAX : before, !isStill);
  if (!isStill) play_ = StartTask(DoPlay(start, seconds));
  before = now;
}

void MissionStarGauge::Clear() {
  play_.Stop();
  for (Star& star : stars_) SceneObjectPool<QuestStoryChapterSelectMissionStar>::Release(star);
  stars_.clear();
}

// Those beyond the count are still closed.
void MissionStarGauge::AddStars(int32_t count, bool isAnimPlaying) {
  if (!widgets_.stars || !widgets_.star) return;
  const float width = widgets_.stars->Size().x;
  for (size_t i = 0; i < rewards_.size(); i++) {
    const auto& reward = rewards_[i];
    // An empty star is kept as well, because UpdateStar and DoPlay use one index for both stars_
    // and rewards_.
    stars_.push_back(
        SceneObjectPool<QuestStoryChapterSelectMissionStar>::Get(this, widgets_.star, &widgets_.stars->Object()));
    if (!stars_.back()) continue;
    engine::SceneObject& object = stars_.back()->Object();
    object.SetActive(true); // what it is a copy of may be hidden
    const engine::Vector3 place = object.LocalPosition();
    // Places are measured from the middle: on a width of 400, a reward at 6 of 24 stars has a
    // share of 0.25 and stands at -100.
    object.SetLocalPosition({(Share(reward.count, book_.progress.second) - 0.5f) * width, place.y, place.z});
    stars_.back()->SetItemIcon(reward.reward_simple, reward.count);
    UpdateStar(i, count >= reward.count, isAnimPlaying);
  }
}

void MissionStarGauge::UpdateStar(size_t index, bool isReached, bool isAnimPlaying) {
  const Star& star = stars_[index];
  if (!star) return;
  const State state = isReached ? rewards_[index].state : State::Close;
  star->SetupState(state);
  const bool isClosed = state == State::None || state == State::Close;
  // During the fill a star has no click event; the last pass of DoPlay sets it. A received reward
  // stays without one.
  const std::string event = isAnimPlaying || state == State::Received ? ""
                            : isClosed                                ? "OpenItemSimpleDetail"
                                                                      : openEvent;
  star->SetupButtonClickEvent(event, rewards_[index].count);
}

engine::Task<> MissionStarGauge::DoPlay(float from, float seconds) {
  const float to = Share(book_.progress.first, book_.progress.second);
  // From 3 to 9 of 12 stars the value runs from 0.25 to 0.75; halfway it is 0.5, so count is 6 and
  // rewards at 4 to 6 have lit up. Those up to reached are passed over, so each lights once.
  int32_t reached = int32_t(from * float(book_.progress.second));
  for (float time = 0; time < seconds; time += engine::Clock::Current().FrameTime()) {
    const float value = engine::Lerp(from, to, time / seconds);
    if (widgets_.gauge) widgets_.gauge->SetValue(value);
    const auto count = int32_t(value * float(book_.progress.second));
    for (size_t i = 0; i < stars_.size(); i++) {
      if (rewards_[i].count > reached && rewards_[i].count <= count) UpdateStar(i, true, true);
    }
    reached = count;
    co_await engine::NextFrame();
  }
  if (widgets_.gauge) widgets_.gauge->SetValue(to);
  // Gives each star its recorded state and its click event, and makes up for a reward that
  // rounding missed. With seconds at 0 the loop is skipped and this alone sets the end.
  for (size_t i = 0; i < stars_.size(); i++) UpdateStar(i, true, false);
}
