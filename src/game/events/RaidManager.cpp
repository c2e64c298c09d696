/*
 * Answers questions about raids from what is already in memory. New raids arrive with the server's
 * common results, where the hardest is set apart from the rest. The player's raid and the server's
 * constants are read afresh at each call, while the event, the lists and the chosen raids are
 * members that stay until replaced. isRescue picks which list and which waiting time are meant, so
 * it has to be right before either is used. Without an event in view, the getters of the event
 * give 0, false or an empty text.
 */
#include "game/events/RaidManager.h"

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/player/ServerConstants.h"
#include "data/player/UserAccount.h"
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "engine/device/Clock.h"
#include "engine/text/HtmlColor.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/PvpAndRaids.h"
#include "records/player/Battles.h"
#include "records/player/Events.h"
#include "records/player/ServerConst.h"
#include "records/player/User.h"
#include "ui/navigation/PageManager.h"

// What it knows. RaidRequests.cpp has what it asks of the server.

void RaidManager::OnCreated() {
  ComponentSingleton::OnCreated();
  replies_ = SocialsvProtoGen::onCommonResultRecvCall.Connect({this, &RaidManager::OnCommonResultRecvCall});
}

// New raids

int32_t RaidManager::DifficultyOf(const proto::EventRaidInfo& info) {
  return RaidId::GetDifficulty(info.raid.raidid);
}

// Each new raid is weighed against newRaidInfo, which may still hold one from an earlier reply;
// the easier of the two goes to the others, and on a tie the one already there stays. Difficulties
// 3, 5, 4 leave 5 in newRaidInfo and 3, 4 in newOtherRaidInfo. With the page hidden, all of them
// go to the others.
void RaidManager::OnCommonResultRecvCall(const proto::CommonResultReceiveData* data) {
  if (!data || data->result_info.empty() || data->result_info.front().new_raids.empty()) return;
  for (proto::EventRaidInfo raid : data->result_info.front().new_raids) {
    if (!isHideRaidCutIn()) {
      if (!newRaidInfo) {
        newRaidInfo = std::move(raid);
        continue;
      }
      if (DifficultyOf(*newRaidInfo) < DifficultyOf(raid)) std::swap(*newRaidInfo, raid);
    }
    newOtherRaidInfo.push_back(std::move(raid));
  }
  // The player's own list is out of date now, so it may be asked for at once, whatever is left of
  // the interval.
  raidListTime_ = 0;
}

void RaidManager::ClearNewRaidData(bool isClearOtherList) {
  newRaidInfo.reset();
  if (isClearOtherList) newOtherRaidInfo.clear();
}

bool RaidManager::isHideRaidCutIn() {
  return PlayerPrefsWrapper::GetInt("HIDE_RAID") == 1;
}

// 0 while the constants are missing, which IsFull takes as no limit rather than as full.
int32_t RaidManager::raidKeepMax() {
  const auto* constants = ServerConstants();
  return constants ? constants->event_raid_battle_max : 0;
}

bool RaidManager::IsFull() {
  const auto battles = DiffResultDataManagerGen::Current().user_raid_battle_count_cache();
  return battles && raidKeepMax() > 0 && battles->count >= raidKeepMax();
}

// The player's raid

std::shared_ptr<proto::UserPlayRaidInfo> RaidManager::userPlayRaidInfo() {
  return DiffResultDataManagerGen::Current().user_play_raid();
}

namespace {

bool IsRaidIn(PlayRaidState state) {
  const auto play = RaidManager::userPlayRaidInfo();
  return play && play->state == state;
}

} // namespace

bool RaidManager::isBattleBefore() {
  return IsRaidIn(PlayRaidState::BattleBefore);
}

bool RaidManager::isBattle() {
  return IsRaidIn(PlayRaidState::BattleNow);
}

bool RaidManager::isBattleEnd() {
  return IsRaidIn(PlayRaidState::BattleEnd);
}

bool RaidManager::isEvent() {
  const auto play = userPlayRaidInfo();
  // The digits above the last six are the type: 1234567 / 1,000,000 is 1, an event.
  return play && RaidType(RaidId::GetRaidType(play->raidid)) == RaidType::Event;
}

// The event

int32_t RaidManager::EventTopId() const {
  return currentEventTopInfo ? currentEventTopInfo->event_topid : 0;
}

bool RaidManager::IsAvailable() const {
  return currentEventTopInfo && ScheduleSimpleEx::Available(currentEventTopInfo->main_schedule);
}

bool RaidManager::IsFinishAvailable() const {
  // The event is checked here as well, since CheckRaidEnd also says false when there is none; no
  // message opens in that case.
  return currentEventTopInfo && !CheckRaidEnd();
}

// Not a mere question: whenever the event's schedule isn't open, each call opens the message that
// leads home. It goes by schedule, while IsAvailable goes by main_schedule, so the two can differ.
bool RaidManager::CheckRaidEnd() const {
  if (!currentEventTopInfo || ScheduleSimpleEx::Available(currentEventTopInfo->schedule)) return false;
  PageManager::instance()->OpenSystemMessageAndChangeHomeTop(Words("event_deadline_caution", 2));
  return true;
}

