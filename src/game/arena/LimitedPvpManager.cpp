/*
 * Answers what the pages of the cup ask, out of the server's last replies, the timetable of the
 * event and the decks stored on the device. The timetable questions about the final round go by
 * selectEventTopid, so that must be set first. The round itself comes from eventLimitedPvpInfo,
 * whose battle_idx is the phase and whose day is the round. Without a reply or a known event, the
 * lookups fall back to null, zero, false or nothing instead of failing.
 */
#include "game/arena/LimitedPvpManager.h"

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerDataHooks.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "game/quests/QuestUtility.h"
#include "game/story/StoryManager.h"
#include "records/data/PvpAndRaids.h"
#include "records/methods/PvpAndRaids.h"
#include "records/player/Battles.h"
#include "ui/navigation/PageManager.h"

void LimitedPvpManager::OnCreated() {
  ComponentSingleton::OnCreated();
  // From here on the changes of the player's data reach OnDiffUserPlayBattleContentReceive.
  PlayerDataHooks::Enter<LimitedPvpManager>(this);
}

std::shared_ptr<const proto::EventLimitedPvpResult> LimitedPvpManager::beforeResult() const {
  if (!top_ || top_->result.empty()) return nullptr;
  // The pointer shares ownership of the whole reply, so the result stays valid for its holder even
  // after a newer reply has replaced top_.
  return {top_, &top_->result.front()};
}

LimitedPvpManager::User LimitedPvpManager::selectOpponentData() const {
  const auto& info = eventLimitedPvpInfo;
  // The index is kept apart from the list and may not fit the one that is there now, so it is
  // checked on each call. The sign is tested before the cast, which would turn -1 into a huge
  // number.
  if (!info || selectOpponentIndex < 0 || size_t(selectOpponentIndex) >= info->users.size()) return nullptr;
  return {info, &info->users[size_t(selectOpponentIndex)]};
}

bool LimitedPvpManager::IsFirstBattleUser(int32_t userid) const {
  // The list names those whose first battle has been used up, so a user missing from it still has
  // theirs. Before the server has told anything the answer is false.
  return eventLimitedPvpInfo && !std::ranges::count(eventLimitedPvpInfo->first_battle_userids, userid);
}

// Timetable

std::shared_ptr<const LimitedPvpManager::Phases> LimitedPvpManager::GetSchedules(int32_t event_topid) {
  const auto event = QuestUtility::GetEventTopCacheInfoToTopID(event_topid);
  if (!event || event->limited_pvps.empty()) return nullptr;
  // Only the first cup of an event counts. The pointer keeps the whole cached event alive while
  // the phases are in use.
  return {event, &event->limited_pvps[0].schedules};
}

std::optional<LimitedPvpManager::Period> LimitedPvpManager::GetNowScheduleInfo(int32_t event_topid) {
  const auto phases = GetSchedules(event_topid);
  if (!phases) return std::nullopt;
  for (const auto& phase : *phases) {
    for (const Period& period : phase.type_schedules) {
      // Periods are tried phase by phase, and the first one running now wins. It is returned as a
      // copy, so a page can keep it for IsUpdateLayoutSchedule.
      if (ScheduleSimpleEx::Available(period.start_time, period.end_time)) return period;
    }
  }
  return std::nullopt;
}

bool LimitedPvpManager::IsFinalPhase(int32_t phase) const {
  const auto phases = GetSchedules(selectEventTopid);
  return phases && QuestUtility::IsLimitedPvpFinalPahse(phase, *phases);
}

bool LimitedPvpManager::IsFinalRound(int32_t round) const {
  const auto phases = GetSchedules(selectEventTopid);
  return phases && QuestUtility::IsLimitedPvpFinalRound(round, *phases);
}

bool LimitedPvpManager::IsEndFinalBattle(int32_t phase, int32_t round, EventLimitedPvpScheduleType& type) const {
  using enum EventLimitedPvpScheduleType;
  type = None;
  const auto now = GetNowScheduleInfo(selectEventTopid);
  // A gap between periods counts as over too. The type then stays None, although the answer can be
  // true.
  const bool isOver = !now || now->sched_type == Summary || now->sched_type == Result;
  if (!isOver || !IsFinalPhase(phase) || !IsFinalRound(round)) return false;
  if (now) type = now->sched_type;
  return true;
}

bool LimitedPvpManager::IsUpdateLayoutSchedule(const std::optional<Period>& laidOut) const {
  if (!eventLimitedPvpInfo) return false;
  EventLimitedPvpScheduleType type{};
  if (IsEndFinalBattle(eventLimitedPvpInfo->battle_idx, eventLimitedPvpInfo->day, type)) {
    // After the last battles only the type matters. If a page was laid out in Summary and no
    // period runs any more, type is None and the page is out of date.
    return laidOut && laidOut->sched_type != type;
  }
  const auto now = GetNowScheduleInfo(selectEventTopid);
  // With at least one of them missing, something has changed only if the other is there: nothing
  // before and nothing now is still up to date.
  if (!now || !laidOut) return now.has_value() != laidOut.has_value();
  return now->sched_type != laidOut->sched_type;
}

// Decks

const std::shared_ptr<SaveCacheSelectDeck>& LimitedPvpManager::SavedDecks() {
  // Read from the device on first use and then kept in memory. While nothing is stored the pointer
  // stays null, and the next call looks again.
  if (!savedDecks_) savedDecks_ = PlayerPrefsWrapper::GetEditLimitedPvpDeck();
  return savedDecks_;
}

