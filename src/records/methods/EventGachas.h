/*
 * Pairs each request for event gachas and event pages with the reply it gets. A request type
 * carries its own method number and a Reply alias, so generic code that knows the request type can
 * find both from it. Method and Reply belong to the type and are not passed to DESCRIBE, which
 * gets the data fields alone. The box, zentor and carnival gachas each have a call that reads
 * state and a call that draws with exec_num.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Common.h"
#include "records/data/EventGachas.h"

// Event gachas and event tops.

namespace proto {

// Reply names a struct that is still undefined here: the alias itself declares it in proto, and
// the definition comes next. If the reply were renamed and the alias not, this would still compile
// and leave Reply an incomplete type until something used it.
struct GetEventGachaBoxSendData {
  static constexpr int Method = 82;
  using Reply = struct GetEventGachaBoxReceiveData;
  int32_t eventid = 0;
  DESCRIBE(GetEventGachaBoxSendData, eventid)
};

struct GetEventGachaBoxReceiveData {
  // The execute and reset replies return this same type, so one piece of code can refresh the box
  // state after all three calls.
  EventGachaBoxNowInfo event_gacha_box_info;
  std::vector<EventGachaBoxPageInfo> event_gacha_page_info;
  int32_t repeat_page = 0;
  int32_t charaid = 0;
  int32_t bodyid = 0;
  int32_t bgid = 0;
  DESCRIBE(GetEventGachaBoxReceiveData, event_gacha_box_info, event_gacha_page_info, repeat_page, charaid, bodyid, bgid)
};

struct ExecuteEventGachaBoxSendData {
  static constexpr int Method = 83;
  using Reply = struct ExecuteEventGachaBoxReceiveData;
  int32_t eventid = 0;
  int32_t exec_num = 0;
  DESCRIBE(ExecuteEventGachaBoxSendData, eventid, exec_num)
};

struct ExecuteEventGachaBoxReceiveData {
  std::vector<EventGachaBoxReward> gacha_box_rewards;
  EventGachaBoxNowInfo event_gacha_box_info;
  DESCRIBE(ExecuteEventGachaBoxReceiveData, gacha_box_rewards, event_gacha_box_info)
};

struct ResetEventGachaBoxSendData {
  static constexpr int Method = 84;
  using Reply = struct ResetEventGachaBoxReceiveData;
  int32_t eventid = 0;
  DESCRIBE(ResetEventGachaBoxSendData, eventid)
};

struct ResetEventGachaBoxReceiveData {
  // The page list is not part of this reply; pages come from GetEventGachaBox alone.
  EventGachaBoxNowInfo event_gacha_box_info;
  DESCRIBE(ResetEventGachaBoxReceiveData, event_gacha_box_info)
};

struct CompleteEventSubTutorialSendData {
  static constexpr int Method = 85;
  using Reply = struct CompleteEventSubTutorialReceiveData;
  int32_t eventid = 0;
  DESCRIBE(CompleteEventSubTutorialSendData, eventid)
};

// With no fields, DESCRIBE gets just the type name, and EventGachas.cpp does not list the request
// among its reply readers.
struct CompleteEventSubTutorialReceiveData {
  DESCRIBE(CompleteEventSubTutorialReceiveData)
};

struct GetEventStoryTopSendData {
  static constexpr int Method = 86;
  using Reply = struct GetEventStoryTopReceiveData;
  int32_t event_topid = 0;
  DESCRIBE(GetEventStoryTopSendData, event_topid)
};

struct GetEventStoryTopReceiveData {
  DESCRIBE(GetEventStoryTopReceiveData)
};

struct GetEventTotalBeatCountSendData {
  static constexpr int Method = 87;
  using Reply = struct GetEventTotalBeatCountReceiveData;
  int32_t eventid = 0;
  DESCRIBE(GetEventTotalBeatCountSendData, eventid)
};

struct GetEventTotalBeatCountReceiveData {
  // Both counts are 64-bit, unlike the ids around them, so do not store them in an int32_t, which
  // ends at 2,147,483,647.
  int64_t count = 0;
  int64_t user_count = 0;
  DESCRIBE(GetEventTotalBeatCountReceiveData, count, user_count)
};

struct GetEventGachaZentorListSendData {
  static constexpr int Method = 88;
  using Reply = struct GetEventGachaZentorListReceiveData;
  DESCRIBE(GetEventGachaZentorListSendData)
};

struct GetEventGachaZentorListReceiveData {
  std::vector<EventGachaZentorInfo> gacha_list;
  DESCRIBE(GetEventGachaZentorListReceiveData, gacha_list)
};

struct ExecuteEventGachaZentorSendData {
  static constexpr int Method = 89;
  using Reply = struct ExecuteEventGachaZentorReceiveData;
  int32_t event_gacha_zentor_id = 0;
  int32_t exec_num = 0;
  DESCRIBE(ExecuteEventGachaZentorSendData, event_gacha_zentor_id, exec_num)
};

struct ExecuteEventGachaZentorReceiveData {
  // Same type as the elements of gacha_list, so a held entry can be replaced with this one after a
  // draw.
  EventGachaZentorInfo gacha_info;
  std::vector<EventGachaZentorReward> gacha_rewards;
  DESCRIBE(ExecuteEventGachaZentorReceiveData, gacha_info, gacha_rewards)
};

struct GetEventWorldStepupCountTopSendData {
  static constexpr int Method = 90;
  using Reply = struct GetEventWorldStepupCountTopReceiveData;
  int32_t event_topid = 0;
  DESCRIBE(GetEventWorldStepupCountTopSendData, event_topid)
};

struct GetEventWorldStepupCountTopReceiveData {
  std::vector<EventStepupCountInfo> stepups;
  std::vector<EventStepupCountRewardInfo> received_rewards;
  // A list and not a single flag, so it can be empty; check its size before reading an element.
  std::vector<int8_t> is_present_box;
  DESCRIBE(GetEventWorldStepupCountTopReceiveData, stepups, received_rewards, is_present_box)
};

struct GetEventCarnivalGachaSendData {
  static constexpr int Method = 91;
  using Reply = struct GetEventCarnivalGachaReceiveData;
  int32_t event_topid = 0;
  DESCRIBE(GetEventCarnivalGachaSendData, event_topid)
};

struct GetEventCarnivalGachaReceiveData {
  EventCarnivalGachaInfo gacha_info;
  DESCRIBE(GetEventCarnivalGachaReceiveData, gacha_info)
};

struct ExecuteEventCarnivalGachaSendData {
  static constexpr int Method = 92;
  using Reply = struct ExecuteEventCarnivalGachaReceiveData;
  int32_t event_topid = 0;
  int32_t exec_num = 0;
  // Nothing in the struct relates this to exec_num, so the caller sets both.
  int32_t pay_num = 0;
  DESCRIBE(ExecuteEventCarnivalGachaSendData, event_topid, exec_num, pay_num)
};

struct ExecuteEventCarnivalGachaReceiveData {
  // The draw returns no EventCarnivalGachaInfo, unlike the box and zentor draws, which send their
  // state back. Fresh state takes another GetEventCarnivalGacha.
  std::vector<cache::RewardSimple> rewards;
  DESCRIBE(ExecuteEventCarnivalGachaReceiveData, rewards)
};

struct GetEventCarnivalGachaLineupSendData {
  static constexpr int Method = 93;
  using Reply = struct GetEventCarnivalGachaLineupReceiveData;
  int32_t event_topid = 0;
  DESCRIBE(GetEventCarnivalGachaLineupSendData, event_topid)
};

struct GetEventCarnivalGachaLineupReceiveData {
  std::vector<cache::RewardCommon> lineups;
  DESCRIBE(GetEventCarnivalGachaLineupReceiveData, lineups)
};

} // namespace proto