std::string RaidManager::GetRaidEventName() const {
  return currentEventTopInfo ? currentEventTopInfo->name : "";
}

std::string RaidManager::GetRaidEventPeriodString() const {
  if (!currentEventTopInfo) return "";
  const cache::ScheduleSimple& schedule = currentEventTopInfo->main_schedule;
  // A schedule without a period has a text of its own, so this is settled before the term is asked
  // for.
  if (!ScheduleSimpleEx::HasPeriod(schedule)) return Words("event_deadline", 3);
  return IsAvailable() ? ScheduleSimpleEx::GetTermString(schedule, false) : Words("event_deadline_caution", 4);
}

// Only the first entry of card_limit_breaks counts. An index past its items gives 0, so callers
// needn't know how many there are.
int32_t RaidManager::GetLimitBreakID(size_t index) const {
  if (!currentEventTopInfo || currentEventTopInfo->card_limit_breaks.empty()) return 0;
  const std::vector<int32_t>& items = currentEventTopInfo->card_limit_breaks[0].itemids;
  return index < items.size() ? items[index] : 0;
}

int64_t RaidManager::GetRaidBeatPoint() const {
  return currentEventTopInfo ? UserAccount::instance()->GetMoney(RewardType::MoneyRaidBeat, EventTopId()) : 0;
}

int64_t RaidManager::GetRaidRescuePoint() const {
  return currentEventTopInfo ? UserAccount::instance()->GetMoney(RewardType::MoneyRaidRescue, EventTopId()) : 0;
}

int32_t RaidManager::GetRaidRescueTicketNum() const {
  if (!currentEventTopInfo) return 0;
  return UserAccount::instance()->GetLimitedPoint(LimitedPointType::RaidRescueTicket, EventTopId());
}

// The raids

int RaidManager::GetListIndex(int64_t raid_uniqid) const {
  const auto indexIn = [raid_uniqid](const auto& list) {
    const auto found = std::ranges::find(list, raid_uniqid, [](const auto& info) { return info.raid.raid_uniqid; });
    return found != list.end() ? int(found - list.begin()) : -1;
  };
  return isRescue ? indexIn(rescueList) : indexIn(raidList);
}

bool RaidManager::isCanUpdateList() const {
  return engine::Clock::Current().GameTime() >= (isRescue ? rescueListTime_ : raidListTime_);
}

void RaidManager::ResetUpdateListInterval() {
  const auto* constants = ServerConstants();
  SetUpdateListInterval(constants ? float(constants->event_raid_get_event_rescue_raid_list_interval_sec) : 0);
}

// Acts on the list that isRescue picks at this moment, so a switch of view between the request and
// this call would hold back the wrong list. At game time 100 with sec 30, the list may be asked
// for again from 130 on.
void RaidManager::SetUpdateListInterval(float sec) {
  (isRescue ? rescueListTime_ : raidListTime_) = engine::Clock::Current().GameTime() + sec;
}

// Battle and assist cards are looked up apart, so an id used as one doesn't count as the other;
// further character types give false. It goes by the player's own chosen raid even while isRescue
// is set.
bool RaidManager::IsChallenged(CharacterType character_type, int64_t uniq_id) const {
  if (!currentRaidInfo) return false;
  const auto has = [uniq_id](const std::vector<int64_t>& used) { return std::ranges::count(used, uniq_id) > 0; };
  return (character_type == CharacterType::Battle && has(currentRaidInfo->used_battle_card_uniqids)) ||
         (character_type == CharacterType::Assist && has(currentRaidInfo->used_assist_card_uniqids));
}

size_t RaidManager::GetChallengedBattleNum() const {
  return currentRaidInfo ? currentRaidInfo->used_battle_card_uniqids.size() : 0;
}

size_t RaidManager::GetChallengedAssistNum() const {
  return currentRaidInfo ? currentRaidInfo->used_assist_card_uniqids.size() : 0;
}

bool RaidManager::IsExistHistoryDeck() const {
  return currentRaidTopData && !currentRaidTopData->recently_used_decks.empty();
}

Found<BattleCardRow> RaidManager::GetRaidBossCardData() const {
  return currentRaidTopData ? BattleCardContainer::Find(currentRaidTopData->boss_cardid) : Found<BattleCardRow>();
}

namespace {

// Black when the text can't be read as a color.
engine::Color RaidColor(const std::string& text) {
  return engine::Color(engine::ParseHtmlColor(text).value_or(engine::Color32(0, 0, 0)));
}

} // namespace

engine::Color RaidManager::GetRaidBossColor(ElementType elementType) {
  const auto element = int32_t(elementType);
  return RaidColor(Words("event_raid_boss_color", element >= 1 && element <= 6 ? element : 0));
}

engine::Color RaidManager::GetRaidDifficultyColor(int32_t difficulty) {
  const bool hasColor = difficulty >= 3 && difficulty <= 8;
  return hasColor ? RaidColor(Words("event_raid_difficulty_color", difficulty)) : engine::Color::Black;
}