void LimitedPvpManager::SaveEditLimitedPvpDeck(int32_t userid, int32_t deckid) {
  if (!eventLimitedPvpInfo) return;
  // A new list is marked with the current phase and round, but an existing one keeps its mark.
  // DeleteEditLimitedPvpDeck must therefore run first when a round has changed, or the new decks
  // join the old list.
  if (!SavedDecks()) {
    savedDecks_ = std::make_shared<SaveCacheSelectDeck>(
        SaveCacheSelectDeck{eventLimitedPvpInfo->battle_idx, eventLimitedPvpInfo->day, {}});
  }
  auto& decks = savedDecks_->useridDeckidList;
  const auto deck = std::ranges::find(decks, userid, &SaveCacheSelectDeckID::userid);
  // Each opponent has one entry: saving deck 3 and then deck 5 for the same user leaves only 5.
  // The cast gives both branches the type void, which the conditional needs.
  deck == decks.end() ? decks.push_back({userid, deckid}) : void(deck->deckid = deckid);
  PlayerPrefsWrapper::SetEditLimitedPvpDeck(*savedDecks_);
}

int32_t LimitedPvpManager::GetEditLimitedPvpDeckID(int32_t userid) {
  if (!SavedDecks()) return 0;
  const auto& decks = savedDecks_->useridDeckidList;
  const auto deck = std::ranges::find(decks, userid, &SaveCacheSelectDeckID::userid);
  return deck == decks.end() ? 0 : deck->deckid;
}

void LimitedPvpManager::DeleteEditLimitedPvpDeck() {
  if (!SavedDecks() || !eventLimitedPvpInfo) return;
  const auto& info = *eventLimitedPvpInfo;
  // Both numbers must match. Decks saved in phase 1, round 2 are dropped in phase 2, round 2.
  if (savedDecks_->battle_idx == info.battle_idx && savedDecks_->day == info.day) return;
  PlayerPrefsWrapper::DeleteEditLimitedPvpDeck();
  savedDecks_.reset();
}

void LimitedPvpManager::ResetSelectDeckID() const {
  // savedDecks_ is left alone, so the next SaveEditLimitedPvpDeck writes the whole list back to
  // the device.
  if (selectEventTopid != 0) PlayerPrefsWrapper::DeleteEditLimitedPvpDeck();
}

int32_t LimitedPvpManager::StartEffectId() const {
  const auto event = QuestUtility::GetEventTopCacheInfoToTopID(selectEventTopid);
  return event ? ScheduleSimpleEx::StartHour(event->schedule) : 0;
}

bool LimitedPvpManager::isPlayEventStartEffect() const {
  return PlayerPrefsWrapper::GetLimitedPvpStartEventEffect(StartEffectId());
}

void LimitedPvpManager::UpdatePlayEventStartEffectFlag() const {
  // Zero means that the event isn't known, and then nothing is marked as seen.
  if (const int32_t id = StartEffectId()) PlayerPrefsWrapper::SetLimitedPvpStartEventEffect(id);
}

void LimitedPvpManager::RecvLimitedPvpNotDeckEditPeriodWarn() {
  const engine::Callback<void()> lead(PageManager::instance().Get(), [] { ChangeToTop(); });
  PageManager::instance()->OpenSystemMessage(Words("limited_pvp_not_deck_edit_period", 1), lead);
}

void LimitedPvpManager::ChangeToTop() {
  const PageEvent::Var ev = PageEvent::Make();
  ev->name = ReloadTopEventName;
  PageManager::instance()->mainContext->Change(std::string(LimitedPvpTopPageName), ev.obj());
}

// The last battle

EventLimitedPvpBattleReason LimitedPvpManager::GetCancelReason() const {
  return endEventLimitedPvpBattleData ? endEventLimitedPvpBattleData->reason : EventLimitedPvpBattleReason::None;
}

LimitedPvpManager::BattleResult LimitedPvpManager::GetBattleResult() const {
  const auto& end = endEventLimitedPvpBattleData;
  if (!end || end->result.empty()) return {};
  const auto& history = end->result.front().history;
  // The history points into the reply and keeps it alive. Only a better score counts as a high
  // score: after 500 points, another 500 is none, but 501 is.
  return {.history = {end, &history}, .isHighScore = end->old_score < history.eva_point};
}

bool LimitedPvpManager::isPlayBackGround() {
  const auto battle = DiffResultDataManagerGen::Current().user_battle_bstg().Find(WorkerType::EventLimitedPvp);
  return battle && battle->play_state != BattleState::None;
}

bool LimitedPvpManager::IsPlayBackGroundWith(int32_t userid) const {
  const auto& battle = battlePlayEventLimited_;
  // That a battle is running and whom it is against come from different records, so both must
  // agree. An opponent remembered from an earlier battle doesn't count once nothing is being
  // played.
  return isPlayBackGround() && battle && battle->vs_userid == userid && !battle->is_bstg.empty();
}

void LimitedPvpManager::OnDiffUserPlayBattleContentReceive(const proto::DiffUserPlayBattleContent& diff) {
  const auto isOurs = [](const proto::UserPlayBattleContentInfo& play) {
    return play.battle_type == BattleType::LimitedPvp && !play.limited_pvp.empty();
  };
  // Only modified entries are searched, and the first that fits is taken. A change without one
  // leaves the remembered opponent as it was.
  const auto play = std::ranges::find_if(diff.modify, isOurs);
  if (play != diff.modify.end()) battlePlayEventLimited_ = play->limited_pvp.front();
}

void LimitedPvpManager::SetComebackInfo(int32_t event_topid) {
  selectEventTopid = event_topid;
  StoryManager::instance()->ChooseBattle(WorkerType::EventLimitedPvp);
}
